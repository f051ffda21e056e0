#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

// Dresses the avatar on its object as the player's own one, who waves when touched.
class PlayerAvatar : public engine::Component {
 public:
  void OnButtonGreet();

  static void describe(engine::Description& d);
  void onStart() override;
};

}  // namespace client
