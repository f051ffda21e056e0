/*
 * Sends the units of a group in rounds and watches whether all of them are shot down.
 * SpawnUnitGroup picks the units that fit the difficulty and makes a SpawnUnit for each in every
 * round. Those report spawns and despawns to a GroupWatch, which they share with the group. The
 * group stays until its rounds are out and the watch has ended, by success or by giving up.
 */
#include "games/shooting/match/spawn_unit_group.h"

#include <algorithm>

#include "games/shooting/actor/shooting_field.h"

namespace client {

GroupWatch::GroupWatch(const UnitGroupData& kGroup, std::int32_t iUnits)
    : m_iDropItemID(kGroup.m_iDropItemID),
      m_bEnableDropItem(kGroup.m_iDropItemID > 0),
      m_bEnableDeadPhase(kGroup.m_bEnableDeadPhase),
      m_iRemainDespawnCount(iUnits) {
  // With no units there is no last despawn to end the watch, and the group would stay for good.
  if (iUnits == 0) GiveUp();
}

void GroupWatch::OnSpawn(bool bSpawned) {
  // A unit that could not be placed is taken off the count: of three units with one failed, the
  // second kill is the last. If the count runs out here, no kill is left to earn the drop.
  if (!bSpawned && IsWatching() && --m_iRemainDespawnCount <= 0) GiveUp();
}

void GroupWatch::OnDespawn(ShootingActorBase& kActor) {
  if (!IsWatching()) return;
  // A unit that leaves with HP left has escaped, and one escape ends the watch for the whole
  // group. Without a maximum HP a unit can't escape and counts as downed.
  const bool escaped = kActor.GetMaxHP() > IFloat::Zero && kActor.GetHP() > IFloat::Zero;
  if (escaped) return GiveUp();
  if (--m_iRemainDespawnCount > 0) return;
  const ShootingActorBase* killer = kActor.GetLastAttacker();
  // Copied first, because GiveUp clears both flags. The watch is closed before anything is
  // spawned, so a despawn that follows from it finds nothing to count.
  const bool drops = m_bEnableDropItem && killer, bursts = m_bEnableDeadPhase;
  GiveUp();
  if (drops) ShootingField::current().SpawnItem(m_iDropItemID, kActor.GetPosition(), killer->GetHeroType(), false);
  if (bursts) kActor.PlayDeadPhase();
}

SpawnUnitGroup::SpawnUnitGroup(const UnitGroupData& kGroup, std::int32_t iDistanceOffset, OnSpawnUnit funcSpawnUnit)
    : m_kUnitGroupData(kGroup),
      m_iDistanceOffset(iDistanceOffset),
      m_funcSpawnUnit(std::move(funcSpawnUnit)),
      m_iLoopCount(std::max(kGroup.m_iLoopCount, 1)) {
  for (const UnitData& unit : kGroup.m_listUnitDatas) {
    if (unit.m_iValidDifficulty <= ShootingField::ms_iDeployDifficulty) m_listUnit.push_back(&unit);
  }
  // Counts the units of all rounds together: four units in three rounds make 12.
  m_kWatch = std::make_shared<GroupWatch>(kGroup, static_cast<std::int32_t>(m_listUnit.size()) * m_iLoopCount);
}

bool SpawnUnitGroup::OnProcess() {
  if (m_kUnitGroupData.m_bLandingSpawner) m_iDistanceOffset -= SpawnUnit::GetTrackDelta();
  SpawnWhenDue();
  return m_iSpawnCount < m_iLoopCount || m_kWatch->IsWatching();
}

void SpawnUnitGroup::SpawnWhenDue() {
  if (m_iSpawnCount >= m_iLoopCount || m_kTimer.GetElapsedTime() < m_fLoopDelay) return;
  ++m_iSpawnCount;
  // Set only once a round is out, so the delay holds back just the later rounds. With a delay of
  // 2, three rounds come at about 0, 2 and 4 seconds.
  m_fLoopDelay = m_kUnitGroupData.m_fLoopDelay;
  m_kTimer.Reset();
  const std::optional<ShootingWaveData>& wave = m_kUnitGroupData.m_kWaveData;
  for (const UnitData* unit : m_listUnit) {
    m_funcSpawnUnit(std::make_unique<SpawnUnit>(
        SpawnUnit::Order{.kUnit = *unit,
                         .kWave = wave ? &*wave : nullptr,
                         .fGroupSpeed = m_kUnitGroupData.m_fGroupMoveSpeed,
                         .bLandingSpawner = m_kUnitGroupData.m_bLandingSpawner,
                         .funcOnSpawn = [watch = m_kWatch](bool bSpawned) { watch->OnSpawn(bSpawned); },
                         .funcOnDespawn = [watch = m_kWatch](ShootingActorBase& kActor) { watch->OnDespawn(kActor); }},
        m_iDistanceOffset));
  }
}

}  // namespace client
