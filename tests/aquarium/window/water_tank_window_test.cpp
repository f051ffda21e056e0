/*
 * Plays the water tank window in a real village against test servers, with a robot that taps as a
 * player would. A test prepares fish in the server's store, opens the window, acts, and compares
 * what is on screen, in the client's global data and in the store. Server orders refuse, garble or
 * break off single answers, to show that client and server still agree afterwards. Hunger depends
 * on time, so both clocks have to be moved together.
 */
#include "aquarium/mmo_water_tank.h"
#include "aquarium/mmo_water_tank_fish.h"
#include "aquarium/water_tank_effects.h"
#include "aquarium/window/panel_water_tank.h"
#include "aquarium/window/water_tank_fish_list.h"
#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_source.h"
#include "engine/core/random.h"
#include "engine/device/stand_ins.h"
#include "engine/render/camera.h"
#include "engine/ui/toggle.h"
#include "net/web/recv_global_data.h"
#include "peers/store/account.h"
#include "peers/store/store.h"
#include "tests/village/actors/stages/real_village.h"
#include "ui/window_manager.h"

namespace client {
namespace {

using State = MMOWaterTankFish::eState;
constexpr std::int32_t kGoldfish = 131001, kLargerGoldfish = 131002;

// A player whose only fish are those of the test.
class WaterTankWindowTest : public RealVillageTest {
 protected:
  // Replaces the fish of account 1 in the store, then marks the client's copy as in need of a
  // refresh. The supply is set by hand to match: a small goldfish takes 10 and the larger one 20,
  // as the figures in the tests show. The maximum of 1000 is the client's alone, which lets a test
  // tell it from the server's 100.
  WaterTankWindowTest() : RealVillageTest(Start::LoggedIn) {
    servers->look([](peers::Store& store) {
      store.database.run("DELETE FROM fish");
      peers::Account(store, 1).addFish(kGoldfish);
    });
    tank().m_bNeedRefresh = true;
    tank().m_iSupply = 10;
    tank().m_iMaxSupply = 1000;
    meetServersClock();
    frames(30);
  }

  void meetServersClock() {
    servers->look([this](peers::Store& store) { application->world().clock().setUtcNow(store.now()); });
  }
  // Moves the server's time first and then copies it. If only one side moved, client and server
  // would disagree about which fish are hungry.
  void later(int seconds) {
    servers->command("wait " + std::to_string(seconds));
    meetServersClock();
  }
  static RecvMMOWarehouseData& tank() { return RecvGlobalData::Instance().m_kRecvMMOWarehouseData; }
  template <class T>
  T* find() {
    return application->world().findFirst<T>();
  }
  // The marker may exist while it is inactive, so finding it is not enough.
  bool isHungry() {
    const auto* marker = find<MMOWaterTankHungryFX>();
    return marker != nullptr && marker->IsActive();
  }
  void waitForHunger() {
    later(61);
    ASSERT_TRUE(until([this] { return isHungry(); }));
  }
  // An ASSERT in a helper like this one leaves only the helper: the test is marked as failed but
  // goes on with its next line.
  void play(const std::string& steps) { ASSERT_EQ(robot->play(steps), ""); }
  void open() {
    play("tap Group_Buttons/Tank");
    // The fish appear some time after the window was asked for, so this waits for the first one. A
    // test with an empty tank can't use open().
    ASSERT_TRUE(until([this] { return find<MMOWaterTankFish>() != nullptr; }));
    frames(15);
  }
  void close() {
    play("tap Anchor_TopRight/Button_Close");
    ASSERT_TRUE(until([this] { return find<Panel_WaterTank>() == nullptr; }));
  }

