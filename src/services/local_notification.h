#pragma once

#include <string>

#include "engine/core/date_time.h"

namespace client {

// Notices that the device shows at a later time, even when the client isn't running.
class LocalNotification {
 public:
  // Local time. With an id of 1 or more, a later notice takes the place of an earlier one.
  static void SendNotification(const std::string& strTitle, const std::string& strBody, engine::DateTime dateFire,
                               int iID = 0);
  static void CancelNotification(int iID);
  static void CancelAllNotifications();
};

}  // namespace client
