#pragma once

#include <string>
#include <string_view>

#include "engine/device/native_connector.h"

namespace engine {

class DeviceStage;

// Answers every request as the real one would on a device that can do it.
class LocalConnector : public NativeConnector {
 public:
  explicit LocalConnector(DeviceStage& stage) : stage_(stage) {}

  bool present() const override;
  void execute(const std::string& request) override;

 private:
  void reply(std::string_view operation, std::string text);

  DeviceStage& stage_;
};

}  // namespace engine
