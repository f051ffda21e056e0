/*
 * Makes the project's real content with the content maker and checks that it is whole, that the
 * code under src names only texts and sounds that are there, and that broken sources are reported
 * by file and place. Smaller tests feed a Workshop a few files of their own and look at the
 * bundles, atlas and pictures that come out. Those work in a folder cleared around each test,
 * while the whole content goes to one place shared by the suite and removed after its last test.
 */
#include "tools/content_maker/content_maker.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/graphics/image.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/texture.h"
#include "engine/render/assets.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/folder_table_source.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "tools/content_maker/atlas.h"
#include "tools/content_maker/drawing_looks.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

class ContentMakerTest : public testing::Test {
 protected:
  // The folder is cleared beforehand, too, since a run that broke off leaves its files.
  ContentMakerTest() : folder(testing::TempDir() + "content_maker_test") { engine::removeFolder(folder); }
  ~ContentMakerTest() override { engine::removeFolder(folder); }
  static void TearDownTestSuite() { engine::removeFolder(project()); }

  // The project's whole content, which takes long: all tests make it in the same place, where the next finds it.
  static std::string project() { return testing::TempDir() + "content_maker_test_project"; }

  // Code names each text once, in one of the files for it, and none that isn't there. Needs the texts.
  static void checkTextsInCode() {
    // Counts the texts found, so that a search that finds nothing can't pass.
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(CLIENT_ROOT "/src")) {
      if (!entry.is_regular_file()) continue;
      const bool isPlace = entry.path().filename() == "string_ids.h";
      const std::string code = engine::readFile(entry.path().string()).value_or("");
      // Matches only whole numbers of 6 to 8 digits, such as 20100001, and no piece of a longer
      // one.
      const std::regex number("\\b[0-9]{6,8}\\b");
      for (std::sregex_iterator found(code.begin(), code.end(), number), end; found != end; ++found) {
        const bool isText = !client::StringManager::GetString(std::stoll(found->str())).empty();
        // Fails both ways: for a text's number outside string_ids.h and for a number in
        // string_ids.h that has no text.
        EXPECT_EQ(isText, isPlace) << entry.path() << ": " << found->str();
        count += isText;
      }
    }
    EXPECT_GT(count, 50);
  }

  // Whoever plays a sound by its name asks the bundle that has it; a file's own helpers ask as the file does.
  static void checkSoundsInCode() {
    // The keys have to match the names in direct, as places.at throws for one that is missing
    // here.
    const std::map<std::string, std::vector<std::string>> places = {
        {"PlaySFX", {"bundles/sfx"}},         {"PlayBGM", {"bundles/bgm", "builtin/Sound/Music"}},
        {"PlayMMOSFX", {"bundles/mmo/sfx"}},  {"PlayBGM_MMO", {"bundles/mmo/bgm"}},
        {"Play3DAudio", {"bundles/mmo/sfx"}}, {"PlayENV", {"bundles/env", "builtin/Sound/Environment"}}};
    const std::regex direct(R"(\b(PlaySFX|PlayMMOSFX|Play3DAudio|PlayBGM|PlayBGM_MMO|PlayENV)\()");
    // Takes the quoted name in group 2; group 3 tells whether a plus follows, when the name is
    // just a beginning. The raw string needs its delimiter re, because the pattern contains a
    // closing bracket followed by a quote.
    const std::regex named(R"re(\bPlay(\w*SFX|\w*Sound|3DAudio|BGM\w*|Voice|Effect)\((?:\d, )?"([^"]+)"( \+)?)re");
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(CLIENT_ROOT "/src")) {
      if (!entry.is_regular_file()) continue;
      const std::string code = engine::readFile(entry.path().string()).value_or("");
      // Gathered for each file alone, from all the bundles its direct calls play from.
      std::set<std::string> known;
      for (std::sregex_iterator found(code.begin(), code.end(), direct), end; found != end; ++found) {
        for (const std::string& place : places.at((*found)[1])) {
          for (const std::string& file : engine::listFiles(project() + "/" + place, "*.ogg")) known.insert(file);
        }
      }
      // Without a direct call nothing tells which bundle the file's names belong to.
      if (known.empty()) continue;
      for (std::sregex_iterator found(code.begin(), code.end(), named), end; found != end; ++found, ++count) {
        // A whole name is looked up with its ending, as Knock.ogg; a beginning such as Step_ stays
        // open.
        const std::string name = (*found)[2].str() + ((*found)[3].matched ? "" : ".ogg");
        // Sorted names with the same beginning stand together, and lower_bound gives the first of
        // them, so one comparison is enough: Step_ leads to Step_0.ogg if that is the first.
        const auto first = known.lower_bound(name);
        EXPECT_TRUE(first != known.end() && first->starts_with(name)) << entry.path() << ": " << found->str();
      }
    }
    EXPECT_GT(count, 40);
  }

  std::string folder;
};

