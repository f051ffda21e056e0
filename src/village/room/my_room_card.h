#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

// The lobby's way home: one comes out of the game console.
class MyRoomCard : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void GoMyRoom();
};

}  // namespace client
