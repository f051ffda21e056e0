/*
 * Gives a manager one block table and a list of pool files as XML text and checks what it holds
 * once it is built. The texts have to be in the sample tables before the manager is made, which
 * gets only their names. The lookups are then tried through the helpers that tell solid and
 * see-through blocks apart.
 */
#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "tests/games/voxel/sample_land.h"

namespace client {
namespace {

TEST(BlockTable, ReadsBlocksAndPools) {
  SampleTables tables;
  tables.texts["Odd"] = R"(<?xml version="1.0"?><blocks><atlas textureOffset="0.01" tileSizeX="0.25" tileSizeY="0.5"/>
      <!-- the last row of a block counts -->
      <block blockType="5" hp="1" solid="1" collider="1"/>
      <block blockType="7" solid="1" collider="0" coordUpX="1" coordUpY="1"/>
      <block blockType="9" solid="0" collider="1" fxIn="Splash"/>
      <block blockType="77" hp="3"/>
      <block blockType="5" hp="2.5" rewardType="3" rewardCount="4" solid="1" collider="1"/></blocks>)";
  tables.texts["First"] = R"(<?xml version="1.0"?><c><p path="a" resource="Dust" init="2" max="5" oneshotfx="1"/></c>)";
  tables.texts["Second"] = R"(<?xml version="1.0"?><c><p path="b" resource="Spark" init="1" max="1"/></c>)";
  const engine::LogCapture log;
  const VoxelWorldDataManager manager({"Odd", {"First", "Missing", "Second"}});

  // Five rows leave three: type 77 is refused with a message, and the second row for 5 takes the
  // place of the first.
  EXPECT_EQ(manager.GetAllBlockInfoData().size(), 3u);
  EXPECT_TRUE(log.contains("unknown block 77")) << log.text();
  const BlockInfo* stone = manager.GetBlockData(BlockVoxel_BlockType::Stone);
  ASSERT_TRUE(stone);
  EXPECT_EQ(stone->m_fHP, 2.5f);
  EXPECT_EQ(stone->m_eRewardType, BlockVoxel_BlockType::Dirt);
  EXPECT_EQ(stone->m_iRewardCount, 4);

  const struct {
    BlockVoxel_BlockType type;
    bool solid, seeThrough;
  } cases[] = {{BlockVoxel_BlockType::Stone, true, false},
               {BlockVoxel_BlockType::TreeLeafesTransparent, true, true},
               {BlockVoxel_BlockType::Water, false, false},
               {BlockVoxel_BlockType::Magma, false, false}};  // has no row
  for (const auto& [type, solid, seeThrough] : cases) {
    EXPECT_EQ(IsSolid(manager.GetBlockData(type)), solid);
    EXPECT_EQ(IsTransparentBlock(manager.GetBlockData(type)), seeThrough);
  }
  const BlockLook& leaves =
      manager.GetLooks()->at(static_cast<std::size_t>(BlockVoxel_BlockType::TreeLeafesTransparent));
  // The tile at (1, 1) spans 0.25 to 0.5 across and 0.5 to 1 upwards. The offset of 0.01 draws
  // each edge inwards: 0.25 + 0.01 = 0.26 and 0.5 - 0.01 = 0.49.
  EXPECT_EQ(leaves.kUp.vLow, engine::Vec2(0.26f, 0.51f));
  EXPECT_EQ(leaves.kUp.vHigh, engine::Vec2(0.49f, 0.99f));

  // The name without a text is passed over, and the pools keep the order in which their files were
  // named.
  ASSERT_EQ(manager.GetCacheList().size(), 2u);
  EXPECT_EQ(manager.GetCacheList()[0].m_strResource, "Dust");
  EXPECT_EQ(manager.GetCacheList()[1].m_strResource, "Spark");
}

}  // namespace
}  // namespace client
