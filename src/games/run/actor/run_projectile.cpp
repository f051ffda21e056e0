/*
 * Carries a thrown effect from its own place to a block and sets off an explosion and a sound
 * there. Initialize takes the start from the object's position, so the object has to be put in
 * place before that call. From then on onFrame moves it until Arrive ends the flight.
 */
#include "games/run/actor/run_projectile.h"

#include "engine/core/clock.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "foundation/fixed_values.h"
#include "games/run/actor/run_fx.h"
#include "games/run/actor/run_sounds.h"

namespace client {

void RunProjectile::describe(engine::Description& d) {
  using C = RunProjectile;
  d.field("Duration", &C::Duration).field("CurveY", &C::CurveY).field("ExplosionFX", &C::ExplosionFX);
  d.field("FireSFX", &C::FireSFX).field("HitSFX", &C::HitSFX);
}

void RunProjectile::onCreate() { m_kMainParicle = object().get<engine::ParticleSystem>(); }

void RunProjectile::Initialize(const KeptBlock& kTarget, engine::Vec3 vTargetPosition, const RunnerBase& kOwner) {
  // onFrame divides by this, so a Duration of zero or less becomes one second.
  m_fDuration = Duration > IFloat::Zero ? Duration.AsFloat() : 1;
  m_kTarget = kTarget;
  m_vTargetPosition = vTargetPosition;
  m_kOwner = &kOwner;
  m_vStartPosition = object().position();
  m_fElapsedTime = 0;
  m_bIsMoving = true;
  RunUtil::PlaySFX(FireSFX, m_kOwner);
}

void RunProjectile::onFrame() {
  if (!m_bIsMoving) return;
  m_fElapsedTime += engine::Clock::current().deltaTime() * RunTimer::ms_fGameSpeed.AsFloat() *
                    m_kOwner->GetBlockSpeedMultiplier().AsFloat();
  // The goal moves along with the block. Once the block can't be had any more, its last known
  // centre stays the goal.
  if (const RunBlock* target = m_kTarget.Get()) m_vTargetPosition = target->GetCenter().AsVector3();
  const float way = m_fElapsedTime / m_fDuration;
  // With 0.25 of 0.5 seconds gone, way is 0.5: halfway along the line, raised by the curve's value
  // at 0.5.
  engine::Vec3 place = glm::mix(m_vStartPosition, m_vTargetPosition, engine::clamp01(way));
  place.y += CurveY.evaluate(way);
  object().setPosition(place);
  if (way >= 1) Arrive();
}

// Its particles run out, and with them it goes back to its pool.
void RunProjectile::Arrive() {
  m_bIsMoving = false;
  RunUtil::PlayFX(ExplosionFX, m_vTargetPosition);
  RunUtil::PlaySFX(HitSFX, m_kOwner);
  if (m_kMainParicle) m_kMainParicle->stop();
}

}  // namespace client
