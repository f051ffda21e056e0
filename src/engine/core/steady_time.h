#pragma once

#include <chrono>

namespace engine {

// Seconds that pass evenly, whatever anybody does to the machine's clock. From any thread.
inline double steadySeconds() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace engine
