#pragma once

#include "games/memory/memory_projectile.h"

namespace client {

// Leaves in the direction in which it was launched and curves to the target, faster and faster.
class MemoryProjectile_MagicMissile : public MemoryProjectile {
 public:
  void Spawn(MemoryProjectileDataPtr kData) override;
  void OnHit(const engine::Vec3& vPos, const engine::Quat& qRot) override;

  static void describe(engine::Description& d);
  void onFrame() override;

 private:
  void Move();
  bool HasArrived() const;

  float m_fMoveSpeed = 0;     // shares of the way a second
  float m_fMoveSpeedAcc = 0;  // and how much more of it a second later
  float m_fSpeed = 0;
  engine::Vec3 m_vecStartPos{0}, m_vecPoint{0};
  float m_fTime = 0;
};

}  // namespace client
