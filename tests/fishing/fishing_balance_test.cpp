/*
 * Simulated players fish with the game's real tables, and their success rates are held against
 * bounds for each size of fish. wins() plays one game frame by frame, and successes() repeats it a
 * hundred times with the settings for a rod, a bait and a fish. The shared random numbers are
 * seeded for each test, which makes the counts repeatable. A second test follows the reward tables
 * to see which fish can be caught at all and compares this with their habitats.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <deque>
#include <iterator>
#include <set>
#include <string>

#include "engine/core/random.h"
#include "engine/files/files.h"
#include "fishing/play/mmo_fishing_manager.h"
#include "tables/game_table_data_util.h"
#include "tests/records/record_fixture.h"

namespace client {
namespace {

// How somebody plays: sees late, reckons with some of the window's own speed and changes his mind now and then.
struct Player {
  // In seconds, like the other two. It decides how old the picture is that the player acts on.
  float delay;
  float foresight;  // seconds
  float pause;      // between two decisions
};
constexpr Player kGivesUp{0, 0, 100}, kBeginner{0.45f, 0, 0.3f}, kChild{0.35f, 0.1f, 0.2f}, kSkilled{0.25f, 0.3f, 0.1f};

enum eItem : std::int32_t { kRod = 110001, kStrongRod = 110004, kWorm = 110002, kShrimp = 110003 };

// The loop ends only when the game calls onGameEnd, so the settings must lead to a win, a loss or
// a timeout.
bool wins(const MMOFishingGameSettings& settings, const Player& player) {
  constexpr float kFrame = 1.0f / 60, kPuzzled = 2;  // seconds in which one only holds the button
  MMOFishingGame game;
  bool over = false, won = false;
  // Starting one pause before zero lets the first decision come as soon as it is wanted.
  float fish = 0, lastChange = -player.pause;
  game.onGameEnd.add([&](bool success, float) { over = true, won = success; });
  game.onFishPositionChanged.add([&](float position) { fish = position; });
  game.Initialize(settings);
  game.StartPulling();
  std::deque<float> seen;  // how far the fish is above the window
  for (float time = 0; !over; time += kFrame) {
    game.Update(kFrame);
    // The window's speed times the foresight is taken off, so the player aims at where the window
    // will be. With a foresight of 0.3 and a speed of 0.5 he lets go when the fish is still 0.15
    // above.
    seen.push_back(fish - game.GetMyPosition() - player.foresight * game.GetPullVelocity());
    // The front of the queue is the oldest remembered frame. A delay of 0.45 keeps about 27
    // frames, so the player reacts to what happened that long ago.
    if (static_cast<float>(seen.size()) > player.delay / kFrame) seen.pop_front();
    const bool pulls = time < kPuzzled || seen.front() > 0;
    // Nothing is done if the button is already as wanted or if the last change is too recent.
    if (pulls == game.IsPulling() || time - lastChange < player.pause) continue;
    lastChange = time;
    pulls ? game.StartPulling() : game.EndPulling();
  }
  return won;
}

class FishingBalanceTest : public RecordTest {
 protected:
  FishingBalanceTest() {
    loadOwn<Data_Fishing>("Fishing");
    engine::Random::shared().seed(1);
  }
  template <class Row>
  static void loadOwn(const std::string& name) {
    // A file that can't be read becomes an empty text. The string lives until the call returns, so
    // the pointer stays valid for loadTable.
    loadTable<Row>(engine::readFile(CLIENT_ROOT "/content/tables/Data_" + name + ".json").value_or("").c_str());
  }
  // Of a hundred.
  static int successes(std::int32_t rod, std::int32_t bait, std::int32_t fish, const Player& player) {
    // All hundred games share the same settings and differ only by the random numbers drawn while
    // playing.
    const auto settings = MMOFishingManager::CreateGameSettings({}, std::array{rod, bait, fish});
    int count = 0;
    for (int i = 0; i < 100; ++i) count += wins(settings, player) ? 1 : 0;
    return count;
  }
};

// Everybody lands the little ones; for the big ones it takes practice, a good rod and a better bait.
TEST_F(FishingBalanceTest, SmallFishAreForBeginnersBigOnesWantMore) {
  constexpr std::int32_t kFish = 3;
  for (const Data_Fishing& row : *GameTableDataUtil::GetGameDataList<Data_Fishing>()) {
    // The three sizes of a kind have consecutive IDs, and the small one's is divisible by 3.
    const std::int32_t small = row.ID, medium = small + 1, big = small + 2;
    if (row.Type != kFish || small % 3 != 0) continue;                // the first of a kind's three
    EXPECT_LE(successes(kRod, kWorm, small, kGivesUp), 45) << small;  // not by themselves
    EXPECT_GE(successes(kRod, kWorm, small, kBeginner), 80) << small;
    EXPECT_GE(successes(kRod, kWorm, small, kChild), 90) << small;
    EXPECT_GE(successes(kRod, kShrimp, medium, kChild), 80) << medium;
    // The same child lands at most 20 of these with the plain rod and the worm but at least 60
    // with the strong rod and shrimp, so equipment must make up for missing skill.
    EXPECT_LE(successes(kRod, kWorm, big, kChild), 20) << big;
    EXPECT_GE(successes(kStrongRod, kWorm, big, kSkilled), 50) << big;
    EXPECT_GE(successes(kStrongRod, kShrimp, big, kChild), 60) << big;
  }
}

TEST_F(FishingBalanceTest, OnlyFishThatBiteHaveAHabitat) {
  assets["MMOItem"] = engine::readFile(CLIENT_ROOT "/content/avatar/MMOItem.json").value_or("");
  // The asset is put in place first. Dropping the old instance then makes the manager start afresh
  // and read it in Initialize().
  MMOResourceTableManager::SetInstance(nullptr);
  MMOResourceTableManager::Instance().Initialize();
  loadOwn<Data_Item>("Item");
  loadOwn<Data_Skill>("Skill");
  loadOwn<Data_RewardGroup>("RewardGroup");
  loadOwn<Data_Reward>("Reward");
  // Everything that some skill can give is collected by going from the skill to its reward group,
  // on to the rewards and from there to the items. The set removes items that several rewards
  // share.
  std::set<std::int32_t> bite;
  for (const Data_Skill& skill : *GameTableDataUtil::GetGameDataList<Data_Skill>()) {
    for (const std::int32_t id : GameTableDataUtil::GetGameData<Data_RewardGroup>(skill.RewardGroup)->Rewards()) {
      const auto* reward = GameTableDataUtil::GetGameData<Data_Reward>(id);
      if (reward != nullptr) std::ranges::copy(reward->Items(), std::inserter(bite, bite.end()));
    }
  }
  for (const Data_Item& item : *GameTableDataUtil::GetGameDataList<Data_Item>()) {
    if (item.Type != Data_Item::kFish) continue;
    const MMOItemData* look = MMOResourceTableManager::Instance().FindItemData(item.Resource);
    // This works in both directions: a fish that can be caught needs an area, and one that no
    // skill gives must have none.
    EXPECT_EQ(look->area.empty(), !bite.contains(item.ID)) << item.ID;
  }
}

}  // namespace
}  // namespace client
