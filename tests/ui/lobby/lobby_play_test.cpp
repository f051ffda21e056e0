/*
 * Plays the whole client, offscreen and in the real lobby, with scripts that a robot carries out.
 * play() returns an empty string when a script went through, so most checks compare with "". The
 * clock is manual, which makes "run 1.5" the same stretch of game time on any machine. Between
 * scripts the tests call into the game directly to bring about what a player alone can't, such as
 * a friend who leaves.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/core/frame_pace.h"
#include "engine/files/files.h"
#include "fixed/frame_timer.h"
#include "foundation/client_front.h"
#include "foundation/sound/sound_manager.h"
#include "lobby/lobby.h"
#include "lobby/panel_player_select.h"
#include "lobby/panel_ready.h"
#include "lockstep/play/lockstep_manager.h"
#include "shell/service_manager.h"
#include "tables/data_manager.h"
#include "tests/robot/robot.h"
#include "ui/top_menu.h"
#include "ui/top_title.h"

namespace client {
namespace {

// Set CLIENT_PICTURES to a folder to look at the lobby, too.
class LobbyPlayTest : public testing::Test {
 protected:
  // Must stay above application and robot: members are initialized in the order of their
  // declaration, and both read it.
  const char* pictures = std::getenv("CLIENT_PICTURES");
  Application application{{.options = {.offscreen = true, .scene = "Lobby"},
                           .content = CLIENT_CONTENT,
                           .files = testing::TempDir() + "lobby",
                           .window = pictures != nullptr,
                           .clock = engine::Clock::Source::Manual}};
  robot::Robot robot{application, pictures ? pictures : ""};
};

TEST_F(LobbyPlayTest, EveryScreenOpensAndLeadsBack) {
  const auto script = engine::readFile(CLIENT_ROOT "/tests/ui/lobby/lobby.txt");
  ASSERT_TRUE(script);
  EXPECT_EQ(robot.play("wait \"Star Shooter\"\nrun 1.5"), "");
  const SoundManager& sounds = *SoundManager::Instance();
  // The music is still fading in here, 1.5 seconds after the title shows. Later it must be louder
  // than this, but not have started from nothing.
  const float halfIn = sounds.GetBGMVolume();
  ASSERT_EQ(robot.play(*script), "");
  EXPECT_GT(halfIn, 0);
  EXPECT_LT(halfIn, sounds.GetBGMVolume());
  EXPECT_TRUE(ServiceManager::Instance()->IsInitIAP()) << "the store opens before the shop does";
}

TEST_F(LobbyPlayTest, TheBarsFollowTheGame) {
  EXPECT_EQ(robot.play("wait \"Star Shooter\"\nrun 0.2"), "");
  ChosenGame::ms_iGameIndex = 2;
  TopMenu::Instance()->SetGameMode(true);
  TopTitle& title = *TopTitle::Instance();
  title.ShowGameName(true);
  title.RefreshGameName();
  title.SetTitleText("");
  title.ShowGameOver(true);
  EXPECT_EQ(robot.play("wait \"Season\"\nwait \"End game\"\ngone Buttons/Cafe\nshot game"), "");
  title.ShowGameOver(false);
  title.ShowWebviewMenu(true);
  title.MenuChoise(0, true);
  EXPECT_EQ(robot.play("wait \"News\"\nshot tabs"), "");
}

// Both have chosen their heroes, or pressed "Start!", when the friend or the line is gone.
TEST_F(LobbyPlayTest, NothingLeadsIntoAMatchWhoseRoomHasEnded) {
  const auto heroes = [] {
    LobbyPanel::GoTo(kPlayerSelect);
    for (const std::int32_t player : {0, 1}) Panel_PlayerSelect::Instance->SetSelect(player, player);
  };
  const auto film = [] {
    LobbyPanel::GoTo(kReady);
    for (const std::int32_t player : {0, 1}) Panel_Ready::Instance->RecvReady({.iPlayerID = player});
  };
  const auto friendGone = [] { Lobby::Instance()->TellFriendLeft(); };
  const auto lineGone = [] { ClientFront::current().ReturnToGameList(); };
  // The time in seconds passes between both players being ready and the end of the room, so that
  // the end falls into different moments of the way to the match. The lambdas become plain
  // function pointers and so can't capture anything.
  const struct {
    void (*begin)();
    float seconds;
    void (*end)();
    const char* next;
  } kCases[] = {{heroes, 0.3f, lineGone, ""},
                {film, 0.2f, friendGone, "wait \"Your friend has left.\"\nrun 1\ntap \"OK\""},
                {film, 2, lineGone, ""}};
  ASSERT_EQ(robot.play("wait \"Star Shooter\"\nrun 1.5"), "");
  for (const auto& way : kCases) {
    Lobby::ChoiseGame(static_cast<std::int32_t>(eGameDefine::Shooting));
    LockStepManager::ms_singleGame = false;
    way.begin();
    ASSERT_EQ(robot.play("run " + std::to_string(way.seconds)), "");
    way.end();
    // Only the friend's leaving shows a dialog that has to be tapped away. An empty script does
    // nothing.
    EXPECT_EQ(robot.play(way.next), "");
    // Five seconds give a match that is still on its way time to start. The lobby must then still
    // be there and react to a tap.
    EXPECT_EQ(robot.play("run 5\ntap \"Star Runner\"\nin Lobby \"My room\""), "") << way.seconds;
    // PlayBGM returns false for music that is playing already, which shows that the lobby's own is
    // back.
    EXPECT_FALSE(SoundManager::PlayBGM("LocalBGM2", true, false)) << "it plays";
  }
}

TEST_F(LobbyPlayTest, OnlyAMatchForTwoHasItsOwnPace) {
  // The client starts in the lobby, so the second round also covers coming back from another
  // scene.
  for (const char* scene : {"Village", "Lobby"}) {
    FrameTimer::SetFrameTick(false);
    application.world().loadScene(scene);
    EXPECT_EQ(robot.play(std::string("wait scene ") + scene), "");
    EXPECT_EQ(engine::FramePace::target(), 60) << scene;
  }
}

}  // namespace
}  // namespace client
