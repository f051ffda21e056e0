#pragma once

#include <condition_variable>
#include <mutex>

namespace engine {

// Stays set, and lets everybody through, until it is reset. Safe from any thread.
class Event {
 public:
  void set();
  void reset();
  bool wait(int milliseconds);  // false when the time ran out

 private:
  std::mutex mutex_;
  std::condition_variable changed_;
  bool set_ = false;
};

}  // namespace engine
