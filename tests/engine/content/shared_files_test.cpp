/*
 * Tests how scenes get their clips, controllers and sounds through one shared store. Content names
 * a file without its ending, and the store finds the file and hands the same result to everyone
 * who asks. The first test reads on the spot and counts the reads. The second lets a worker thread
 * decode the files before the scene is built and checks which thread did the reading.
 */
#include "engine/content/shared_files.h"

#include <gtest/gtest.h>

#include <map>
#include <mutex>
#include <thread>

#include "engine/animation/animator.h"
#include "engine/animation/classes.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/classes.h"
#include "engine/core/log.h"
#include "engine/core/tasks.h"
#include "engine/render/assets.h"
#include "engine/render/scene_preparation.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "tests/engine/media_files/sound_files.h"
#include "tests/until.h"

using namespace engine;

namespace {

TEST(SharedFiles, ContentNamesThemWithoutTheirEnding) {
  // The classes have to be known before a scene text can name them as components.
  registerAnimationClasses();
  registerAudioClasses();
  // Three kinds of file stand behind names without endings: "pet/moves" and "pet/pet" in the scene
  // below differ in what is asked for, clips or a controller, and that decides the ending.
  const std::map<std::string, std::string> files{
      {"pet/moves.clips.json", R"({"Idle": {"length": 2, "wrap": "Loop"}})"},
      {"pet/pet.animator.json", R"({"layers": [{"states": [{"name": "Idle"}]}]})"},
      {"bark.wav", waveFile(0.5f, 1, 8000, 16)}};
  int reads = 0;
  shareFiles([&](const std::string& path) {
    const auto found = files.find(path);
    // Counts only files that exist, since one name may be tried with several endings.
    reads += found != files.end();
    return found == files.end() ? std::nullopt : std::optional(found->second);
  });

  World world(Clock::Source::Manual);
  installAnimation(world);
  LogCapture log;
  // Both pets name the same controller and clips. "purr" has no file: the scene is still read, and
  // only the log tells of it.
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
  // The same object, not merely an equal one.
  EXPECT_EQ(world.findObject("second")->get<Animator>()->controller(), animator->controller());
  EXPECT_EQ(reads, 3) << "each file once";
  EXPECT_TRUE(log.contains("purr")) << log.text();
}

TEST(SharedFiles, WorkersDecodeTheSoundsAndMovesOfAScene) {
  registerAnimationClasses();
  registerAudioClasses();
  const std::string yard = R"({"children": [
      {"name": "dog", "AudioSource": {"clip": "dogs/bark"}, "Animator": {"clips": ["dogs/moves"]}}]})";
  // The scene is here as a file and is also built from the same text by the scene builder below.
  // The moves come as glTF this time, under the same kind of short name.
  const std::map<std::string, std::string> files{{"scenes/Yard.json", yard},
                                                 {"dogs/bark.wav", waveFile(0.5f, 1, 8000, 16)},
                                                 {"dogs/moves.glb", R"({"asset": {"version": "2.0"}})"}};
  // The reader may be called by the worker and by the test's own thread, so the list of thread ids
  // needs a lock.
  std::mutex mutex;
  std::vector<std::thread::id> readers;
  const auto read = [&](const std::string& path) {
    const std::lock_guard lock(mutex);
    const auto found = files.find(path);
    // Notes only the two files that are to be decoded by the worker.
    if (path == "dogs/bark.wav" || path == "dogs/moves.glb") readers.push_back(std::this_thread::get_id());
    return found == files.end() ? std::nullopt : std::optional(found->second);
  };
  setAssetSource(read);
  shareFiles(read);

  Tasks tasks{1};
  World world(Clock::Source::Manual);
  world.setSceneBuilder([&yard](World& scene, const std::string& name) { return readScene(scene, yard, name); });
  prepareScenes(world, Preparation::ByWorkers);
  world.loadScene("Yard");
  // Loading is spread over frames, so the world is stepped until the dog is there.
  ASSERT_TRUE(happens([&] { return world.findObject("dog") != nullptr; }, [&] { world.step(0.01f, 0); }));
  EXPECT_TRUE(world.findObject("dog")->get<AudioSource>()->clip());
  // Had the scene's building not found the decoded files, it would have read them again, and this
  // thread's id would be in the list.
  EXPECT_EQ(readers.size(), 2u) << "each file once";
  for (const std::thread::id reader : readers) EXPECT_NE(reader, std::this_thread::get_id());
  setAssetSource({});
}

}  // namespace
