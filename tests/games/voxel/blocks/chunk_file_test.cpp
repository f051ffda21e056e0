/*
 * Turns a chunk into its saved bytes and back, and damages those bytes to see them refused.
 * Unpacked, they are a leading version byte, one byte for each block and two lists of leaves, each
 * led by its length in bytes. The table of damaged files is made in that unpacked form and
 * deflated again, so that a refusal there comes from the contents and not from the compression.
 */
#include "games/voxel/blocks/chunk_file.h"

#include <gtest/gtest.h>

#include "engine/data/compress.h"
#include "engine/files/folders.h"

namespace client {
namespace {

constexpr IVec3 kOrigin{16, 0, -32};

struct ChunkFileTest : testing::Test {
  WorldData world;
  // Must follow world, which add() fills while the members are initialised. The reference stays
  // good as other chunks come, because the dictionary holds pointers; adding kOrigin again would
  // free the chunk under it.
  BlockVoxel_ChunkData& chunk = add(kOrigin);

  BlockVoxel_ChunkData& add(IVec3 vOrigin) {
    auto& added = world.chunkDataDictionary[vOrigin];
    added = std::make_unique<BlockVoxel_ChunkData>(world.chunkSize, world.chunkHeight, vOrigin);
    return *added;
  }
  static std::optional<BlockVoxel_ChunkData> read(std::string_view strFile) {
    return ChunkFile::Read(strFile, 16, 100, kOrigin);
  }
  std::string plain() const { return engine::inflateRaw(ChunkFile::Write(chunk, world)).value_or(""); }
};

TEST_F(ChunkFileTest, KeepsBlocksAndLeavesThatStickOut) {
  for (std::size_t i = 0; i < chunk.blocks.size(); ++i) chunk.blocks[i] = ToBlockType(i % kBlockTypeCount);
  EXPECT_EQ(plain().size(), 25603u);

  add({0, 0, -32});
  add({32, 0, -32}).modifiedByThePlayer = true;
  // Of these four only the first is written: the second lies inside the chunk, the third in a
  // neighbour that the player has changed, the fourth in one that the world doesn't have.
  chunk.treeData.treeLeafesSolid = {{-1, 60, 15}, {3, 60, 3}, {16, 60, 2}, {5, 60, 16}};
  chunk.treeData.treeLeafesTransparent = {{-2, 99, 0}};
  const std::string bytes = plain();
  EXPECT_EQ(bytes.substr(25601), std::string("\3\xFF\x3C\x0F\3\xFE\x63\0", 8));

  // this-> is needed, since the new variable hides the method of the same name already in its own
  // initialiser.
  const auto read = this->read(ChunkFile::Write(chunk, world));
  ASSERT_TRUE(read);
  EXPECT_EQ(read->blocks, chunk.blocks);
  EXPECT_EQ(read->worldPosition, kOrigin);
  EXPECT_TRUE(read->modifiedByThePlayer);
  EXPECT_EQ(read->treeData.treeLeafesSolid, std::vector<IVec3>({{-1, 60, 15}}));
  EXPECT_EQ(read->treeData.treeLeafesTransparent, std::vector<IVec3>({{-2, 99, 0}}));

  // One byte holds the length of a list and a leaf takes three, so 255 / 3 = 85 is the limit.
  chunk.treeData.treeLeafesSolid.assign(200, IVec3{-1, 60, 15});
  const auto full = this->read(ChunkFile::Write(chunk, world));
  ASSERT_TRUE(full);
  EXPECT_EQ(full->treeData.treeLeafesSolid.size(), 85u) << "no more fit in";
}

TEST_F(ChunkFileTest, RefusesWhatIsDamaged) {
  const std::string good = plain();
  ASSERT_TRUE(read(*engine::deflateRaw(good)));
  const auto changed = [&good](std::size_t uPlace, char c) {
    std::string bytes = good;
    bytes[uPlace] = c;
    return bytes;
  };
  // The two lengths stand at 25601 and 25602, the last of 25603 bytes. A length of 6 with one byte
  // left promises too much; a length of 1 with one byte after it fits, but makes no whole leaf.
  const struct {
    const char* name;
    std::string plain;
  } cases[] = {{"nothing", ""},
               {"another version", changed(0, 2)},
               {"cut within the blocks", good.substr(0, 20000)},
               {"without the leaves", good.substr(0, good.size() - 1)},
               {"leaves that aren't there", changed(25601, 6)},
               {"half a leaf", changed(25602, 1) + "a"},
               {"far too long", good + std::string(1 << 20, 'a')}};
  for (const auto& [name, bytes] : cases) EXPECT_FALSE(read(*engine::deflateRaw(bytes))) << name;
  EXPECT_FALSE(read(""));
  EXPECT_FALSE(read("no deflate stream"));
  const std::string whole = ChunkFile::Write(chunk, world);
  EXPECT_FALSE(read(std::string_view(whole).substr(0, whole.size() / 2)));

  // Byte 1 is the first block. A number that is no block type doesn't spoil the file; that one
  // cell becomes Nothing.
  const auto unknown = read(*engine::deflateRaw(changed(1, 99)));
  ASSERT_TRUE(unknown);
  EXPECT_EQ(unknown->blocks[0], BlockVoxel_BlockType::Nothing);
}

TEST(ChunkFile, HasItsPlace) {
  const engine::Folders folders({"/cache", "/data", "/content"});
  EXPECT_EQ(ChunkFile::GetPath(7, {-16, -100, 32}), "/data/VoxelWorld7_1/VoxelWorld7_-16_-100_32");
}

}  // namespace
}  // namespace client
