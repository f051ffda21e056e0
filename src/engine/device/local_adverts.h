#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/device/adverts.h"

namespace engine {

class DeviceStage;

// Adverts without a picture: they only take their time.
class LocalAdverts : public Adverts {
 public:
  explicit LocalAdverts(DeviceStage& stage) : stage_(stage) {}

  void start(const std::string& application, std::function<void()> ready) override;
  std::unique_ptr<Advert> make(AdvertKind kind, const std::string& unit, Listener listener) override;

 private:
  DeviceStage& stage_;
};

}  // namespace engine
