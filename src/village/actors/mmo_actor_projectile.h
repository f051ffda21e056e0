#pragma once

#include "village/actors/mmo_actor_base.h"

namespace engine {
class Description;
}

namespace client {

class MMOActorPlayer;

// What a water gun shoots.
class MMOActorProjectile : public MMOActorBase {
 public:
  static void describe(engine::Description& d);
  void DoFire(const engine::Vec3& vTarget, MMOActorPlayer* kPlayer);
  void onFrame() override;

  float m_fFireLength = 0.3f;  // ahead of the hand, where it starts
  float m_fLength = 1.2f;      // from there to where it aims

 private:
  engine::Routine ProcessFire(engine::Vec3 vTarget);

  float m_fParavolaRate = 1.5f;
  float m_fSpeed = 3;
  bool m_bDestroy = false;
  engine::Ref<MMOActorPlayer> m_kPlayer;
};

}  // namespace client
