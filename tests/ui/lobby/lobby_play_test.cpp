#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/files/files.h"
#include "foundation/object_pooling_manager.h"
#include "foundation/sound/sound_manager.h"
#include "tests/robot/robot.h"

namespace client {
namespace {

// Set CLIENT_PICTURES to a folder to look at the lobby, too.
TEST(LobbyPlayTest, EveryScreenOpensAndLeadsBack) {
  const char* pictures = std::getenv("CLIENT_PICTURES");
  Application application({.options = {.offscreen = true, .scene = "Lobby"},
                           .content = CLIENT_CONTENT,
                           .files = testing::TempDir() + "lobby",
                           .window = pictures != nullptr,
                           .clock = engine::Clock::Source::Manual});
  const auto script = engine::readFile(CLIENT_ROOT "/tests/ui/lobby/lobby.txt");
  ASSERT_TRUE(script);
  robot::Robot robot(application, pictures ? pictures : "");
  EXPECT_EQ(robot.play("wait \"Star Shooter\"\nrun 1.5"), "");
  const SoundManager& sounds = *SoundManager::Instance();
  const float halfIn = sounds.GetBGMVolume();
  ASSERT_EQ(robot.play(*script), "");
  EXPECT_GT(halfIn, 0);
  EXPECT_LT(halfIn, sounds.GetBGMVolume());

  // Every touch of the avatar takes its stars from the pool.
  for (int i = 0; i < 6; ++i) EXPECT_EQ(robot.play("tap Left/Avatar\nrun 1.5"), "");
  EXPECT_EQ(ObjectPoolingManager::GetPoolSize("Stars"), 2);
}

}  // namespace
}  // namespace client
