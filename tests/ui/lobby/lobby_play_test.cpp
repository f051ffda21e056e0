#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/files/files.h"
#include "foundation/sound/sound_manager.h"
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

}  // namespace
}  // namespace client
