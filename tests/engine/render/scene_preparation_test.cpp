/*
 * Checks that what a scene needs is loaded before it opens, and released when no scene needs it
 * any more. The files are a map in memory: a scene includes a lamp template, whose material names
 * a picture. read() serves all of them and notes the thread that asked, so a test can tell how
 * often a file was read and whether a worker did it. Each test calls prepareScenes() first and
 * then opens scenes by stepping the world.
 */
#include "engine/render/scene_preparation.h"

#include <gtest/gtest.h>

#include <map>
#include <mutex>
#include <thread>

#include "engine/core/log.h"
#include "engine/core/tasks.h"
#include "engine/graphics/image.h"
#include "engine/render/assets.h"
#include "engine/render/render_system.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "tests/until.h"

namespace engine {
namespace {

// A room with a lamp: the scene names a template, this one a picture.
class ScenePreparationTest : public testing::Test {
 protected:
  ScenePreparationTest() {
    RenderSystem::registerComponents();
    // The object in each scene has the name of the scene. openScene() relies on this to see that
    // the scene is there.
    for (const std::string scene : {"Room", "Hall"}) {
      files["scenes/" + scene + ".json"] = R"({"children": [{"name": ")" + scene + R"(", "include": "things/lamp"}]})";
    }
    files["things/lamp.json"] =
        R"({"MeshRenderer": {"materials": [{"shader": "Unlit", "_MainTex": "pictures/glow"}]}})";
    files["pictures/glow.png"] = encodePng(Image(2, 2));
    setAssetSource([this](const std::string& path) { return read(path); });
    // Template names come without an ending, while the asset source gets the path with ".png" on
    // it. The keys of the map have to match both.
    world.templates().setSource([this](const std::string& name) { return read(name + ".json"); });
    world.setSceneBuilder([this](World& scene, const std::string& name) {
      const std::optional<std::string> text = read("scenes/" + name + ".json");
      return text && readScene(scene, *text, name);
    });
  }
  ~ScenePreparationTest() override {
    // The source refers to this fixture, so it must be replaced before the fixture is gone.
    dropAllAssets();
    setAssetSource({});
  }

  std::optional<std::string> read(const std::string& path) {
    // Workers and the main thread both come through here, and the note of the reader changes the
    // map. A path that isn't there leaves no note.
    const std::lock_guard lock(mutex);
    const auto found = files.find(path);
    if (found == files.end()) return {};
    readers[path].push_back(std::this_thread::get_id());
    return found->second;
  }

  // Answers the number of frames.
  int openScene(const std::string& name) {
    world.loadScene(name);
    int frames = 0;
    EXPECT_TRUE(happens([&] { return world.findObject(name) != nullptr; }, [&] { world.step(0.01f), ++frames; }));
    return frames;
  }

