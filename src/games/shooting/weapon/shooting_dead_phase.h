#pragma once

#include <vector>

#include "games/shooting/actor/shooting_actor_base.h"

namespace client {

class AutoTurretGroup;

// What an opponent leaves where it dies: one burst, and perhaps a pull on the bullets around.
class ShootingDeadPhase : public ShootingActorBase {
 public:
  void SetDeadPhaseData(ShootingActorBase& kDead);
  void SpawnInit() override;
  void OnDespawn() override;
  void DoDead() override {}
  void Simulate() override;
  void TransformRender() override;
  bool EnableCollision() const override { return false; }
  bool CheckCollision(ShootingActorBase&, bool) override { return false; }
  IFloat GetDamageFactorValue() const override { return m_fDamageFactor; }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  bool m_bBulletMagnet = false;
  bool m_bReverseTeam = false;  // fires for the one who has killed
  std::vector<engine::Ref<AutoTurretGroup>> m_listTurret;

  std::int32_t m_iTurretCount = 0;  // still firing
  bool m_bActive = false;
  IFloat m_fDamageFactor = IFloat::iOne;
};

}  // namespace client
