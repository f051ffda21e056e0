#include "engine/core/frame_pace.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace engine {

void FramePace::wait() {
  using Seconds = std::chrono::duration<double>;
  const double length = 1.0 / std::max(target_, 1);
  const double now = Seconds(std::chrono::steady_clock::now().time_since_epoch()).count();
  // Counted from the last due time, so that a screen with another rhythm still shows that many on average.
  due_ = std::clamp(due_ + length, now - length, now + length);
  if (due_ > now) std::this_thread::sleep_for(Seconds(due_ - now));
}

}  // namespace engine
