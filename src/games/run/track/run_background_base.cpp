/*
 * Measures a background's travel along x and turns fade speeds into steps per frame.
 */
#include "games/run/track/run_background_base.h"

#include <utility>

#include "engine/core/clock.h"
#include "engine/scene/scene_object.h"

namespace client {

float RunBackgroundBase::GetWay() {
  const float now = object().position().x;
  // After BeginWay the next call returns 0.
  if (std::exchange(m_bFirstTick, false)) m_fStartPositionX = now;
  return now - m_fStartPositionX;
}

float RunBackgroundBase::FadeStep(float fSpeed) { return fSpeed * engine::Clock::current().deltaTime(); }

}  // namespace client
