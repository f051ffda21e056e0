#pragma once

#include <vector>

#include "games/memory/memory_projectile.h"

namespace client {

// A beam from its place to the target, which it may hit several times.
class MemoryProjectile_Laser : public MemoryProjectile {
 public:
  void Spawn(MemoryProjectileDataPtr kData) override;

  static void describe(engine::Description& d);
  void onFrame() override;

 private:
  engine::Routine ProcessHit();

  std::vector<engine::Ref<engine::ParticleSystem>> m_listLengthFX;  // stretched to the target
  float m_fHitDelay = 0;                                            // from the start to the first hit
  engine::Vec3 m_vecHitPos{0};
  engine::Quat m_quatHitRot = engine::kNoRotation;
  engine::RoutineHandle m_processHit;
};

}  // namespace client
