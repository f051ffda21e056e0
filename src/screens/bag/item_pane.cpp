/*
 * Shows an item's model, name, description and supply, and manages the count popup for the panes
 * derived from it. ShowItem stores the item for them; OpenCountPopup brings the chosen number to
 * their OnComfirmCountPopup.
 */
#include "screens/bag/item_pane.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "goods/mmo_fishing_utility.h"
#include "screens/bag/mmo_item_model_viewer.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/count_popup.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

std::string GetDescription(const Data_Item& kItem) {
  // Rods and fish get a text made from their id; other items have a fixed one in the string table.
  const bool bFishing = kItem.Type == Data_Item::kRod || kItem.Type == Data_Item::kFish;
  return bFishing ? MMOFishingUtility::MakeFishingDescription(kItem.ID) : StringManager::GetString(kItem.DescID);
}

}  // namespace

void ItemPane::describe(engine::Description& d) {
  using C = ItemPane;
  d.child("Group_Model", &C::m_kModelViewer).child("Group_Info/Label_Name", &C::m_labelName);
  d.child("Group_Info/Label_Description", &C::m_labelDescription);
  d.child("Group_Info/Label_Supply", &C::m_labelSupply);
}

void ItemPane::ShowItem(const Data_Item& kItem) {
  // Only the address is kept, so the item must outlive its display.
  m_kItemData = &kItem;
  if (m_kModelViewer) m_kModelViewer->SetItemModelViewer(kItem.ID);
  SetLabelText(m_labelName, kItem.TitleID);
  SetLabelText(m_labelDescription, GetDescription(kItem));
  if (m_labelSupply) m_labelSupply->object().setActive(kItem.Supply > 0);
  SetLabelText(m_labelSupply, std::to_string(kItem.Supply));
}

void ItemPane::OpenCountPopup(CountPopupData kData) {
  kData.funcOnConfirm = [this](int iCount) { return OnComfirmCountPopup(iCount); };
  // Forgets the popup however it was closed, so CloseCountPopup acts only while this pane's own
  // one is open.
  kData.funcOnClose = [this] { m_kCountPopup.reset(); };
  m_kCountPopup = WindowManager::OpenCountPopup(kData);
}

void ItemPane::CloseCountPopup() {
  if (m_kCountPopup) WindowManager::CloseCountPopup(false);
}

}  // namespace client
