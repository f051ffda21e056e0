#include "games/voxel/world/block_voxel_world.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/tasks.h"
#include "engine/files/files.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "fixed/delphi_random.h"
#include "foundation/bundle_asset.h"
#include "games/voxel/blocks/chunk_file.h"
#include "games/voxel/world/chunk_renderer.h"

namespace client {
namespace {

constexpr std::int32_t kSeedReach = 5000;

struct MadeChunk {
  BlockVoxel_ChunkData kChunk;
  bool bFileRefused;
};

MadeChunk MakeChunk(const std::string& strFile, const BlockVoxelTerrainGenerator& kTerrain,
                    const BlockVoxelTerrainGenerator::BiomePoints& listPoint, IVec2 vSeed,
                    BlockVoxel_ChunkData kChunk) {
  const std::optional<std::string> file = engine::readFile(strFile);
  if (file) {
    auto kept = ChunkFile::Read(*file, kChunk.chunkSize, kChunk.chunkHeight, kChunk.worldPosition);
    if (kept) return {std::move(*kept), false};
  }
  kTerrain.GenerateChunkData(kChunk, listPoint, vSeed);
  return {std::move(kChunk), file.has_value()};
}

}  // namespace

void BlockVoxelWorld::describe(engine::Description& d) {
  using C = BlockVoxelWorld;
  d.field("m_kArea", &C::m_kArea).field("terrainGenerator", &C::terrainGenerator);
  d.field("m_strChunkObjectResource", &C::m_strChunkObjectResource);
}

void BlockVoxelWorld::CreateWorld(std::int32_t iSeed) {
  DelphiRandom random(iSeed);
  mapSeedOffset.x = random.Next(kSeedReach) - kSeedReach / 2;
  mapSeedOffset.y = random.Next(kSeedReach) - kSeedReach / 2;
  terrainGenerator.LoadAssetBundleObjects();
  m_kTerrain = std::make_shared<const BlockVoxelTerrainGenerator>(terrainGenerator);
  if (m_kTerrain->IsEmpty()) return engine::logError("The land of blocks has no landscape");
  LoadAdditionalChunkRequest(engine::Vec3(0), {}, false);
}

void BlockVoxelWorld::LoadAdditionalChunkRequest(engine::Vec3 vPosition, CommonCallBack funcOnRenderComplete,
                                                 bool bAdditional) {
  const IVec3 place{engine::roundToInt(vPosition.x), engine::roundToInt(vPosition.y), engine::roundToInt(vPosition.z)};
  m_listReservedChunkCoord.push_back({place, std::move(funcOnRenderComplete), bAdditional});
  if (!m_bLoadingChunks) run(LoadChunks());
}

// --- loading ---

engine::Routine BlockVoxelWorld::LoadChunks() {
  m_bLoadingChunks = true;
  while (!m_listReservedChunkCoord.empty()) {
    const ReserveChunkCoord request = std::move(m_listReservedChunkCoord.front());
    m_listReservedChunkCoord.pop_front();
    const std::vector<IVec3> drawn = m_kArea.GetChunks(worldData, request.vPosition, 0);
    const std::vector<IVec3> known = m_kArea.GetChunks(worldData, request.vPosition, 1);
    if (!request.bAdditional) RemoveFarChunks(drawn, known);
    const std::vector<BlockVoxel_ChunkData*> missing = FindMissing(known);
    if (!missing.empty()) {
      MakeChunks(missing, request.vPosition);
      co_await engine::waitUntil([this] { return m_uWaiting == 0; });
      AddTreeLeafs();
      MakePictures(drawn);
      co_await engine::waitUntil([this] { return m_uWaiting == 0; });
      ShowNewChunks();
      m_fProgress = 1;
      m_bWorldCreated = true;
    }
    if (request.funcOnRenderComplete) request.funcOnRenderComplete();
  }
  m_bLoadingChunks = false;
}

void BlockVoxelWorld::RemoveFarChunks(const std::vector<IVec3>& listDrawn, const std::vector<IVec3>& listKnown) {
  const std::unordered_set<IVec3, PositionHash> drawn(listDrawn.begin(), listDrawn.end());
  const std::unordered_set<IVec3, PositionHash> known(listKnown.begin(), listKnown.end());
  std::erase_if(chunkDictionary, [this, &drawn](const auto& kEntry) {
    if (drawn.contains(kEntry.first)) return false;
    if (kEntry.second) {
      kEntry.second->Hide();
      chunkPool.push_back(kEntry.second);
    }
    return true;
  });
  std::erase_if(worldData.chunkDataDictionary, [&known](const auto& kEntry) {
    if (known.contains(kEntry.first)) return false;
    kEntry.second->m_bActive = false;
    return !kEntry.second->modifiedByThePlayer;
  });
}

std::vector<BlockVoxel_ChunkData*> BlockVoxelWorld::FindMissing(const std::vector<IVec3>& listKnown) {
  std::vector<BlockVoxel_ChunkData*> missing;
  for (const IVec3 origin : listKnown) {
    std::unique_ptr<BlockVoxel_ChunkData>& chunk = worldData.chunkDataDictionary[origin];
    if (!chunk) {
      chunk = std::make_unique<BlockVoxel_ChunkData>(worldData.chunkSize, worldData.chunkHeight, origin);
      missing.push_back(chunk.get());
    }
    chunk->m_bActive = true;
    if (!chunkDictionary.contains(origin)) chunk->m_bUpdateRenderer = true;
  }
  return missing;
}

void BlockVoxelWorld::MakeChunks(const std::vector<BlockVoxel_ChunkData*>& listChunk, IVec3 vPosition) {
  const auto points = std::make_shared<const BlockVoxelTerrainGenerator::BiomePoints>(
      m_kTerrain->GenerateBiomePoints(vPosition, m_kArea.chunkDrawingRange * worldData.chunkSize, mapSeedOffset));
  m_uWaiting = listChunk.size();
  const float step = 0.5f / static_cast<float>(listChunk.size());
  m_fProgress = 0;
  for (BlockVoxel_ChunkData* chunk : listChunk) {
    const std::string file = ChunkFile::GetPath(m_iMapID, chunk->worldPosition);
    engine::Tasks::current().start(
        *this,
        [file, terrain = m_kTerrain, points, seed = mapSeedOffset, size = worldData.chunkSize,
         height = worldData.chunkHeight, origin = chunk->worldPosition] {
          return MakeChunk(file, *terrain, *points, seed, {size, height, origin});
        },
        [this, chunk, file, step](MadeChunk kMade) {
          if (kMade.bFileRefused) {
            engine::logWarning("The chunk in " + file + " can't be read; its land is made anew");
            engine::removeFile(file);
          }
          *chunk = std::move(kMade.kChunk);
          chunk->m_bActive = chunk->m_bUpdateRenderer = true;
          m_fProgress += step;
          --m_uWaiting;
        });
  }
}

void BlockVoxelWorld::AddTreeLeafs() {
  for (const auto& [origin, chunk] : worldData.chunkDataDictionary) {
    if (chunk->m_bActive && chunk->m_bUpdateRenderer) worldData.AddTreeLeafs(*chunk);
  }
}

// --- pictures ---

template <class Done>
void BlockVoxelWorld::MakePicture(const BlockVoxel_ChunkData& kChunk, Done funcDone) {
  const VoxelWorldDataManager* tables = VoxelWorldDataManager::Instance();
  engine::Tasks::current().start(
      *this,
      [copy = worldData.Copy(kChunk), looks = tables ? tables->GetLooks() : std::make_shared<const BlockLooks>()] {
        return GetChunkMeshData(copy, *looks);
      },
      [version = ++m_lLastVersion, done = std::move(funcDone)](BlockVoxel_MeshData kMesh) {
        done(version, std::move(kMesh));
      });
}

void BlockVoxelWorld::MakePictures(const std::vector<IVec3>& listDrawn) {
  std::vector<BlockVoxel_ChunkData*> chunks;
  for (const IVec3 origin : listDrawn) {
    BlockVoxel_ChunkData* chunk = worldData.GetChunkData(origin);
    if (!chunk || !std::exchange(chunk->m_bUpdateRenderer, false)) continue;
    if (GetChunkRenderer(origin)) {
      UpdateChunk(*chunk, {});
    } else {
      chunks.push_back(chunk);
    }
  }
  m_uWaiting = chunks.size();
  const float step = 0.5f / static_cast<float>(std::max<std::size_t>(chunks.size(), 1));
  for (const BlockVoxel_ChunkData* chunk : chunks) {
    MakePicture(*chunk, [this, step, origin = chunk->worldPosition](std::int64_t lVersion, BlockVoxel_MeshData kMesh) {
      m_listNewChunk.push_back({origin, lVersion, std::move(kMesh)});
      m_fProgress += step;
      --m_uWaiting;
    });
  }
}

void BlockVoxelWorld::ShowNewChunks() {
  for (NewChunk& made : m_listNewChunk) {
    BlockVoxelChunkRenderer* renderer = TakeRenderer();
    if (renderer == nullptr) break;
    renderer->object().setPose(engine::Vec3(made.vOrigin), engine::kNoRotation);
    renderer->RenderMesh(std::move(made.kMesh), made.lVersion);
    renderer->object().setActive(true);
    chunkDictionary[made.vOrigin] = renderer;
    // A block at its edge may have changed meanwhile.
    BlockVoxel_ChunkData* chunk = worldData.GetChunkData(made.vOrigin);
    if (chunk && std::exchange(chunk->m_bUpdateRenderer, false)) UpdateChunk(*chunk, {});
  }
  m_listNewChunk.clear();
}

BlockVoxelChunkRenderer* BlockVoxelWorld::TakeRenderer() {
  while (!chunkPool.empty()) {
    const engine::Ref<BlockVoxelChunkRenderer> renderer = chunkPool.back();
    chunkPool.pop_back();
    if (renderer) return renderer.get();
  }
  const engine::SceneObject* resource = LoadTemplate("voxelworld/resources", m_strChunkObjectResource);
  engine::SceneObject* made = resource ? world().clone(*resource, &object()) : nullptr;
  return made ? made->get<BlockVoxelChunkRenderer>() : nullptr;
}

BlockVoxelChunkRenderer* BlockVoxelWorld::GetChunkRenderer(IVec3 vOrigin) const {
  const auto found = chunkDictionary.find(vOrigin);
  return found != chunkDictionary.end() ? found->second.get() : nullptr;
}

void BlockVoxelWorld::UpdateChunk(BlockVoxel_ChunkData& kChunk, CommonCallBack funcOnRender) {
  const auto [update, isNew] = m_dicUpdate.try_emplace(kChunk.worldPosition);
  if (!isNew) {
    update->second.bAgain = true;
    update->second.listWaiting.push_back(std::move(funcOnRender));
    return;
  }
  StartUpdate(kChunk, {std::move(funcOnRender)});
}

void BlockVoxelWorld::StartUpdate(const BlockVoxel_ChunkData& kChunk, std::vector<CommonCallBack> listTell) {
  MakePicture(kChunk, [this, origin = kChunk.worldPosition, tell = std::move(listTell)](std::int64_t lVersion,
                                                                                        BlockVoxel_MeshData kMesh) {
    if (BlockVoxelChunkRenderer* renderer = GetChunkRenderer(origin)) renderer->RenderMesh(std::move(kMesh), lVersion);
    FinishUpdate(origin);
    for (const CommonCallBack& callback : tell) {
      if (callback) callback();
    }
  });
}

void BlockVoxelWorld::FinishUpdate(IVec3 vOrigin) {
  Update& update = m_dicUpdate[vOrigin];
  const BlockVoxel_ChunkData* chunk = worldData.GetChunkData(vOrigin);
  if (!chunk || !std::exchange(update.bAgain, false)) {
    m_dicUpdate.erase(vOrigin);
  } else {
    StartUpdate(*chunk, std::exchange(update.listWaiting, {}));
  }
}

// --- changes ---

bool BlockVoxelWorld::IsDrawn(IVec3 vBlock) const {
  return GetChunkRenderer(worldData.ChunkPositionFromBlockCoords(vBlock)) != nullptr;
}

bool BlockVoxelWorld::SetBlock(IVec3 vBlock, BlockVoxel_BlockType eType, CommonCallBack funcOnRender) {
  BlockVoxel_ChunkData* chunk = worldData.GetChunkData(vBlock);
  if (!chunk || !IsDrawn(vBlock)) return false;
  chunk->SetBlock(vBlock - chunk->worldPosition, eType);
  chunk->modifiedByThePlayer = true;
  for (BlockVoxel_ChunkData* neighbour : worldData.GetEdgeNeighbourChunk(vBlock)) {
    if (GetChunkRenderer(neighbour->worldPosition)) {
      UpdateChunk(*neighbour, {});
    } else {
      neighbour->m_bUpdateRenderer = true;
    }
  }
  UpdateChunk(*chunk, std::move(funcOnRender));
  return true;
}

std::int64_t BlockVoxelWorld::SaveChunk(const BlockVoxel_ChunkData& kChunk) const {
  const std::string bytes = ChunkFile::Write(kChunk, worldData);
  const bool written = engine::writeFile(ChunkFile::GetPath(m_iMapID, kChunk.worldPosition), bytes);
  return written ? static_cast<std::int64_t>(bytes.size()) : 0;
}

}  // namespace client
