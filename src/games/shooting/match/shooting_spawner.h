#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>

#include "engine/core/ref.h"
#include "foundation/singleton.h"
#include "games/shooting/data/stage_data.h"
#include "games/shooting/track/process_change_values.h"
#include "lockstep/process_list.h"

namespace client {

class ChunkItem;
class ChunkPlayer;
class ShootingBoss;

// Knows the stages, and sends what a stage has in store when the track has come so far: at most one cell a game frame.
class ShootingSpawner : public SingletonMono<ShootingSpawner> {
 public:
  ShootingSpawner();
  void SetOnBoss(std::function<void(ShootingBoss& kBoss)> funcOnBoss) { m_funcOnBoss = std::move(funcOnBoss); }

  void LoadStageData(std::int32_t iStageID);               // all that the game has, at least up to this one
  bool SetStage(std::int32_t iStageID);                    // it doesn't begin yet; false where there is no such stage
  std::int32_t GetNextStage(std::int32_t iStageID) const;  // after the last one comes the first one again
  void StartSpawn();
  void Simulate();
  void TransformRender() const;

  ChunkPlayer* GetTrack() const { return m_kChunkPlayer.get(); }
  ChunkItem* GetBossChunk() const { return m_kBossChunk.get(); }  // once it is in sight
  bool IsPlayerLimitChanging() const { return !m_kProcessChangePlayerLimit.IsEnd(); }

  void onCreate() override;
  void Terminate() override;

 private:
  void OnPlaced(ChunkItem& kChunk);
  void SpawnNextCell();
  void Spawn(const UnitGroupData& kGroup, std::int32_t iDistanceOffset);
  void Spawn(const EnvironmentData& kChange, std::int32_t iDistanceOffset);
  void Spawn(const WaveBossData& kBoss, std::int32_t iDistanceOffset);
  void ChangePlayerLimit(const ShootingLimit& kLimit, IFloat fDuration);

  engine::Ref<ChunkPlayer> m_kChunkPlayer;
  std::function<void(ShootingBoss&)> m_funcOnBoss;
  std::map<std::int32_t, StageData> m_dicStageData;
  std::int32_t m_iStageID = 0;
  std::deque<CellData> m_listCellData;  // still to come in this stage
  engine::Ref<ChunkItem> m_kBossChunk;
  bool m_bStartSpawn = false;
  ProcessList m_listProcessSpawn;
  ProcessChangeValues<3> m_kProcessChangePlayerLimit;
};

}  // namespace client
