/*
 * Turns a move laid out as scene objects into fixed-point data that a boss's steps can follow.
 * CreateMoveData converts the floats once, when the boss gets its data, so that the steps don't
 * read the scene afterwards. Points and headings are turned by the boss's default angle on the
 * way.
 */
#include "games/shooting/enemy/shooting_boss_move.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "lockstep/actor/actor.h"

namespace client {

void ShootingBossMove::describe(engine::Description& d) {
  using C = ShootingBossMove;
  d.field("m_iID", &C::m_iID).field("m_bToStartPos", &C::m_bToStartPos);
  d.field("m_vecStartPosOffset", &C::m_vecStartPosOffset).field("m_bRelativePos", &C::m_bRelativePos);
  d.field("m_bToEnemy", &C::m_bToEnemy).field("m_fToEnemyOffset", &C::m_fToEnemyOffset);
  d.field("m_eWaveRotationType", &C::m_eWaveRotationType).field("m_fDuration", &C::m_fDuration);
  d.field("m_listPosition", &C::m_listPosition).field("m_listRotation", &C::m_listRotation);
}

ShootingBossMoveData ShootingBossMove::CreateMoveData(IFloat fDefaultAngle) const {
  // Filled by position, so the order must match the fields of ShootingBossMoveData. The start
  // offset is converted but not turned.
  ShootingBossMoveData data{m_bToStartPos,
                            IVector3::Create(m_vecStartPosOffset),
                            m_bRelativePos,
                            m_bToEnemy,
                            IFloat::Create(m_fToEnemyOffset),
                            IFloat::Create(m_fDuration),
                            m_eWaveRotationType,
                            {},
                            {}};
  const IQuaternion turn = Actor::GetRotation(fDefaultAngle);
  for (const auto& point : m_listPosition) {
    // Empty entries are skipped, so later points move up and the count may differ from that of the
    // headings.
    if (point) data.m_listPosition.push_back(turn * IVector3::Create(point->localPosition()));
  }
  for (const auto& heading : m_listRotation) {
    // The angle is added without wrapping: 30 under a default angle of 180 is kept as 210.
    if (heading) data.m_listRotation.push_back(IFloat::Create(heading->localEuler().y) + fDefaultAngle);
  }
  return data;
}

}  // namespace client
