/*
 * Bundles turret groups so that their owner can start, pause, step and stop them with one call.
 */
#pragma once

#include <vector>

#include "engine/core/ref.h"

namespace engine {
class Description;
}

namespace client {

class AutoTurretGroup;
class ShootingActorBase;

// Turret groups that an opponent uses as one.
class EnemyWeapon {
 public:
  // Has to come before StartWeapon, as a group without an owner doesn't start.
  void InitWeapon(ShootingActorBase& kOwner) const;
  bool IsActive() const { return m_bActive; }
  void StartWeapon();
  void StopWeapon();
  void PauseWeapon() const;
  void ResumeWeapon() const;
  void Simulate() const;
  void TransformRender() const;

  static void describe(engine::Description& d);

 private:
  std::vector<engine::Ref<AutoTurretGroup>> m_listAutoTurret;
  bool m_bActive = false;
};

}  // namespace client
