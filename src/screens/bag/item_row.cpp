/*
 * Fills a list row from a table item and passes presses on: a press on the row goes to the
 * callback that a derived class gave to ShowItem, a press on the info button to TellAbout.
 */
#include "screens/bag/item_row.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "screens/common/tell.h"
#include "tables/data_rows.h"
#include "ui/widgets/ui_sprite_expansion.h"
#include "ui/windows/label_text.h"

namespace client {

void ItemRow::describe(engine::Description& d) {
  using C = ItemRow;
  d.child("Group_Icon/Label_ID", &C::m_labelID).child("Group_Icon/Sprite_Icon", &C::m_spriteIcon);
  d.child("Toggle_Select", &C::m_toggleSelect);
  d.operation("OnButtonItem", &C::OnButtonItem).operation("OnButtonInfo", &C::OnButtonInfo);
}

void ItemRow::onCreate() {
  if (m_spriteIcon) UISpriteExpansion::LoadBundleAtlas(*m_spriteIcon, eBundleAtlas::MMOItemIcon);
}

void ItemRow::ShowItem(const Data_Item& kItemData, CommonCallBack funcOnSelect) {
  m_kItemData = &kItemData;
  m_funcOnSelect = std::move(funcOnSelect);
  SetLabelText(m_labelID, kItemData.TitleID);
  if (m_spriteIcon) m_spriteIcon->setSprite(kItemData.Icon);
  // A row that is filled again must not keep the mark of the item before, and Silent clears it
  // without telling listeners.
  if (m_toggleSelect) m_toggleSelect->setValue(false, engine::Notice::Silent);
}

void ItemRow::OnButtonItem() {
  if (m_toggleSelect) m_toggleSelect->setValue(true);
  // Called through a copy, since the callback may fill this row again and so replace
  // m_funcOnSelect while it runs.
  const CommonCallBack func = m_funcOnSelect;
  Call(func);
}

void ItemRow::OnButtonInfo() { TellAbout(m_kItemData->TitleID, m_kItemData->DescID); }

}  // namespace client
