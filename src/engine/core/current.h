#pragma once

#include <memory>

namespace engine {

// Base of a service of which the newest one alive is in use, so that a test may put its own in
// front for a while. One is made when none exists. Main thread only.
template <class Service>
class Current {
 public:
  Current(const Current&) = delete;
  Current& operator=(const Current&) = delete;

  static Service& current() {
    // Never destroyed: it may be asked during the program's end.
    if (newest_ == nullptr) static_cast<void>(std::make_unique<Service>().release());
    return static_cast<Service&>(*newest_);
  }

 protected:
  Current() : previous_(newest_) { newest_ = this; }

  ~Current() {
    for (Current** link = &newest_; *link != nullptr; link = &(*link)->previous_) {
      if (*link != this) continue;
      *link = previous_;
      return;
    }
  }

 private:
  Current* previous_;
  static inline Current* newest_ = nullptr;
};

}  // namespace engine
