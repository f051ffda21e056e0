/*
 * Turns chunks of voxel blocks into meshes in tasks and puts the results on renderer objects
 * beneath the owner. New chunks gather in m_dicNewChunk until ShowNewChunks gives them renderers,
 * pooled ones first. From then on changes go through UpdateChunk, with one update in work per
 * chunk and later requests waiting in m_dicUpdate. Init has to come before the first picture,
 * because the tasks use the looks without a test.
 */
#include "games/voxel/world/world_renderer.h"

#include <utility>

#include "engine/core/find.h"
#include "engine/core/tasks.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "games/voxel/world/chunk_renderer.h"

namespace client {

BlockVoxelWorldRenderer::BlockVoxelWorldRenderer(engine::Component& kOwner, const WorldData& kWorld)
    : m_kOwner(kOwner), m_kWorld(kWorld) {}

void BlockVoxelWorldRenderer::Init(const engine::SceneObject* kChunkTemplate,
                                   std::shared_ptr<const BlockLooks> kLooks) {
  chunkTemplate = kChunkTemplate;
  m_kLooks = std::move(kLooks);
}

void BlockVoxelWorldRenderer::MakePicture(const BlockVoxel_ChunkData& kChunk, Made funcMade) {
  // The blocks are copied here, so the task doesn't read a world that changes meanwhile. The
  // version is taken in the same call, so a higher number means a later copy.
  engine::Tasks::current().start(
      m_kOwner, [copy = m_kWorld.Copy(kChunk), looks = m_kLooks] { return GetChunkMeshData(copy, *looks); },
      [version = ++m_lLastVersion, made = std::move(funcMade)](BlockVoxel_MeshData kMesh) {
        made(version, std::move(kMesh));
      });
}

// --- chunks that come and go ---

void BlockVoxelWorldRenderer::MakeNewChunk(const BlockVoxel_ChunkData& kChunk, CommonCallBack funcMade) {
  // The reference stays good when the map grows, but not once ShowNewChunks has emptied it: call
  // that after funcMade has come for all new chunks.
  NewChunk& chunk = m_dicNewChunk[kChunk.worldPosition];
  MakePicture(kChunk, [&chunk, tell = std::move(funcMade)](std::int64_t lVersion, BlockVoxel_MeshData kMesh) {
    chunk.lVersion = lVersion;
    chunk.kMesh = std::move(kMesh);
    Call(tell);
  });
}

void BlockVoxelWorldRenderer::ShowNewChunks() {
  for (auto& [origin, chunk] : std::exchange(m_dicNewChunk, {})) {
    BlockVoxelChunkRenderer* renderer = TakeRenderer();
    if (renderer == nullptr) return;
    // Place and mesh come before activation, as a pooled renderer still has those of its former
    // chunk.
    renderer->object().setPose(engine::Vec3(origin), engine::kNoRotation);
    renderer->RenderMesh(std::move(chunk.kMesh), chunk.lVersion);
    renderer->object().setActive(true);
    // Entered before UpdateChunk is called, which starts nothing for chunks that aren't drawn.
    chunkDictionary[origin] = renderer;
    if (chunk.bChanged) UpdateChunk(*m_kWorld.GetChunkData(origin), {});
  }
}

void BlockVoxelWorldRenderer::RemoveChunks(const std::unordered_set<IVec3, PositionHash>& setNeeded) {
  std::erase_if(chunkDictionary, [this, &setNeeded](const auto& kEntry) {
    const auto& [origin, renderer] = kEntry;
    if (setNeeded.contains(origin)) return false;
    if (renderer) {
      renderer->object().setActive(false);
      chunkPool.push_back(renderer);
    }
    return true;
  });
}

BlockVoxelChunkRenderer* BlockVoxelWorldRenderer::TakeRenderer() {
  while (!chunkPool.empty()) {
    // A pooled renderer may have been destroyed meanwhile; its reference is then empty and is
    // passed over.
    const engine::Ref<BlockVoxelChunkRenderer> renderer = chunkPool.back();
    chunkPool.pop_back();
    if (renderer) return renderer.get();
  }
  engine::SceneObject* made = chunkTemplate ? m_kOwner.world().clone(*chunkTemplate, &m_kOwner.object()) : nullptr;
  return made ? made->get<BlockVoxelChunkRenderer>() : nullptr;
}

BlockVoxelChunkRenderer* BlockVoxelWorldRenderer::GetChunkRenderer(IVec3 vOrigin) const {
  return engine::findKey(chunkDictionary, vOrigin);
}

// --- changes ---

void BlockVoxelWorldRenderer::UpdateChunk(const BlockVoxel_ChunkData& kChunk, CommonCallBack funcOnRender) {
  const IVec3 origin = kChunk.worldPosition;
  if (const auto chunk = m_dicNewChunk.find(origin); chunk != m_dicNewChunk.end()) chunk->second.bChanged = true;
  if (!IsDrawn(origin)) return;
  // The entry itself marks an update in work, even with an empty list. If A starts one and B and C
  // follow, both wait, and one further picture serves them.
  const auto [update, isFirst] = m_dicUpdate.try_emplace(origin);
  if (isFirst) {
    StartUpdate(kChunk, {std::move(funcOnRender)});
  } else {
    update->second.push_back(std::move(funcOnRender));
  }
}

void BlockVoxelWorldRenderer::StartUpdate(const BlockVoxel_ChunkData& kChunk, std::vector<CommonCallBack> listTell) {
  MakePicture(kChunk, [this, origin = kChunk.worldPosition, tell = std::move(listTell)](std::int64_t lVersion,
                                                                                        BlockVoxel_MeshData kMesh) {
    // Looked up anew, since the chunk may have been removed while the task ran.
    if (BlockVoxelChunkRenderer* renderer = GetChunkRenderer(origin)) renderer->RenderMesh(std::move(kMesh), lVersion);
    // Comes before the callbacks, so that one that calls UpdateChunk again finds the entry already
    // settled.
    FinishUpdate(origin);
    for (const CommonCallBack& callback : tell) Call(callback);
  });
}

// A chunk that was changed is never forgotten, so that nobody waits for a picture that doesn't come.
void BlockVoxelWorldRenderer::FinishUpdate(IVec3 vOrigin) {
  std::vector<CommonCallBack>& waiting = m_dicUpdate[vOrigin];
  const BlockVoxel_ChunkData* chunk = m_kWorld.GetChunkData(vOrigin);
  if (chunk && !waiting.empty()) {
    StartUpdate(*chunk, std::exchange(waiting, {}));
  } else {
    m_dicUpdate.erase(vOrigin);
  }
}

}  // namespace client
