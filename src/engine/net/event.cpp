#include "engine/net/event.h"

#include <chrono>

namespace engine {

void Event::set() {
  // Told under the lock: who waits may destroy the event as soon as it gets through.
  std::lock_guard lock(mutex_);
  set_ = true;
  changed_.notify_all();
}

void Event::reset() {
  std::lock_guard lock(mutex_);
  set_ = false;
}

bool Event::wait(int milliseconds) {
  std::unique_lock lock(mutex_);
  return changed_.wait_for(lock, std::chrono::milliseconds(milliseconds), [this] { return set_; });
}

}  // namespace engine
