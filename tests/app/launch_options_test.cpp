/*
 * Checks the parsing of command line words: good ones fill the options, and bad ones give no
 * options but a message that names the word at fault.
 */
#include "app/launch_options.h"

#include <gtest/gtest.h>

namespace client {
namespace {

TEST(LaunchOptionsTest, UnderstandsItsWords) {
  const char* words[] = {"--offscreen", "--size", "640x360", "--scene", "Gallery", "--for", "2.5", "--player", "ann-2"};
  std::string fault;
  const auto options = parseLaunchOptions(words, fault);
  ASSERT_TRUE(options) << fault;
  EXPECT_TRUE(options->offscreen);
  EXPECT_EQ(options->width, 640);
  EXPECT_EQ(options->height, 360);
  EXPECT_EQ(options->scene, "Gallery");
  // 2.5 has an exact float value, so plain equality will do.
  EXPECT_EQ(options->seconds, 2.5f);
  EXPECT_EQ(options->player, "ann-2");
}

TEST(LaunchOptionsTest, NamesTheWordItDoesNotUnderstand) {
  struct Case {
    std::vector<const char*> words;
    const char* fault;
  };
  // An unknown word, a missing value, half a size, a width of 0, a negative time and a name with
  // path characters.
  const Case cases[] = {
      {{"--fast"}, "--fast"},
      {{"--size"}, "--size needs"},
      {{"--size", "640"}, "--size needs"},
      {{"--size", "0x9"}, "--size needs"},
      {{"--for", "-1"}, "--for needs"},
      {{"--player", "../x"}, "--player needs"},
  };
  for (const Case& c : cases) {
    std::string fault;
    EXPECT_FALSE(parseLaunchOptions(c.words, fault));
    // Looks for a part only, so the rest of the message may change freely.
    EXPECT_NE(fault.find(c.fault), std::string::npos) << fault;
  }
}

}  // namespace
}  // namespace client
