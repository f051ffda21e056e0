#include "engine/core/frame_pace.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/core/steady_time.h"

namespace engine {

void FramePace::wait() {
  const double length = 1.0 / std::max(target_, 1);
  const double now = steadySeconds();
  // Counted from the last due time, so that a screen with another rhythm still shows that many on average.
  due_ = std::clamp(due_ + length, now - length, now + length);
  if (due_ > now) std::this_thread::sleep_for(std::chrono::duration<double>(due_ - now));
}

}  // namespace engine
