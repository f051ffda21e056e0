#pragma once

#include <cstddef>
#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "foundation/callbacks.h"
#include "foundation/singleton.h"
#include "games/voxel/blocks/world_data.h"
#include "games/voxel/land/terrain_generator.h"
#include "games/voxel/world/chunk_area.h"
#include "games/voxel/world/world_renderer.h"

namespace client {

// A land of blocks around the player. Chunks are made and drawn as he comes near and forgotten when he is far; those
// that players have changed stay as they are. Workers do it with copies; one load runs at a time.
class BlockVoxelWorld : public SingletonMono<BlockVoxelWorld> {
 public:
  static void describe(engine::Description& d);

  std::int32_t m_iMapID = 0;
  ChunkArea m_kArea;

  // The same seed gives the same land everywhere.
  void CreateWorld(std::int32_t iSeed);
  // The callback comes when all is drawn around the place. Loads wait for each other. An additional one forgets
  // nothing.
  void LoadAdditionalChunkRequest(engine::Vec3 vPosition, CommonCallBack funcOnRenderComplete, bool bAdditional);
  bool IsLoadingChunks() const { return m_bLoadingChunks; }
  bool IsWorldCreated() const { return m_bWorldCreated; }
  float GetProgress() const { return m_fProgress; }

  const WorldData& GetWorldData() const { return worldData; }
  BlockVoxel_BlockType GetBlockType(engine::Vec3 vPoint) const {
    return worldData.GetBlockType(GetStandingBlock(vPoint));
  }
  bool IsDrawn(IVec3 vBlock) const;  // its chunk
  // False where nothing is drawn: nothing changes then. The callback comes with the new picture.
  bool SetBlock(IVec3 vBlock, BlockVoxel_BlockType eType, CommonCallBack funcOnRender = {});
  // Answers how long its file is; 0 where it can't be written.
  std::int64_t SaveChunk(const BlockVoxel_ChunkData& kChunk) const;

 private:
  struct ReserveChunkCoord {
    IVec3 vPosition{0};
    CommonCallBack funcOnRenderComplete;
    bool bAdditional = false;
  };

  engine::Routine LoadChunks();
  void RemoveFarChunks(const std::vector<IVec3>& listDrawn, const std::vector<IVec3>& listKnown);
  void MakeChunks(const std::vector<IVec3>& listOrigin, IVec3 vPosition);
  void AddTreeLeafs(const std::vector<IVec3>& listKnown);
  engine::Routine DrawChunks(std::vector<IVec3> listDrawn);
  // Half of a load's work, which so many workers share.
  void BeginHalf(float fProgress, std::size_t uSteps);
  void EndStep();

  std::string m_strChunkObjectResource;
  BlockVoxelTerrainGenerator terrainGenerator;
  std::shared_ptr<const BlockVoxelTerrainGenerator> m_kTerrain;  // the same, for workers

  WorldData worldData;
  IVec2 mapSeedOffset{0};
  BlockVoxelWorldRenderer worldRenderer{*this, worldData};

  bool m_bWorldCreated = false;
  bool m_bLoadingChunks = false;
  float m_fProgress = 0;
  float m_fStep = 0;           // what each worker adds
  std::size_t m_uWaiting = 0;  // for so many workers
  std::deque<ReserveChunkCoord> m_listReservedChunkCoord;
};

}  // namespace client
