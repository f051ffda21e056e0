/*
 * Waits out one enemy's spawn delay, then takes the enemy from the pool, places it and reports to
 * the group whether that worked. While it waits, a landing spawner's place is carried along with
 * the track, in whole hundredths of a unit.
 */
#include "games/shooting/match/spawn_unit.h"

#include "foundation/object_pooling_manager.h"
#include "games/shooting/enemy/shooting_enemy.h"
#include "games/shooting/track/track_motion.h"

namespace client {

// A move of 0.05 in this frame gives 5.
std::int32_t SpawnUnit::GetTrackDelta() { return (TrackMotion::Now().m_fMoveDelta * IFloat::iHundred).AsInt(); }

void SpawnUnit::OnStart() {
  // Without a delay the enemy is placed at once, not a frame later.
  if (m_kOrder.kUnit.m_fSpawnDelay <= IFloat::Zero) OnEnd();
}

bool SpawnUnit::OnProcess() {
  if (m_kOrder.bLandingSpawner) m_iDistanceOffset -= GetTrackDelta();
  return m_kTimer.GetElapsedTime() < m_kOrder.kUnit.m_fSpawnDelay;
}

void SpawnUnit::OnEnd() {
  m_bEnd = true;
  // A failed placing is reported too, as the group counts on an answer for each unit.
  m_kOrder.funcOnSpawn(Place());
}

bool SpawnUnit::Place() const {
  const UnitData& unit = m_kOrder.kUnit;
  auto* enemy = ObjectPoolingManager::GetObjectFromQueue<ShootingEnemy>(unit.m_strResource, ePool::ShootingEnemy);
  if (enemy == nullptr) return false;
  IVector3 place = unit.m_vecStartUnitPos;
  // Back from hundredths to units: an offset of -250 moves the place by -2.5.
  place.Z += IFloat::Create(m_iDistanceOffset) * IFloat::ZeroDot01;
  enemy->LogicInit(place, unit.m_fStartUnitAngle);
  enemy->SetUnitData(unit, m_kOrder.kWave, m_kOrder.fGroupSpeed, m_kOrder.funcOnDespawn);
  enemy->object().setActive(true);
  enemy->ChangeState(eActorState::Spawn, true);
  enemy->SetInvalid(IFloat::iHalf, false);
  return true;
}

}  // namespace client
