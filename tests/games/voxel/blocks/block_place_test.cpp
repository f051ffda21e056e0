/*
 * Checks how points in space are assigned to blocks, and how blocks are stored in chunks and found
 * there. Blocks are centred on whole coordinates, so their faces lie at halves, and a chunk is
 * known by its lowest corner. Chunks that were not added must be answered for as well, and a copy
 * of a chunk also holds one layer of its neighbours.
 */
#include "games/voxel/blocks/block_place.h"

#include <gtest/gtest.h>

#include <limits>

#include "games/voxel/blocks/world_data.h"

namespace client {
namespace {

using engine::Vec3;

TEST(BlockPlace, PointsBelongToTheBlockBehindTheFace) {
  constexpr Vec3 kRight{1, 0, 0}, kLeft{-1, 0, 0};
  // At a face the normal decides: 3.5 belongs to block 3 when the face looks up and to block 4
  // when it looks down. A small error is forgiven, so 3.504 still counts as the face, but 3.51
  // doesn't.
  const struct {
    Vec3 point, normal;
    IVec3 block;
  } cases[] = {
      {{0, 3.5f, 0}, engine::kUp, {0, 3, 0}},
      {{0, 3.49f, 0}, engine::kUp, {0, 3, 0}},
      {{0, 3.51f, 0}, engine::kUp, {0, 4, 0}},
      {{0, 3.504f, 0}, engine::kUp, {0, 3, 0}},  // a body never stands quite exactly
      {{0, 3.496f, 0}, engine::kUp, {0, 3, 0}},
      {{0, -0.5f, 0}, engine::kUp, {0, -1, 0}},
      {{0, 3.5f, 0}, -engine::kUp, {0, 4, 0}},
      {{2.5f, 1.2f, 0.5f}, kRight, {2, 1, 0}},  // halves that no face decides go to the even side
      {{2.5f, 1.2f, 1.5f}, kLeft, {3, 1, 2}},
      {{-2.5f, 1, 0}, kRight, {-3, 1, 0}},
      {{5000.5f, 1, 0}, kRight, {5000, 1, 0}},
  };
  for (const auto& [point, normal, block] : cases) {
    EXPECT_EQ(GetWorldCoordinate(point, normal), block) << point.x << ' ' << point.y << ' ' << normal.x;
  }
  constexpr float kInfinity = std::numeric_limits<float>::infinity();
  // What isn't finite becomes 0, while the finite z is kept.
  EXPECT_EQ(GetStandingBlock({kInfinity, std::numeric_limits<float>::quiet_NaN(), 1}), IVec3(0, 0, 1));
}

struct WorldDataTest : testing::Test {
  WorldData data;

