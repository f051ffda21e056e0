/*
 * Builds small meshes by hand and compares what the combining code returns with numbers that can
 * be worked out on paper. makeMesh gives the pieces for MeshCombiner::Merge, which lays their
 * corners one after another in the order of the pieces, so a test can name a corner by its index.
 * The other tests call the utility directly, to move texture coordinates into a rectangle of an
 * atlas and to pack textures.
 */
#include "avatar/mesh_combiner.h"

#include <gtest/gtest.h>

#include "avatar/mmo_custom_combine_utility.h"

namespace client {
namespace {

using engine::Vec2;
using engine::Vec3;

// One triangle a sub-mesh.
std::shared_ptr<engine::Mesh> makeMesh(float x, std::uint32_t subMeshes, std::size_t bone) {
  engine::MeshData data;
  for (std::uint32_t i = 0; i < subMeshes; ++i) {
    for (const Vec3 corner : {Vec3(x, 0, 0), Vec3(x, 1, 0), Vec3(x + 1, 0, 0)}) data.positions.push_back(corner);
    data.subMeshes.push_back({3 * i, 3 * i + 1, 3 * i + 2});
  }
  data.normals.assign(data.positions.size(), engine::kForward);
  MMOCustomCombineUtility::BindToBone(data, bone);
  return std::make_shared<engine::Mesh>(std::move(data));
}

TEST(MeshCombiner, JoinsPiecesWhereTheyLie) {
  // Corner 7 is the second one of the last piece: (10, 1, 0) is doubled to (20, 2, 0), turned to
  // (0, 2, -20) and lifted to (0, 7, -20). Its normal is turned, too, but keeps the length 1.
  const engine::Mat4 aside = engine::composeMatrix({0, 5, 0}, engine::fromEuler({0, 90, 0}), Vec3(2));
  const std::vector<MeshPiece> pieces{{makeMesh(0, 2, 3)}, {nullptr}, {makeMesh(10, 1, 7), aside}};
  for (const bool merged : {false, true}) {
    const engine::MeshData mesh = MeshCombiner::Merge(pieces, std::vector<engine::Mat4>(8), merged);
    EXPECT_EQ(mesh.fault(), "");
    ASSERT_EQ(mesh.positions.size(), 9u);
    ASSERT_EQ(mesh.subMeshes.size(), merged ? 1u : 3u);
    EXPECT_EQ(mesh.subMeshes.back().back(), 8u);
    EXPECT_EQ(mesh.weights[5].bones[0], 3);
    EXPECT_EQ(mesh.weights[6].bones[0], 7);
    EXPECT_EQ(mesh.positions[1], Vec3(0, 1, 0));
    EXPECT_LT(glm::distance(mesh.positions[7], Vec3(0, 7, -20)), 1e-4f);
    EXPECT_LT(glm::distance(mesh.normals[7], Vec3(1, 0, 0)), 1e-5f);
  }
}

TEST(MeshCombiner, FillsUpWhatOnlySomePiecesHave) {
  const auto plain = makeMesh(0, 1, 0), painted = makeMesh(0, 1, 0);
  painted->edit().uvs[1].assign(3, {0.5f, 0.5f});
  const std::vector<MeshPiece> pieces{{plain}, {painted}};
  const engine::MeshData mesh = MeshCombiner::Merge(pieces, {}, true);
  EXPECT_TRUE(mesh.uvs[0].empty());
  ASSERT_EQ(mesh.uvs[1].size(), 6u);
  // The plain piece has no such coordinates and gets zeros, which keeps those of the next piece in
  // step with its corners.
  EXPECT_EQ(mesh.uvs[1][0], Vec2(0, 0));
  EXPECT_EQ(mesh.uvs[1][3], Vec2(0.5f, 0.5f));
}

TEST(CombineUtility, LeadsTextureCoordinatesToTheirPlaceOnTheAtlas) {
  engine::MeshData mesh = makeMesh(0, 1, 0)->data();
  mesh.uvs[0].assign(3, {0.9f, 0.9f});
  // Values are clamped, not wrapped: 1.5 counts as 1 and gives 0.25 + 1 * 0.25 = 0.5, where
  // wrapping would give 0.375; -0.2 counts as 0.
  mesh.uvs[1] = {{0.5f, 1}, {1.5f, 0}, {-0.2f, 0.25f}};
  MMOCustomCombineUtility::MoveTextureCoordinates(mesh, 1, {0.25f, 0.5f, 0.25f, 0.5f});
  EXPECT_EQ(mesh.uvs[0], (std::vector<Vec2>{{0.375f, 1}, {0.5f, 0.5f}, {0.25f, 0.625f}}));
  EXPECT_EQ(mesh.uvs[1][1], Vec2(1.5f, 0));
}

TEST(CombineUtility, TakesTheSmallestAtlasThatHoldsAll) {
  const auto pack = [](std::size_t count) {
    return MMOCustomCombineUtility::PackTextures(std::vector<int>(count, 256));
  };
  EXPECT_EQ(pack(4).iWidth, 512);
  // Five squares of 256 need four columns and two rows, and the fifth opens the second row at y
  // 0.5. Seventeen do not fit, which a width of 0 reports.
  const PackedTextures five = pack(5);
  EXPECT_TRUE(five.iWidth == 1024 && five.iHeight == 512);
  const engine::Rect last = five.arrRect.back();
  EXPECT_TRUE(last.x == 0 && last.y == 0.5f && last.width == 0.25f && last.height == 0.5f);
  EXPECT_EQ(pack(16).iHeight, 1024);
  EXPECT_EQ(pack(17).iWidth, 0);
}

}  // namespace
}  // namespace client
