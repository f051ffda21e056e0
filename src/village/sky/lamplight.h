#pragma once

#include <memory>

#include "engine/core/math.h"
#include "engine/render/assets.h"
#include "engine/scene/component.h"

namespace client {

// The light of a place's lamps, as a picture from above that surfaces and figures read.
class Lamplight : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onEnable() override;
  void onDisable() override;

 private:
  std::shared_ptr<engine::Texture> picture;
  engine::Vec2 middle{0};
  float reach = 0;
};

}  // namespace client
