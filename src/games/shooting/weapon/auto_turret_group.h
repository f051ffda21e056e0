#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "fixed/ivector3.h"
#include "foundation/callbacks.h"
#include "games/shooting/weapon/process_fire.h"
#include "lockstep/process_invoke.h"

namespace engine {
class Description;
}

namespace client {

class ShootingActorBase;
class TurretBase;

enum class eTurretRotation : std::int32_t { None, LookOtherTeam, RotationY, PingpongY, Fixed };
inline constexpr const char* kTurretRotationNames[] = {"None", "LookOtherTeam", "RotationY", "PingpongY", "Fixed"};
inline const auto& enumNames(eTurretRotation) { return kTurretRotationNames; }

// Turrets that fire by themselves: a wait, some volleys, and again. Its owner starts, steps and stops it.
class AutoTurretGroup : public engine::Component {
 public:
  void SetAutoTurret(ShootingActorBase& kOwner);
  bool StartAutoTurret(CommonCallBack funcOnStop = {});  // false where the match is too easy for it
  void StopAutoTurret();
  void PauseAutoTurret() { m_bPause = true; }  // it holds its fire, but its cycle goes on
  void ResumeAutoTurret() { m_bPause = false; }
  bool IsActive() const { return m_bActive; }
  bool IsPaused() const { return m_bPause; }
  void Simulate();
  void TransformRender();

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void StartCycle();
  void FireAutoTurret();
  bool IsTooNear() const;
  void UpdateRotation();
  IVector3 GetPosition() const;

  std::int32_t m_iValidDifficulty = 0;
  std::int32_t m_iLimitLoopCount = -1;  // 0 or less: without an end
  eTurretRotation m_eRotationType = eTurretRotation::None;
  float m_fRotationValue = 0;
  float m_fRotationDuration = 1;
  float m_fTurretStartDelay = 0, m_fTurretLoopDelay = 0;
  std::int32_t m_iTurretFireCount = 1;
  float m_fTurretFireDelay = 0;

  IFloat m_fRotValue, m_fRotDuration, m_fStartDelay, m_fLoopDelay;
  IVector3 m_vecOriginLocalPos;
  IFloat m_fOriginLocalRotY;
  IFloat m_fLocalRotY;  // where it points, seen from its owner
  IFloat m_fElapsedTime;
  engine::Ref<ShootingActorBase> m_kOwnerActor;
  std::vector<engine::Ref<TurretBase>> m_listItem;
  bool m_bActive = false;
  bool m_bFire = false;  // a cycle runs
  bool m_bPause = false;
  std::int32_t m_iLoopCount = 0;
  std::optional<ProcessInvoke> m_kProcessWaitStartDelay;
  std::optional<Process_Fire> m_kProcessDoFire;
  ProcessBase* m_kCurrProcessFire = nullptr;
  CommonCallBack m_funcOnStop;
};

}  // namespace client
