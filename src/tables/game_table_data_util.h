#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "tables/data_rows.h"
#include "tables/data_table.h"

namespace client {

// The published tables in memory. A look-up never fails: a missing row reads as one with all zeros.
class GameTableDataUtil {
 public:
  // By GameDataType; empty until the table's file was read.
  static std::array<std::unique_ptr<DataTableBase>, kGameDataTypeCount> g_mapList;

  // Nothing while the table isn't loaded.
  template <class Row>
  static const DataTable<Row>* GetGameDataList() {
    return static_cast<const DataTable<Row>*>(g_mapList[static_cast<std::size_t>(Row::kType)].get());
  }

  // Nothing when the id is unknown or the table isn't loaded.
  template <class Row>
  static const Row* GetGameData(std::int64_t lID) {
    const DataTable<Row>* table = GetGameDataList<Row>();
    return table != nullptr ? table->Find(lID) : nullptr;
  }

  // False, and the empty row, when there is none.
  template <class Row>
  static bool GetRow(std::int64_t lID, const Row*& kRow) {
    static const Row kEmpty;
    const Row* found = GetGameData<Row>(lID);
    kRow = found != nullptr ? found : &kEmpty;
    return found != nullptr;
  }

  static bool Get_Data_Actor(std::int64_t lID, const Data_Actor*& kRow) { return GetRow(lID, kRow); }
  static bool Get_Data_Effect(std::int64_t lID, const Data_Effect*& kRow) { return GetRow(lID, kRow); }
  static bool Get_Data_Fashion(std::int64_t lID, const Data_Fashion*& kRow) { return GetRow(lID, kRow); }
  static bool Get_Data_Fishing(std::int64_t lID, const Data_Fishing*& kRow) { return GetRow(lID, kRow); }
  static bool Get_Data_Item(std::int64_t lID, const Data_Item*& kRow) { return GetRow(lID, kRow); }
  static bool Get_Data_Reward(std::int64_t lID, const Data_Reward*& kRow) { return GetRow(lID, kRow); }
  static bool Get_Data_RewardGroup(std::int64_t lID, const Data_RewardGroup*& kRow) { return GetRow(lID, kRow); }
  static bool Get_Data_Skill(std::int64_t lID, const Data_Skill*& kRow) { return GetRow(lID, kRow); }
  static bool Get_Data_SkillGroup(std::int64_t lID, const Data_SkillGroup*& kRow) { return GetRow(lID, kRow); }
};

}  // namespace client
