#include <gtest/gtest.h>

#include "games/run/match/run_manager.h"
#include "lobby/common_game_manager_util.h"
#include "lockstep/play/lockstep_manager.h"
#include "tests/client_in_scene.h"

namespace client {
namespace {

// The project's own stages, played by their scripts. The drain of health is left out: it decides how far a player gets,
// not whether the track can be run.
class StagesTest : public testing::TestWithParam<int> {
 protected:
  StagesTest() {
    CommonGameManagerUtil::ms_iDifficultyLevel = GetParam();
    RunManager::g_bTestPlay = RunManager::g_bAutoPlay = true;
    RunManager::ReserveUserData({{LockStepManager::ms_iMyPlayerID, eHeroDefine::Tobbel}});
  }
  ~StagesTest() override {
    CommonGameManagerUtil::ms_iDifficultyLevel = 1;
    RunManager::g_bTestPlay = RunManager::g_bAutoPlay = false;
  }

  // Until the condition holds or he dies.
  template <class Condition>
  bool run(Condition condition, float seconds) {
    for (float passed = 0; passed < seconds && !condition(); passed += kFrame) {
      application.frame(kFrame);
      RunPlayer* runner = me();
      if (runner == nullptr) continue;
      if (runner->IsDead()) return false;
      runner->SetHP(runner->GetMaxHP());
    }
    return condition();
  }
  static RunPlayer* me() { return RunManager::Instance() ? RunManager::Instance()->GetMyPlayer() : nullptr; }

  static constexpr float kFrame = 0.04f;
  ClientInScene application{"Run"};
};

TEST_P(StagesTest, ADemonstrationComesUnhurtToTheBonusStageAndBack) {
  ASSERT_TRUE(run([] { return me() != nullptr; }, 30));
  EXPECT_TRUE(run([] { return me()->IsBonusTime(); }, 150))
      << "it lacks a letter, or is lost at " << me()->GetPosition().X.AsFloat();
  const std::int32_t score = me()->GetScore();
  EXPECT_TRUE(run([] { return !me()->IsBonusTime(); }, 30));
  EXPECT_GT(me()->GetScore(), score * 11 / 10);
  run([] { return false; }, 8);
  EXPECT_FALSE(me()->IsDead()) << me()->GetPosition().X.AsFloat();
  EXPECT_EQ(me()->GetGameResult().iObstacleCollision, 0);
}
INSTANTIATE_TEST_SUITE_P(AtAllDifficulties, StagesTest, testing::Values(1, 2, 3));

}  // namespace
}  // namespace client
