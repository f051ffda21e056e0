/*
 * Turns the hunger of the player's own fish into notices on his phone. The plan is worked out from
 * the warehouse data without changing them, and sending then gives each planned entry its text and
 * time.
 */
#include "aquarium/window/mmo_water_tank_notifications.h"

#include <algorithm>

#include "aquarium/window/string_ids.h"
#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "services/local_notification.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"

namespace client {

std::vector<MMOWaterTankNotifications::ItemObjectFireTime> MMOWaterTankNotifications::Plan() {
  constexpr int kIDs = 1000;
  std::vector<ItemObjectFireTime> listNotice;
  const engine::DateTime now = engine::Clock::current().now();
  for (const auto& [idx, fish] : RecvGlobalData::Instance().m_kRecvMMOWarehouseData.m_dicDatas) {
    const auto* const row = GameTableDataUtil::GetGameData<Data_Item>(fish->m_iItemID);
    const auto due = row != nullptr ? fish->GetHungryDate() : std::nullopt;
    // Only a moment still to come can be announced, so a fish that is hungry already is left out.
    if (!due || *due <= now) continue;
    const auto same = std::ranges::find(listNotice, fish->m_iItemID, &ItemObjectFireTime::iItemID);
    if (same != listNotice.end()) {
      // Of two fish of one kind due at 9:00 and 10:00, the one at 9:00 stays, whichever comes
      // first in the data.
      if (*due > same->kFireTime) continue;
      listNotice.erase(same);
    }
    listNotice.push_back({row->ID % kIDs + NOTIFICATION_ID_START, fish->m_iItemID, *due, row->TitleID});
  }
  return listNotice;
}

void MMOWaterTankNotifications::SendNotifications() {
  constexpr double kLater = 60;
  if (kept::Notification.Get() == 0) return;
  for (const ItemObjectFireTime& notice : Plan()) {
    const std::string text =
        engine::fill(StringManager::GetString(string_id::FishIsHungry), {StringManager::GetString(notice.iFishName)});
    // One minute is added: a fish hungry at 12:00 is announced at 12:01.
    LocalNotification::SendNotification(StringManager::GetString(string_id::TankNotice), text,
                                        notice.kFireTime.addSeconds(kLater), notice.iNotificationID);
  }
}

void MMOWaterTankNotifications::ClearNotifications() {
  constexpr int kCount = 99;
  for (int i = 1; i <= kCount; ++i) LocalNotification::CancelNotification(NOTIFICATION_ID_START + i);
}

}  // namespace client
