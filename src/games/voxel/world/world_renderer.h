#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/core/ref.h"
#include "foundation/callbacks.h"
#include "games/voxel/blocks/chunk_mesh.h"
#include "games/voxel/blocks/world_data.h"

namespace engine {
class Component;
class SceneObject;
}  // namespace engine

namespace client {

class BlockVoxelChunkRenderer;

// Shows the chunks of a world. Workers make their pictures from copies. Renderers of chunks that go out of sight are
// kept for the next ones.
class BlockVoxelWorldRenderer {
 public:
  // Chunks become children of the owner's object. With him all work ends.
  BlockVoxelWorldRenderer(engine::Component& kOwner, const WorldData& kWorld);
  void Init(const engine::SceneObject* kChunkTemplate, std::shared_ptr<const BlockLooks> kLooks);

  bool IsDrawn(IVec3 vOrigin) const { return GetChunkRenderer(vOrigin) != nullptr; }

  // For chunks that aren't drawn yet. Their pictures are kept until all appear together.
  void MakeNewChunk(const BlockVoxel_ChunkData& kChunk, CommonCallBack funcMade);
  void ShowNewChunks();
  void RemoveChunks(const std::unordered_set<IVec3, PositionHash>& setNeeded);  // all but these

  // After a change. The callback comes with the new picture, also where the chunk has gone out of sight by then.
  void UpdateChunk(const BlockVoxel_ChunkData& kChunk, CommonCallBack funcOnRender);

 private:
  struct NewChunk {
    BlockVoxel_MeshData kMesh;
    std::int64_t lVersion = 0;
    bool bChanged = false;  // since its picture was begun
  };
  using Made = std::function<void(std::int64_t lVersion, BlockVoxel_MeshData kMesh)>;

  void MakePicture(const BlockVoxel_ChunkData& kChunk, Made funcMade);
  void StartUpdate(const BlockVoxel_ChunkData& kChunk, std::vector<CommonCallBack> listTell);
  void FinishUpdate(IVec3 vOrigin);
  BlockVoxelChunkRenderer* GetChunkRenderer(IVec3 vOrigin) const;
  BlockVoxelChunkRenderer* TakeRenderer();

  engine::Component& m_kOwner;
  const WorldData& m_kWorld;
  engine::Ref<const engine::SceneObject> chunkTemplate;
  std::shared_ptr<const BlockLooks> m_kLooks;

  std::unordered_map<IVec3, engine::Ref<BlockVoxelChunkRenderer>, PositionHash> chunkDictionary;
  std::vector<engine::Ref<BlockVoxelChunkRenderer>> chunkPool;
  std::unordered_map<IVec3, NewChunk, PositionHash> m_dicNewChunk;
  // Chunks whose new pictures are being made. Who changes one meanwhile waits for the next.
  std::unordered_map<IVec3, std::vector<CommonCallBack>, PositionHash> m_dicUpdate;
  std::int64_t m_lLastVersion = 0;  // of the blocks that pictures were made from
};

}  // namespace client
