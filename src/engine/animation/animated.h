#pragma once

#include "engine/scene/component.h"

namespace engine {

// A component that moves bones once a frame, after all per-frame work and before the late callbacks;
// from the very frame in which it is switched on.
class Animated : public Component {
 public:
  void onEnable() override;
  void onDisable() override;

 protected:
  virtual void animate(float seconds) = 0;

 private:
  friend void installAnimation(World& world);
};

void installAnimation(World& world);

}  // namespace engine
