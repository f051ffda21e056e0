#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/device_script.h"
#include "engine/device/local_notices.h"

namespace engine {

// What all stand-ins share: the script, the answers on their way, and a list of what the client asked for.
class DeviceStage {
 public:
  DeviceStage(DeviceScript s, std::string folder) : script(std::move(s)), folder(std::move(folder)) {}

  void answer(float seconds, std::function<void()> answer);  // never inside the call; below 0: never
  void deliver();
  void note(std::string call);

  DeviceScript script;
  std::string folder;             // for what outlives a run; empty: nothing does
  std::deque<std::string> calls;  // the latest ones, as "store buy jewel_small"
  std::string openAddress;        // that was opened last
  std::set<std::string> topics;   // of push messages
  std::map<int, LocalNotice> notices;

 private:
  struct Answer {
    double due;
    std::function<void()> run;
  };
  std::vector<Answer> answers_;
};

// All device services for a run without a phone. Call deliver() once a frame.
class DeviceStandIns {
 public:
  explicit DeviceStandIns(DeviceScript script = {}, std::string folder = {});
  ~DeviceStandIns();

  DeviceStage& stage() { return stage_; }
  void deliver() { stage_.deliver(); }
  bool asked(std::string_view call) const;  // since the start, as far as calls are kept

 private:
  struct Services;
  DeviceStage stage_;
  std::unique_ptr<Services> services_;
};

}  // namespace engine
