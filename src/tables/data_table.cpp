/*
 * Lets code that knows a table only by its number create it, ask for its columns and fill its
 * rows. Each row type has one entry in an array, ordered so that a lookup is one subtraction.
 * Create fixes the ids first and makes the rows afterwards, so an id and its row share one place.
 */
#include "tables/data_table.h"

#include <array>

#include "engine/scene/description.h"
#include "tables/data_rows.h"

namespace client {
namespace {

template <class Row>
DataTableInfo InfoOf(std::string_view strName) {
  return {strName, &engine::descriptionOf<Row>,
          []() -> std::unique_ptr<DataTableBase> { return std::make_unique<DataTable<Row>>(); },
          [](void* row, const engine::Json& object, std::string_view place) {
            engine::readJson(*static_cast<Row*>(row), object, place);
          }};
}

// In the order of GameDataType, from 1 on.
const std::array kTables{
    InfoOf<Data_Actor>("Data_Actor"),
    InfoOf<Data_Effect>("Data_Effect"),
    InfoOf<Data_Fashion>("Data_Fashion"),
    InfoOf<Data_Fishing>("Data_Fishing"),
    InfoOf<Data_Item>("Data_Item"),
    InfoOf<Data_Reward>("Data_Reward"),
    InfoOf<Data_RewardGroup>("Data_RewardGroup"),
    InfoOf<Data_Skill>("Data_Skill"),
    InfoOf<Data_SkillGroup>("Data_SkillGroup"),
};
static_assert(std::tuple_size_v<decltype(kTables)> == kGameDataTypeCount - 1);

}  // namespace

bool DataTableBase::Create(std::span<const std::int64_t> listID) {
  // Ids of an earlier call must not count as duplicates.
  m_kIndex = {};
  m_kIndex.Reserve(listID.size());
  for (std::size_t i = 0; i < listID.size(); ++i) {
    if (!m_kIndex.Add(listID[i], static_cast<std::uint32_t>(i))) return false;
  }
  Resize(listID.size());
  return true;
}

const DataTableInfo* FindDataTableInfo(GameDataType eType) {
  const int number = static_cast<int>(eType);
  // Number 1 finds Data_Actor at place 0; 0 and 10 give null.
  return number > 0 && number < kGameDataTypeCount ? &kTables[static_cast<std::size_t>(number - 1)] : nullptr;
}

}  // namespace client
