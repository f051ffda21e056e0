/*
 * Times three steps in the life of a chunk separately: generating its blocks, copying it for a
 * worker and turning the copy into a mesh. Land builds a field of 9 by 9 chunks before each loop.
 * The loops walk through these 81 chunks in turn and start over, so the result averages over
 * different ground.
 */
#include <benchmark/benchmark.h>

#include <cstddef>
#include <vector>

#include "games/voxel/blocks/chunk_mesh.h"
#include "games/voxel/blocks/world_data.h"
#include "tests/games/voxel/sample_land.h"

using namespace client;

namespace {

constexpr int kChunks = 9;  // to each side
constexpr IVec2 kSeed{1234, -987};

// A piece of land around the origin, with meadows, trees, lakes and rocks.
struct Land {
  Land() {
    for (int x = 0; x < kChunks; ++x) {
      for (int z = 0; z < kChunks; ++z) {
        // kChunks / 2 is 4, so the factors run from -4 to 4 and the middle chunk starts at the
        // origin.
        const IVec3 origin{(x - kChunks / 2) * data.chunkSize, 0, (z - kChunks / 2) * data.chunkSize};
        auto chunk = std::make_unique<BlockVoxel_ChunkData>(data.chunkSize, data.chunkHeight, origin);
        terrain.GenerateChunkData(*chunk, points, kSeed);
        data.chunkDataDictionary[origin] = std::move(chunk);
      }
    }
    // Leaves come in a second pass, when all chunks are in the dictionary and a tree near an edge
    // has its neighbours.
    for (const auto& [origin, chunk] : data.chunkDataDictionary) {
      data.AddTreeLeafs(*chunk);
      chunks.push_back(chunk.get());
    }
  }

  SampleTables tables;
  BlockVoxelTerrainGenerator terrain = MakeSampleTerrain();
  // Made from terrain, so it must stay declared after it.
  BlockVoxelTerrainGenerator::BiomePoints points = terrain.GenerateBiomePoints(IVec3(0), 128, kSeed);
  WorldData data;
  // Borrowed pointers; the dictionary in data owns the chunks.
  std::vector<const BlockVoxel_ChunkData*> chunks;
};

void generate(benchmark::State& state) {
  const Land land;
  std::size_t next = 0;
  for (auto _ : state) {
    // Built anew in each iteration, so the time includes setting up the chunk and freeing it. Just
    // the position comes from the land.
    BlockVoxel_ChunkData chunk(16, 100, land.chunks[next++ % land.chunks.size()]->worldPosition);
    land.terrain.GenerateChunkData(chunk, land.points, kSeed);
    benchmark::DoNotOptimize(chunk.blocks.data());
  }
}
BENCHMARK(generate)->Name("chunk of blocks, 16 x 100 x 16: generated")->Unit(benchmark::kMicrosecond);

void copy(benchmark::State& state) {
  const Land land;
  std::size_t next = 0;
  for (auto _ : state) {
    const ChunkCopy copied = land.data.Copy(*land.chunks[next++ % land.chunks.size()]);
    benchmark::DoNotOptimize(copied.blocks.data());
  }
}
BENCHMARK(copy)->Name("chunk of blocks, 16 x 100 x 16: copied for a worker")->Unit(benchmark::kMicrosecond);

void mesh(benchmark::State& state) {
  const Land land;
  std::vector<ChunkCopy> copies;
  // All copies are made before the loop, so that meshing is timed without copying.
  for (const BlockVoxel_ChunkData* chunk : land.chunks) copies.push_back(land.data.Copy(*chunk));
  const BlockLooks& looks = *VoxelWorldDataManager::Instance()->GetLooks();
  std::size_t next = 0;
  for (auto _ : state) {
    const BlockVoxel_MeshData made = GetChunkMeshData(copies[next++ % copies.size()], looks);
    // Marks the mesh as used, so that the compiler cannot leave out the work.
    benchmark::DoNotOptimize(made.kShape.positions.data());
  }
}
BENCHMARK(mesh)->Name("chunk of blocks, 16 x 100 x 16: meshed")->Unit(benchmark::kMicrosecond);

}  // namespace