TEST_F(ContentMakerTest, TheProjectsContentIsWhole) {
  // A file no source accounts for, which makeContent has to clear away.
  const std::string leftover = project() + "/builtin/windows/of_an_earlier_run.json";
  EXPECT_TRUE(engine::writeFile(leftover, "{}"));
  EXPECT_EQ(makeContent(CLIENT_ROOT "/content", project()), std::vector<std::string>{});
  EXPECT_FALSE(engine::readFile(leftover));
  EXPECT_EQ(checkLinks(project()), std::vector<std::string>{});

  // The client finds a complete avatar and its texts in it.
  client::FolderTableSource source(project());
  client::MMOResourceTableManager::Instance().Initialize(false, true);
  const client::MMOUserCustomData avatar = client::MMOCustomUtility::GetDefaultUserCustomData();
  for (const auto part :
       {client::eMMOClothPart::Eye, client::eMMOClothPart::InnerUpper, client::eMMOClothPart::InnerLower}) {
    EXPECT_NE(client::GameTableDataUtil::GetGameData<client::Data_Fashion>(avatar.Cloth(part).fashionID), nullptr);
  }
  for (const client::Language& language : client::GetLanguages()) {
    for (const bool builtIn : {true, false}) {
      client::StringManager::LoadStrings(language.iSystemNumber, builtIn);
      EXPECT_FALSE(client::StringManager::GetString(20100001).empty()) << language.strWord;
    }
  }
  // The loop ends with whichever language is listed last, so 23 is loaded again for the comparison
  // and for the check of the texts in code.
  client::StringManager::LoadStrings(23, true);
  EXPECT_EQ(client::StringManager::GetString(20100001), "확인");
  client::StringManager::InitSLangFilter(*engine::readFile(project() + "/published/slang.zip"));
  EXPECT_TRUE(client::StringManager::HasSLangWords("바 보"));
  EXPECT_FALSE(client::StringManager::HasSLangWords("hello"));
  checkTextsInCode();
  // Lists the sounds in project(), so it has to come after makeContent.
  checkSoundsInCode();
}

TEST_F(ContentMakerTest, AGamesTemplatesComeWithItsBundles) {
  // Bundles whose name starts with run/ belong to games 1 and 3; village belongs to no game.
  engine::writeFile(folder + "/source/bundles.json", R"({"ofGames": [{"start": "run/", "games": [1, 3]}]})");
  engine::writeFile(folder + "/source/bundles/run/fx/Spark.json", R"({"ParticleSystem": {}})");
  engine::writeFile(
      folder + "/source/bundles/run/fx/Dot.svg",
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="2"><rect width="4" height="2"/></svg>)");
  engine::writeFile(folder + "/source/bundles/village/Tree.json", "{}");
  engine::writeFile(folder + "/source/bundles/shaders/Glow.glsl", "@like Particle\n@blend add\n");
  Workshop workshop(folder + "/source", folder + "/made");
  makeBundledFiles(workshop);
  makeShaders(workshop);
  makeBundles(workshop);
  EXPECT_EQ(workshop.faults(), std::vector<std::string>{});
  EXPECT_EQ(workshop.bundles().at("run/fx").at("Spark.json"), R"({"ParticleSystem": {}})");
  EXPECT_EQ(engine::decodeImage(workshop.bundles().at("run/fx").at("Dot.png")).image.width, 4);
  EXPECT_TRUE(engine::findShader("Glow"));
  const std::string ofAll = *engine::readFile(folder + "/made/published/globalbundleinfo.xml");
  const std::string ofGames = *engine::readFile(folder + "/made/published/bundleinfo.xml");
  // Asks for the second of the two games, so an entry for the first alone isn't enough.
  EXPECT_NE(ofGames.find(R"(FileName="run/fx" Game="3")"), std::string::npos) << ofGames;
  EXPECT_EQ(ofAll.find("run/fx"), std::string::npos) << ofAll;
  EXPECT_NE(ofAll.find(R"(FileName="village")"), std::string::npos) << ofAll;
}

