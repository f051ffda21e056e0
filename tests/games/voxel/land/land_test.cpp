/*
 * Checks that the land depends on nothing but its settings and its seed, and that its layers,
 * borders and trees follow their rules. The chunks are made the way a match needs them: first the
 * biome points around a player, then the blocks of one chunk from these points. The first tests
 * compare hashes of whole chunks from a sample terrain. The level ones replace the noise by
 * constants, so that each height can be worked out by hand.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdint>
#include <string>

#include "tests/games/voxel/sample_land.h"

namespace client {
namespace {

using enum BlockVoxel_BlockType;

constexpr int kRange = 128;

struct LandTest : testing::Test {
  SampleTables tables;

  // The chunk's origin and the player's place are given apart, so that a test can move the player
  // and keep the chunk. The player decides only around which place the points are made.
  static BlockVoxel_ChunkData make(const BlockVoxelTerrainGenerator& kTerrain, IVec3 vOrigin, IVec2 vSeed,
                                   IVec3 vPlayer) {
    BlockVoxel_ChunkData chunk(16, 100, vOrigin);
    kTerrain.GenerateChunkData(chunk, kTerrain.GenerateBiomePoints(vPlayer, kRange, vSeed), vSeed);
    return chunk;
  }
  static int countOf(const BlockVoxel_ChunkData& kChunk, BlockVoxel_BlockType eType) {
    return static_cast<int>(std::ranges::count(kChunk.blocks, eType));
  }
};

// Takes in the blocks and the solid leaves in their order, so two chunks with the same blocks in
// other places differ too. The multiplication is unsigned and may wrap.
std::uint64_t hashOf(const BlockVoxel_ChunkData& kChunk) {
  std::uint64_t hash = 14695981039346656037u;
  const auto add = [&hash](std::int64_t iNumber) {
    hash = (hash ^ static_cast<std::uint64_t>(iNumber)) * 1099511628211u;
  };
  for (const BlockVoxel_BlockType block : kChunk.blocks) add(static_cast<std::int64_t>(block));
  // Packs a leaf into one number: {-1, 60, 15} becomes -1 + 6000 + 150000 = 155999.
  for (const IVec3 leaf : kChunk.treeData.treeLeafesSolid) add(leaf.x + 100 * leaf.y + 10000 * leaf.z);
  return hash;
}

// Players of one match each make the land themselves, on different devices.
TEST_F(LandTest, IsTheSameOnEveryDevice) {
  const BlockVoxelTerrainGenerator terrain = MakeSampleTerrain();
  // The numbers hold for each block of 7 * 7 = 49 chunks. Whoever changes the generator or the
  // sample terrain on purpose has to put new ones here; if they change without that, players of
  // one match would no longer see the same land.
  const struct {
    IVec2 seed;
    std::uint64_t hash;
  } cases[] = {
      {{0, 0}, 14222514358893362800u}, {{1234, -987}, 18123954365968832683u}, {{-2500, 2499}, 5904845223820092026u}};
  for (const auto& [seed, expected] : cases) {
    std::uint64_t hash = 0;
    int counts[kBlockTypeCount]{};
    for (int x = -144; x <= 144; x += 48) {
      for (int z = -144; z <= 144; z += 48) {
        const BlockVoxel_ChunkData chunk = make(terrain, {x, 0, z}, seed, IVec3(0));
        // The factor makes the order of the chunks count, so two that were swapped wouldn't go
        // unnoticed.
        hash = hash * 31 + hashOf(chunk);
        for (const BlockVoxel_BlockType block : chunk.blocks) ++counts[static_cast<std::size_t>(block)];
      }
    }
    EXPECT_EQ(hash, expected) << seed.x;
    // Gathers the names, so that one failure tells all the kinds that a land lacks. A hash alone
    // could also be that of a land without water or trees.
    std::string missing;
    for (const auto type :
         {Air, Grass_Dirt, Dirt, Grass_Stone, Stone, TreeTrunk, TreeLeafesTransparent, Water, Sand, Magma}) {
      if (counts[static_cast<std::size_t>(type)] == 0)
        missing += kBlockTypeNames[static_cast<std::size_t>(type)] + std::string(" ");
    }
    EXPECT_EQ(missing, "") << "in the land of " << seed.x;
  }
}

TEST_F(LandTest, IsTheSameFromWhereverOneComes) {
  const BlockVoxelTerrainGenerator terrain = MakeSampleTerrain();
  constexpr IVec2 kSeed{777, 42};
  // In chunks of 16 that is nine away on either side: -144 = -9 * 16, and 159 = 9 * 16 + 15 is the
  // last block of the ninth one.
  constexpr int kNearest = -144, kFarthest = 159;  // from where a chunk is still made
  for (const IVec3 origin : {IVec3{0, 0, 0}, IVec3{48, 0, -80}, IVec3{-192, 0, 320}, IVec3{2000, -100, -1600}}) {
    const std::uint64_t hash = hashOf(make(terrain, origin, kSeed, origin));
    for (const int x : {kNearest, -70, 64, kFarthest}) {
      for (const int z : {kNearest, -64, 5, kFarthest}) {
        // Another player's place gives another set of points. The chunk may depend only on points
        // that each of these sets contains.
        const IVec3 player = origin + IVec3{x, 30, z};
        EXPECT_EQ(hashOf(make(terrain, origin, kSeed, player)), hash) << origin.x << ": " << x << ' ' << z;
      }
    }
  }
}

// Level ground at height 20 in the one landscape and 40 in the other. The water stands at 22.
struct LevelLandTest : LandTest {
  // A zoom of 0 makes the noise a half everywhere. In chunks 100 high that gives 0.5 * 0.4 * 100 =
  // 20 and 0.5 * 0.8 * 100 = 40. Only "Hot" still varies and so deals out the landscapes. A test
  // that wants other texts must set them before it calls land().
  LevelLandTest() {
    tables.texts["Low"] = R"({"noiseZoom": 0, "redistributionModifier": 0.4})";
    tables.texts["High"] = R"({"noiseZoom": 0, "redistributionModifier": 0.8})";
    tables.texts["Half"] = R"({"noiseZoom": 0})";
    tables.texts["Hot"] = R"({"noiseZoom": 0.37})";
  }
  // Both landscapes get the additional layers. Temperatures under 0.6 belong to the low one,
  // higher ones to the other, and the amplitudes of 0 keep the borders unwarped.
  static BlockVoxelTerrainGenerator land(const std::string& strMoreLayers = "") {
    const auto biome = [&strMoreLayers](const std::string& strHeight, const std::string& strTop) {
      return R"({"height": {"m_strNoiseSettings": ")" + strHeight + R"("}, "startLayerHandlers": [
          {"layer": "Water", "waterLevel": 22}, {"layer": "Air"}, {"layer": "Surface", "block": ")" +
             strTop + R"("},
          {"layer": "UnderGround", "block": "Dirt"}], "additionalLayerHandlers": [)" +
             strMoreLayers + "]}";
    };
    const std::string text =
        R"({"m_strBiomeTemperatureNoiseSetting": "Hot",
            "biomeDomainWarping": {"m_strNoiseDomainX": "Half", "m_strNoiseDomainY": "Half", "amplitudeX": 0, "amplitudeY": 0},
            "biomeGeneratorsData": [{"temperatureStartThreshold": 0, "temperatureEndThreshold": 0.6,
                                     "biomeTerrainGenerator": )" +
        biome("Low", "Grass_Dirt") + R"(}, {"temperatureStartThreshold": 0.6, "temperatureEndThreshold": 2,
                                     "biomeTerrainGenerator": )" +
        biome("High", "Grass_Stone") + "}]}";
    engine::JsonDocument document;
    // An ASSERT can't be used in a function that returns a value.
    EXPECT_TRUE(document.parse(text)) << document.error();
    BlockVoxelTerrainGenerator terrain;
    engine::readJson(terrain, document.root(), "level land");
    terrain.LoadAssetBundleObjects();
    return terrain;
  }
  // Counts water as surface, since it stops at the first block that is neither Nothing nor Air. An
  // empty column gives 0.
  static int surfaceOf(const BlockVoxel_ChunkData& kChunk, int x, int z) {
    int y = kChunk.chunkHeight - 1;
    while (y > 0 && kChunk.GetBlock({x, y, z}) <= Air) --y;
    return y;
  }
};

TEST_F(LevelLandTest, LandscapesGoOverIntoEachOther) {
  const BlockVoxelTerrainGenerator terrain = land();
  // A seed for which the origin lies in the low landscape and its western neighbour in the high one.
  for (int seed = 0; seed < 100; ++seed) {
    const auto points = terrain.GenerateBiomePoints(IVec3(0), kRange, {seed, 0});
    // A grid of 5 * 5 points, kRange apart. The search below relies on it: it uses what it finds
    // without asking whether there was a hit.
    ASSERT_EQ(points.size(), 25u);
    const auto biomeAt = [&points](IVec2 vCenter) {
      return std::ranges::find(points, vCenter, &BlockVoxelTerrainGenerator::BiomePoint::vCenter)->uBiome;
    };
    if (biomeAt({0, 0}) != 0 || biomeAt({-kRange, 0}) != 1) continue;
    // Makes the chunk that begins x blocks to the west, so its local column (0, 0) is the place at
    // -x.
    const auto at = [&](int x) { return make(terrain, {-x, 0, 0}, {seed, 0}, IVec3(0)); };
    EXPECT_EQ(at(0).GetBlock({0, 40, 0}), Grass_Dirt) << "in its middle the neighbour's height counts";
    // Between the two points the height goes evenly from 40 down to 20 over 128 blocks: 40 - 20 *
    // 32 / 128 = 35, then 30 at 64 and 25 at 96.
    EXPECT_EQ(surfaceOf(at(32), 0, 0), 35);
    EXPECT_EQ(surfaceOf(at(64), 0, 0), 30);
    EXPECT_EQ(surfaceOf(at(96), 0, 0), 25);
    EXPECT_EQ(at(128).GetBlock({0, 20, 0}), Sand) << "and here it is under water";
    return;
  }
  FAIL() << "no such seed";
}

TEST_F(LevelLandTest, LayersFollowTheirRules) {
  // Makes both landscapes 40 high and the temperature a half throughout, which is under 0.6. The
  // whole land is then the first landscape, and one column can speak for it.
  tables.texts["Low"] = tables.texts["High"];
  tables.texts["Hot"] = tables.texts["Half"];
  // The layer's noise is 0.5 and has to be above the threshold: 0.4 lets the stone come, 0.5
  // doesn't. Magma at 0.2 appears as itself; at 0.4, with a cooldownBlock given, that block takes
  // its place.
  const struct {
    const char* layer;
    BlockVoxel_BlockType above, ground, deep;
  } cases[] = {
      {R"("layer": "CustomBlock", "block": "Stone", "threshold": 0.4)", Air, Stone, Stone},
      {R"("layer": "CustomBlock", "block": "Stone", "threshold": 0.5)", Air, Grass_Dirt, Dirt},
      {R"("layer": "Magma", "threshold": 0.2)", Air, Magma, Magma},
      {R"("layer": "Magma", "threshold": 0.4, "cooldownBlock": "Sand")", Air, Sand, Sand},
      {R"("layer": "Bush", "block": "TreeLeafesTransparent", "threshold": 0.4)", TreeLeafesTransparent, Grass_Dirt,
       Dirt},
      {R"("layer": "Bush", "block": "Nothing", "threshold": 0.4)", Air, Grass_Dirt, Dirt},  // not in the block table
  };
  for (const auto& [layer, above, ground, deep] : cases) {
    const BlockVoxelTerrainGenerator terrain =
        land("{" + std::string(layer) + R"(, "noise": {"m_strNoiseSettings": "Half"}})");
    const BlockVoxel_ChunkData chunk = make(terrain, IVec3(0), IVec2(0), IVec3(0));
    EXPECT_EQ(chunk.GetBlock({3, 41, 5}), above) << layer;
    EXPECT_EQ(chunk.GetBlock({3, 40, 5}), ground) << layer;
    EXPECT_EQ(chunk.GetBlock({3, 0, 5}), deep) << layer;
    // Below the surface chunks all is ground.
    EXPECT_EQ(countOf(make(terrain, {0, -100, 0}, IVec2(0), IVec3(0)), deep), 25600) << layer;
  }
}

TEST_F(LevelLandTest, GroundMayFillAChunkToItsTop) {
  tables.texts["Hot"] = tables.texts["Half"];
  // The first gives 0.5 * 2 * 100 = 100, one more than the highest place, 99. The second raises 0
  // to the power -1, which has no finite value. Either way the chunk is just full, with no room
  // for grass.
  for (const char* height : {R"({"noiseZoom": 0, "redistributionModifier": 2})",
                             R"({"noiseZoom": 0, "redistributionModifier": 0, "exponent": -1})"}) {
    tables.texts["Low"] = tables.texts["High"] = height;
    EXPECT_EQ(countOf(make(land(), IVec3(0), IVec2(0), IVec3(0)), Dirt), 25600) << height;
  }
}

// Those whose leaves reach over the border lose none.
TEST_F(LandTest, TreesStandOnGrassWithTheirLeaves) {
  const BlockVoxelTerrainGenerator terrain = MakeSampleTerrain();
  int trees = 0;
  for (int x = -128; x < 128; x += 16) {
    const BlockVoxel_ChunkData chunk = make(terrain, {x, 0, 0}, {1234, -987}, IVec3(0));
    const int trunks = countOf(chunk, TreeTrunk);
    // A tree is four blocks of trunk and 35 leaves. The list has to hold them whole, also those
    // that lie beyond the chunk.
    EXPECT_EQ(chunk.treeData.treeLeafesSolid.size(), static_cast<std::size_t>(trunks / 4 * 35));
    trees += trunks / 4;
    // Goes through the 256 columns, with i % 16 as x and i / 16 as z.
    for (int i = 0; i < 16 * 16; ++i) {
      int y = 99;
      while (y > 0 && chunk.GetBlock({i % 16, y, i / 16}) <= Air) --y;
      if (chunk.GetBlock({i % 16, y, i / 16}) != TreeTrunk) continue;
      // With the top of the trunk at y, its four blocks go down to y - 3, so y - 4 is the ground.
      // The grass there has become Dirt.
      EXPECT_EQ(chunk.GetBlock({i % 16, y - 4, i / 16}), Dirt);
      EXPECT_LT(y - 4, 27) << "none grow higher up";
      EXPECT_TRUE(std::ranges::count(chunk.treeData.treeLeafesSolid, IVec3(i % 16, y + 3, i / 16))) << "the tip";
    }
  }
  // Without this, a land that has no trees would pass the checks above.
  EXPECT_GT(trees, 10);
}

}  // namespace
}  // namespace client
