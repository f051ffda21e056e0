/*
 * Moves an effect along a quadratic Bezier curve and reports its arrival. Spawn fixes the three
 * control points and switches the object on; onFrame then advances the share of the way flown,
 * turns the object along its path, and at the end switches it off, detaches it from its parent and
 * calls back.
 */
#include "games/block/block_game_projectile.h"

#include <algorithm>
#include <utility>

#include "engine/core/clock.h"
#include "engine/scene/scene_object.h"
#include "village/common/mmo_game_util.h"

namespace client {

void BlockGameProjectile::Spawn(const engine::Vec3& vTarget, float fSpeed, float fSpeedAcc, CommonCallBack funcOnHit,
                                float fPointLength) {
  m_vecStartPos = object().position();
  m_vecTargetPos = vTarget;
  // The object must be placed and turned before Spawn, as its position and forward shape the
  // curve.
  m_vecPoint = m_vecStartPos + object().forward() * (glm::distance(vTarget, m_vecStartPos) * fPointLength);
  m_fSpeed = fSpeed;
  m_fSpeedAcc = fSpeedAcc;
  m_funcOnHit = std::move(funcOnHit);
  m_fTime = 0;
  object().setActive(true);
}

void BlockGameProjectile::onFrame() {
  const float delta = engine::Clock::current().deltaTime();
  // Capped at 1 so that the last step lands exactly on the target. Speed 1 with acceleration 3
  // takes about 0.55 seconds.
  m_fTime = std::min(m_fTime + m_fSpeed * delta, 1.0f);
  m_fSpeed += m_fSpeedAcc * delta;
  const engine::Vec3 next =
      MMOGameUtil::CalculateQuadraticBezierPoint(m_fTime, m_vecStartPos, m_vecPoint, m_vecTargetPos);
  const engine::Vec3 way = next - object().position();
  // A step of zero length has no direction, so the old rotation stays.
  object().setPose(next, way == engine::Vec3(0) ? object().rotation() : engine::lookRotation(way));
  if (m_fTime < 1) return;
  object().setActive(false);
  object().setParent(nullptr);
  // Emptied before the call, so a Spawn from within the callback keeps its own new callback.
  Call(std::exchange(m_funcOnHit, {}));
}

}  // namespace client
