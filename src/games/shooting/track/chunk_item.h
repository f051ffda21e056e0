#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "games/shooting/data/shooting_limit.h"

namespace engine {
class Description;
}

namespace client {

class ChunkBossPos;
struct ChunkData;

// A piece of the track. Some have room for a boss's fight: places for the boss and the players, and a box around them.
class ChunkItem : public engine::Component {
 public:
  // From which entry of the stage it came; of a loop also which round and piece.
  struct Origin {
    const ChunkData* kChunkData = nullptr;
    std::int32_t iLoopCount = -1;
    std::int32_t iLoopIndex = -1;
  };

  void SpawnChunk(const Origin& kOrigin, std::int32_t iBossID, const IVector3& vPosition);
  void DespawnChunk();
  void Move(IFloat fDelta, IFloat fHeight);
  void TransformRender();

  const Origin& GetOrigin() const { return m_kOrigin; }
  const IVector3& GetPosition() const { return m_vecPosition; }
  std::int32_t GetBossID() const { return m_iBossID; }
  bool HasBoss(std::int32_t iTargetStageID) const;  // 0: of any stage
  IVector3 GetBossStartPos(std::int32_t iBossID, std::int32_t iPhase, bool bAddChunkPosition) const;
  void SetBossStartPosOffset(const IVector3& vOffset);
  IVector3 GetPlayerStartPos(std::int32_t iPlayerID) const;
  const std::optional<ShootingLimit>& GetBossLocalLimit() const { return m_kLocalLimit; }
  void VisibleLimit();
  void InvisibleLimit();

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  engine::Ref<engine::SceneObject> m_transBossStartPos, m_transSinglePlayerStartPos;
  std::vector<engine::Ref<engine::SceneObject>> m_transPlayerStartPos;  // by player
  engine::Ref<engine::SceneObject> m_transLimit;
  bool m_bVisibleLimit = false;

  std::map<std::int32_t, engine::Ref<ChunkBossPos>> m_dicCustomBossStartPosData;  // by phase
  IVector3 m_vecBossLocalPos, m_vecSinglePlayerLocalPos;
  std::vector<IVector3> m_vecPlayerLocalPos;
  std::optional<ShootingLimit> m_kLocalLimit;

  Origin m_kOrigin;
  std::int32_t m_iBossID = 0;
  IVector3 m_vecPosition, m_vecPosOffset;
};

}  // namespace client