  bool isWaterHeard() {
    const auto sources = application->world().findAll<engine::AudioSource>();
    return std::ranges::any_of(sources, [](const engine::AudioSource* source) {
      // The clip is only looked at for a source that is playing.
      return source->playing() && source->clip()->name.find("Underwater") != std::string::npos;
    });
  }
  std::size_t countObjects() {
    // A lambda can't call itself by name, so it is handed to itself as an argument. An object with
    // two childless children counts 3.
    const auto count = [](const engine::SceneObject& object, const auto& self) -> std::size_t {
      std::size_t sum = 1;
      for (const auto& child : object.children()) sum += self(*child, self);
      return sum;
    };
    std::size_t sum = 0;
    for (const auto& root : application->world().roots()) sum += count(*root, count);
    return sum;
  }
};

// While it opens and closes one sees the place behind it.
TEST_F(WaterTankWindowTest, ItsOwnCameraAloneShowsIt) {
  open();
  const int layer = find<MMOWaterTankFish>()->object().layer();
  for (const engine::Camera* camera : application->world().findAll<engine::Camera>()) {
    // The comparison works both ways: the camera below the tank must show the fish's layer, and no
    // other camera may.
    const bool isOwn = camera->object().getAbove<MMOWaterTank>() != nullptr;
    EXPECT_EQ(camera->shows(layer), isOwn) << camera->object().path();
  }
}

TEST_F(WaterTankWindowTest, ANameDoesNotCoverItsFish) {
  constexpr std::int32_t kBigPuffer = 131015;
  servers->look([](peers::Store& store) { peers::Account(store, 1).addFish(kBigPuffer); });
  open();
  play("reach \"Big puffer fish\" Fish_Puffer");
  const auto fish = application->world().findAll<MMOWaterTankFish>();
  const auto puffer = std::ranges::find(fish, kBigPuffer, [](auto* one) { return one->GetItemObject()->m_iItemID; });
  ASSERT_NE(puffer, fish.end());
  for (int i = 0; i < 60; ++i) {
    frames(1);
    const auto name = robot::findText(application->world(), "Big puffer fish");
    ASSERT_TRUE(name);
    constexpr float kHalfALine = 10, kBelly = -2 / 3.0f;  // of the way up to where its card hangs
    // The negative factor leads to the other side of the fish from the card's offset: with an
    // offset of 3 the point is at -2. It is taken anew each frame, because fish and name both
    // move.
    const engine::Vec3 belly = (*puffer)->GetScreenPoint(kBelly * (*puffer)->GetNameCardOffset());
    ASSERT_LT(name->y + kHalfALine, belly.y) << i;
  }
}

TEST_F(WaterTankWindowTest, AFishIsFedUntilItGrowsWhateverTheServerAnswersMeanwhile) {
  open();
  const float small = find<MMOWaterTankFish>()->object().localScale().x;
  const struct {
    // Three meals are offered and two count. The refused one must leave the fish hungry, and the
    // garbled one must not count twice although it is sent again.
    const char* order;
    bool fed;
  } kMeals[] = {{"refuse Packet_WarehouseItemFeed -5", false},
                {"garble Packet_WarehouseItemFeed", true},  // it is asked again, and counts once
                {"help", true}};
  for (const auto& meal : kMeals) {
    SCOPED_TRACE(meal.order);
    waitForHunger();
    servers->command(meal.order);
    play("tap Camera/Hunger\nrun 0.6");
    // It eats even when the server refuses, so the animation doesn't depend on the answer. Only
    // the hunger, checked after another 90 frames, tells whether the meal counted.
    EXPECT_EQ(find<MMOWaterTankFish>()->GetState(), State::Eat);
    frames(90);
    EXPECT_EQ(isHungry(), !meal.fed);
  }
  EXPECT_EQ(tank().m_dicDatas.begin()->second->m_iItemID, kLargerGoldfish);
  EXPECT_GT(find<MMOWaterTankFish>()->object().localScale().x, small);
  // The supply rose from 10 to 20 because the grown fish takes more room.
  EXPECT_TRUE(robot->sees("20 / 1000"));
}

TEST_F(WaterTankWindowTest, ListAndNameCardFollowTheChosenFish) {
  constexpr std::int32_t kKoi = 131007;
  servers->look([](peers::Store& store) { peers::Account(store, 1).addFish(kKoi); });
  open();
  // Reads the choice in two places, the tank and the ticked row of the list, and expects the very
  // same item object in both, or none in either. Returns its item id, or 0 when nothing is chosen.
  const auto chosen = [this] {
    const MMOWaterTankFish* fish = find<MMOWaterTank>()->GetSelectedFish();
    const WaterTankFishListItem* ticked = nullptr;
    for (const auto* row : application->world().findAll<WaterTankFishListItem>()) {
      if (row->object().get<engine::Toggle>()->value()) ticked = row;
    }
    EXPECT_EQ(fish ? fish->GetItemObject() : nullptr, ticked ? ticked->GetItemObject() : nullptr);
    return fish ? fish->GetItemObject()->m_iItemID : 0;
  };
  play("reach Button_Out Fish_Koi\ntap Button_List");
  EXPECT_EQ(chosen(), kKoi);
  play("tap \"Little goldfish\"\nrun 0.1");
  EXPECT_EQ(chosen(), kGoldfish);
  EXPECT_TRUE(robot->sees("Take out"));
  play("tap 150,650\nrun 0.5");  // only water
  EXPECT_EQ(chosen(), 0);
  EXPECT_FALSE(robot->sees("Take out"));
}

TEST_F(WaterTankWindowTest, SmallFishGiveWayAndAllToTheChosenOne) {
  servers->look([](peers::Store& store) { peers::Account(store, 1).addFish(kLargerGoldfish); });
  open();
  const auto all = application->world().findAll<MMOWaterTankFish>();
  ASSERT_EQ(all.size(), 2u);
  // The order in which findAll returns the two isn't relied on; the radius decides which is the
  // small one.
  const bool inOrder = all[0]->GetRadius() < all[1]->GetRadius();
  MMOWaterTankFish &small = *all[inOrder ? 0 : 1], &large = *all[inOrder ? 1 : 0];
  // With nothing chosen the small fish flees and the large one stays. With the small one chosen it
  // is the other way round. The cast gives both entries of the list the same type, which a bare
  // nullptr would not.
  for (MMOWaterTankFish* chosen : {static_cast<MMOWaterTankFish*>(nullptr), &small}) {
    find<MMOWaterTank>()->SetSelectedFish(chosen);
    // Sets the small fish almost on top of the large one after the choice is made, so that the
    // reaction in the next 4 frames follows from that choice.
    small.object().setPosition(large.object().position() + engine::Vec3(0.1f, 0, 0));
    frames(4);
    EXPECT_EQ(small.GetState() == State::Flee, chosen == nullptr);
    EXPECT_EQ(large.GetState() == State::Flee, chosen != nullptr);
    frames(60);
  }
}

TEST_F(WaterTankWindowTest, FishFleeFromADoubleTapAlsoTheOneThatItChose) {
  open();
  play("poke Fish_Goldfish\nrun 0.5");
  // One tap only chooses the fish, which goes on wandering; it takes the two quick ones below to
  // scare it.
  EXPECT_EQ(find<MMOWaterTankFish>()->GetState(), State::Wander);
  play("poke Fish_Goldfish\npoke Fish_Goldfish");
  frames(2);
  EXPECT_EQ(find<MMOWaterTankFish>()->GetState(), State::Flee);
}

TEST_F(WaterTankWindowTest, AFishIsInTheTankOrInTheBag) {
  open();
  play("reach Button_Out Fish_Goldfish");  // it swims about
  const struct {
    const char* order;
    // The first code has a message of its own that speaks of the bag, while the other is shown as
    // a bare error number.
    const char* text;
  } kRefusals[] = {{"refuse Packet_OutWarehouseItem 97000", "bag"},
                   {"refuse Packet_OutWarehouseItem -5", "Error : -5"}};
  for (const auto& refusal : kRefusals) {
    servers->command(refusal.order);
    play("tap Button_Out\ntap \"Yes\"");
    ASSERT_TRUE(until([&] { return robot->sees(refusal.text); })) << refusal.text;
    play("key Escape\nrun 0.5");
    // The fish may leave the client's data only once the server has agreed, so after a refusal it
    // must still be there.
    EXPECT_EQ(tank().m_dicDatas.size(), 1u);
  }
  play("tap Button_Out\ntap \"Yes\"");
  ASSERT_TRUE(until([this] { return find<MMOWaterTankFish>() == nullptr; }));
  EXPECT_TRUE(robot->sees("0 / 1000"));
  EXPECT_TRUE(until([this] { return !robot->sees("Little goldfish"); }));
  EXPECT_TRUE(until([this] { return find<MMOWaterTankHungryFX>() == nullptr; }));
  // The fish is now in the bag, so the client's item data is out of date and must be marked for
  // reading again.
  EXPECT_TRUE(RecvGlobalData::Instance().GetNeedRefresMMOItemData());
}

TEST_F(WaterTankWindowTest, ItsRoomIsReadAnewWhereAnAnswerWasLost) {
  // A figure that the server doesn't hold. As long as it is on screen the client is using its own
  // count, and "0 / 100" after opening again can only come from the server. The zero also shows
  // that the fish did leave the tank there, although the answer was lost.
  tank().m_iSupply = 55;
  open();
  for (int i = 0; i < 4; ++i) servers->command("breakoff Packet_OutWarehouseItem 3");
  play("reach Button_Out Fish_Goldfish\ntap Button_Out\ntap \"Yes\"\ntap okPopup/Button_Yes");
  EXPECT_TRUE(robot->sees("55 / 1000"));
  close();
  play("tap Group_Buttons/Tank\nwait \"0 / 100\"");
}

TEST_F(WaterTankWindowTest, NothingStaysWhenItHasClosed) {
  const auto notices = [this] { return application->device().notices.size(); };
  const std::size_t before = notices();
  std::size_t objects = 0;
  // The rounds mix ways of use: 0, 2 and 4 choose a fish from the list, 0 and 3 touch the close
  // button and a fish in the same frame, and the others close normally.
  for (int i = 0; i < 6; ++i) {
    SCOPED_TRACE(i);
    open();
    EXPECT_TRUE(isWaterHeard());
    EXPECT_EQ(notices(), before);
    if (i % 2 == 0) play("tap Button_List\ntap \"Little goldfish\"");
    if (i % 3 == 0) play("tap Anchor_TopRight/Button_Close Fish_Goldfish");  // two fingers in one frame
    if (i % 3 != 0) close();
    ASSERT_TRUE(until([this] { return find<Panel_WaterTank>() == nullptr; }));
    EXPECT_FALSE(isWaterHeard());
    // Closing leaves one hunger notice for the goldfish, and opening takes it back. If it weren't
    // taken back, the count would grow with each round.
    EXPECT_EQ(notices(), before + 1);
    frames(60);
    // The first two rounds may create things that stay for good, so the count after the second is
    // the measure for rounds 2 to 5.
    if (i == 1) objects = countObjects();
    if (i > 1) {
      EXPECT_EQ(countObjects(), objects);
    }
  }
}

TEST_F(WaterTankWindowTest, ALeftSceneEndsItWithItsSound) {
  open();
  play("stage 2\nwait scene FishingArea");
  EXPECT_EQ(find<Panel_WaterTank>(), nullptr);
  EXPECT_FALSE(isWaterHeard());
}

// Two small hands tap everything at once, and now and then an answer gets lost.
TEST_F(WaterTankWindowTest, WildFingersLoseNoFish) {
  constexpr int kFish = 6;
  servers->look([](peers::Store& store) {
    // Starts at 1 because the fixture has already added the first of the six.
    for (int i = 1; i < kFish; ++i) peers::Account(store, 1).addFish(kGoldfish);
  });
  tank().m_iSupply = 10 * kFish;
  open();
  later(61);
  // A generator of its own with a fixed seed, so that the same taps come in each run.
  engine::Random random(5);
  constexpr const char* kThings[] = {
      "Camera/Hunger",         "Fish_Goldfish",      "ButtonGroup/Button_List",  "Button_Out", "\"Little goldfish\"",
      "yesnoPopup/Button_Yes", "okPopup/Button_Yes", "WaterTank_FishList/Close", "300,400"};
  const auto any = [&] { return std::string(kThings[random.range(0, static_cast<int>(std::size(kThings)))]); };
  for (int i = 0; i < 250; ++i) {
    // Every 20th frame brings a new disturbance, in turn a garbled answer to taking out (0, 40,
    // 80) and a refused meal (20, 60, 100).
    if (i % 20 == 0)
      servers->command(i % 40 == 0 ? "garble Packet_OutWarehouseItem" : "refuse Packet_WarehouseItemFeed");
    // The result is ignored on purpose: many of these things aren't on screen at the moment they
    // are picked.
    robot->perform("poke " + any() + " " + any());
    frame();
  }
  frames(60);
  // An empty result means that the tap found its target, so this goes on until neither popup is
  // left. Questions are answered with No, so that no further fish is taken out while tidying up.
  while (robot->perform("poke okPopup/Button_Yes").empty() || robot->perform("poke yesnoPopup/Button_No").empty())
    frames(20);
  close();
  std::int64_t supply = 0, fish = 0, caught = 0;
  servers->look([&](peers::Store& store) {
    supply = peers::Account(store, 1).tankSupply();
    fish = *store.database.find<std::int64_t>("SELECT count(*) FROM fish WHERE owner = 1");
    // Sums the stacks in the bag, over a range of ids that includes the small and the larger
    // goldfish, as some may have grown before they were taken out.
    caught = *store.database.find<std::int64_t>(
        "SELECT sum(overlap) FROM item WHERE owner = 1 AND id BETWEEN 131001 AND 131003");
  });
  EXPECT_EQ(tank().m_iSupply, supply);
  EXPECT_EQ(tank().m_dicDatas.size(), static_cast<std::size_t>(fish));
  // At least one fish must have been taken out, or the sum below would prove little. With 4 left
  // in the tank the bag must hold 3, which makes 7.
  EXPECT_LT(fish, kFish);
  EXPECT_EQ(fish + caught, kFish + 1);  // one was in the bag
}

TEST_F(WaterTankWindowTest, AVisitorNeverSeesTheTankOfSomebodyElse) {
  WindowManager& windows = *WindowManager::Instance();
  constexpr std::int64_t kMina = 6, kTheo = 7;
  servers->look([](peers::Store& store) { peers::Account(store, kMina).addFish(kGoldfish); });
  windows.OpenWaterTank(kMina, "Mina", {});
  ASSERT_TRUE(until([this] { return find<MMOWaterTankFish>() != nullptr; }));
  // Well beyond the 61 seconds after which the player's own goldfish is hungry, yet a visitor must
  // not see a marker.
  later(100);
  frames(90);
  EXPECT_EQ(find<MMOWaterTankHungryFX>(), nullptr);
  close();
  // Given before the window opens, so that the list for this tank is the one refused. The title
  // still appears, but neither the fish of the tank visited before nor the player's own may fill
  // the gap.
  servers->command("refuse Packet_WarehouseItemList -1");
  windows.OpenWaterTank(kTheo, "Theo", {});
  play("wait \"Theo's water tank\"\nrun 1");
  EXPECT_EQ(find<MMOWaterTankFish>(), nullptr);
}

}  // namespace
}  // namespace client
