/*
 * Fires a beam that reaches its full length at once and then deals its hits one after another.
 * Spawn fixes the end point, rotation and effect length a single time, onFrame waits for readiness
 * and the delay, and ProcessHit hits, finishes the shared data and despawns.
 */
#include "games/memory/memory_projectile_laser.h"

#include <utility>

#include "engine/render/particle_system.h"
#include "engine/scene/description.h"

namespace client {

void MemoryProjectile_Laser::describe(engine::Description& d) {
  MemoryProjectile::describe(d);
  using C = MemoryProjectile_Laser;
  d.field("m_listLengthFX", &C::m_listLengthFX).field("m_fHitDelay", &C::m_fHitDelay);
}

void MemoryProjectile_Laser::Spawn(MemoryProjectileDataPtr kData) {
  MemoryProjectile::Spawn(std::move(kData));
  const engine::Vec3 start = object().position(), way = GetTarget() - start;
  // With a target 10 away and an offset of 1, the beam is 9 long and ends 1 before the target.
  const float length = glm::length(way) - m_kProjectileData->m_fHitOffset;
  const engine::Vec3 direction = engine::normalizedOrZero(way);
  m_vecHitPos = start + direction * length;
  m_quatHitRot = engine::lookRotation(direction);
  object().setRotation(m_quatHitRot);
  for (const auto& effect : m_listLengthFX) {
    if (effect) effect->settings().startSizeY = {length + effect->settings().pivot.y};
  }
  Show();
}

void MemoryProjectile_Laser::onFrame() {
  // A running ProcessHit keeps later frames from starting a second one.
  if (!IsActive() || m_processHit.running() || !IsReadyToHit() || m_kTimer.GetElapsedTime() < m_fHitDelay) return;
  m_processHit = run(ProcessHit());
}

engine::Routine MemoryProjectile_Laser::ProcessHit() {
  while (m_kProjectileData->GetRemainHitCount() > 0) {
    OnHit(m_vecHitPos, m_quatHitRot);
    co_await engine::waitSeconds(m_kProjectileData->m_fCountDelay);
  }
  while (m_kProjectileFX && m_kProjectileFX->alive()) co_await engine::nextFrame();
  m_kProjectileData->Finish();
  Despawn();
}

}  // namespace client
