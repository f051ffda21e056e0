#include "engine/content/shared_files.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/animation/animator.h"
#include "engine/animation/classes.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/classes.h"
#include "engine/core/log.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "tests/engine/media_files/sound_files.h"

using namespace engine;

namespace {

TEST(SharedFiles, ContentNamesThemWithoutTheirEnding) {
  registerAnimationClasses();
  registerAudioClasses();
  const std::map<std::string, std::string> files{
      {"pet/moves.clips.json", R"({"Idle": {"length": 2, "wrap": "Loop"}})"},
      {"pet/pet.animator.json", R"({"layers": [{"states": [{"name": "Idle"}]}]})"},
      {"bark.wav", waveFile(0.5f, 1, 8000, 16)}};
  int reads = 0;
  shareFiles([&](const std::string& path) {
    const auto found = files.find(path);
    reads += found != files.end();
    return found == files.end() ? std::nullopt : std::optional(found->second);
  });

  World world(Clock::Source::Manual);
  installAnimation(world);
  LogCapture log;
  ASSERT_TRUE(readScene(world, R"({"children": [
      {"name": "pet", "Animator": {"controller": "pet/pet", "clips": ["pet/moves"]},
       "AudioSource": {"clip": "bark", "playsAtStart": true}},
      {"name": "second", "Animator": {"controller": "pet/pet", "clips": ["pet/moves"]},
       "AudioSource": {"clip": "purr"}}]})",
                        "scene"));
  world.step(0.1f, 0);
  const auto* animator = world.findObject("pet")->get<Animator>();
  EXPECT_TRUE(animator->inState("Idle"));
  ASSERT_EQ(animator->currentClips().size(), 1u);
  EXPECT_EQ(animator->currentClips()[0].clip->length, 2);
  EXPECT_TRUE(world.findObject("pet")->get<AudioSource>()->playing());
  EXPECT_EQ(world.findObject("second")->get<Animator>()->controller(), animator->controller());
  EXPECT_EQ(reads, 3) << "each file once";
  EXPECT_TRUE(log.contains("purr")) << log.text();
}

}  // namespace
