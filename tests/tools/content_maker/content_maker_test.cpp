#include "tools/content_maker/content_maker.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/folder_table_source.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"

namespace content {
namespace {

class ContentMakerTest : public testing::Test {
 protected:
  ContentMakerTest() : folder(testing::TempDir() + "content_maker_test") { engine::removeFolder(folder); }
  ~ContentMakerTest() override { engine::removeFolder(folder); }

  std::string folder;
};

TEST_F(ContentMakerTest, TheProjectsContentIsWhole) {
  EXPECT_EQ(makeContent(CLIENT_ROOT "/content", folder), std::vector<std::string>{});
  EXPECT_EQ(checkLinks(folder), std::vector<std::string>{});

  // The client finds a complete avatar and its texts in it.
  client::FolderTableSource source(folder);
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
  client::StringManager::LoadStrings(23, true);
  EXPECT_EQ(client::StringManager::GetString(20100001), "확인");
  client::StringManager::InitSLangFilter(*engine::readFile(folder + "/published/slang.zip"));
  EXPECT_TRUE(client::StringManager::HasSLangWords("바 보"));
  EXPECT_FALSE(client::StringManager::HasSLangWords("hello"));
}

TEST_F(ContentMakerTest, FaultsNameFileAndPlace) {
  struct Case {
    const char* file;
    const char* from;
    const char* to;
    const char* fault;
  };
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
  };
  // One run shows them all.
  std::filesystem::create_directories(folder);
  std::filesystem::copy(CLIENT_ROOT "/content", folder + "/source", std::filesystem::copy_options::recursive);
  for (const Case& c : cases) {
    const std::string file = folder + "/source/" + c.file;
    std::string text = *engine::readFile(file);
    const std::size_t at = text.find(c.from);
    ASSERT_NE(at, std::string::npos) << c.from;
    engine::writeFile(file, text.replace(at, std::string(c.from).size(), c.to));
  }
  std::string faults;
  for (const std::string& fault : makeContent(folder + "/source", folder + "/made")) faults += fault + "\n";
  for (const Case& c : cases) EXPECT_NE(faults.find(c.fault), std::string::npos) << c.fault << " in " << faults;
}

}  // namespace
}  // namespace content
