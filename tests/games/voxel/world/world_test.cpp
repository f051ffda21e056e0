/*
 * Tests how the land of blocks loads, draws, changes, saves and ends its chunks, which are 16
 * blocks wide. WorldTest runs a small world, and its helpers look at the result from three sides:
 * the renderers in the scene, the stored block data and the colliders. The main check is
 * expectPicturesToFit, which waits for quiet and then compares the drawn meshes with meshes made
 * anew from the data. Some tests wait for the finished world first, others step in while chunks
 * are still loading, to mix old and new results.
 */
#include <gtest/gtest.h>

#include <map>
#include <vector>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"
#include "games/voxel/blocks/chunk_file.h"
#include "tests/games/voxel/sample_world.h"

namespace client {
namespace {

using enum BlockVoxel_BlockType;
using engine::Vec3;

// Two chunks to each side of the middle one are drawn, 5 by 5, and the data reaches one ring
// further, 7 by 7.
constexpr const char* kSmall = R"({"chunkDrawingRange": 2})";  // 25 chunks drawn, 49 known
constexpr Vec3 kFar{1000, 0, 0};

struct WorldTest : testing::Test {
  SampleWorld sample{kSmall};
  BlockVoxelWorld& land = *sample.land;
  const WorldData& data = land.GetWorldData();