TEST_F(ContentMakerTest, AnAtlasShowsEachPictureAsItWas) {
  struct Case {
    const char* name;
    int width, height;
    engine::Color32 color;
  };
  // Unless turned, tall and low share a square page only if its side is at least 2050: one above
  // the other takes 1990 + 60 = 2050, side by side takes 30 + 2040 = 2070. On smaller pages they
  // have to be kept apart.
  const Case cases[] = {
      {"red", 10, 6, {255, 0, 0, 255}}, {"tall", 30, 1990, {0, 0, 9, 255}}, {"low", 2040, 60, {0, 9, 0, 255}}};
  AtlasPictures pictures;
  for (const Case& c : cases) pictures[c.name] = engine::Image(c.width, c.height, c.color);
  Workshop workshop(folder, folder + "/made");
  writeAtlas(workshop, "signs", pictures);
  EXPECT_EQ(workshop.faults(), std::vector<std::string>{});

  // The made files stand in for the client's own assets. The source refers to this test, so it is
  // taken back at the end, after the assets loaded through it are dropped.
  engine::setAssetSource(
      [this](const std::string& path) { return engine::readFile(folder + "/made/builtin/" + path); });
  const auto atlas = engine::findAtlas("pictures/signs");
  for (const Case& c : cases) {
    const engine::Sprite* sprite = atlas->find(c.name);
    ASSERT_TRUE(sprite) << c.name;
    EXPECT_EQ(sprite->size, engine::Vec2(c.width, c.height));
    const auto& [x, y, width, height] = sprite->uv;
    // Both corners, a little inside: in the 10 pixels of red's width, 0.01 gives 0.1 and so pixel
    // 0, 0.99 gives 9.9 and so pixel 9. A place of 1 would read the pixel after the sprite.
    for (const engine::Vec2 place : {engine::Vec2(0.01f), engine::Vec2(0.99f)}) {
      const engine::Vec2 pixel = (engine::Vec2(x, y) + engine::Vec2(width, height) * place) * sprite->texture->size();
      EXPECT_EQ(sprite->texture->texel(static_cast<int>(pixel.x), static_cast<int>(pixel.y)), c.color) << c.name;
    }
  }
  engine::dropAllAssets();
  engine::setAssetSource({});
}

TEST_F(ContentMakerTest, ADrawingComesInAllItsLooks) {
  const std::string drawing =
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="2" height="2"><rect width="2" height="2" fill="{main}"/></svg>)";
  engine::writeFile(folder + "/ball.pattern.svg", drawing);
  // Each look's name is put behind the pattern's, as in ball_red. The last look has no main to
  // fill the drawing's {main}, and that is the one fault expected.
  engine::writeFile(folder + "/balls.looks.json", R"({"patterns": ["ball"], "looks": [
    {"name": "_red", "main": "#FF0000"}, {"name": "_blue", "main": "#0000FF"}, {"name": "_bare"}]})");
  Workshop workshop(folder, folder + "/made");
  AtlasPictures pictures;
  drawLooks(workshop, "balls.looks.json", 8, pictures);
  // The drawing is 2 by 2, so a pixel at (4, 4) is there only once it has been enlarged.
  EXPECT_EQ(pictures["ball_red"].at(4, 4), (engine::Color32{255, 0, 0, 255}));
  EXPECT_EQ(pictures["ball_blue"].at(4, 4), (engine::Color32{0, 0, 255, 255}));
  ASSERT_EQ(workshop.faults().size(), 1u);
  EXPECT_NE(workshop.faults()[0].find("ball_bare"), std::string::npos) << workshop.faults()[0];
}

