/*
 * Keeps the list of players by seat and passes each change on to the slot concerned. Slots are
 * collected once in onCreate; later calls find them by seat when adding and by player id
 * otherwise. Changes that affect order or visibility set m_bReposition, and onFrame lays the grid
 * out once for them.
 */
#include "games/hideseek/hide_seek_ui_user_info.h"

#include <string>
#include <utility>

#include "engine/core/find.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "games/hideseek/hide_seek_ui_user_info_item.h"
#include "net/web/recv_global_data.h"
#include "ui/show_object.h"

namespace client {

void HideSeekUIUserInfo::describe(engine::Description& d) {
  d.child("Group_Mine", &HideSeekUIUserInfo::m_transGroupMine).child("Grid", &HideSeekUIUserInfo::m_grid);
}

void HideSeekUIUserInfo::onCreate() {
  if (!m_grid) return;
  // Inactive slots must be included, as an empty slot is an inactive object. Their order here is
  // the seat number.
  for (auto* item : m_grid->object().allBelow<HideSeekUIUserInfoItem>(engine::Include::Inactive)) {
    m_kListItem.emplace_back(item);
  }
  ClearUserInfo();
}

void HideSeekUIUserInfo::onFrame() {
  // The exchange clears the flag as it reads it, so ten changes in one frame cost one layout.
  if (std::exchange(m_bReposition, false) && m_grid) m_grid->layoutNow();
}

HideSeekUIUserInfoItem* HideSeekUIUserInfo::Find(std::int64_t lIdx) const {
  // Empty slots carry the id -1; a real player's id never matches them.
  return engine::findBy(m_kListItem, lIdx, &HideSeekUIUserInfoItem::GetIdx);
}

void HideSeekUIUserInfo::ClearUserInfo() {
  for (const auto& item : m_kListItem) item->ReleaseUserInfo();
  ShowObject(m_transGroupMine, false);
  m_bReposition = true;
}

void HideSeekUIUserInfo::AddUser(std::int64_t lIdx, std::string_view strName, std::int32_t iUserIndex) {
  // A player who comes again with another seat would otherwise stand in the list twice. His old
  // slot is freed even if the new seat has none.
  if (HideSeekUIUserInfoItem* old = Find(lIdx)) old->ReleaseUserInfo();
  // With 8 slots, seats 0 to 7 are shown; a player with any other seat gets no entry.
  if (iUserIndex < 0 || iUserIndex >= static_cast<std::int32_t>(m_kListItem.size())) return;
  const auto& item = m_kListItem[static_cast<std::size_t>(iUserIndex)];
  const RecvGlobalData& data = RecvGlobalData::Instance();
  std::string seat = data.m_bIsDev ? std::to_string(iUserIndex) + ". " : std::string();
  item->SetUser(lIdx, seat.append(strName));
  m_bReposition = true;
  // There is one mark, and it moves to the slot of the own player.
  if (lIdx == data.m_lIdx) item->TakeMark(m_transGroupMine);
}

void HideSeekUIUserInfo::RemoveUser(std::int64_t lIdx) {
  if (HideSeekUIUserInfoItem* item = Find(lIdx)) item->ReleaseUserInfo();
  m_bReposition = true;
}

void HideSeekUIUserInfo::SetUISeeker(std::int64_t lSeekerIdx) {
  // Goes through all slots, so the former seeker turns back into a hider.
  for (const auto& item : m_kListItem) item->SetUISeeker(item->GetIdx() == lSeekerIdx);
  m_bReposition = true;
}

void HideSeekUIUserInfo::SetUISeeker(std::int64_t lIdx, bool bSeeker) {
  if (HideSeekUIUserInfoItem* item = Find(lIdx)) item->SetUISeeker(bSeeker);
  m_bReposition = true;
}

void HideSeekUIUserInfo::SetUIOut(std::int64_t lIdx) {
  // Sign and colour change but neither name nor visibility, so the grid needs no new layout.
  if (HideSeekUIUserInfoItem* item = Find(lIdx)) item->SetUIOut();
}

void HideSeekUIUserInfo::SetUIOffline(std::int64_t lIdx) {
  if (HideSeekUIUserInfoItem* item = Find(lIdx)) item->SetUIOffline();
}

void HideSeekUIUserInfo::SetActiveViewSelect(bool bActive, std::optional<bool> bSeekerSide) {
  for (const auto& item : m_kListItem) {
    // Empty slots are left out. Without a side both may be watched; with false, just the hiders.
    const bool mayBeWatched = item->GetIdx() >= 0 && (!bSeekerSide || item->IsSeeker() == *bSeekerSide);
    item->SetActiveViewButton(bActive && mayBeWatched);
  }
}

void HideSeekUIUserInfo::OnChangeCameraTarget(std::int64_t lIdx) {
  for (const auto& item : m_kListItem) item->SetViewed(item->GetIdx() == lIdx);
}

}  // namespace client
