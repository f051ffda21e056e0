/*
 * Holds one enemy's settings as members open to editing, while its place and direction are kept by
 * the scene object. SetUnitObject fills both from a record and CreateData reads both back.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"
#include "games/shooting/data/stage_data.h"

namespace client {

// One enemy of a group. Where it stands and looks is where it begins.
class UnitObject : public engine::Component {
 public:
  std::int32_t m_iValidDifficulty = 0;
  bool m_bIsLanding = false;
  bool m_bHeightCollision = false;
  eShootingMoveType m_eMoveType = eShootingMoveType::None;
  float m_fMoveValue = 0;
  float m_fMoveSpeed = 0;
  float m_fAccDuration = 0, m_fMoveAccMin = 0, m_fMoveAccMax = 0;
  bool m_bMoveAccPingpong = false;
  engine::Curve m_kMoveAccCurve;
  float m_fAngleSpeed = 1, m_fAngleMin = 0, m_fAngleMax = 0;
  bool m_bAnglePingpong = false;
  engine::Curve m_kAngleCurve;
  std::string m_strResource;  // the enemy's template
  std::int32_t m_iEnemyID = 0;
  std::int32_t m_iDropItemID = 0;
  bool m_bEnableDeadPhase = false;
  float m_fSpawnDelay = 0;
  bool m_bTransformRotate = true;

  void SetUnitObject(const UnitData& kData);
  std::string CreateData() const;

  static void describe(engine::Description& d);
  void onFrame() override;

 private:
  void SetName();
  float GetAngle() const;

  // The angle last loaded, against which GetAngle checks the present rotation. A unit that wasn't
  // loaded from data keeps 0.
  float m_fSetAngle = 0;
  // Empty until the first SetName, and no name made there is empty, so the first one is always
  // applied.
  std::string m_strLastName;
};

}  // namespace client
