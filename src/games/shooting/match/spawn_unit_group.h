#pragma once

#include "fixed/frame_timer.h"
#include "games/shooting/match/spawn_unit.h"

namespace client {

// Whether a group has been shot down to the last one. For that it leaves something.
class GroupWatch {
 public:
  GroupWatch(const UnitGroupData& kGroup, std::int32_t iUnits);
  bool IsWatching() const { return m_bEnableDropItem || m_bEnableDeadPhase; }
  void OnSpawn(bool bSpawned);
  void OnDespawn(ShootingActorBase& kActor);

 private:
  void GiveUp() { m_bEnableDropItem = m_bEnableDeadPhase = false; }

  std::int32_t m_iDropItemID;
  bool m_bEnableDropItem, m_bEnableDeadPhase;
  std::int32_t m_iRemainDespawnCount;
};

// Sends a group of enemies, perhaps several times, and stays as long as it is watched.
class SpawnUnitGroup : public ProcessBase {
 public:
  using OnSpawnUnit = std::function<void(std::unique_ptr<SpawnUnit> kUnit)>;

  SpawnUnitGroup(const UnitGroupData& kGroup, std::int32_t iDistanceOffset, OnSpawnUnit funcSpawnUnit);
  void OnStart() override { SpawnWhenDue(); }
  bool OnProcess() override;

 private:
  void SpawnWhenDue();

  const UnitGroupData& m_kUnitGroupData;
  std::int32_t m_iDistanceOffset;
  OnSpawnUnit m_funcSpawnUnit;
  std::vector<const UnitData*> m_listUnit;  // that come at this match's difficulty
  std::int32_t m_iLoopCount, m_iSpawnCount = 0;
  IFloat m_fLoopDelay;
  FrameTimer m_kTimer;
  std::shared_ptr<GroupWatch> m_kWatch;  // with the units, which may outlive the group
};

}  // namespace client
