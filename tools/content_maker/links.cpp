/*
 * Searches the published tables for links that lead nowhere, such as a row that names a missing
 * text, model or other row, and returns what it finds as sentences. checkLinks builds one
 * LinkCheck, whose constructor loads the tables that the check methods then query. These methods
 * add to one shared list of faults, and their order decides only the order of that list. take()
 * must come last, because it moves the list out; the faults of checkShooting and checkBlocks are
 * put behind it.
 */
#include <string>
#include <utility>

#include "records/mmo_resource_table_manager.h"
#include "records/table_check.h"
#include "tables/data_manager.h"
#include "tables/folder_table_source.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "tools/content_maker/content_maker.h"

namespace content {
namespace {

using namespace client;

class LinkCheck {
 public:
  explicit LinkCheck(const std::string& target) : source_(target) {
    // A failed load becomes the first fault but doesn't stop the checks, which go on with the rows
    // that can be found.
    if (!source_.LoadDataTables()) faults_.emplace_back("the published tables are incomplete");
    StringManager::LoadStrings(kEnglishLanguage, true);
    avatar_.Initialize();
  }

  void checkItems();
  void checkFashions();
  void checkActors();
  void checkRewards();
  void checkGames();
  std::vector<std::string> take() {
    // The avatar tables are checked only now, so their problems stand behind those of the check
    // methods.
    for (const std::string& problem : CheckAvatarTables(avatar_)) faults_.push_back(problem);
    return std::move(faults_);
  }

 private:
  void expect(bool fine, std::string_view table, int id, std::string_view what) {
    if (!fine) faults_.push_back(std::string(table) + " " + std::to_string(id) + ": " + std::string(what));
  }
  // 0 means that there is none.
  static bool hasText(int id) { return id == 0 || !StringManager::GetString(id).empty(); }
  // An id of 0 means no link and passes without a lookup. Another id must have a row in the table
  // of Row: a NextItemID of 0 is fine, while 57 needs an item 57.
  template <class Row>
  static bool hasRow(int id) {
    return id == 0 || GameTableDataUtil::GetGameData<Row>(id) != nullptr;
  }
  // Runs a check on each row and hands it an expect that already knows the table's name and the
  // row's ID. For an item 12 without an icon the fault reads "item 12: it has no icon". If there
  // is no list of rows, nothing is checked and nothing reported.
  template <class Row, class Check>
  void each(std::string_view table, Check&& check) {
    const auto* rows = GameTableDataUtil::GetGameDataList<Row>();
    if (rows == nullptr) return;
    for (const Row& row : *rows) {
      check(row, [&](bool fine, std::string_view what) { expect(fine, table, row.ID, what); });
    }
  }

  FolderTableSource source_;
  MMOResourceTableManager avatar_;
  std::vector<std::string> faults_;
};

void LinkCheck::checkItems() {
  each<Data_Item>("item", [this](const Data_Item& item, auto&& expect) {
    expect(hasText(item.TitleID) && hasText(item.DescID), "a text is missing");
    expect(hasRow<Data_Item>(item.NextItemID), "it grows into an unknown item");
    expect(item.Resource == 0 || avatar_.FindItemData(item.Resource) != nullptr, "its model has no row");
    expect(item.LinkType == 0 || avatar_.FindItemCustomData(item.LinkType) != nullptr, "there is no such custom item");
    expect(!item.Icon.empty(), "it has no icon");
    // A fish shares its number with its row in Data_Fishing, so its own ID is looked up there.
    expect(item.Type != Data_Item::kFish || hasRow<Data_Fishing>(item.ID), "Data_Fishing doesn't tell how it fights");
  });
}

void LinkCheck::checkFashions() {
  each<Data_Fashion>("fashion", [this](const Data_Fashion& fashion, auto&& expect) {
    const MMOClothData* cloth = avatar_.FindClothData(fashion.Resource);
    expect(cloth != nullptr, "its cloth has no row");
    // The lines below read the cloth, so without one the rest of this row stays unchecked.
    if (cloth == nullptr) return;
    expect(static_cast<int>(cloth->clothPartType) == fashion.Kind, "its cloth is of another part");
    // Colours count from 1: with three default colours, 1 to 3 pass, while 0 and 4 are faults.
    expect(fashion.ColorIndex >= 1 && fashion.ColorIndex <= static_cast<int>(cloth->defaultColors.size()),
           "its cloth has no such colours");
    expect(hasText(fashion.TitleID) && hasText(fashion.DescID), "a text is missing");
    expect(hasRow<Data_Effect>(fashion.Effect) && hasRow<Data_Effect>(fashion.Effect2), "an effect is missing");
  });
}

void LinkCheck::checkActors() {
  each<Data_Actor>("actor", [](const Data_Actor& actor, auto&& expect) {
    expect(hasText(actor.TitleID) && hasText(actor.DescID), "a text is missing");
    expect(hasRow<Data_Actor>(actor.NextPetID), "it grows into an unknown actor");
    expect(hasRow<Data_RewardGroup>(actor.RewardGroupID), "its rewards are missing");
    expect(actor.GrowCycle > 0 && actor.FriendshipCycle > 0 && actor.FeedCycle > 0, "a cycle takes no time");
  });
}

void LinkCheck::checkRewards() {
  each<Data_SkillGroup>("skill group", [](const Data_SkillGroup& group, auto&& expect) {
    expect(hasRow<Data_RewardGroup>(group.Skill1), "its rewards are missing");
    for (const int skill : group.Skills()) expect(hasRow<Data_Skill>(skill), "a skill is missing");
  });
  // Links are followed one step at a time, from groups to rewards here and from rewards to items
  // below, so a broken one is reported at the row that holds it.
  each<Data_RewardGroup>("reward group", [](const Data_RewardGroup& group, auto&& expect) {
    for (const int reward : group.Rewards()) expect(hasRow<Data_Reward>(reward), "a reward is missing");
  });
  each<Data_Reward>("reward", [](const Data_Reward& reward, auto&& expect) {
    for (const int item : reward.Items()) expect(hasRow<Data_Item>(item), "an item is missing");
  });
}

void LinkCheck::checkGames() {
  // These records carry an index under other names than ID and come from a DataManager, so each()
  // doesn't fit them and expect gets the table's name and the number directly.
  DataManager tables;
  for (const GameInfo& game : tables.GetAllGameData()) {
    expect(hasText(game.m_iTitleID) && hasText(game.m_iPlayerDescID), "game", game.m_iIndex, "a text is missing");
    expect(!game.m_strIcon.empty() && !game.m_strIconBG.empty(), "game", game.m_iIndex, "a picture is missing");
  }
  for (const IAPContents& product : tables.GetAllIAPData()) {
    expect(hasText(product.m_iNameStringID) && hasText(product.m_iDescriptionID), "product", product.m_iIdx,
           "a text is missing");
    expect(!product.m_strProductID.empty() && !product.m_strIconName.empty(), "product", product.m_iIdx,
           "its store name or picture is missing");
  }
}

}  // namespace

std::vector<std::string> checkLinks(const std::string& target) {
  LinkCheck check(target);
  check.checkItems();
  check.checkFashions();
  check.checkActors();
  check.checkRewards();
  check.checkGames();
  std::vector<std::string> faults = check.take();
  for (std::string& fault : checkShooting(target)) faults.push_back(std::move(fault));
  for (std::string& fault : checkBlocks(target)) faults.push_back(std::move(fault));
  return faults;
}

}  // namespace content
