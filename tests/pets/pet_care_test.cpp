/*
 * Runs the pet manager against a scripted server and a clock set by hand, and checks when it asks
 * for growth and friendship and how food falls. A test puts pets into the global store with own,
 * queues replies, lets time pass with live, and then takes the number of requests made. The food
 * values arrive through a static signal that the fixture listens to.
 */
#include "goods/mmo_pet_utility.h"
#include "pets/mmo_pet_manager.h"
#include "tests/records/record_fixture.h"
#include "tests/screens/common/served_windows.h"
#include "village/common/fishing_front.h"

namespace client {
namespace {

struct Tables : RecordTest {
  using RecordTest::loadTable;
};

// The manager with a server behind it. Form 1 grows into 2; each asks once a minute. Form 3 never gets hungry.
class PetCareTest : public ServedWindows {
 protected:
  PetCareTest() {
    Tables::loadTable<Data_Actor>(R"([
        {"ID": 1, "NextPetID": 2, "FeedCycle": 600, "GrowCycle": 1, "FriendshipCycle": 1},
        {"ID": 2, "FeedCycle": 600, "GrowCycle": 1, "FriendshipCycle": 1, "FriendshipMax": 5},
        {"ID": 3}])");
    world.clock().setUtcNow(date("12:00:00"));
    world.create("Care")->add<MMOPetManager>();
    fed = MMOPetManager::onPetFeedValueChanged.add([this](const MMOPetObjectPtr& pet) {
      food[pet->m_IDX] = pet->m_iFeedValue;
      // The function is moved out before it runs, so it fires once only. An empty one, which would
      // throw when called, is skipped.
      if (atFeeding) std::exchange(atFeeding, {})();
    });
  }
  ~PetCareTest() override {
    // The signal is static and its listener holds this, so left in place it would write into a
    // destroyed fixture. The tables are global too and would reach the next test.
    MMOPetManager::onPetFeedValueChanged.remove(fed);
    GameTableDataUtil::g_mapList = {};
  }

  static engine::DateTime date(const std::string& time) { return *engine::DateTime::parse("2021-06-01 " + time); }
  static MMOPetObjectPtr own(std::int64_t idx, std::int32_t form, const std::string& time, bool equip = false) {
    auto pet = std::make_shared<MMOPetObject>();
    pet->m_IDX = idx;
    pet->m_iItemID = form;
    pet->m_kFeedDate = pet->m_kGrowDate = pet->m_kFriendshipDate = date(time);
    store().GetRecvMMOPetData().AddData(pet);
    if (equip) store().GetRecvMMOPetData().EquipItem(pet);
    return pet;
  }
  void live(int seconds) {
    for (int i = 0; i < 2 * seconds; ++i) {
      step(0.5f);
      settle();
    }
  }
  std::pair<int, int> takeAskedForBoth() { return {takeAsked("PetGrow"), takeAsked("PetFriendship")}; }