TEST_F(ContentMakerTest, FaultsNameFileAndPlace) {
  struct Case {
    const char* file;
    const char* from;
    const char* to;
    const char* fault;
  };
  // Each row changes one place of one file, the first where from occurs, into something wrong.
  // Where a file has several rows they add up, so from must survive the rows before it. A fault
  // can name what is derived from the value: id 9 in IAP.xml is missed as shop_set_jewel09.
  const Case cases[] = {
      {"tables/Data_Item.json", "\"Overlap\"", "\"Overlapp\"", "Data_Item.json row 110002: there is no \"Overlapp\""},
      {"tables/Data_Item.json", "122, \"Overlap\": 99", "122, \"Overlap\": \"many\"",
       "Data_Item.json row 140006.Overlap"},
      {"tables/Data_Fashion.json", "{\"ID\": 100020", "{\"ID\": 100010",
       "Data_Fashion.json: two rows have the same ID"},
      {"tables/Data_Skill.json", "[", "[[", "Data_Skill.json: "},
      {"avatar/MMOItem.json", "\"parentBone\": \"RightHand\"", "\"parentBone\": \"Nose\"", "\"Nose\" is no known name"},
      {"strings/UI.txt", "20100002 |", "20100001 |", "20100001 has a text already"},
      {"sounds/interface.json", "e5 c5 g4", "e5 h5 g4", "interface.json UI_button_popupClose: \"h5\" is no note"},
      {"films/transform.json", "glow.svg", "glue.svg", "pictures/scenery/glue.svg: the file is missing"},
      {"windows/TopMenu.json", "\"common_icon_mail\"", "\"common_icon_male\"",
       "windows/TopMenu.json: there is no sprite \"common_icon_male\""},
      {"windows/okPopup.json", "windows/popup_frame", "windows/popup_fame",
       "there is no template \"windows/popup_fame\""},
      {"scenes/Title.json", "20100012", "20100999", "scenes/Title.json: there is no text \"20100999\""},
      {"scenes/Logo.json", "scenery/sun.png", "scenery/son.png", "there is no picture \"pictures/scenery/son.png\""},
      {"scenes/Gallery.json", "\"Particle\"", "\"Partical\"", "scenes/Gallery.json: there is no shader \"Partical\""},
      {"shaders/Water.glsl", "@blend alpha", "@blend alpa", "shader Water: line 2"},
      {"tables/Data_Fashion.json", "\"fashion_10001\"", "\"fashion_1\"", "there is no sprite \"fashion_1\""},
      {"scenes/Village.json", "\"look\": 1", "\"look\": 17", "scenes/Village.json: there is no look \"17\""},
      {"scenes/Village.json", "\"Village_Night\"", "\"Village_Nite\"", "there is no sound \"Village_Nite\""},
      {"scenes/BigForest.json", "\"GhostSpawn\"", "\"GhostSpan\"", "there is no sound \"GhostSpan\""},
      {"figures/giant/movements.json", "\"shoot_boss_pop\"", "\"shoot_boss_hop\"",
       "there is no sound \"shoot_boss_hop\""},
      {"scenes/Village.json", "\"ShopIcon_Pet\"", "\"ShopIcon_Pat\"", "there is no template \"ShopIcon_Pat\""},
      {"tables/Game.xml", "game_icon_run", "game_icon_fly", "tables/Game.xml: there is no sprite \"game_icon_fly\""},
      {"tables/Game.xml", "resid=\"40\"", "resid=\"50\"", "tables/Game.xml: there is no sprite \"51\""},
      {"tables/IAP.xml", "id=\"2\"", "id=\"9\"", "tables/IAP.xml: there is no sprite \"shop_set_jewel09\""},
      {"tables/Data_Actor.json", "\"Cat_02\"", "\"Cat_2\"", "Data_Actor.json: there is no look \"Cat_2\""},
      {"avatar/MMOClothV2.json", "\"meshPath\": \"Hat_130002\"", "\"meshPath\": \"Hat_2\"",
       "MMOClothV2.json: there is no model \"Hat_2\""},
      {"scenes/FishingArea.json", "\"skillGroupID\": 1", "\"skillGroupID\": 9",
       "FishingArea.json: there is no skill group \"9\""},
      {"scenes/Playground.json", "\"/Seats/Bench4\", ", "",
       "scenes/Playground.json: listLocalProp lacks the seat \"/Seats/Bench4\""},
      {"scenes/BigForest.json", "\"Idx\": 80000118", "\"Idx\": 80000110",
       "the seats \"/Place/Swing1\" and \"/Seats/Bench2\" have the same Idx, 80000110"},
  };
  // One run shows them all.
  std::filesystem::create_directories(folder);
  // Works on a copy, so the content itself stays as it is. copy makes only the last folder of its
  // target, so the one above has to exist.
  std::filesystem::copy(CLIENT_ROOT "/content", folder + "/source", std::filesystem::copy_options::recursive);
  for (const Case& c : cases) {
    const std::string file = folder + "/source/" + c.file;
    std::string text = *engine::readFile(file);
    const std::size_t at = text.find(c.from);
    // replace would throw for a from that isn't there; this names it instead.
    ASSERT_NE(at, std::string::npos) << c.from;
    engine::writeFile(file, text.replace(at, std::string(c.from).size(), c.to));
  }
  std::string faults;
  for (const std::string& fault : makeContent(folder + "/source", project())) faults += fault + "\n";
  // Only asks that each fault is among them; one change may cause others besides.
  for (const Case& c : cases) EXPECT_NE(faults.find(c.fault), std::string::npos) << c.fault << " in " << faults;
}

}  // namespace
}  // namespace content
