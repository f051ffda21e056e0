#pragma once

#include "engine/scene/scene_object.h"

namespace engine {
class Animator;
class Description;
}  // namespace engine

namespace client {

// The monster that a reset card lets out: it takes half of what both have left.
class MemoryGameXenos : public engine::Component {
 public:
  void Spawn();
  void Despawn() { object().setActive(false); }
  void DoDamage();
  bool IsActive() const { return object().active(); }

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::Animator> m_kAnimator;
};

}  // namespace client
