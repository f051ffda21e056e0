/*
 * Lists the fish of the player's own tank as rows that can be ticked. A tick, by a tap or through
 * SelectItem, goes from the toggle to its row, from there to OnListItemSelected and on to the
 * owner's callback. Unticking only sets a flag, which onFrame reports later unless another tick
 * has cleared it. RefreshList builds the rows anew and reports nothing.
 */
#include "aquarium/window/water_tank_fish_list.h"

#include <algorithm>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "engine/ui/tween_player.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "tables/game_table_data_util.h"
#include "ui/widgets/ui_sprite_expansion.h"
#include "ui/windows/label_text.h"

namespace client {

// --- a fish in it ---

void WaterTankFishListItem::describe(engine::Description& d) {
  using C = WaterTankFishListItem;
  d.field("toggle", &C::toggle).field("iconSprite", &C::iconSprite).field("nameLabel", &C::nameLabel);
  d.field("priceLabel", &C::priceLabel).field("supplyLabel", &C::supplyLabel);
  d.field("progressProgress", &C::progressProgress);
}

void WaterTankFishListItem::onCreate() {
  if (iconSprite) UISpriteExpansion::LoadBundleAtlas(*iconSprite, eBundleAtlas::MMOItemIcon);
  if (toggle) toggle->onChanged.handlers.add([this] { OnItemSelected(toggle->value()); });
}

void WaterTankFishListItem::Initialize(MMOWarehouseItemObjectPtr kItemObject, bool bSelected,
                                       OnSelected funcOnSelected) {
  // Silent, because filling a row is not a choice and must not reach the owner.
  if (toggle) toggle->setValue(bSelected, engine::Notice::Silent);
  m_funcOnSelected = std::move(funcOnSelected);
  m_kItemObject = std::move(kItemObject);
  UpdateUI();
}

void WaterTankFishListItem::UpdateUI() {
  const auto* const row = GameTableDataUtil::GetGameData<Data_Item>(m_kItemObject->m_iItemID);
  if (row == nullptr) return;
  if (iconSprite) iconSprite->setSprite(row->Icon);
  SetLabelText(nameLabel, row->TitleID);
  // Half the cost in whole numbers: 25 shows as 12.
  SetLabelText(priceLabel, engine::grouped(std::int64_t{row->CostValue / 2}));
  SetLabelText(supplyLabel, std::to_string(row->Supply));
  if (progressProgress) progressProgress->setValue(m_kItemObject->GetGrowthProgress(), engine::Notice::Silent);
}

void WaterTankFishListItem::OnItemSelected(bool bSelected) {
  // Called through a copy: the call may lead to the list being rebuilt, and Initialize would then
  // replace the member while it is still running.
  const OnSelected func = m_funcOnSelected;
  Call(func, m_kItemObject->m_IDX, bSelected);
}

void WaterTankFishListItem::SelectItem(bool bSelect) {
  // Not silent, so a choice made by code takes the same way as a tap on the row.
  if (toggle) toggle->setValue(bSelect);
}

// --- the list ---

void WaterTankFishList::describe(engine::Description& d) {
  using C = WaterTankFishList;
  d.field("listItemTemplate", &C::listItemTemplate).field("playTween", &C::playTween);
  d.field("scrollView", &C::scrollView).field("grid", &C::grid);
  d.operation("Close", &C::Close);
}

void WaterTankFishList::onCreate() { m_listItem.Create(listItemTemplate, grid.get()); }

void WaterTankFishList::Open(std::int64_t lSelectedIDX, OnSelected funcOnItemSelected, CommonCallBack funcOnClose) {
  ClientFront::current().PlayUISound(eUISound::ListOpen);
  m_funcOnItemSelected = std::move(funcOnItemSelected);
  m_funcOnClose = std::move(funcOnClose);
  m_bOpen = true;
  object().setActive(true);
  if (playTween) playTween->playForward();
  // Comes after the object is active and the callbacks are stored, so the rows are filled in a
  // list that is ready to report.
  RefreshList(lSelectedIDX);
}

void WaterTankFishList::Close() {
  m_bOpen = false;
  ClientFront::current().PlayUISound(eUISound::Back);
  if (playTween) playTween->playBackward();
  // Taken out before the call, so that closing twice does not call the owner twice.
  Call(std::exchange(m_funcOnClose, {}));
}

void WaterTankFishList::RefreshList(std::int64_t lSelectedIDX) {
  std::vector<MMOWarehouseItemObjectPtr> listFish;
  for (const auto& [idx, fish] : RecvGlobalData::Instance().m_kRecvMMOWarehouseData.m_dicDatas) {
    listFish.push_back(fish);
  }
  // By kind, then by how often fed: (5, 2), (3, 1), (5, 0) become (3, 1), (5, 0), (5, 2). Equal
  // ones keep the order of the data.
  std::ranges::stable_sort(listFish, {},
                           [](const auto& kFish) { return std::tuple(kFish->m_iItemID, kFish->m_iFeedCount); });
  // Set again below only if the wanted fish has a row; one that is gone leaves no fish chosen.
  m_lLastSelectedIDX = 0;
  // An unticking still waiting from the former rows would otherwise wipe out the new choice in the
  // next onFrame.
  m_bReserveUnselect = false;
  m_listItem.Show(listFish.size(), [&](WaterTankFishListItem& row, std::size_t i) {
    const bool bSelected = listFish[i]->m_IDX == lSelectedIDX;
    if (bSelected) m_lLastSelectedIDX = lSelectedIDX;
    row.Initialize(listFish[i], bSelected,
                   [this](std::int64_t lIDX, bool bTicked) { OnListItemSelected(lIDX, bTicked); });
  });
  m_listItem.ScrollToStart();
  if (WaterTankFishListItem* chosen = FindItem(m_lLastSelectedIDX)) CenterOn(*chosen);
}

WaterTankFishListItem* WaterTankFishList::FindItem(std::int64_t lIDX) const {
  return m_listItem.Find([lIDX](const WaterTankFishListItem& kRow) { return kRow.GetItemObject()->m_IDX == lIDX; });
}

bool WaterTankFishList::SelectItem(std::int64_t lIDX) {
  if (!m_bOpen || m_listItem.Count() == 0 || lIDX == m_lLastSelectedIDX) return false;
  // The old row goes first: its unticking sets the flag and the new row's tick clears it, so the
  // owner hears only of the new fish. With ID 0 no tick follows, and onFrame reports that none is
  // chosen.
  if (WaterTankFishListItem* last = FindItem(m_lLastSelectedIDX)) last->SelectItem(false);
  if (lIDX <= 0) return true;
  WaterTankFishListItem* const item = FindItem(lIDX);
  if (item == nullptr) return false;
  item->SelectItem(true);
  CenterOn(*item);
  return true;
}

void WaterTankFishList::RefreshItem(std::int64_t lIDX) {
  // A fish without a row is passed over.
  if (WaterTankFishListItem* item = FindItem(lIDX)) item->UpdateUI();
}

void WaterTankFishList::OnListItemSelected(std::int64_t lIDX, bool bSelected) {
  // Relies on the old row's unticking coming before the new row's tick; the other way round the
  // flag would stay set and the new choice be dropped.
  m_bReserveUnselect = !bSelected;
  if (!bSelected) return;
  ClientFront::current().PlayUISound(eUISound::ListOpen);
  // Noted before the call, so that a SelectItem for the same fish from within the callback ends at
  // once.
  m_lLastSelectedIDX = lIDX;
  Call(m_funcOnItemSelected, lIDX);
}

// Tells one frame later that no fish is chosen any more: by then another row may have been chosen in its place.
void WaterTankFishList::onFrame() {
  // Reading the flag also clears it, so the loss of the choice is told once and not in each frame.
  if (!std::exchange(m_bReserveUnselect, false)) return;
  m_lLastSelectedIDX = 0;
  Call(m_funcOnItemSelected, std::int64_t{0});
}

void WaterTankFishList::CenterOn(WaterTankFishListItem& kItem) {
  constexpr std::size_t kLongList = 8;
  // Seven rows stay where they are; from eight on the list springs to the chosen one.
  if (m_listItem.Count() < kLongList || !scrollView) return;
  scrollView->springTo(scrollView->positionCentering(kItem.object()));
}

}  // namespace client
