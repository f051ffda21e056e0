/*
 * Builds meshes from chunks of 4 x 4 x 4 blocks and checks which faces they get, where these look
 * and which colliders come with them. A test sets blocks in the world, has the chunk at the origin
 * copied and meshed, and counts the faces of a submesh. The blocks stay in the world from one mesh
 * to the next, so later steps of a test build on the earlier ones.
 */
#include "games/voxel/blocks/chunk_mesh.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <initializer_list>
#include <set>
#include <utility>

#include "tests/games/voxel/sample_land.h"

namespace client {
namespace {

using enum BlockVoxel_BlockType;
using engine::Vec3;

// Small chunks full of air.
struct ChunkMeshTest : testing::Test {
  ChunkMeshTest() {
    data.chunkSize = data.chunkHeight = 4;
    add({0, 0, 0});
  }
  void add(IVec3 vOrigin) {
    auto& chunk = data.chunkDataDictionary[vOrigin];
    chunk = std::make_unique<BlockVoxel_ChunkData>(4, 4, vOrigin);
    std::ranges::fill(chunk->blocks, Air);
  }
  // Adds the given blocks to those already set, so an empty list meshes the land once more as it
  // stands, for example after a neighbouring chunk has come.
  BlockVoxel_MeshData mesh(std::initializer_list<std::pair<IVec3, BlockVoxel_BlockType>> listBlock) {
    for (const auto& [place, type] : listBlock) data.SetBlock(place, type, false);
    return GetChunkMeshData(data.Copy(*data.GetChunkData(IVec3(0))), *VoxelWorldDataManager::Instance()->GetLooks());
  }
  static std::size_t faces(const BlockVoxel_MeshData& kMesh, std::size_t uSubMesh) {
    // A face is two triangles, which makes six indices.
    return kMesh.kShape.subMeshes.at(uSubMesh).size() / 6;
  }

  // Where the face at a corner looks, as the shader reads it.
  static Vec3 wayAt(const engine::MeshData& kShape, std::size_t uCorner) {
    const engine::Color32 color = kShape.colors[uCorner];
    // A channel from 0 to 255 stands for -1 to 1. No byte gives exactly 0: 128 becomes 0.004, and
    // the rounding takes that away.
    return glm::round(Vec3(color.g, color.b, color.a) / 255.0f * 2.0f - 1.0f);
  }

