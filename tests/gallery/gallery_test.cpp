#include <gtest/gtest.h>

#include "engine/files/files.h"
#include "tests/robot/robot.h"

namespace {

TEST(GalleryTest, EveryWidgetCanBeUsed) {
  client::Application application({.options = {.offscreen = true, .scene = "Gallery"},
                                   .content = CLIENT_CONTENT,
                                   .files = testing::TempDir() + "gallery",
                                   .clock = engine::Clock::Source::Manual});
  const auto script = engine::readFile(CLIENT_ROOT "/tests/gallery/gallery.txt");
  ASSERT_TRUE(script);
  EXPECT_EQ(robot::Robot(application, {}).play(*script), "");
}

}  // namespace
