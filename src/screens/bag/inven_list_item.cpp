/*
 * Fills a row of the bag's list from a stack and its table entry. SetInvenListItem does the whole
 * row, while the count and the worn mark can also be renewed alone after the stack has changed.
 */
#include "screens/bag/inven_list_item.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "tables/game_table_data_util.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr engine::Vec3 kAboveMark{0, 15, 0};

// What can be worn has a place for the mark that says so.
bool HasMark(const Data_Item& kItem) { return kItem.CanBeHeld() || kItem.Use == Data_Item::kHook; }

}  // namespace

void InvenListItem::describe(engine::Description& d) {
  ItemRow::describe(d);
  using C = InvenListItem;
  d.child("Sprite_Num", &C::m_objGroupNum).child("Sprite_Num/Label_Num", &C::m_labelNum);
  d.child("Group_Icon", &C::m_transGroupIcon).child("Toggle_Equipment", &C::m_toggleEquipment);
}

void InvenListItem::SetInvenListItem(const MMOItemObjectPtr& kRecvItemData, OnSelectInventoryListItem funcOnSelect) {
  m_kRecvItemData = kRecvItemData;
  const Data_Item* item = nullptr;
  GameTableDataUtil::Get_Data_Item(kRecvItemData->m_iItemID, item);
  ShowItem(*item, [this, func = std::move(funcOnSelect)] { Call(func, *this); });
  // Set in both cases, so a row filled again with a thing without a mark gets its icon back to the
  // middle.
  if (m_transGroupIcon) m_transGroupIcon->setLocalPosition(HasMark(*m_kItemData) ? kAboveMark : engine::Vec3(0));
  SetUIEquip();
  UpdateUIInvenListItem();
}

void InvenListItem::UpdateUIInvenListItem() {
  // Decided by how many may lie in one stack, not by how many do: a single piece of a stackable
  // item still shows ×1.
  const bool bStacks = m_kItemData->Overlap > 1;
  ShowObject(m_objGroupNum, bStacks);
  if (bStacks) SetLabelText(m_labelNum, "×" + engine::grouped(std::int64_t{m_kRecvItemData->m_iCount}));
}

void InvenListItem::SetUIEquip() {
  if (!m_toggleEquipment) return;
  m_toggleEquipment->object().setActive(HasMark(*m_kItemData));
  // Silent, because this only shows the state of the stack and must not count as a press by the
  // player.
  m_toggleEquipment->setValue(HasMark(*m_kItemData) && m_kRecvItemData->m_iEquip > 0, engine::Notice::Silent);
}

}  // namespace client
