#pragma once

#include "engine/core/math.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/scene/component.h"

namespace engine {

class Description;

// Walks its object along paths.
class NavAgent : public Component {
 public:
  float speed = 3.5f;
  float stopDistance = 0;  // before the goal

  static void describe(Description& d);
  void onFrame() override;
  void onDisable() override;

  // False where there is no way; a way that ends before the goal is taken.
  bool setDestination(Vec3 goal);
  void stop();
  Vec3 velocity() const { return velocity_; }
  Vec3 nextPosition() const;  // where the object stands after this frame's step
  float remainingDistance() const;

 private:
  Vec3 onMesh(Vec3 position) const;

  NavPath path_;
  std::size_t corner_ = 0;  // the next one; behind the last when it has arrived
  Vec3 destination_{0};
  Vec3 velocity_{0};
};

}  // namespace engine
