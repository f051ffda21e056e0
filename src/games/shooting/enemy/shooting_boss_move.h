#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "fixed/ivector3.h"
#include "games/shooting/data/shooting_types.h"

namespace engine {
class Description;
}

namespace client {

// A move as the boss's steps use it, turned with the boss's own heading.
struct ShootingBossMoveData {
  bool m_bToStartPos = false;
  IVector3 m_vecStartPosOffset;
  bool m_bRelativePos = false;  // the points count from where it stands, else from where its fight began
  bool m_bToEnemy = false;
  IFloat m_fToEnemyOffset;
  IFloat m_fDuration;
  eShootingWaveRotationType m_eRotationType = eShootingWaveRotationType::None;
  std::vector<IVector3> m_listPosition;
  std::vector<IFloat> m_listRotation;
};

// One move, laid out below the boss.
class ShootingBossMove : public engine::Component {
 public:
  std::int32_t GetID() const { return m_iID; }
  ShootingBossMoveData CreateMoveData(IFloat fDefaultAngle) const;

  static void describe(engine::Description& d);

 private:
  std::int32_t m_iID = 0;
  bool m_bToStartPos = false;
  engine::Vec3 m_vecStartPosOffset{0};
  bool m_bRelativePos = false;
  bool m_bToEnemy = false;
  float m_fToEnemyOffset = 0;
  eShootingWaveRotationType m_eWaveRotationType = eShootingWaveRotationType::None;
  float m_fDuration = 0;
  std::vector<engine::Ref<engine::SceneObject>> m_listPosition, m_listRotation;
};

}  // namespace client
