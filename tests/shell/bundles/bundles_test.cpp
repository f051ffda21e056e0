/*
 * Takes bundles from a content server to the client's disk and into use. Starter runs the
 * initialisation, which gets the list of bundles with their hashes; load() then fetches one bundle
 * and read() takes a file out of it. Serving a file without renewing the list makes a bundle that
 * doesn't fit its hash, and startAgain() stands for a restart that keeps the disk. The record of
 * requests shows what came from the server and what was there already.
 */
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "tests/shell/content_fixture.h"

namespace client {
namespace {

class Starter : public engine::Component {
 public:
  void onStart() override { run(start()); }
  engine::Routine start() {
    co_await BundleManager::Initialize();
    // Reached only when the initialisation has ended, so it stays false while the list can't be
    // had.
    done = true;
  }
  bool done = false;
};

class BundlesTest : public ContentTest {
 protected:
  bool initialize() {
    // A fresh object each time, since onStart is what sets the initialisation going.
    const Starter& starter = *world.create("Starter")->add<Starter>();
    return waitFor([&] { return starter.done; });
  }
  // Answers what went wrong.
  std::string load(const std::string& bundle) {
    // An error left by an earlier attempt would otherwise be taken for the result of this one.
    bundles().m_DownloadingErrors.erase(bundle);
    bundles().LoadAssetBundle(bundle);
    // The entry goes when the download has ended, whether well or badly.
    waitFor([&] { return !bundles().m_DownloadingWWWs.contains(bundle); });
    const auto error = bundles().m_DownloadingErrors.find(bundle);
    return error != bundles().m_DownloadingErrors.end() ? error->second.strText : "";
  }
  static AssetBundleManager& bundles() { return AssetBundleManager::Instance(); }
  static std::string read(const std::string& path) { return bundles().ReadFile(path).value_or("none"); }
};

TEST_F(BundlesTest, UnchangedBundlesAreNeverDownloadedTwice) {
  serveBundle("strings", "UI.xml", "old");
  // One name is the beginning of the next and both hold a Cat.json, so a path must be matched to
  // the right bundle.
  serveBundle("mmo/pet", "Cat.json", "cat");
  serveBundle("mmo/pet/template", "Cat.json", "small cat");
  ASSERT_TRUE(initialize());
  // Being in the list isn't enough: a bundle can be read once it is loaded.
  EXPECT_EQ(read("strings/UI.xml"), "none");
  for (const char* bundle : {"strings", "mmo/pet", "mmo/pet/template"}) EXPECT_EQ(load(bundle), "") << bundle;
  EXPECT_EQ(asked(), "Android strings pet template ");
  EXPECT_EQ(read("strings/UI.xml"), "old");
  EXPECT_EQ(read("mmo/pet/Cat.json"), "cat");
  EXPECT_EQ(read("mmo/pet/template/Cat.json"), "small cat");
  EXPECT_EQ(read("mmo/pet/Dog.json"), "none");

  // After a new start only the changed one is asked for, and the disk keeps none that is out of use.
  serveBundle("strings", "UI.xml", "new");
  startAgain();
  ASSERT_TRUE(initialize());
  EXPECT_EQ(load("strings") + load("mmo/pet"), "");
  // The pet bundle is loaded as well but comes from the disk, as its hash is the same.
  EXPECT_EQ(asked(), "Android strings ");
  EXPECT_EQ(read("strings/UI.xml"), "new");
  // The new strings, pet and template; the old strings bundle is gone.
  EXPECT_EQ(engine::listFiles(folders.cache() + "/bundles").size(), 3u);

  // What is dropped there takes nothing from who has it open.
  bundles().DropKept("mmo/pet");
  EXPECT_EQ(engine::listFiles(folders.cache() + "/bundles").size(), 2u);
  EXPECT_EQ(read("mmo/pet/Cat.json"), "cat");
}

TEST_F(BundlesTest, DamagedBundlesAreRefusedUntilTheyComeWhole) {
  serveBundle("strings", "UI.xml", "text");
  ASSERT_TRUE(initialize());
  const std::string whole = files[std::string(kFolder) + "strings"];
  // The list keeps the hash of the whole archive, so the half can't match it.
  serve(std::string(kFolder) + "strings", whole.substr(0, whole.size() / 2));
  EXPECT_EQ(load("strings"), "damaged on its way");
  EXPECT_FALSE(bundles().IsLoaded("strings"));
  EXPECT_TRUE(engine::listFiles(folders.cache() + "/bundles").empty());
  setDown(true);
  // The error begins with the HTTP status, and only that part is compared.
  EXPECT_EQ(load("strings").substr(0, 3), "503");
  setDown(false);
  serve(std::string(kFolder) + "strings", whole);
  EXPECT_EQ(load("strings"), "");
  EXPECT_EQ(read("strings/UI.xml"), "text");

  // A disk can fail, too.
  const std::string folder = folders.cache() + "/bundles/";
  const std::vector<std::string> kept = engine::listFiles(folder);
  ASSERT_EQ(kept.size(), 1u);
  std::string changed = whole;
  // Flips a single bit, so the size stays the same and just the content gives the damage away.
  changed[45] ^= 1;
  ASSERT_TRUE(engine::writeFile(folder + kept[0], changed));
  startAgain();
  ASSERT_TRUE(initialize());
  // The damaged copy on the disk mustn't count as the bundle: loading has to end with the right
  // text all the same.
  EXPECT_EQ(load("strings"), "");
  EXPECT_EQ(read("strings/UI.xml"), "text");
}

TEST_F(BundlesTest, TheListIsAskedForUntilItComes) {
  serveBundle("strings", "UI.xml", "text");
  const std::string list = std::string(kFolder) + "Android";
  // Broken in three ways: no archive, no list in it, and a hash that would name a file elsewhere.
  for (const std::string& broken :
       {std::string("no archive"), *engine::writeZip({{"Other.json", "{}"}}),
        *engine::writeZip({{AssetBundleManifest::kFile, R"({"bundles": {"strings": "../../../preferences"}})"}})}) {
    startAgain();
    // Forgets the requests of the round before, so that the four below belong to this one.
    asked();
    dialogs = 0;
    const std::string good = std::exchange(files[list], broken);
    const Starter& starter = *world.create("Starter")->add<Starter>();
    ASSERT_TRUE(waitFor([&] { return dialogs == 1; }));
    // One request and three repeats come before the player is asked.
    EXPECT_EQ(asked(), "Android Android Android Android ");
    press();
    ASSERT_TRUE(waitFor([&] { return dialogs == 2; }));
    // Pressing the button starts another round of requests; it doesn't let the client go on
    // without a list.
    EXPECT_FALSE(starter.done);
    serve(list, good);
    press();
    EXPECT_TRUE(waitFor([&] { return starter.done; }));
  }
}

TEST_F(BundlesTest, TheOldListCountsUntilANewerOneComes) {
  serveBundle("strings", "UI.xml", "text");
  ASSERT_TRUE(initialize());
  setDown(true);
  bool lost = false;
  // With the server down, success would be wrong here, so its callback fails the test.
  BundleManager::Renew([] { ADD_FAILURE(); }, [&lost] { lost = true; });
  // Works without the server because the list from the first time is still held.
  EXPECT_TRUE(initialize());
  ASSERT_TRUE(waitFor([&] { return lost; }));
  EXPECT_EQ(dialogs, 0);
  setDown(false);
  EXPECT_EQ(load("strings"), "");
}

TEST_F(BundlesTest, BundleListsMustBeWhole) {
  const auto info = ReadBundleInfo(R"(<?xml version="1.0"?><list><a CleanVer="3"/><b TryVer="0"/>
      <c FileName="shoot/fx" Game="-1"/><d FileName="voice"/><e Other="1"/></list>)");
  ASSERT_TRUE(info);
  // The entry with an unknown attribute counts too; its fields merely stay unset.
  ASSERT_EQ(info->size(), 5u);
  EXPECT_EQ((*info)[0].iCleanVer, 3);
  EXPECT_EQ((*info)[1].iTryVer, 0);
  EXPECT_EQ((*info)[2].strFileName + std::to_string(*(*info)[2].iGame), "shoot/fx-1");
  // No game given is something else than -1, which the entry before it states outright.
  EXPECT_FALSE((*info)[3].iGame);
  // In turn: nothing at all, no root, a root without entries, text in place of entries, and a tag
  // left open.
  for (const char* broken : {"", "<?xml version='1.0'?>", "<list/>", "<?xml version='1.0'?><list>text</list>",
                             "<?xml version='1.0'?><list><a FileName='x'></list>"}) {
    EXPECT_FALSE(ReadBundleInfo(broken)) << broken;
  }
}

}  // namespace
}  // namespace client
