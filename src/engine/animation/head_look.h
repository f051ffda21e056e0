#pragma once

#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/scene/component.h"

namespace engine {

class Description;

// Turns a model's head towards a point, on top of the pose that its clips gave it. Moves by step() alone.
class HeadLook : public Component {
 public:
  Ref<SceneObject> head;
  Vec3 target{0};
  float farthest = 70;  // degrees from straight ahead
  float speed = 360;    // degrees a second

  static void describe(Description& d);
  void step();

 private:
  Quat turn_ = kNoRotation;     // added to the pose, in the world
  Quat posed_ = kNoRotation;    // the head's own rotation without it
  Quat written_ = kNoRotation;  // and with it
};

}  // namespace engine
