#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "foundation/callbacks.h"
#include "foundation/singleton.h"
#include "games/voxel/blocks/chunk_mesh.h"
#include "games/voxel/blocks/world_data.h"
#include "games/voxel/land/terrain_generator.h"
#include "games/voxel/world/chunk_area.h"

namespace client {

class BlockVoxelChunkRenderer;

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
  std::int64_t SaveChunk(
      const BlockVoxel_ChunkData& kChunk) const;  // how long its file is; 0 where it can't be written

 private:
  struct ReserveChunkCoord {
    IVec3 vPosition{0};
    CommonCallBack funcOnRenderComplete;
    bool bAdditional = false;
  };
  // A chunk's picture that is being made. Changes meanwhile wait for the next one.
  struct Update {
    bool bAgain = false;
    std::vector<CommonCallBack> listWaiting;
  };
  struct NewChunk {
    IVec3 vOrigin;
    std::int64_t lVersion;
    BlockVoxel_MeshData kMesh;
  };

  engine::Routine LoadChunks();
  void RemoveFarChunks(const std::vector<IVec3>& listDrawn, const std::vector<IVec3>& listKnown);
  std::vector<BlockVoxel_ChunkData*> FindMissing(const std::vector<IVec3>& listKnown);
  void MakeChunks(const std::vector<BlockVoxel_ChunkData*>& listChunk, IVec3 vPosition);
  void AddTreeLeafs();
  void MakePictures(const std::vector<IVec3>& listDrawn);
  void ShowNewChunks();

  template <class Done>
  void MakePicture(const BlockVoxel_ChunkData& kChunk, Done funcDone);
  void UpdateChunk(BlockVoxel_ChunkData& kChunk, CommonCallBack funcOnRender);
  void StartUpdate(const BlockVoxel_ChunkData& kChunk, std::vector<CommonCallBack> listTell);
  void FinishUpdate(IVec3 vOrigin);
  BlockVoxelChunkRenderer* GetChunkRenderer(IVec3 vOrigin) const;
  BlockVoxelChunkRenderer* TakeRenderer();

  std::string m_strChunkObjectResource;
  BlockVoxelTerrainGenerator terrainGenerator;
  std::shared_ptr<const BlockVoxelTerrainGenerator> m_kTerrain;  // the same, for workers

  WorldData worldData;
  IVec2 mapSeedOffset{0};
  std::unordered_map<IVec3, engine::Ref<BlockVoxelChunkRenderer>, PositionHash> chunkDictionary;
  std::vector<engine::Ref<BlockVoxelChunkRenderer>> chunkPool;

  bool m_bWorldCreated = false;
  bool m_bLoadingChunks = false;
  float m_fProgress = 0;
  std::size_t m_uWaiting = 0;  // for so many workers
  std::deque<ReserveChunkCoord> m_listReservedChunkCoord;
  std::vector<NewChunk> m_listNewChunk;
  std::unordered_map<IVec3, Update, PositionHash> m_dicUpdate;
  std::int64_t m_lLastVersion = 0;  // of the blocks that pictures were made from
};

}  // namespace client
