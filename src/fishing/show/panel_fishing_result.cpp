/*
 * Shows the item whose number comes with the window arguments in a detail view, and keeps the
 * close callback until the window closes.
 */
#include "fishing/show/panel_fishing_result.h"

#include <memory>
#include <utility>

#include "engine/scene/description.h"
#include "screens/bag/inventory_detail.h"
#include "tables/game_table_data_util.h"
#include "village/hud/mmo_screen_shot_viewer.h"

namespace client {

void Panel_FishingResult::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Anchor_Right/InventoryDetail", &Panel_FishingResult::m_kDetail);
  d.operation("OnButtonScreenShot", &Panel_FishingResult::OnButtonScreenShot);
}

void Panel_FishingResult::OpenWindow(const WindowArguments& kArguments) {
  m_funcOnClose = kArguments.funcClose;
  const auto* const item = GameTableDataUtil::GetGameData<Data_Item>(kArguments.lID);
  if (!m_kDetail) return;
  m_kDetail->InitDetail({});
  m_kDetail->object().setActive(true);
  // An unknown number leaves the view reset and visible, but without an item.
  if (item == nullptr) return;
  // The item isn't fetched from anywhere but built from its table row, as a single piece with -1
  // for index and equip.
  const MMOItemObject caught{.m_IDX = -1, .m_iItemID = item->ID, .m_iCount = 1, .m_iEquip = -1};
  m_kDetail->SetInventoryDetail({}, std::make_shared<MMOItemObject>(caught), *item);
}

void Panel_FishingResult::OnCloseWindow() { Call(std::exchange(m_funcOnClose, {})); }

void Panel_FishingResult::OnButtonScreenShot() { MMOScreenShotViewer::Snapshot(false); }

}  // namespace client
