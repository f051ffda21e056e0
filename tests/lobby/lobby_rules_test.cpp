/*
 * Checks small rules of the lobby one at a time: the colour of a ping, the row a ranking scrolls
 * to, a skipped season, the game clock and a paid start. Several of them live in static or shared
 * state, so the tests set the values they depend on before they ask.
 */
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/files/preferences.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "fixed/frame_timer.h"
#include "foundation/kept.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/panel_ranking.h"
#include "lobby/season_popup.h"
#include "lockstep/play/lockstep_manager.h"
#include "net/web/recv_global_data.h"
#include "tables/data_manager.h"

namespace client {
namespace {

TEST(LobbyRules, APingHasItsColor) {
  // The borders count: 70 is still plain, 71 to 109 are yellow and 110 is red.
  for (const auto& [ping, text] :
       {std::pair(70, "70ms"), {71, "[ffff00]71ms"}, {109, "[ffff00]109ms"}, {110, "[ff0000]110ms"}}) {
    LockStepManager::ms_iPing = ping;
    EXPECT_EQ(CommonGameManagerUtil::GetPingViewString(), text);
  }
}

TEST(LobbyRules, TheOwnRowIsSeenAndNothingBehindTheLast) {
  // Five rows fit the view. Counted from 0, rows 1 and 2 are in view at the top already, and 17 is
  // the last middle with two rows after it, so 18 is held there.
  constexpr float kCell = 100, kView = 500;
  EXPECT_EQ(Panel_Ranking::GetCenterRow(1, 20, kCell, kView), -1);
  EXPECT_EQ(Panel_Ranking::GetCenterRow(2, 20, kCell, kView), -1);
  EXPECT_EQ(Panel_Ranking::GetCenterRow(9, 20, kCell, kView), 9);
  EXPECT_EQ(Panel_Ranking::GetCenterRow(18, 20, kCell, kView), 17);
}

TEST(LobbyRules, ASeasonIsSkippedForADay) {
  engine::Preferences preferences;
  engine::Clock clock{engine::Clock::Source::Manual};
  EXPECT_FALSE(SeasonPopup::IsSkippedToday("2"));
  const auto skip = [&clock](int days) {
    kept::SeasonSkipped.Set(1, "2");
    kept::SeasonSkipDate.Set(std::to_string(clock.now().addHours(24 * days).date().milliseconds), "2");
  };
  skip(0);
  EXPECT_TRUE(SeasonPopup::IsSkippedToday("2"));
  EXPECT_FALSE(SeasonPopup::IsSkippedToday("3"));
  // The stored date is now yesterday's, so the skip has run out although its flag is still set.
  skip(-1);
  EXPECT_FALSE(SeasonPopup::IsSkippedToday("2"));
}

// A result stops the game's clock, and effects that come from pools wait for it, also in the land of blocks.
TEST(LobbyRules, TheLastGamesClockRunsAgain) {
  engine::World world(engine::Clock::Source::Manual);
  FrameTimer::PauseFrame();
  // No step follows, so adding the Lobby has to resume the clock by itself.
  world.create("Lobby")->add<Lobby>();
  EXPECT_FALSE(FrameTimer::ms_bPause);
}

// The heart that the server took for a game that never began.
TEST(LobbyRules, AStartIsPaidOnceForItsPlayerAndGame) {
  RecvGlobalData::Instance().m_lIdx = 7;
  ChosenGame::ms_iGameIndex = 0;
  EXPECT_FALSE(CommonGameManagerUtil::IsStartPaid());
  CommonGameManagerUtil::SetStartPaid(1);
  EXPECT_TRUE(CommonGameManagerUtil::IsStartPaid());
  ChosenGame::ms_iGameIndex = 1;
  EXPECT_FALSE(CommonGameManagerUtil::IsStartPaid());
  // Back to the paid game, so that just the player differs in the next check.
  ChosenGame::ms_iGameIndex = 0;
  RecvGlobalData::Instance().m_lIdx = 8;
  EXPECT_FALSE(CommonGameManagerUtil::IsStartPaid());
  RecvGlobalData::Instance().m_lIdx = 7;
}

}  // namespace
}  // namespace client
