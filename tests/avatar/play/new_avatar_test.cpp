/*
 * Plays two scripts against local servers, each in an application of its own, and compares the
 * avatar record after both. The first run begins with its files folder removed; the second finds
 * there whatever the first one left. RecvGlobalData outlives each application, which is why the
 * record can still be read after play returns.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/files/files.h"
#include "net/web/recv_global_data.h"
#include "peers/server/local_servers.h"
#include "tests/robot/robot.h"

namespace client {
namespace {

// Set CLIENT_PICTURES to a folder to look at the screens, too.
std::string Pictures() {
  const char* folder = std::getenv("CLIENT_PICTURES");
  return folder ? folder : "";
}

TEST(NewAvatarTest, IsMadeSignedUpAndComesBackAtTheNextStart) {
  peers::LocalServers servers({.content = CLIENT_CONTENT, .ports = peers::LocalServers::kFreePorts});
  ASSERT_TRUE(servers.running());
  const std::string pictures = Pictures();
  const auto play = [&](const char* name) {
    // 320 gives a height of 180, 1280 one of 720.
    const int width = pictures.empty() ? 320 : 1280;
    Application application({.options = {.offscreen = true, .width = width, .height = width * 9 / 16, .player = "ann"},
                             .content = CLIENT_CONTENT,
                             .serverInfo = servers.serverInfo(),
                             .files = testing::TempDir() + "new_avatar",
                             .clock = engine::Clock::Source::Manual});
    const auto script = engine::readFile(std::string(CLIENT_ROOT "/tests/avatar/play/") + name);
    ASSERT_TRUE(script);
    EXPECT_EQ(robot::Robot(application, pictures).play(*script), "");
  };
  engine::removeFolder(testing::TempDir() + "new_avatar");
  play("new_avatar.txt");
  const MMOUserCustomData made = RecvGlobalData::Instance().GetUserCustomData();
  // Without this the comparison below could succeed with the record still in memory from the first
  // run.
  RecvGlobalData::Instance().InitData();
  play("same_avatar.txt");
  EXPECT_EQ(RecvGlobalData::Instance().GetUserCustomData(), made);
}

}  // namespace
}  // namespace client
