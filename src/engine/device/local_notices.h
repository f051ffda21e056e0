#pragma once

#include <string>

#include "engine/core/current.h"
#include "engine/core/date_time.h"

namespace engine {

struct LocalNotice {
  std::string title;
  std::string text;
  DateTime time;  // local
  int id = 0;     // below 1: the device chooses one
};

// Notices that the device shows later by itself.
class LocalNotices : public Current<LocalNotices> {
 public:
  virtual ~LocalNotices() = default;
  virtual void addChannel(const std::string& /*id*/, const std::string& /*name*/, const std::string& /*description*/,
                          int /*importance*/) {}
  virtual void send(const std::string& /*channel*/, const LocalNotice&) {}  // replaces the one with the same id
  virtual void cancel(int /*id*/) {}
  virtual void cancelAll() {}
};

}  // namespace engine