  SampleTables tables;
  WorldData data;
};

TEST_F(ChunkMeshTest, ABlockIsSeenFromAllSides) {
  const BlockVoxel_MeshData made = mesh({{{1, 2, 1}, Grass_Dirt}});
  const engine::MeshData& shape = made.kShape;
  EXPECT_EQ(shape.fault(), "");
  ASSERT_EQ(faces(made, BlockVoxel_MeshData::kBlocks), 6u);
  std::set<std::pair<float, float>> topPicture;
  for (std::size_t i = 0; i < shape.positions.size(); ++i) {
    // The block's centre is at its whole coordinates and its corners half a unit from there, so
    // doubling gives 1 or -1 on each axis.
    const Vec3 corner = (shape.positions[i] - Vec3(1, 2, 1)) * 2.0f;
    EXPECT_EQ(glm::abs(corner), Vec3(1));
    EXPECT_EQ(glm::dot(corner, wayAt(shape, i)), 1) << "on the side that its face looks to";
    if (wayAt(shape, i) == engine::kUp) topPicture.emplace(shape.uvs[0][i].x, shape.uvs[0][i].y);
  }
  EXPECT_EQ(topPicture.size(), 4u);
  // The pairs are sorted by u and then v, so the first is the picture's lowest corner, moved in by
  // 0.002 from the edge of its tile.
  EXPECT_EQ(*topPicture.begin(), std::pair(0.25f + 0.002f, 0.5f + 0.002f));
  const std::vector<std::uint32_t>& corners = shape.subMeshes[0];
  for (std::size_t i = 0; i < corners.size(); i += 3) {
    const Vec3 a = shape.positions[corners[i]], b = shape.positions[corners[i + 1]],
               c = shape.positions[corners[i + 2]];
    // Holds as long as the winding of a triangle agrees with the way its colour tells; a triangle
    // turned over would make this negative.
    EXPECT_GT(glm::dot(glm::cross(b - a, c - a), wayAt(shape, corners[i])), 0) << "clockwise for who looks at it";
  }
}

// Leaves have a second layer behind each face that is open to the air.
TEST_F(ChunkMeshTest, ShowsOnlyWhatCanBeSeen) {
  constexpr IVec3 kPlace{1, 1, 1}, kBeside{2, 1, 1};
  // Two stones have 12 faces less the 2 that touch. Leaves make 11: five open sides twice, and
  // once the side towards the neighbour. Beside a stone, which keeps its 6, that gives 17. Water
  // drops its face towards anything but air, hence 5, or 10 for two cells.
  const struct {
    const char* name;
    BlockVoxel_BlockType type, beside;
    std::size_t blocks, water;
  } cases[] = {{"two stones", Stone, Dirt, 10, 0},
               {"stone in water", Stone, Water, 6, 5},
               {"stone beside leaves", Stone, TreeLeafesTransparent, 17, 0},
               {"water beside leaves", Water, TreeLeafesTransparent, 11, 5},
               {"two leaves", TreeLeafesTransparent, TreeLeafesTransparent, 22, 0},
               {"two cells of water", Water, Water, 0, 10}};
  for (const auto& [name, type, beside, blocks, water] : cases) {
    const BlockVoxel_MeshData made = mesh({{kPlace, type}, {kBeside, beside}});
    EXPECT_EQ(faces(made, BlockVoxel_MeshData::kBlocks), blocks) << name;
    EXPECT_EQ(faces(made, BlockVoxel_MeshData::kWater), water) << name;
    const bool solid = type == Stone, leaves = beside == TreeLeafesTransparent;
    EXPECT_EQ(made.kSolid != nullptr, solid) << name;
    EXPECT_EQ(made.kSeeThrough != nullptr, leaves) << name;
    // The collider for solid blocks takes in the neighbour only where that is solid as well; water
    // and leaves leave its cell empty.
    EXPECT_EQ(solid && made.kSolid->filled(2, 1, 1), beside == Dirt) << name;
    EXPECT_EQ(leaves && made.kSeeThrough->filled(2, 1, 1) && made.kSeeThrough->innerFaces, leaves) << name;
  }

  // Leaves that no air touches can't be seen, so they have no collider either.
  for (const IVec3 way : kDirectionVectors) data.SetBlock(kPlace + way, Stone, false);
  // The stones have also replaced the water that the last case left at kBeside, so the leaves are
  // closed in on each side.
  EXPECT_FALSE(mesh({{kPlace, TreeLeafesTransparent}}).kSeeThrough);
}

TEST_F(ChunkMeshTest, EndsWhereNothingIsKnown) {
  // In a corner of the chunk: beside and below it nothing is known.
  EXPECT_EQ(faces(mesh({{{0, 0, 0}, Stone}}), 0), 3u);
  // Air in the new chunk opens the western face, 3 + 1 = 4; the stone put there next closes it
  // again.
  add({-4, 0, 0});
  EXPECT_EQ(faces(mesh({}), 0), 4u);
  data.SetBlock({-1, 0, 0}, Stone, false);
  EXPECT_EQ(faces(mesh({}), 0), 3u);
  // This opens the face below, while the one to the south stays hidden for want of a chunk.
  add({0, -4, 0});
  EXPECT_EQ(faces(mesh({}), 0), 4u);
  // Above the highest chunks there is always air.
  EXPECT_EQ(faces(mesh({{{0, 0, 0}, Air}, {{1, 3, 1}, Stone}}), 0), 6u);
}

}  // namespace
}  // namespace client