  // The order counts: members are destroyed from the last to the first, so the world and the
  // workers go before the files and the mutex they use.
  std::mutex mutex;
  std::map<std::string, std::string> files;
  std::map<std::string, std::vector<std::thread::id>> readers;
  Tasks tasks{2};
  World world{Clock::Source::Manual};
};

TEST_F(ScenePreparationTest, WorkersReadWhatTheSceneNames) {
  prepareScenes(world, Preparation::ByWorkers);
  // The world keeps stepping while the workers read, so the scene can't be there after the first
  // frame.
  EXPECT_GT(openScene("Room"), 1);
  ASSERT_EQ(readers["pictures/glow.png"].size(), 1u);
  EXPECT_NE(readers["pictures/glow.png"][0], std::this_thread::get_id());
  EXPECT_TRUE(findTexture("pictures/glow"));
  openScene("Hall");
  EXPECT_EQ(readers["pictures/glow.png"].size(), 1u) << "it was there";
}

TEST_F(ScenePreparationTest, WhatCodeWillAskForWaitsForIt) {
  files["pictures/coat.png"] = encodePng(Image(2, 2));
  // The function names assets that no scene file mentions, for code that will want them later.
  prepareScenes(world, Preparation::ByWorkers, [] { return std::vector<std::string>{"pictures/coat"}; });
  openScene("Room");
  // The picture has no user yet and still must survive this. Had it been dropped, findTexture()
  // would read it again, on this thread, and the checks below would fail.
  dropUnusedAssets();
  // A weak pointer watches the texture without keeping it alive.
  const std::weak_ptr<Texture> coat = findTexture("pictures/coat");
  ASSERT_EQ(readers["pictures/coat.png"].size(), 1u);
  EXPECT_NE(readers["pictures/coat.png"][0], std::this_thread::get_id());
  for (int i = 0; i < 200; ++i) world.step(0.01f);
  EXPECT_TRUE(coat.expired()) << "nobody has asked for it";
}

TEST_F(ScenePreparationTest, ReleasesWhatNoSceneUsesAnyMore) {
  prepareScenes(world, Preparation::Alone);
  openScene("Room");
  const Ref<SceneObject> lamp = world.templates().find("things/lamp");
  const std::weak_ptr<Texture> glow = findTexture("pictures/glow");
  openScene("Hall");
  for (int i = 0; i < 200; ++i) world.step(0.01f);
  EXPECT_TRUE(lamp && !glow.expired()) << "it uses them, too";
  // This scene includes nothing, so neither lamp nor picture has a user after it opens. The
  // template goes at once, the picture only after some more time, here within 200 steps of 0.01
  // seconds.
  files["scenes/Yard.json"] = R"({"children": [{"name": "Yard"}]})";
  openScene("Yard");
  EXPECT_FALSE(lamp);
  EXPECT_FALSE(glow.expired()) << "code may ask for it soon";
  for (int i = 0; i < 200; ++i) world.step(0.01f);
  EXPECT_TRUE(glow.expired());
}

TEST_F(ScenePreparationTest, AloneItTakesOneFrame) {
  prepareScenes(world, Preparation::Alone);
  EXPECT_EQ(openScene("Room"), 1);
  EXPECT_EQ(readers["pictures/glow.png"].size(), 1u);
}

TEST_F(ScenePreparationTest, OpensTheSceneThatWasAskedForLast) {
  prepareScenes(world, Preparation::ByWorkers);
  world.loadScene("Room");
  world.step(0.01f);
  openScene("Hall");
  // A late result for the first scene would show up in these frames and open it over the second.
  for (int i = 0; i < 20; ++i) world.step(0.01f);
  EXPECT_EQ(world.activeScene(), "Hall");
  EXPECT_FALSE(world.findObject("Room"));
}

TEST_F(ScenePreparationTest, OpensWithFaultyFilesAndTellsOnce) {
  files["pictures/glow.png"] = "no picture";
  prepareScenes(world, Preparation::ByWorkers);
  // The capture has to begin before the scene opens. Each message ends in one line break, so one
  // break means one message, although several steps may want the picture.
  const LogCapture log;
  openScene("Room");
  const std::string told = log.text();
  EXPECT_EQ(std::count(told.begin(), told.end(), '\n'), 1) << told;
  EXPECT_TRUE(log.contains("pictures/glow.png")) << told;
}

TEST_F(ScenePreparationTest, SomeFilesOnlyTheMainThreadFinds) {
  const auto main = std::this_thread::get_id();
  // The first function finds nothing. The second runs on the main thread and answers either null
  // for a missing file or a function that reads it, which a worker may call. That function holds
  // the path by value, since the reference ends with the call.
  setAssetSource([](const std::string&) { return std::nullopt; },
                 [&](const std::string& path) -> std::function<std::optional<std::string>()> {
                   EXPECT_EQ(std::this_thread::get_id(), main);
                   if (!files.contains(path)) return nullptr;
                   return [this, path] { return read(path); };
                 });
  prepareScenes(world, Preparation::ByWorkers);
  openScene("Room");
  ASSERT_EQ(readers["pictures/glow.png"].size(), 1u);
  EXPECT_NE(readers["pictures/glow.png"][0], main);
}

}  // namespace
}  // namespace engine
