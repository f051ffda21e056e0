#pragma once

#include <functional>
#include <string>

#include "engine/core/current.h"

namespace engine {

// Messages that reach the device while the client isn't running.
class Push : public Current<Push> {
 public:
  using Heard = std::function<void(const std::string&)>;

  virtual ~Push() = default;
  // The device's token comes when there is one, and again when it changes.
  virtual void listen(Heard /*token*/, Heard /*message*/) {}
  virtual void check(std::function<void(bool usable)> done) { done(false); }
  virtual void subscribe(const std::string& /*topic*/) {}
  virtual void unsubscribe(const std::string& /*topic*/) {}
  virtual void collectAnalytics(bool /*on*/) {}
};

}  // namespace engine
