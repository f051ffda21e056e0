/*
 * Plays the gallery's script in a whole application that draws offscreen, and checks which sounds
 * are heard. A listener on the world's audio notes the name of each clip that is played, so that
 * clicks can be counted and the latest sound looked at.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/audio/audio.h"
#include "engine/audio/audio_source.h"
#include "engine/files/files.h"
#include "foundation/sound/sound_manager.h"
#include "tests/robot/robot.h"

namespace {

TEST(GalleryTest, EveryWidgetCanBeUsed) {
  client::Application application({.options = {.offscreen = true, .width = 640, .height = 360, .scene = "Gallery"},
                                   .content = CLIENT_CONTENT,
                                   .files = testing::TempDir() + "gallery",
                                   .clock = engine::Clock::Source::Manual});
  std::vector<std::string> sounds;
  engine::Audio::of(application.world()).played.add([&](const engine::AudioSource& source) {
    sounds.push_back(source.clip()->name);
  });
  const auto script = engine::readFile(CLIENT_ROOT "/tests/gallery/gallery.txt");
  ASSERT_TRUE(script);
  // An empty answer means that the script ran to its end; otherwise the text appears in the
  // failure.
  EXPECT_EQ(robot::Robot(application, {}).play(*script), "");
  EXPECT_EQ(std::count(sounds.begin(), sounds.end(), "Sound/UI/click"), 5)
      << "one for each tap but that on the text field";

  // The sounds of the interface are known by their numbers, so one that lacks moves all after it.
  client::SoundManager::PlayUISound(client::eUISound::Water);
  EXPECT_EQ(sounds.back(), "Sound/UI/waterchoise");
}

}  // namespace
