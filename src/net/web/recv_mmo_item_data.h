#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "records/mmo_user_custom_data.h"
#include "tables/row_map.h"

namespace engine {
class Description;
class Json;
}  // namespace engine

namespace client {

// One stack in the bag.
struct MMOItemObject {
  static void describe(engine::Description& d);

  std::int64_t m_IDX = 0;  // the server's number of the stack
  std::int32_t m_iItemID = 0;
  std::int32_t m_iCount = 0;
  std::int32_t m_iEquip = 0;  // an eMMOAttachableBone, Bait included; 0 = not worn
};
using MMOItemObjectPtr = std::shared_ptr<MMOItemObject>;  // screens keep stacks while the bag is reloaded

// The bag and what is worn from it.
class RecvMMOItemData {
 public:
  using List = std::vector<MMOItemObjectPtr>;

  bool m_bNeedRefresh = true;
  std::int32_t m_iUsingSpace = 0;

  void SetData(const engine::Json& arrItem);

  const List* GetDataList(std::int32_t iItemID) const { return m_dicDatas.Find(iItemID); }  // none for an unknown id
  List GetDataListForCategory(std::int32_t iCategory) const;                                // newest first; 0 = all
  // With an item id of 0 or less the number alone decides.
  MMOItemObjectPtr GetData(std::int64_t lIDX, std::int32_t iItemID) const;
  bool IsExist(std::int32_t iItemID) const;
  std::int32_t GetCount() const { return m_iUsingSpace; }

  void EquipItem(eMMOAttachableBone ePart, const MMOItemObjectPtr& kItem);
  void UnEquipItem(const MMOItemObjectPtr& kItem);
  void SetAllUnEquip();  // the bait stays
  std::int32_t GetEquipItemID(eMMOAttachableBone ePart) const;
  MMOItemObjectPtr GetEquipItemData(std::size_t uSlot) const;  // the bait's slot is 0

  bool SubtractItem(std::int64_t lIDX, std::int32_t iItemID);

 private:
  RowMap<std::int32_t, List> m_dicDatas;
  std::array<MMOItemObjectPtr, kHeldItemCount> m_kEquipItems;
};

}  // namespace client
