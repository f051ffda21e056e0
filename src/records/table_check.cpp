/*
 * Walks the loaded avatar tables and the fashion list and returns one text for each row that
 * breaks what the record code relies on. It changes nothing; Initialize logs the texts.
 */
#include "records/table_check.h"

#include "records/custom_field.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

// Ids must run 1, 2, 3 in table order. The expected number counts places, so one gap is reported
// for the rows behind it as well: with ids 1, 3, 4, item 3 is named at place 2 and item 4 at place
// 3.
void CheckCustomItems(const MMOResourceTableManager& kTables, std::vector<std::string>& listProblem) {
  std::int32_t expected = 1;
  for (const MMOItemCustomData& item : kTables.GetAllItemCustomData()) {
    const std::string name = "custom item " + std::to_string(item.id);
    if (item.id != expected) {
      listProblem.push_back(name + " stands at place " + std::to_string(expected) + ", but the order is wire format");
    }
    ++expected;
    for (const std::string& menu : item.detailMenuIds) {
      if (kTables.FindCustomDetailMenuData(menu) == nullptr) listProblem.push_back(name + " names no field: " + menu);
    }
  }
}

}  // namespace

std::vector<std::string> CheckAvatarTables(const MMOResourceTableManager& kTables) {
  std::vector<std::string> problems;
  const auto misplaced = [&problems](const std::string& strRow) {
    problems.push_back(strRow + " names a place outside the record");
  };
  CheckCustomItems(kTables, problems);
  for (const MMOCustomDetailMenuData& menu : kTables.GetAllCustomDetailMenuData()) {
    if (!HasPlace(menu)) misplaced("field " + menu.id);
  }
  for (const MMOItemData& item : kTables.GetAllItemData()) {
    // The unsigned cast turns a negative number into a huge one, so a single comparison covers
    // both ends. Places 0 to 6 pass; Bait, at 1000, does not.
    if (static_cast<std::uint32_t>(item.parentBone) >= kHeldItemCount) {
      misplaced("item model " + std::to_string(item.id));
    }
  }
  if (const auto* fashions = GameTableDataUtil::GetGameDataList<Data_Fashion>()) {
    for (const Data_Fashion& fashion : *fashions) {
      // Kind 0 belongs to no slot and passes; 1 to 21 are slots.
      if (fashion.Kind < 0 || fashion.Kind > kClothSlotCount) misplaced("fashion " + std::to_string(fashion.ID));
    }
  }
  return problems;
}

}  // namespace client
