/*
 * Moves a projectile along a quadratic Bezier curve whose end is asked from GetTarget anew in each
 * step. Spawn sets the start and the control point, Move carries the curve's parameter from 0 to
 * 1, and arrival leads through OnHit to Finish and Despawn.
 */
#include "games/memory/memory_projectile_magic_missile.h"

#include <algorithm>
#include <utility>

#include "engine/scene/description.h"
#include "village/common/mmo_game_util.h"

namespace client {

void MemoryProjectile_MagicMissile::describe(engine::Description& d) {
  MemoryProjectile::describe(d);
  using C = MemoryProjectile_MagicMissile;
  d.field("m_fMoveSpeed", &C::m_fMoveSpeed).field("m_fMoveSpeedAcc", &C::m_fMoveSpeedAcc);
}

void MemoryProjectile_MagicMissile::Spawn(MemoryProjectileDataPtr kData) {
  MemoryProjectile::Spawn(std::move(kData));
  m_fSpeed = m_fMoveSpeed;
  m_fTime = 0;
  m_vecStartPos = object().position();
  // With a target 10 away, the control point lies 5 straight ahead, so the launch direction shapes
  // the bend.
  m_vecPoint = m_vecStartPos + object().forward() * (glm::distance(GetTarget(), m_vecStartPos) * 0.5f);
  Show();
}

void MemoryProjectile_MagicMissile::onFrame() {
  if (!IsActive()) return;
  if (m_fTime < 1) Move();
  if (IsReadyToHit() && HasArrived()) OnHit(object().position(), object().rotation());
}

void MemoryProjectile_MagicMissile::Move() {
  const float delta = engine::Clock::current().deltaTime();
  // At speed 0.5 a frame of 0.1 seconds adds 0.05. The cap at 1 keeps the curve from running past
  // the target.
  m_fTime = std::min(m_fTime + m_fSpeed * delta, 1.0f);
  m_fSpeed += m_fMoveSpeedAcc * delta;
  const engine::Vec3 next = MMOGameUtil::CalculateQuadraticBezierPoint(m_fTime, m_vecStartPos, m_vecPoint, GetTarget());
  const engine::Vec3 way = next - object().position();
  // A step of zero length has no direction to look in, so the old rotation stays.
  object().setPose(next, way == engine::Vec3(0) ? object().rotation() : engine::lookRotation(way));
}

bool MemoryProjectile_MagicMissile::HasArrived() const {
  const float offset = m_kProjectileData->m_fHitOffset;
  return m_fTime >= 1 || (offset > 0 && glm::distance(object().position(), GetTarget()) <= offset);
}

void MemoryProjectile_MagicMissile::OnHit(const engine::Vec3& vPos, const engine::Quat& qRot) {
  MemoryProjectile::OnHit(vPos, qRot);
  m_kProjectileData->Finish();
  Despawn();
}

}  // namespace client
