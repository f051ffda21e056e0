#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/files/files.h"
#include "tests/play_through/story.h"

namespace client {
namespace {

constexpr const char* kStories = CLIENT_ROOT "/tests/play_through/stories";

// Each file is a test. Set CLIENT_PICTURES to a folder to look at the screens, too.
class PlayThroughTest : public testing::TestWithParam<std::string> {};

TEST_P(PlayThroughTest, Ends) {
  const auto script = engine::readFile(std::string(kStories) + "/" + GetParam());
  ASSERT_TRUE(script);
  const char* pictures = std::getenv("CLIENT_PICTURES");
  Story story(testing::TempDir() + "story_" + GetParam(), pictures != nullptr ? pictures : "");
  EXPECT_EQ(story.play(*script), "");
}

INSTANTIATE_TEST_SUITE_P(Stories, PlayThroughTest, testing::ValuesIn(engine::listFiles(kStories, "*.txt")),
                         [](const auto& story) { return story.param.substr(0, story.param.find('.')); });

}  // namespace
}  // namespace client
