/*
 * Rolls and steers an object by writing both angles into its local rotation once a frame. The
 * orders only set speed, target or flags; onFrame turns them into motion, and while stopped both
 * angles stay where they are.
 */
#include "ui/widgets/wheel.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {

void Wheel::describe(engine::Description& d) {
  d.field("m_bForward", &Wheel::m_bForward).field("m_bPlay", &Wheel::m_bPlay);
  d.field("m_fStreerSpeed", &Wheel::m_fStreerSpeed);
  d.operation("Play", &Wheel::Play).operation("Stop", &Wheel::Stop);
  d.operation("Forward", &Wheel::Forward).operation("Backward", &Wheel::Backward);
  d.operation("SetSpeed", &Wheel::SetSpeed).operation("TurnLeft", &Wheel::TurnLeft);
  d.operation("TurnRight", &Wheel::TurnRight).operation("SteerReset", &Wheel::SteerReset);
}

void Wheel::Forward() {
  m_bForward = true;
  SetSpeed(speed);
}

void Wheel::Backward() {
  m_bForward = false;
  SetSpeed(speed);
}

void Wheel::SetSpeed(float fSpeed) {
  // Kept as given, so that a change of direction can apply it again: 200 becomes -200 after
  // Backward.
  speed = fSpeed;
  m_fSpeed = m_bForward ? speed : -speed;
}

void Wheel::Steer(float fTarget) {
  m_fStreerSrc = m_fStreer;
  m_fStreerTarget = fTarget;
  m_fStreerTime = 0;
}

void Wheel::onFrame() {
  if (!m_bPlay) return;
  const float seconds = world().clock().deltaTime();
  if (m_fStreer != m_fStreerTarget) {
    // At 0.5 a turn takes two seconds whatever its angle; the cap stops lerp from running past the
    // target.
    m_fStreerTime = std::min(1.0f, m_fStreerTime + seconds * m_fStreerSpeed);
    m_fStreer = engine::lerp(m_fStreerSrc, m_fStreerTarget, m_fStreerTime);
  }
  m_fRoll += m_fSpeed * seconds;
  object().setLocalEuler({m_fRoll, m_fStreer, 0});
}

}  // namespace client
