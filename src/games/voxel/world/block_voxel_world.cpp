/*
 * Keeps the chunks around a place made and drawn. Requests wait in a queue, and one LoadChunks
 * routine works through them: it forgets far chunks, lets workers make the missing ones, adds the
 * leaves of trees, lets workers draw, and then shows the new chunks together. Workers get copies
 * or shared constant data, while worldData is changed in their completion callbacks. m_uWaiting
 * tells the routine when a batch is finished. CreateWorld must come first, since it makes the
 * terrain that workers use; SetBlock then changes land that is drawn.
 */
#include "games/voxel/world/block_voxel_world.h"

#include <algorithm>
#include <optional>
#include <unordered_set>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/tasks.h"
#include "engine/files/files.h"
#include "engine/scene/description.h"
#include "fixed/delphi_random.h"
#include "foundation/bundle_asset.h"
#include "games/voxel/blocks/chunk_file.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"

namespace client {
namespace {

constexpr std::int32_t kSeedReach = 5000;
constexpr std::size_t kCopiesInFrame = 40;  // of chunks, for workers

// bFileRefused is set only where a file was there but couldn't be used; a chunk without a file is
// the usual case.
struct MadeChunk {
  std::unique_ptr<BlockVoxel_ChunkData> kChunk;
  bool bFileRefused;
};

// The land is made even where a file has what players have built: the file doesn't tell how high the water stands.
MadeChunk MakeChunk(const std::string& strFile, const BlockVoxelTerrainGenerator& kTerrain,
                    const BlockVoxelTerrainGenerator::BiomePoints& listPoint, IVec2 vSeed,
                    std::unique_ptr<BlockVoxel_ChunkData> kChunk) {
  kTerrain.GenerateChunkData(*kChunk, listPoint, vSeed);
  const std::optional<std::string> file = engine::readFile(strFile);
  if (!file) return {std::move(kChunk), false};
  auto kept = ChunkFile::Read(*file, kChunk->chunkSize, kChunk->chunkHeight, kChunk->worldPosition);
  if (!kept) return {std::move(kChunk), true};
  // Must come before the move below, which overwrites the generated chunk and its water height
  // with it.
  kept->m_iWaterHeight = kChunk->m_iWaterHeight;
  *kChunk = std::move(*kept);
  return {std::move(kChunk), false};
}

}  // namespace

void BlockVoxelWorld::describe(engine::Description& d) {
  using C = BlockVoxelWorld;
  d.field("m_kArea", &C::m_kArea).field("terrainGenerator", &C::terrainGenerator);
  d.field("m_strChunkObjectResource", &C::m_strChunkObjectResource);
}

void BlockVoxelWorld::CreateWorld(std::int32_t iSeed) {
  DelphiRandom random(iSeed);
  // Taking off half puts the offsets around zero: a draw of 0 gives -2500. The order of the two
  // draws is part of the land; x after y would give another land for the same seed.
  mapSeedOffset.x = random.Next(kSeedReach) - kSeedReach / 2;
  mapSeedOffset.y = random.Next(kSeedReach) - kSeedReach / 2;
  terrainGenerator.LoadAssetBundleObjects();
  // Copied after the assets are loaded, so the copy has them. Workers share it, and later changes
  // to terrainGenerator don't reach them.
  m_kTerrain = std::make_shared<const BlockVoxelTerrainGenerator>(terrainGenerator);
  // Without a landscape no load is started here.
  if (m_kTerrain->IsEmpty()) return engine::logError("The land of blocks has no landscape");
  worldRenderer.Init(LoadTemplate("voxelworld/resources", m_strChunkObjectResource),
                     VoxelWorldDataManager::Instance()->GetLooks());
  LoadAdditionalChunkRequest(engine::Vec3(0), {}, false);
}

void BlockVoxelWorld::LoadAdditionalChunkRequest(engine::Vec3 vPosition, CommonCallBack funcOnRenderComplete,
                                                 bool bAdditional) {
  const IVec3 place{engine::roundToInt(vPosition.x), engine::roundToInt(vPosition.y), engine::roundToInt(vPosition.z)};
  m_listReservedChunkCoord.push_back({place, std::move(funcOnRenderComplete), bAdditional});
  // A running LoadChunks finds the new entry itself; a second one would mix up m_uWaiting and the
  // progress.
  if (!m_bLoadingChunks) run(LoadChunks());
}

// --- loading ---

engine::Routine BlockVoxelWorld::LoadChunks() {
  // Set before the first wait, so requests that come in meanwhile are only queued.
  m_bLoadingChunks = true;
  if (!m_bWorldCreated) co_await engine::nextFrame();  // this frame was already spent on reading how the land looks
  while (!m_listReservedChunkCoord.empty()) {
    const ReserveChunkCoord request = std::move(m_listReservedChunkCoord.front());
    m_listReservedChunkCoord.pop_front();
    const std::vector<IVec3> drawn = m_kArea.GetChunks(worldData, request.vPosition, 0);
    // One ring wider than what is drawn, because a chunk at the rim needs its neighbours' blocks
    // for its picture.
    const std::vector<IVec3> known = m_kArea.GetChunks(worldData, request.vPosition, 1);
    if (!request.bAdditional) RemoveFarChunks(drawn, known);
    std::vector<IVec3> missing = known;
    std::erase_if(missing, [this](IVec3 vOrigin) { return worldData.chunkDataDictionary.contains(vOrigin); });
    if (!missing.empty()) {
      MakeChunks(missing, request.vPosition);
      // Leaves and pictures reach into neighbours, so every missing chunk must be there before the
      // next step.
      co_await engine::waitUntil([this] { return m_uWaiting == 0; });
      AddTreeLeafs(known);
      co_await DrawChunks(drawn);
      co_await engine::waitUntil([this] { return m_uWaiting == 0; });
      // Shown after the last worker has finished, so the new land appears at once and not piece by
      // piece.
      worldRenderer.ShowNewChunks();
      // Set outright, since the added steps may miss 1 by a rounding error.
      m_fProgress = 1;
      m_bWorldCreated = true;
    }
    Call(request.funcOnRenderComplete);
  }
  m_bLoadingChunks = false;
}

void BlockVoxelWorld::RemoveFarChunks(const std::vector<IVec3>& listDrawn, const std::vector<IVec3>& listKnown) {
  worldRenderer.RemoveChunks({listDrawn.begin(), listDrawn.end()});
  const std::unordered_set<IVec3, PositionHash> known(listKnown.begin(), listKnown.end());
  std::erase_if(worldData.chunkDataDictionary, [&known](const auto& kEntry) {
    // A changed chunk keeps its data however far it is, though its picture goes. Were it dropped,
    // changes that aren't in its file would be lost when it is made again.
    return !kEntry.second->modifiedByThePlayer && !known.contains(kEntry.first);
  });
}

void BlockVoxelWorld::MakeChunks(const std::vector<IVec3>& listOrigin, IVec3 vPosition) {
  // Worked out once for the whole batch and shared by its workers. The range is in blocks: 8
  // chunks of 16 give 128.
  const auto points = std::make_shared<const BlockVoxelTerrainGenerator::BiomePoints>(
      m_kTerrain->GenerateBiomePoints(vPosition, m_kArea.chunkDrawingRange * worldData.chunkSize, mapSeedOffset));
  BeginHalf(0, listOrigin.size());
  for (const IVec3 origin : listOrigin) {
    const std::string file = ChunkFile::GetPath(m_iMapID, origin);
    // The first function runs on a worker and captures nothing of this object; the second one
    // hands the result over and may touch worldData.
    engine::Tasks::current().start(
        *this,
        [file, terrain = m_kTerrain, points, seed = mapSeedOffset, size = worldData.chunkSize,
         height = worldData.chunkHeight, origin] {
          auto chunk = std::make_unique<BlockVoxel_ChunkData>(size, height, origin);
          return MakeChunk(file, *terrain, *points, seed, std::move(chunk));
        },
        [this, origin, file](MadeChunk kMade) {
          if (kMade.bFileRefused) {
            engine::logWarning("The chunk in " + file + " can't be read; its land is made anew");
            // The next load then finds no file, instead of refusing the same one again.
            engine::removeFile(file);
          }
          worldData.chunkDataDictionary[origin] = std::move(kMade.kChunk);
          EndStep();
        });
  }
}

// Drawn chunks have those of all their neighbours.
void BlockVoxelWorld::AddTreeLeafs(const std::vector<IVec3>& listKnown) {
  for (const IVec3 origin : listKnown) {
    // Drawn chunks are left out, as they have been through this already. GetChunkData can't fail
    // here, since the missing chunks have just been made.
    if (!worldRenderer.IsDrawn(origin)) worldData.AddTreeLeafs(*worldData.GetChunkData(origin));
  }
}

engine::Routine BlockVoxelWorld::DrawChunks(std::vector<IVec3> listDrawn) {
  // The list is a copy, so the caller's stays whole.
  std::erase_if(listDrawn, [this](IVec3 vOrigin) { return worldRenderer.IsDrawn(vOrigin); });
  BeginHalf(0.5f, listDrawn.size());
  for (std::size_t i = 0; i < listDrawn.size(); ++i) {
    worldRenderer.MakeNewChunk(*worldData.GetChunkData(listDrawn[i]), [this] { EndStep(); });
    // After the 40th, 80th and so on a frame passes, which spreads the copying for workers over
    // several frames.
    if (i % kCopiesInFrame == kCopiesInFrame - 1) co_await engine::nextFrame();
  }
}

void BlockVoxelWorld::BeginHalf(float fProgress, std::size_t uSteps) {
  m_fProgress = fProgress;
  // Four workers add 0.125 each, which makes one half. The lower limit of 1 avoids a division by
  // zero when there is nothing to draw.
  m_fStep = 0.5f / static_cast<float>(std::max<std::size_t>(uSteps, 1));
  // Must be set before the workers start, because each one that ends counts it down.
  m_uWaiting = uSteps;
}

void BlockVoxelWorld::EndStep() {
  m_fProgress += m_fStep;
  --m_uWaiting;
}

// --- changes ---

bool BlockVoxelWorld::IsDrawn(IVec3 vBlock) const {
  return worldRenderer.IsDrawn(worldData.ChunkPositionFromBlockCoords(vBlock));
}

bool BlockVoxelWorld::SetBlock(IVec3 vBlock, BlockVoxel_BlockType eType, CommonCallBack funcOnRender) {
  BlockVoxel_ChunkData* chunk = worldData.GetChunkData(vBlock);
  // A chunk of the outer ring is known but not drawn, so it can't be changed either.
  if (!chunk || !IsDrawn(vBlock)) return false;
  // The chunk counts from its own corner: block (18, 5, 3) in the chunk at (16, 0, 0) is (2, 5, 3)
  // there.
  chunk->SetBlock(vBlock - chunk->worldPosition, eType);
  // From now on RemoveFarChunks keeps its data.
  chunk->modifiedByThePlayer = true;
  for (const BlockVoxel_ChunkData* neighbour : worldData.GetEdgeNeighbourChunk(vBlock)) {
    // Neighbours at whose edge the block lies show it too. They get no callback, so funcOnRender
    // is handed over once, with the block's own chunk.
    worldRenderer.UpdateChunk(*neighbour, {});
  }
  worldRenderer.UpdateChunk(*chunk, std::move(funcOnRender));
  return true;
}

std::int64_t BlockVoxelWorld::SaveChunk(const BlockVoxel_ChunkData& kChunk) const {
  const std::string bytes = ChunkFile::Write(kChunk, worldData);
  // MakeChunks builds the path from the same map and corner, so a saved chunk is found again.
  // Saving leaves modifiedByThePlayer as it is, and the chunk stays in memory.
  const bool written = engine::writeFile(ChunkFile::GetPath(m_iMapID, kChunk.worldPosition), bytes);
  return written ? static_cast<std::int64_t>(bytes.size()) : 0;
}

}  // namespace client
