/*
 * Schedules and withdraws the device's notices through one channel, which gets registered by
 * whichever call comes first.
 */
#include "services/local_notification.h"

#include "engine/device/local_notices.h"

namespace client {
namespace {

constexpr const char* kChannel = "channel_id";

// A static's initializer runs once, even with several threads here at the same time, so the
// channel has been added before the first send, cancel or cancelAll goes out.
engine::LocalNotices& Notices() {
  static const bool registered = [] {
    constexpr int kDefaultImportance = 3;
    engine::LocalNotices::current().addChannel(kChannel, "Default Channel", "Generic notifications",
                                               kDefaultImportance);
    return true;
  }();
  static_cast<void>(registered);
  return engine::LocalNotices::current();
}

}  // namespace

void LocalNotification::SendNotification(const std::string& strTitle, const std::string& strBody,
                                         engine::DateTime dateFire, int iID) {
  Notices().send(kChannel, {strTitle, strBody, dateFire, iID});
}

void LocalNotification::CancelNotification(int iID) { Notices().cancel(iID); }
void LocalNotification::CancelAllNotifications() { Notices().cancelAll(); }

}  // namespace client
