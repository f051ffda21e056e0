/*
 * Keeps the bag and what is worn from it. Stacks are grouped by item id, and the worn slots point
 * to the same objects, so a change to a stack shows in both places. SetData rebuilds everything
 * from a server list; equipping, taking off and using up then alter it in place. A stack's
 * m_iEquip and its slot have to be changed together.
 */
#include "net/web/recv_mmo_item_data.h"

#include <algorithm>

#include "engine/core/find.h"
#include "engine/scene/description.h"
#include "net/web/reply_reader.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

// The place among the worn items, or one behind them all.
std::size_t SlotOf(std::int32_t iPart) {
  // Part 0 lands in slot 0 as well, so callers must tell "not worn" from bait themselves. They
  // must also check the result against the array's size before they index with it.
  if (iPart == static_cast<std::int32_t>(eMMOAttachableBone::Bait)) return 0;
  return iPart >= 0 && iPart < kHeldItemCount ? static_cast<std::size_t>(iPart) : kHeldItemCount;
}

MMOItemObjectPtr FindStack(const RecvMMOItemData::List& listItem, std::int64_t lIDX) {
  return engine::findBy(listItem, lIDX, &MMOItemObject::m_IDX);
}

}  // namespace

void MMOItemObject::describe(engine::Description& d) {
  d.field("idx", &MMOItemObject::m_IDX)
      .field("id", &MMOItemObject::m_iItemID)
      .field("overlap", &MMOItemObject::m_iCount)
      .field("equip", &MMOItemObject::m_iEquip);
}

void RecvMMOItemData::SetData(const engine::Json& arrItem) {
  m_dicDatas = {};
  // The slots still own the old stacks after the map is emptied, so this also resets m_iEquip on
  // objects that others may hold. It leaves slot 0 alone, hence the separate line for it.
  SetAllUnEquip();
  m_kEquipItems[0] = nullptr;  // a bait that was used up is no longer in the list
  m_iUsingSpace = 0;
  for (std::size_t i = 0; i < arrItem.size(); ++i) {
    auto item = std::make_shared<MMOItemObject>();
    ReadRecord(*item, arrItem[i]);
    // Items that this client doesn't know take their place in the bag all the same.
    if (item->m_iCount > 0) ++m_iUsingSpace;
    const Data_Item* row = nullptr;
    if (!GameTableDataUtil::Get_Data_Item(item->m_iItemID, row)) continue;
    List* stacks = m_dicDatas.Find(item->m_iItemID);
    if (stacks == nullptr) {
      m_dicDatas.Set(item->m_iItemID, {item});
    } else {
      stacks->push_back(item);
    }
    const std::size_t slot = SlotOf(item->m_iEquip);
    // An m_iEquip of 0 means not worn, but SlotOf would turn it into the bait's slot; without the
    // first test any unworn item would end up there.
    if (item->m_iEquip > 0 && slot < m_kEquipItems.size()) m_kEquipItems[slot] = item;
  }
}

RecvMMOItemData::List RecvMMOItemData::GetDataListForCategory(std::int32_t iCategory) const {
  List all;
  for (const List& stacks : m_dicDatas) {
    const Data_Item* row = nullptr;
    // A list can be empty once SubtractItem has used up its last stack, so front() needs the
    // check. One row serves the whole list, as its stacks share the item id.
    if (stacks.empty() || !GameTableDataUtil::Get_Data_Item(stacks.front()->m_iItemID, row)) continue;
    if (iCategory == 0 || row->Tap == iCategory) all.insert(all.end(), stacks.begin(), stacks.end());
  }
  // Highest stack number first: 12, 40, 7 become 40, 12, 7.
  std::stable_sort(all.begin(), all.end(), [](const auto& a, const auto& b) { return a->m_IDX > b->m_IDX; });
  return all;
}

MMOItemObjectPtr RecvMMOItemData::GetData(std::int64_t lIDX, std::int32_t iItemID) const {
  // A positive item id limits the search to that item's stacks; with 0 or less the whole bag is
  // searched.
  if (iItemID > 0) {
    const List* stacks = GetDataList(iItemID);
    return stacks != nullptr ? FindStack(*stacks, lIDX) : nullptr;
  }
  for (const List& stacks : m_dicDatas) {
    if (MMOItemObjectPtr found = FindStack(stacks, lIDX)) return found;
  }
  return nullptr;
}

bool RecvMMOItemData::IsExist(std::int32_t iItemID) const {
  const List* stacks = GetDataList(iItemID);
  // SetData also stores stacks with a count of 0, so finding a list isn't enough.
  return stacks != nullptr &&
         std::any_of(stacks->begin(), stacks->end(), [](const auto& k) { return k->m_iCount > 0; });
}

void RecvMMOItemData::EquipItem(eMMOAttachableBone ePart, const MMOItemObjectPtr& kItem) {
  const std::size_t slot = SlotOf(static_cast<std::int32_t>(ePart));
  if (kItem == nullptr || slot >= m_kEquipItems.size()) return;
  // The old item is cleared before the new one is marked: if both are the same object, the other
  // order would leave it in the slot with m_iEquip 0.
  if (m_kEquipItems[slot] != nullptr) m_kEquipItems[slot]->m_iEquip = 0;
  kItem->m_iEquip = static_cast<std::int32_t>(ePart);
  m_kEquipItems[slot] = kItem;
}

void RecvMMOItemData::UnEquipItem(const MMOItemObjectPtr& kItem) {
  if (kItem == nullptr) return;
  // The slot must be worked out before m_iEquip is cleared, since it is derived from it.
  const std::size_t slot = SlotOf(kItem->m_iEquip);
  kItem->m_iEquip = 0;
  // An unworn item gives slot 0 here, so the comparison keeps it from taking off a bait that is
  // another object.
  if (slot < m_kEquipItems.size() && m_kEquipItems[slot] == kItem) m_kEquipItems[slot] = nullptr;
}

void RecvMMOItemData::SetAllUnEquip() {
  // Starts at 1 because the bait in slot 0 stays on.
  for (std::size_t slot = 1; slot < m_kEquipItems.size(); ++slot) {
    if (m_kEquipItems[slot] != nullptr) m_kEquipItems[slot]->m_iEquip = 0;
    m_kEquipItems[slot] = nullptr;
  }
}

std::int32_t RecvMMOItemData::GetEquipItemID(eMMOAttachableBone ePart) const {
  // A part without a slot gives an index past the end, which GetEquipItemData answers with null,
  // and so the id is 0.
  const MMOItemObjectPtr item = GetEquipItemData(SlotOf(static_cast<std::int32_t>(ePart)));
  return item != nullptr ? item->m_iItemID : 0;
}

MMOItemObjectPtr RecvMMOItemData::GetEquipItemData(std::size_t uSlot) const {
  return uSlot < m_kEquipItems.size() ? m_kEquipItems[uSlot] : nullptr;
}

bool RecvMMOItemData::SubtractItem(std::int64_t lIDX, std::int32_t iItemID) {
  const MMOItemObjectPtr item = GetData(lIDX, iItemID);
  if (item == nullptr || item->m_iCount <= 0) return false;
  // A count of 2 drops to 1 and the stack stays; from 1 it drops to 0, and the stack leaves its
  // list and frees the one place that SetData counted for it. The local pointer keeps the object
  // alive through the erase.
  if (--item->m_iCount == 0) {
    std::erase(*m_dicDatas.Find(item->m_iItemID), item);
    --m_iUsingSpace;
  }
  return true;
}

}  // namespace client
