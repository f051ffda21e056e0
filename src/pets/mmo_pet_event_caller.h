#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
class SceneObject;
}  // namespace engine

namespace client {

// Lets events of the scene send the player's pet onto a thing.
class MMOPetEventCaller : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void FirePetEvent_Ride(engine::SceneObject* kProp);
};

}  // namespace client
