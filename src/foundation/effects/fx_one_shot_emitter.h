#pragma once

#include <vector>

#include "engine/render/particle_system.h"

namespace client {

// Replays a particle effect from one object: each play moves it and lets every particle system send
// out its burst. Particles of earlier plays live on.
class FXOneShotEmitter : public engine::Component {
 public:
  void Init();
  void Emit(engine::Vec3 vPos, const engine::Quat& rot, float fScale);  // no scale: it keeps its own

  void onCreate() override { Init(); }

 private:
  struct Burst {
    engine::Ref<engine::ParticleSystem> kParticles;
    int iEmitCount = 0;
  };
  std::vector<Burst> m_listBurst;
  bool m_bInit = false;
};

}  // namespace client
