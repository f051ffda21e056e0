/*
 * Checks that choosing a game in the lobby fetches the bundles which that game needs. The fixture
 * serves four bundles and an info list that assigns them to games, then opens a small lobby scene.
 * choose() sets the game, switches the logic on and steps the world until CheckBundle reports,
 * collecting the captions of the bar on the way. The tests compare captions, requests and the
 * files kept on the disk.
 */
#include "shell/lobby_patch_logic.h"

#include <algorithm>

#include "engine/scene/tree_reader.h"
#include "engine/ui/classes.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "shell/classes.h"
#include "tables/data_manager.h"
#include "tests/shell/content_fixture.h"

namespace client {
namespace {

class LobbyPatchLogicTest : public ContentTest {
 protected:
  LobbyPatchLogicTest() {
    // The scene below names its components by text, so their classes must be registered before it
    // is read.
    engine::registerUiClasses();
    RegisterShellClasses();
    for (const char* name : {"all", "first", "second", "common"}) serveBundle(name, "File.json", name);
    serve("/info.xml", R"(<?xml version="1.0"?><list><b FileName="all" Game="-1"/><b FileName="first" Game="1"/>
        <b FileName="second" Game="2"/><b FileName="common"/></list>)");
    world.setSceneBuilder([](engine::World& w, const std::string&) {
      return engine::readScene(w, R"({"children": [{"name": "Page", "SceneChanger": {}},
          {"name": "Patch", "LobbyPatchLogic": {}, "children": [{"name": "LoadingLabel", "Label": {}},
          {"name": "LoadingBar", "ProgressBar": {}, "CommonBar": {}, "children": [{"name": "Label", "Label": {}}]}]}]})",
                               "lobby");
    });
    world.loadScene("lobby");
    // CheckBundle needs the list of bundles, which arrives some frames after the scene.
    waitFor([] { return AssetBundleManager::Instance().m_AssetBundleManifest.has_value(); });
    logic = world.findFirst<LobbyPatchLogic>(engine::Include::Inactive);
  }
  // Plays one pass; answers the captions.
  std::string choose(int game) {
    ChosenGame::ms_iGameIndex = game;
    // Drops what the start or an earlier choice requested.
    asked();
    logic->object().setActive(true);
    int finished = 0;
    logic->CheckBundle([&](bool bDone) {
      ++finished;
      done = bDone;
    });
    const engine::Label& caption = *logic->object().find<engine::Label>("LoadingBar/Label");
    std::string captions, last;
    EXPECT_TRUE(waitFor([&] {
      // Notes a caption only when it changes, since most frames show the same one again.
      if (caption.text() != last) captions += (last = caption.text()) + "\n";
      return finished > 0;
    }));
    // The callback has to come exactly once, on failure as on success.
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(logic->object().find("LoadingBar")->active());
    return captions;
  }

  LobbyPatchLogic* logic = nullptr;
  bool done = false;
};

TEST_F(LobbyPatchLogicTest, AGameGetsItsOwnBundlesAndThoseOfAll) {
  // Those that name no game aren't counted.
  EXPECT_EQ(choose(1), "1 / 2\n2 / 2\n3 / 2\n");
  // Three files come while the total counts two, which is how the bar gets to 3 / 2.
  EXPECT_EQ(asked(), "info.xml all first common ");
  choose(2);
  // The bundles shared with game 1 are there already; the info list is fetched anew with each
  // choice.
  EXPECT_EQ(asked(), "info.xml second ");
}

TEST_F(LobbyPatchLogicTest, WhatCannotBeHadEndsTheAttemptWithoutAQuestion) {
  const std::string bundle = std::string(kFolder) + "second";
  const std::string list = std::string(kFolder) + "Android";
  // A copy to restore from, because the loop overwrites the served files.
  const std::map<std::string, std::string> whole = files;
  const std::vector<std::string> missing[] = {{"/info.xml"}, {bundle}, {bundle, list}};
  for (const std::vector<std::string>& paths : missing) {
    for (const std::string& path : paths) serve(path, "damaged");
    choose(2);
    EXPECT_FALSE(done) << paths.back();
    // Made whole again, so that each round fails through its own files alone.
    for (const std::string& path : paths) serve(path, whole.at(path));
  }
  choose(2);
  EXPECT_TRUE(done);
  // Covers the three failures together: none of them opened a dialog.
  EXPECT_EQ(dialogs, 0);
}

TEST_F(LobbyPatchLogicTest, AHigherCleanVersionEmptiesOnlyWhatTheListNames) {
  choose(1);
  choose(2);
  const auto kept = [this] { return engine::listFiles(folders.cache() + "/bundles"); };
  // Three from the first choice, and the second game's own.
  EXPECT_EQ(kept().size(), 4u);
  serve("/info.xml", R"(<?xml version="1.0"?><list><v CleanVer="3"/><b FileName="second" Game="2"/></list>)");
  // The new list names just the bundle called second, so that one is emptied, though game 1 is
  // chosen: 4 - 1 = 3 stay.
  choose(1);
  const std::vector<std::string> left = kept();
  EXPECT_EQ(left.size(), 3u);
  // Files on the disk are named after the hash of their content.
  EXPECT_EQ(std::count(left.begin(), left.end(), manifest.dicHash["second"] + ".zip"), 0);
}

}  // namespace
}  // namespace client