  void create() {
    land.CreateWorld(7);
    ASSERT_TRUE(sample.RunUntil([this] { return land.IsWorldCreated() && !land.IsLoadingChunks(); }));
  }
  std::map<std::pair<int, int>, BlockVoxelChunkRenderer*> drawn() const {
    std::map<std::pair<int, int>, BlockVoxelChunkRenderer*> chunks;
    for (auto* renderer : sample.world.findAll<BlockVoxelChunkRenderer>()) {
      const Vec3 place = renderer->object().position();
      EXPECT_TRUE(chunks.try_emplace({place.x, place.z}, renderer).second) << "one chunk is drawn twice";
    }
    return chunks;
  }
  static const engine::MeshData& pictureOf(const BlockVoxelChunkRenderer& kChunk) {
    return kChunk.sharedMesh()->data();
  }
  // Once all is quiet, each picture shows the blocks as they are.
  void expectPicturesToFit() {
    ASSERT_TRUE(sample.RunUntil([this] { return sample.tasks.idle() && !land.IsLoadingChunks(); }));
    for (const auto& [place, renderer] : drawn()) {
      const BlockVoxel_ChunkData* chunk = data.GetChunkData({place.first, 0, place.second});
      ASSERT_TRUE(chunk) << place.first << ' ' << place.second;
      // The mesh is made here from a copy of the current blocks, so a picture left from older data
      // differs from it.
      const auto fresh = GetChunkMeshData(data.Copy(*chunk), *VoxelWorldDataManager::Instance()->GetLooks());
      EXPECT_EQ(pictureOf(*renderer).positions, fresh.kShape.positions) << place.first << ' ' << place.second;
      EXPECT_TRUE(pictureOf(*renderer).colors == fresh.kShape.colors) << place.first << ' ' << place.second;
    }
  }
  float groundAt(float x, float z) {
    // Triggers are ignored, so the see-through collider of a chunk doesn't count as ground; -1000
    // tells that the ray hit nothing.
    const auto hit =
        engine::Physics::of(sample.world)
            .raycast({{x, 1000, z}, -engine::kUp}, engine::kUnlimited, engine::kAllLayers, engine::Triggers::Ignore);
    return hit ? hit->point.y : -1000;
  }
  IVec3 surfaceAt(int x, int z) {
    // Blocks are centred on whole numbers: a top face at 22.5 belongs to the block at 22.
    return {x, engine::roundToInt(groundAt(static_cast<float>(x), static_cast<float>(z)) - 0.5f), z};
  }
};

TEST_F(WorldTest, LoadsAroundThePlayer) {
  create();
  EXPECT_EQ(drawn().size(), 25u);
  EXPECT_EQ(data.chunkDataDictionary.size(), 49u);
  EXPECT_EQ(land.GetProgress(), 1);
  expectPicturesToFit();

  ASSERT_TRUE(sample.Load(kFar));
  EXPECT_EQ(drawn().size(), 25u);
  EXPECT_EQ(data.chunkDataDictionary.size(), 49u) << "the others are forgotten";
  EXPECT_TRUE(land.IsDrawn({1000, 0, 0}));
  EXPECT_FALSE(land.IsDrawn({0, 0, 0}));
  ASSERT_TRUE(sample.Load({0, 0, 0}, true));
  EXPECT_EQ(drawn().size(), 50u) << "an additional load forgets nothing";
  expectPicturesToFit();
}

TEST_F(WorldTest, EveryCallbackComesInItsTurn) {
  land.CreateWorld(7);
  std::vector<int> came;
  const auto load = [&](int number, Vec3 place) {
    land.LoadAdditionalChunkRequest(
        place, [&came, number] { came.push_back(number); }, false);
  };
  load(1, {0, 0, 0});  // needs nothing more than the first load
  load(2, kFar);
  // Its callback asks for load 5 while load 4 already waits, so 5 has to come after 4.
  land.LoadAdditionalChunkRequest(
      {0, 0, 0},
      [&] {
        came.push_back(3);
        load(5, -kFar);
      },
      false);
  load(4, {3, 0, 0});
  ASSERT_TRUE(sample.RunUntil([&came] { return came.size() == 5; }));
  EXPECT_EQ(came, std::vector({1, 2, 3, 4, 5}));
  EXPECT_FALSE(land.IsLoadingChunks());
  load(6, -kFar);
  EXPECT_EQ(came.size(), 6u) << "nothing new is needed, so it comes at once";
  expectPicturesToFit();
}

TEST_F(WorldTest, ChangesShowAtOnceAndStay) {
  create();
  // Block 7, 7 has no neighbour in another chunk, while x 0 is the first column of its chunk and
  // touches the one at -16.
  const IVec3 inside = surfaceAt(7, 7), atBorder = surfaceAt(0, 7);
  for (const IVec3 block : {inside, atBorder}) {
    const std::size_t before = pictureOf(*drawn().at({-16, 0})).positions.size();
    bool shown = false;
    EXPECT_TRUE(land.SetBlock(block, Air, [&shown] { shown = true; }));
    EXPECT_TRUE(sample.Settle());
    EXPECT_TRUE(shown);
    EXPECT_EQ(groundAt(static_cast<float>(block.x), 7), static_cast<float>(block.y) - 0.5f);
    const bool neighbourChanged = pictureOf(*drawn().at({-16, 0})).positions.size() != before;
    // The neighbour's mesh changes just when the removed block covered a side of a block there.
    EXPECT_EQ(neighbourChanged, block == atBorder && data.GetBlock(block - IVec3{1, 0, 0}) > Air);
  }
  expectPicturesToFit();
  // The stone lands at x 0 and z 0, so it belongs to the chunk at 0, 0 but touches the one
  // diagonally across.
  EXPECT_TRUE(land.SetBlock(surfaceAt(-1, -1) + IVec3{1, 1, 1}, Stone)) << "it shades the chunk across the corner";
  expectPicturesToFit();

  ASSERT_TRUE(sample.Load(kFar));
  // The changes above all lie in the chunk at 0, 0, so it is kept beside the 49 around the new
  // place.
  EXPECT_EQ(data.chunkDataDictionary.size(), 50u) << "only the changed chunk stays";
  EXPECT_FALSE(land.SetBlock(inside, Stone)) << "nobody sees it now";
  ASSERT_TRUE(sample.Load({0, 0, 0}));
  EXPECT_EQ(data.GetBlock(inside), Air);
  EXPECT_EQ(groundAt(7, 7), static_cast<float>(inside.y) - 0.5f);
  expectPicturesToFit();
}

TEST_F(WorldTest, RefusesChangesWhereNothingIsDrawn) {
  create();
  const BlockVoxel_BlockType before = data.GetBlock({50, 3, 0});
  ASSERT_NE(before, Magma);
  // Chunks are drawn up to x 47 and known up to 63, so x 50 has data and still must refuse. The
  // others lie further out, the last at the ends of the integer range.
  for (const IVec3 place : {IVec3{50, 3, 0}, {500, 3, 0}, {0, 100, 0}, {0, -1, 0}, {INT32_MIN, INT32_MIN, INT32_MAX}}) {
    EXPECT_FALSE(land.SetBlock(place, Magma, [] { ADD_FAILURE(); })) << place.x;
  }
  EXPECT_EQ(data.GetBlock({50, 3, 0}), before);
  expectPicturesToFit();
}

// Old pictures are still being made when newer ones come, or when their chunk has gone and its renderer shows another.
TEST_F(WorldTest, PicturesNeverFallBack) {
  create();
  int called = 0, asked = 0;
  for (int i = 0; i < 200; ++i) {
    // x is the first column of a chunk and z the last row, so a change also touches neighbouring
    // chunks: i 7 gives x 0, y 10 and z 15.
    const IVec3 block{i % 5 * 16 - 32, 10 + i % 7, i % 3 * 16 - 1};
    asked += land.SetBlock(block, i % 2 != 0 ? Air : Stone, [&called] { ++called; });
    if (i % 40 == 0) land.LoadAdditionalChunkRequest(i % 80 == 0 ? Vec3(32, 0, 0) : Vec3(0), {}, false);
    // Two of three rounds take no step, so changes pile up while older pictures are still being
    // made.
    if (i % 3 == 0) sample.world.step(1 / 60.0f, 1);
  }
  expectPicturesToFit();
  EXPECT_GT(asked, 50);
  EXPECT_EQ(called, asked);
}

TEST_F(WorldTest, NewChunksShowWhatChangesBesideThemMeanwhile) {
  create();
  bool drawn = false;
  land.LoadAdditionalChunkRequest(
      {32, 0, 0}, [&drawn] { drawn = true; }, false);
  // x 47 is the last column drawn so far; the new load adds the chunk that begins at 48, right
  // beside it.
  const IVec3 surface = surfaceAt(47, 7);
  int depth = 0;
  ASSERT_TRUE(sample.RunUntil([&] {
    const bool isBeingDrawn = land.GetProgress() >= 0.5f;
    if (isBeingDrawn) land.SetBlock(surface - IVec3{0, depth++, 0}, Air);
    return drawn;
  }));
  EXPECT_GT(depth, 1);
  expectPicturesToFit();
}

TEST(FittedWorld, HasBorders) {
  SampleWorld sample(R"({"chunkDrawingRange": 6, "m_bLimitFit": true, "m_iMaxLengthX": 64, "m_iMaxLengthZ": 32})");
  ASSERT_TRUE((sample.land->CreateWorld(7), sample.Load({0, 0, 0})));
  // A range of 6 would draw 13 by 13 chunks; the limits leave x from -48 to 63 and z from -32 to
  // 47, which is 7 by 5.
  EXPECT_EQ(sample.world.findAll<BlockVoxelChunkRenderer>().size(), 7u * 5u);
  for (const Vec3 place : {Vec3(48, 0, 0), {-9, 0, 7}}) {
    ASSERT_TRUE(sample.Load(place));
    for (const IVec3 inside : {IVec3{63, 0, 47}, {-48, 0, -32}}) EXPECT_TRUE(sample.land->IsDrawn(inside)) << place.x;
    for (const IVec3 outside : {IVec3{64, 0, 0}, {0, 0, -33}}) EXPECT_FALSE(sample.land->IsDrawn(outside)) << place.x;
  }
}

TEST(KeptChunks, AreReadOrMadeAnew) {
  const auto files = std::make_shared<SampleFiles>();
  constexpr IVec3 kGood{16, 0, 0}, kBroken{-16, 0, 0};
  const auto create = [](SampleWorld& kSample) {
    kSample.land->CreateWorld(7);
    return kSample.Load({0, 0, 0});
  };
  {
    SampleWorld first(kSmall, files);
    ASSERT_TRUE(create(first));
    ASSERT_TRUE(first.land->SetBlock(kGood + IVec3{3, 90, 3}, Magma));
    EXPECT_GT(first.land->SaveChunk(*first.land->GetWorldData().GetChunkData(kGood)), 100);
    ASSERT_TRUE(engine::writeFile(ChunkFile::GetPath(0, kBroken), "broken"));
  }
  const engine::LogCapture log;
  SampleWorld second(kSmall, files);
  ASSERT_TRUE(create(second));
  const WorldData& data = second.land->GetWorldData();
  EXPECT_EQ(data.GetBlock(kGood + IVec3{3, 90, 3}), Magma);
  EXPECT_TRUE(data.GetChunkData(kGood)->modifiedByThePlayer);
  EXPECT_EQ(data.GetWaterPositionY(Vec3(kGood)), 22.5f) << "one can swim there, too";
  EXPECT_GT(data.GetBlock(kBroken + IVec3{3, 3, 3}), Air);
  EXPECT_FALSE(engine::fileExists(ChunkFile::GetPath(0, kBroken)));
  EXPECT_TRUE(log.contains("made anew")) << log.text();
}

TEST(WorldEnds, AtAnyTime) {
  // Destroys the land after 0 to 11 frames to catch it at different stages of its creation; the
  // three steps afterwards let late results come in.
  for (int frames = 0; frames < 12; ++frames) {
    SampleWorld sample(kSmall);
    sample.land->CreateWorld(7);
    for (int i = 0; i < frames; ++i) sample.world.step(1 / 60.0f, 1);
    sample.land->object().destroy();
    for (int i = 0; i < 3; ++i) sample.world.step(1 / 60.0f, 1);
    EXPECT_EQ(BlockVoxelWorld::Instance(), nullptr);
  }
}

}  // namespace
}  // namespace client
