#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/date_time.h"
#include "net/web/recv_mmo_warehouse_data.h"

namespace client {

// Tells the player on his phone when the fish of his own tank get hungry.
class MMOWaterTankNotifications {
 public:
  static constexpr int NOTIFICATION_ID_START = 1100;  // a hundred belong to the tank

  struct ItemObjectFireTime {
    int iNotificationID = 0;
    MMOWarehouseItemObjectPtr kItemObject;
    engine::DateTime kFireTime;
    std::int64_t iFishName = 0;
  };

  static void SendNotifications();
  static void ClearNotifications();
  static std::vector<ItemObjectFireTime> Plan();  // one a kind of fish, the first to get hungry
};

}  // namespace client
