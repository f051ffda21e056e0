#pragma once

#include <chrono>
#include <ctime>

namespace engine {

// Seconds that pass evenly, whatever anybody does to the machine's clock, and while it sleeps, too. From any thread.
inline double steadySeconds() {
#ifdef CLOCK_BOOTTIME
  std::timespec now{};
  if (clock_gettime(CLOCK_BOOTTIME, &now) == 0) {
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
  }
#endif
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace engine
