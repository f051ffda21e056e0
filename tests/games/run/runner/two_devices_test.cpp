/*
 * Plays the same two minutes twice, once on player 0's device and once on player 1's, and demands
 * the same state hash in each frame. Both runs draw their inputs from a generator with the same
 * seed, so the own player ID is all that differs. A frame runs act(), then frame(), then state();
 * the hashes are gathered and compared only after both runs are over.
 */
#include <random>
#include <set>

#include "lockstep/play/lockstep_manager.h"
#include "lockstep/state_hash.h"
#include "tests/games/run/runner/hand_made_track.h"

namespace client {
namespace {

// All kinds of effects, also those that only one device shows
constexpr const char* kHeroes[] = {
    R"("maxJumpStep": 3, "skill": [
      {"useType": "Manual", "chargeDuration": 3, "dischargeDuration": 2, "maxOverlapCount": 2, "playSkillAnimation": true,
       "effects": [{"effectType": "PlaySFX", "intValue1": 1}, {"effectType": "Transform"}, {"effectType": "ShowBlackBackground"},
        {"effectType": "Dash", "floatValue1": 1.7, "intValue1": 1}, {"effectType": "FadeAmbientColor"}]},
      {"chargeMethod": "Jump2", "chargeDuration": 2, "dischargeDuration": 0.6, "maxOverlapCount": 1, "effects": [
        {"effectType": "PlayFX", "stringValue1": "Spark", "stringValue2": "Camera"}, {"effectType": "ShortDash", "floatValue1": 2}]},
      {"maxOverlapCount": 1, "defaultOverlapCount": 1, "effects": [{"effectType": "Escape", "floatValue1": 0.1}]}])",
    R"("hitDamageMultiplier": 0.5, "skill": [
      {"useType": "Manual", "target": "Party", "chargeDuration": 4, "dischargeDuration": 2, "maxOverlapCount": 1, "effects": [
        {"effectType": "Giant"}, {"effectType": "Magnet", "floatValue1": 5, "floatValue2": 6},
        {"effectType": "ChangeDamage", "floatValue1": 0.7}, {"effectType": "IgnoreTimeDamage"}]},
      {"chargeMethod": "GetItem", "chargeDuration": 3, "dischargeDuration": 1, "maxOverlapCount": 1, "effects": [
        {"effectType": "SpawnRandomBlock2", "cycle": 0.3, "floatValue1": 6, "intValue1": 1, "floatValue2": 3,
         "stringValue1": "star,3,1,crown,1,2,heart,1,1,letter,1,1", "intValue2": 1},
        {"effectType": "SpawnRandomBlock", "floatValue1": 7, "floatValue2": 1, "floatValue3": 1, "stringValue1": "crown,1,1,rocket,1,1"},
        {"effectType": "ReplaceObstacle", "floatValue1": 6, "stringValue1": "star"}, {"effectType": "PlayCommonSkill", "intValue1": 19},
        {"effectType": "UpgradeScoreItem", "floatValue1": 6, "floatValue2": 1.5, "intValue1": 2}]},
      {"maxOverlapCount": 1, "defaultOverlapCount": 1, "effects": [{"effectType": "Revive", "floatValue1": 0.5}]}])"};

struct Device : RunnerTest {
  // The ID goes in first, so that whatever is made afterwards already finds it. Both devices then
  // build the same heroes and gaps (40 to 48, 80 to 88, up to 960 to 968) in the same order.
  explicit Device(std::uint8_t own) {
    LockStepManager::ms_iMyPlayerID = own;
    tables.texts["RunSound"] = R"({"sfxData": [{"index": 1, "name": "jump", "channel": 1, "volume": 1}]})";
    heroes({kHeroes[0], kHeroes[1]});
    for (int place = 40; place < 1000; place += 40) gap(place, place + 8);
    for (const eHeroDefine hero : {eHeroDefine::Zunder, eHeroDefine::Tobbel}) {
      runner({.hero = hero, .readyItems = {1, 2, 3, 4, 1, 2}});
    }
  }
  // The ID is static and would stay behind for the next device or test.
  ~Device() override { LockStepManager::ms_iMyPlayerID = 0; }
  // googletest leaves TestBody() pure virtual, so a fixture made by hand needs one.
  void TestBody() override {}

  std::uint64_t state() const {
    StateHash hash;
    for (const RunPlayer* who : party) who->AddState(hash);
    for (const RunBlock* block : match->GetBlocks()) block->AddState(hash);
    return hash.GetValue();
  }
  // What two children do, and what stands in their way
  void act(std::mt19937& chance) {
    constexpr const char* kBlocks[] = {"stone", "beam", "star", "star", "crown", "heart", "rocket", "spring", "letter"};
    using Action = void (RunPlayer::*)();
    constexpr Action kActions[] = {&RunPlayer::Action_AButton, &RunPlayer::Action_AButtonRelease,
                                   &RunPlayer::Action_BButton, &RunPlayer::Action_BButtonRelease,
                                   &RunPlayer::Action_CButton};
    // What is drawn may depend on earlier draws but not on the own player: one draw more on one
    // device would shift all its later inputs. At 50 frames a second, 1 in 15 is about three
    // buttons a second and 1 in 500 a bonus flag about every ten seconds, for each runner.
    for (RunPlayer* who : party) {
      if (chance() % 15 == 0) (who->*kActions[chance() % std::size(kActions)])();
      if (chance() % 30 == 0) put(kBlocks[chance() % std::size(kBlocks)], x(*who) + 12, 0.3f, who);
      if (chance() % 100 == 0) who->UseReadyItem(static_cast<eRunReadyItemIndex>(chance() % 7), chance() % 2 == 0);
      if (chance() % 200 == 0) who->Continue();
      if (chance() % 500 == 0) who->SetBonusFlag(static_cast<int>(chance() % 9), true);
    }
  }
};

TEST(TwoDevices, ComputeTheSameWhoeverPlaysOnThem) {
  constexpr int kFrames = 50 * 120;
  const auto play = [](std::uint8_t own) {
    Device device(own);
    std::mt19937 chance(7);
    std::vector<std::uint64_t> states;
    std::set<PlayerState> lived;
    for (int i = 0; i < kFrames; ++i) {
      device.act(chance);
      device.frame();
      states.push_back(device.state());
      for (const RunPlayer* who : device.party) lived.insert(who->GetState());
    }
    // Equal hashes prove little if nothing happened, so the inputs must lead through six different
    // states.
    EXPECT_EQ(lived.size(), 6u);  // they ran, died, escaped and came back
    return states;
  };
  // play(0) is over and its Device gone before play(1) starts, so the two don't fight over the
  // static ID.
  const auto one = play(0), other = play(1);
  // Stops at the first frame that differs, since later differences may only follow from it.
  for (int i = 0; i < kFrames; ++i)
    ASSERT_EQ(one[static_cast<std::size_t>(i)], other[static_cast<std::size_t>(i)]) << "in game frame " << i;
}

}  // namespace
}  // namespace client