  // The chunk lies on the heap, so the reference lasts until the same origin is added again.
  BlockVoxel_ChunkData& add(IVec3 vOrigin) {
    auto& chunk = data.chunkDataDictionary[vOrigin];
    chunk = std::make_unique<BlockVoxel_ChunkData>(data.chunkSize, data.chunkHeight, vOrigin);
    return *chunk;
  }
};

TEST_F(WorldDataTest, FindsTheChunkOfEachBlock) {
  // Chunks are 16 wide and 100 high, and origins round down below zero, too: -17 belongs to -32,
  // not to -16.
  const IVec3 cases[][2] = {{{0, 0, 15}, {0, 0, 0}},
                            {{-1, -1, 16}, {-16, -100, 16}},
                            {{-16, 99, -17}, {-16, 0, -32}},
                            {{31, -100, 0}, {16, -100, 0}}};
  for (const auto& [block, origin] : cases) EXPECT_EQ(data.ChunkPositionFromBlockCoords(block), origin);

  constexpr int kLowest = std::numeric_limits<int>::min(), kHighest = std::numeric_limits<int>::max();
  // With a chunk at the origin, a coordinate that overflowed and wrapped could hit a real block
  // and would be noticed.
  add({0, 0, 0});
  for (const int wild : {kLowest, kHighest}) {
    data.SetBlock({wild, wild, wild}, BlockVoxel_BlockType::Stone, false);
    EXPECT_EQ(data.GetBlock({wild, wild, wild}), BlockVoxel_BlockType::Nothing);
  }
}

TEST_F(WorldDataTest, KnowsOnlyItsChunks) {
  using enum BlockVoxel_BlockType;
  BlockVoxel_ChunkData& left = add({0, 0, 0});
  add({16, 0, 0}).modifiedByThePlayer = true;
  left.m_iWaterHeight = 22;
  // With true as the last argument, a chunk that a player has changed is left as it is; with false
  // it is written all the same.
  data.SetBlock({15, 5, 3}, Stone, true);
  data.SetBlock({16, 5, 3}, Dirt, true);
  EXPECT_EQ(data.GetBlock({15, 5, 3}), Stone);
  EXPECT_EQ(data.GetBlock({16, 5, 3}), Nothing) << "players' work is left alone";
  data.SetBlock({16, 5, 3}, Dirt, false);
  EXPECT_EQ(data.GetBlock({16, 5, 3}), Dirt);

  // The two differ where no chunk is: GetBlock says Nothing, GetBlockType says Air.
  EXPECT_EQ(data.GetBlock({-1, 5, 3}), Nothing);
  EXPECT_EQ(data.GetBlockType({-1, 5, 3}), Air);
  // The surface is the upper face of the topmost water block, 22 + 0.5. Without a chunk the height
  // counts as -1.
  EXPECT_EQ(data.GetWaterPositionY({3, 50, 3}), 22.5f);
  EXPECT_EQ(data.GetWaterPositionY({-3, 50, 3}), -0.5f);

  add({0, 0, 16});
  add({0, -100, 0});
  // The block is in a corner, so it touches the chunks at +x, +z and -y.
  EXPECT_EQ(data.GetEdgeNeighbourChunk({15, 0, 15}).size(), 3u);
  add({16, 0, 16});
  add({16, -100, 0});
  EXPECT_EQ(data.GetEdgeNeighbourChunk({15, 0, 15}).size(), 5u) << "those across an edge, too";
  EXPECT_EQ(data.GetEdgeNeighbourChunk({0, 99, 0}).size(), 0u) << "nothing is known there";
  EXPECT_EQ(data.GetEdgeNeighbourChunk({7, 50, 7}).size(), 0u);
}

TEST_F(WorldDataTest, CopiesHaveTheNeighboursBlocks) {
  for (const int y : {0, -100}) {
    for (const int x : {-16, 0}) {
      for (const int z : {0, 16}) {
        BlockVoxel_ChunkData& chunk = add({x, y, z});
        for (std::size_t i = 0; i < chunk.blocks.size(); ++i) {
          // The uneven pattern makes a copy from a wrong row or a wrong neighbour show up.
          chunk.blocks[i] = ToBlockType(static_cast<std::int64_t>((i * 7 + i / 13) % kBlockTypeCount));
        }
      }
    }
  }
  // The two chunks lie at opposite corners of the eight, so between them they have neighbours on
  // every side, and unknown ones, too.
  for (const IVec3 origin : {IVec3{0, 0, 0}, IVec3{-16, -100, 16}}) {
    const ChunkCopy copy = data.Copy(*data.GetChunkData(origin));
    int wrong = 0;
    for (int x = -1; x <= 16; ++x) {
      for (int y = -1; y <= 100; ++y) {
        for (int z = -1; z <= 16; ++z) {
          const IVec3 block = origin + IVec3{x, y, z};
          // Above the highest chunks there is air.
          const auto expected = block.y >= 100 ? BlockVoxel_BlockType::Air : data.GetBlock(block);
          // Counted, since a check for each of the 18 * 102 * 18 blocks could flood the output.
          wrong += copy.Get({x, y, z}) != expected;
        }
      }
    }
    EXPECT_EQ(wrong, 0) << origin.x;
  }
}

}  // namespace
}  // namespace client
