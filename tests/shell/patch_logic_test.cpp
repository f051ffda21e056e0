/*
 * Runs the patch screen from the info list to the last bundle. patch() builds a scene with the
 * logic and its gauge, waits for the list of bundles, starts the pass and gathers the captions
 * until the logic says it is done. If a caption shows an error, onRetry changes the server, so the
 * same pass can recover. Version numbers in the info list decide whether bundles on the disk are
 * thrown away first, and preferences and requests show the effect.
 */
#include "shell/patch_logic.h"

#include "engine/scene/tree_reader.h"
#include "engine/ui/classes.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "shell/classes.h"
#include "tables/string_manager.h"
#include "tests/shell/content_fixture.h"

namespace client {
namespace {

class PatchLogicTest : public ContentTest {
 protected:
  PatchLogicTest() {
    engine::registerUiClasses();
    RegisterShellClasses();
    // The info list names one bundle merely 2, while the server has it as korean_2: this prefix
    // makes up the difference.
    StringManager::ms_strBundleVoiceStart = "korean_";
    for (const char* name : {"strings", "globaltable", "korean_2", "table"}) serveBundle(name, "File.json", name);
    serve("/info.xml", R"(<?xml version="1.0"?><list><v CleanVer="3"/><v TryVer="5"/><b FileName="strings"/>
        <b FileName="globaltable"/><b FileName="2"/><b FileName="table"/></list>)");
  }

  // Plays the whole pass; answers every caption that the gauge showed.
  std::string patch() {
    // Must be set before loadScene, which uses it to build the page.
    world.setSceneBuilder([](engine::World& w, const std::string&) {
      return engine::readScene(w, R"({"children": [{"name": "Page", "SceneChanger": {},
          "PatchLogic": {"m_kPatchGauge": "Gauge", "m_labelLoading": "News"}, "children": [
          {"name": "News", "Label": {}},
          {"name": "Gauge", "ProgressBar": {}, "CommonBar": {}, "children": [{"name": "Label", "Label": {}}]}]}]})",
                               "patch");
    });
    world.loadScene("patch");
    waitFor([&] { return AssetBundleManager::Instance().m_AssetBundleManifest.has_value(); });
    PatchLogic& logic = *world.findFirst<PatchLogic>();
    const engine::Label& caption = *logic.object().find<engine::Label>("Gauge/Label");
    // The world's own clock, moved by the steps of waitFor, so the seconds measured don't depend
    // on the machine.
    const float start = world.clock().time();
    logic.StartPatchReal();
    std::string captions, last;
    EXPECT_TRUE(waitFor([&] {
      if (caption.text() != last) captions += (last = caption.text()) + "\n";
      // A dash with these spaces is found only in a caption that reports an error. Exchanging the
      // callback empties it before it runs, so later frames repeat nothing.
      if (captions.find(" -  ") != std::string::npos) Call(std::exchange(onRetry, {}));
      return logic.GetIsDone();
    }));
    seconds = world.clock().time() - start;
    EXPECT_FALSE(logic.object().find("Gauge")->active());
    return captions;
  }

  CommonCallBack onRetry;  // once
  float seconds = 0;
};

TEST_F(PatchLogicTest, GetsEveryBundleAndGoesOnAfterAFault) {
  const std::string place = std::string(kFolder) + "korean_2";
  const std::string bytes = files[place];
  // A file the server doesn't have is answered with 404, which the caption then shows.
  files.erase(place);
  onRetry = [&] { serve(place, bytes); };
  // The count stays at 3 during the fault and moves on once the bundle can be had.
  EXPECT_EQ(patch(), "1 / 4\n2 / 4\n3 / 4\n3 / 4 -  404 Not Found\n4 / 4\n");
  EXPECT_EQ(AssetBundleManager::Instance().ReadFile("korean_2/File.json"), "korean_2");
  // Both versions in one number: 3 * 10 + 5.
  EXPECT_EQ(preferences.getInt("CachingCleanVerGlobal") * 10 + preferences.getInt("BundleTryVerGlobal"), 35);
  EXPECT_GT(seconds, 2);  // the wiped disk is given time
  asked();

  // The next start finds everything on the disk, and looks more often.
  startAgain();
  EXPECT_TRUE(patch().ends_with("3 / 4\n4 / 4\n"));
  // Clean version 3 is already stored, so the disk is left alone and just the two lists are
  // requested.
  EXPECT_EQ(asked(), "Android info.xml ");
  EXPECT_LT(seconds, 2) << "nothing was wiped";

  // A higher clean version throws the disk's bundles away, once.
  serve("/info.xml", R"(<?xml version="1.0"?><list><v CleanVer="4"/><v TryVer="5"/><b FileName="table"/></list>)");
  startAgain();
  EXPECT_EQ(patch(), "1 / 1\n");
  // The table bundle hasn't changed, yet it is fetched again, because version 4 is above the
  // stored 3 and emptied the disk.
  EXPECT_EQ(asked(), "Android info.xml table ");
}

TEST_F(PatchLogicTest, NewerContentIsFoundThroughNewerLists) {
  // Since the client has asked for the lists, one bundle has got another name and one another content.
  serve("/info.xml", R"(<?xml version="1.0"?><list><b FileName="strings"/><b FileName="gone"/></list>)");
  onRetry = [this] {
    // Also enters the bundle's hash in the list on the server, which the client has to fetch again
    // to learn of it.
    serveBundle("fresh", "File.json", "fresh");
    serve("/info.xml", R"(<?xml version="1.0"?><list><b FileName="strings"/><b FileName="fresh"/></list>)");
  };
  patch();
  // Three failed tries for a bundle lead back to both lists. The strings bundle has arrived by
  // then and isn't requested twice.
  EXPECT_EQ(asked(), "Android info.xml strings gone gone gone Android info.xml fresh ");

  startAgain();
  // Serves new content under the old hash, so what arrives is refused until the list is renewed.
  serve(kFolder + std::string("table"), *engine::writeZip({{"File.json", "newer"}}));
  serve("/info.xml", R"(<?xml version="1.0"?><list><b FileName="fresh"/><b FileName="table"/></list>)");
  onRetry = [this] { serveBundle("table", "File.json", "newer"); };
  patch();
  // The fresh bundle isn't among the requests, as it was kept from the pass before.
  EXPECT_EQ(asked(), "Android info.xml table table table Android info.xml table ");
}

}  // namespace
}  // namespace client
