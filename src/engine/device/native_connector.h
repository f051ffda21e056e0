#pragma once

#include <string>

#include "engine/core/current.h"

namespace engine {

// A way to code on the device that isn't the client's: requests are JSON, answers come as text messages to an object
// of the scene.
class NativeConnector : public Current<NativeConnector> {
 public:
  virtual ~NativeConnector() = default;
  virtual bool present() const { return false; }
  virtual void execute(const std::string& /*request*/) {}
};

}  // namespace engine
