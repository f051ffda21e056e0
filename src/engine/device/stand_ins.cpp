#include "engine/device/stand_ins.h"

#include <algorithm>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/device/local_adverts.h"
#include "engine/device/local_connector.h"
#include "engine/device/local_device.h"
#include "engine/device/local_store.h"

namespace engine {

void DeviceStage::answer(float seconds, std::function<void()> answer) {
  if (seconds < 0) return;
  answers_.push_back({Clock::current().preciseRealTime() + seconds, std::move(answer)});
}

void DeviceStage::deliver() {
  const double now = Clock::current().preciseRealTime();
  const auto waits = [now](const Answer& answer) { return answer.due > now; };
  // Taken out first: an answer may ask for the next one.
  const auto due = std::stable_partition(answers_.begin(), answers_.end(), waits);
  std::vector<Answer> ready(std::make_move_iterator(due), std::make_move_iterator(answers_.end()));
  answers_.erase(due, answers_.end());
  std::stable_sort(ready.begin(), ready.end(), [](const Answer& a, const Answer& b) { return a.due < b.due; });
  for (const Answer& answer : ready) answer.run();
}

void DeviceStage::note(std::string call) {
  constexpr std::size_t kKept = 1000;
  logInfo("device: " + call);
  calls.push_back(std::move(call));
  if (calls.size() > kKept) calls.pop_front();
}

struct DeviceStandIns::Services {
  explicit Services(DeviceStage& stage)
      : device(stage), push(stage), account(stage), notices(stage), store(stage), adverts(stage), connector(stage) {}

  LocalDevice device;
  LocalPush push;
  LocalAccount account;
  RecordedNotices notices;
  LocalStore store;
  LocalAdverts adverts;
  LocalConnector connector;
};

DeviceStandIns::DeviceStandIns(DeviceScript script, std::string folder)
    : stage_(std::move(script), std::move(folder)), services_(std::make_unique<Services>(stage_)) {}

DeviceStandIns::~DeviceStandIns() = default;

bool DeviceStandIns::asked(std::string_view call) const { return contains(stage_.calls, call); }

}  // namespace engine
