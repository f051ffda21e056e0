#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/date_time.h"

// Tells the player on his phone when the fish of his own tank get hungry.
namespace client::MMOWaterTankNotifications {

inline constexpr int NOTIFICATION_ID_START = 1100;  // a hundred belong to the tank

struct ItemObjectFireTime {
  int iNotificationID = 0;
  std::int32_t iItemID = 0;
  engine::DateTime kFireTime;
  std::int64_t iFishName = 0;
};

void SendNotifications();
void ClearNotifications();
std::vector<ItemObjectFireTime> Plan();  // one a kind of fish, the first to get hungry

}  // namespace client::MMOWaterTankNotifications
