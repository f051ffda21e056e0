/*
 * Makes the land around the origin from the content that is shipped, for each scene with the seed
 * written in it, and checks that it can be played on. The fixture reads the terrain settings and
 * the scene, draws the land's seed and fills the world with chunks before a test begins. The tests
 * then go over the columns and judge them by the block that one would stand on.
 */
#include <gtest/gtest.h>

#include <array>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <string>

#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "fixed/delphi_random.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "games/voxel/blocks/world_data.h"
#include "games/voxel/land/terrain_generator.h"
#include "tables/folder_table_source.h"

// The lands that players come to.
namespace client {
namespace {

using enum BlockVoxel_BlockType;

struct ContentLand : testing::TestWithParam<const char*> {
  static constexpr int kReach = 64;

  // A failed ASSERT here ends the set-up and keeps the test's body from running, but TearDown
  // still clears the manager.
  void SetUp() override {
    VoxelWorldDataManager::Init({"VoxelWorldBlockInfo", {}});
    engine::JsonDocument land, scene;
    ASSERT_TRUE(land.parse(tables.LoadBuiltInText("things/voxel_land").value_or("")));
    ASSERT_TRUE(scene.parse(tables.LoadBuiltInText(std::string("scenes/") + GetParam()).value_or("")));
    BlockVoxelTerrainGenerator terrain;
    engine::readJson(terrain, land.root()["BlockVoxelWorld"]["terrainGenerator"], "land");
    terrain.LoadAssetBundleObjects();

    DelphiRandom random(seedOf(scene.root()));
    IVec2 seed;
    // Each draw gives 0 to 4999, so the seed lies between -2500 and 2499. Both come from one
    // generator: drawing y first would make another land.
    seed.x = random.Next(5000) - 2500;
    seed.y = random.Next(5000) - 2500;
    // One set of points, made around the origin, serves all the chunks.
    const auto points = terrain.GenerateBiomePoints(IVec3(0), 128, seed);
    for (int x = -kReach; x < kReach; x += world.chunkSize) {
      for (int z = -kReach; z < kReach; z += world.chunkSize) {
        const IVec3 origin{x, 0, z};
        auto chunk = std::make_unique<BlockVoxel_ChunkData>(world.chunkSize, world.chunkHeight, origin);
        terrain.GenerateChunkData(*chunk, points, seed);
        world.chunkDataDictionary[origin] = std::move(chunk);
      }
    }
  }
  void TearDown() override { VoxelWorldDataManager::Clear(); }

  // Of the game, the scene's first object.
  static std::int32_t seedOf(engine::Json kScene) {
    const engine::Json game = kScene["children"][0];
    for (std::size_t i = 0; i < game.size(); ++i) {
      if (const engine::Json seed = game.member(i)["m_iRandomSeed"]; seed.exists()) return seed.asInt();
    }
    ADD_FAILURE() << "no seed";
    return 0;
  }
  // Where one stands: under plants and water.
  int groundAt(int x, int z) const {
    for (int y = world.chunkHeight - 1; y > 0; --y) {
      // Relies on the order of the enum, in which Nothing and Air come before the blocks that fill
      // a cell.
      const BlockVoxel_BlockType type = world.GetBlock({x, y, z});
      if (type > Air && type != Water && type != TreeTrunk && type != TreeLeafesTransparent) return y;
    }
    return 0;
  }

  FolderTableSource tables{CLIENT_CONTENT};
  WorldData world;
};

TEST_P(ContentLand, BeginsOnOpenDryGround) {
  const int ground = groundAt(0, 0);
  for (int x = -5; x <= 5; ++x) {
    for (int z = -5; z <= 5; ++z) {
      const int here = groundAt(x, z);
      EXPECT_LE(std::abs(here - ground), 2) << x << ", " << z;
      EXPECT_NE(world.GetBlock({x, here, z}), Magma) << x << ", " << z;
      // Water or a trunk would show up here, since groundAt() looks through both.
      const BlockVoxel_BlockType above = world.GetBlock({x, here + 1, z});
      EXPECT_TRUE(above == Air || above == TreeLeafesTransparent) << x << ", " << z;
    }
  }
}

TEST_P(ContentLand, HasSomethingOfEverythingAndFewWalls) {
  std::array<int, kBlockTypeCount> counts{};
  int walls = 0, places = 0;
  // Begins one further in, because each column is compared with the one at x - 1, which has to be
  // in the land that was made.
  for (int x = -kReach + 1; x < kReach; ++x) {
    for (int z = -kReach; z < kReach; ++z) {
      const int ground = groundAt(x, z);
      ++counts[static_cast<std::size_t>(world.GetBlock({x, ground, z}))];
      // The block above the ground counts too; water, trunks and leaves would otherwise be
      // missing, as groundAt() passes them over.
      ++counts[static_cast<std::size_t>(world.GetBlock({x, ground + 1, z}))];
      ++places;
      if (std::abs(ground - groundAt(x - 1, z)) > 1) ++walls;
    }
  }
  for (const BlockVoxel_BlockType type :
       {Grass_Dirt, Grass_Stone, Stone, TreeTrunk, TreeLeafesTransparent, Water, Sand, Magma}) {
    if (type == Grass_Stone && GetParam() == std::string("HideSeek")) continue;  // its small land has no mountains
    EXPECT_GT(counts[static_cast<std::size_t>(type)], 20) << kBlockTypeNames[static_cast<std::size_t>(type)];
  }
  // There are 127 * 128 = 16256 places, so fewer than 1083 may have a step of two or more blocks
  // towards x - 1.
  EXPECT_LT(walls, places / 15) << "one block high can be jumped";
}

INSTANTIATE_TEST_SUITE_P(Scenes, ContentLand, testing::Values("Sandbox", "HideSeek"));

}  // namespace
}  // namespace client
