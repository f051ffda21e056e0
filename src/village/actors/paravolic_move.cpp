/*
 * Moves an object along a parabola by elapsed time: DoParabola records the start, goal and
 * duration, and repeated calls of ProcessParabola place the object until it arrives.
 */
#include "village/actors/paravolic_move.h"

#include <algorithm>
#include <utility>

#include "engine/scene/scene_object.h"

namespace client {

ParavolicMove::ParavolicMove(engine::SceneObject& transTarget) : m_kTarget(&transTarget) {}

void ParavolicMove::DoParabola(engine::Vec3 vTarget, float fRate, float fSpeed, ParavolicCallbackFun funcEnd) {
  if (!m_kTarget) return;
  m_vParabolaStartPos = m_kTarget->position();
  m_vParabolaTargetPos = vTarget;
  m_fParabolicRate = fRate;
  m_fParabolaDist = glm::distance(m_vParabolaStartPos, vTarget);
  m_fMaxParabolicTime = fSpeed > 0 ? m_fParabolaDist / fSpeed : 0;
  m_funcEnd = std::move(funcEnd);
  m_kParabolaTimer.Reset();
  m_bStartParabola = true;
}

bool ParavolicMove::ProcessParabola() {
  if (!m_bStartParabola || !m_kTarget) return false;
  const float time = std::min(m_kParabolaTimer.GetElapsedTime(), m_fMaxParabolicTime);
  const float share = m_fMaxParabolicTime > 0 ? time / m_fMaxParabolicTime : 1;
  engine::Vec3 position = engine::lerp(m_vParabolaStartPos, m_vParabolaTargetPos, share);
  // The factor 4 * share * (1 - share) is 0 at both ends and 1 halfway: rate 1.5 over distance 6
  // peaks 3 above the line.
  position.y += 4 * share * (1 - share) * m_fParabolicRate * m_fParabolaDist / 3;
  m_kTarget->setPosition(position);
  if (time < m_fMaxParabolicTime) return true;

  // Cleared before the callback runs, or a DoParabola inside it would be switched off again.
  m_bStartParabola = false;
  // It may begin the next arc.
  const ParavolicCallbackFun ended = std::exchange(m_funcEnd, nullptr);
  if (ended) ended();
  return false;
}

}  // namespace client