  std::map<std::int64_t, int> food;
  std::function<void()> atFeeding;
  int fed = 0;
};

TEST_F(PetCareTest, FoodFallsWithTheServersTime) {
  engine::JsonDocument now;
  ASSERT_TRUE(now.parse(R"("2021-06-01 12:00:00")"));
  store().m_lIdx = 1;
  store().SetServerTime(now.root());
  world.clock().setUtcNow(date("12:10:00"));  // the device's clock is wrong
  // At noon 150 of the 600 seconds are gone, which leaves 75, and 74 once live has run. By the
  // device's clock 750 seconds would be gone and nothing left. Form 2 is 1200 seconds behind and
  // stops at 0, form 3 has no cycle and stays at 100, and form 99 reports nothing.
  own(1, 1, "11:57:30")->m_kFriendshipDate = date("12:00:00");
  own(2, 2, "11:40:00")->m_kFriendshipDate = date("12:00:00");
  own(3, 3, "11:40:00");
  own(4, 99, "11:40:00");  // nobody knows what it is
  live(1);
  EXPECT_EQ(food, (std::map<std::int64_t, int>{{1, 74}, {2, 0}, {3, 100}}));
}

// The device's clock runs an hour ahead of the server's, or an hour behind.
TEST_F(PetCareTest, TheServerIsAskedOnceInACycleWhateverDateItAnswers) {
  for (const std::string serverTime : {"11:00:00", "13:00:00"}) {
    SCOPED_TRACE(serverTime);
    store().Clear();
    world.clock().setUtcNow(date("12:00:00"));
    own(1, 1, serverTime, true);
    own(2, 1, serverTime);  // stays at home, and doesn't grow there
    for (int i = 0; i < 9; ++i) {
      const std::string answer = R"({"result": 1, "idx": 1, "pet_id": 1, "friendship_date": "2021-06-01 )" +
                                 serverTime + R"(", "grow_date": "2021-06-01 )" + serverTime + "\"}";
      reply("PetGrow", answer);
      reply("PetFriendship", answer);
    }
    live(20);
    EXPECT_EQ(takeAskedForBoth(), std::pair(1, 2));
    // Less than a minute after the first requests nothing is asked; 90 seconds after them exactly
    // one more round is.
    world.clock().setUtcNow(date("12:00:55"));
    live(1);
    EXPECT_EQ(takeAskedForBoth(), std::pair(0, 0));
    world.clock().setUtcNow(date("12:01:30"));
    live(5);
    EXPECT_EQ(takeAskedForBoth(), std::pair(1, 2));
  }
}

TEST_F(PetCareTest, NobodyWhoFishesIsDisturbed) {
  own(1, 1, "11:00:00", true);
  {
    // The fishing lasts as long as this block. After it the same overdue pet asks within three
    // seconds, and a refusal brings no second request in that time.
    struct : FishingFront {
      bool IsFishing() override { return true; }
    } fishing;
    live(3);
    EXPECT_EQ(takeAskedForBoth(), std::pair(0, 0));
  }
  reply("PetGrow", R"({"result": -3})");
  reply("PetFriendship", R"({"result": -3})");
  live(3);
  EXPECT_EQ(takeAskedForBoth(), std::pair(1, 1));
}

TEST_F(PetCareTest, ThePetsMayGoAtAnyMoment) {
  own(1, 1, "11:00:00", true);
  own(2, 2, "11:00:00");
  atFeeding = [] { store().Clear(); };  // a log-out while they are looked after
  live(2);
  EXPECT_EQ(takeAskedForBoth(), std::pair(0, 0));
  // The store was emptied during the first pet's turn, so the second isn't reported any more.
  EXPECT_EQ(food.size(), 1u);

  // And one while the server thinks.
  own(3, 1, "11:00:00", true);
  reply("PetGrow", R"({"result": 1, "idx": 3, "pet_id": 1, "grow_value": 1, "grow_date": "2021-06-01 12:00:00"})");
  const int grown = MMOPetManager::onPetGrowValueChanged.add([](const MMOPetObjectPtr&) { store().Clear(); });
  live(2);
  MMOPetManager::onPetGrowValueChanged.remove(grown);
  // The listener to the growth answer empties the store, so the friendship request, due as well,
  // isn't made.
  EXPECT_EQ(takeAskedForBoth(), std::pair(1, 0));
  own(4, 2, "11:55:00");
  live(1);
  EXPECT_TRUE(food.contains(4)) << "the others are looked after";
}

TEST_F(PetCareTest, AGiftOfCoinsCountsAtOnceAndIsKeptUntilSomebodyShowsIt) {
  own(1, 2, "12:00:00", true);
  store().m_iCoin = 100;
  MMOPetManager::Instance()->OnClickRewardNotice();
  reply("PetReward", R"({"result": 1, "item_id": 0, "item_count": 150})");
  takeHeard();
  EXPECT_EQ(answer(), "20200244");
  EXPECT_EQ(store().m_iCoin, 250);
  EXPECT_NE(takeHeard().find("money"), std::string::npos);
  // Item 0 stands for coins; starting at 7 shows that the call writes it.
  std::int32_t item = 7, count = 0;
  EXPECT_TRUE(MMOPetUtility::GetSavedPetReward(item, count));
  EXPECT_EQ(item, 0);
  EXPECT_EQ(count, 150);
}

}  // namespace
}  // namespace client
