#pragma once

#include "games/shooting/weapon/turret_group_item.h"

namespace client {

enum class eTurretBaseRotation : std::int32_t {
  None,
  LookOtherTeam_Group,
  LookOtherTeam_Turret,
  RotationY,
  PingpongY,
  Fixed
};
inline constexpr const char* kTurretBaseRotationNames[] = {"None",      "LookOtherTeam_Group", "LookOtherTeam_Turret",
                                                           "RotationY", "PingpongY",           "Fixed"};
inline const auto& enumNames(eTurretBaseRotation) { return kTurretBaseRotationNames; }

// A turret of a group that fires by itself. It may aim or turn, and its bullets become faster from volley to volley.
class AutoTurretGroupItem : public TurretGroupItem {
 public:
  bool Fire(const TurretShot& kShot) override;
  void Simulate() override;
  void TransformRender() override;
  void FireReady() override;
  void ResetTurret() override;

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  IFloat Aim(const TurretShot& kShot, const IVector3& vPos);

  bool m_bIgnoreBulletSpeedScale = true;  // of the stage
  float m_fBulletFireAddSpeed = 0;
  eTurretBaseRotation m_eTurretRotationType = eTurretBaseRotation::None;
  float m_fRotationValue = 0;
  float m_fRotationDuration = 1;

  IFloat m_fRotValue, m_fRotDuration, m_fFireAddSpeed, m_fBaseHP;
  IFloat m_fLocalRotY;  // where it points, seen from its group
  IFloat m_fElapsedTime;
  BulletData m_kDefault;
};

// From one side to the other and back, one way in the duration.
IFloat PingpongAngle(IFloat fMiddle, IFloat fRange, IFloat fElapsedTime, IFloat fDuration);

}  // namespace client
