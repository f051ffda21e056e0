#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

// Takes the buttons of older game scenes. What they did is done by the games' own pads.
class IngameUIRoot : public engine::Component {
 public:
  void OnPressJump() {}
  void OnReleaseJump() {}
  void OnPressDash() {}

  static void describe(engine::Description& d);
};

}  // namespace client
