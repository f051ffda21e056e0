/*
 * Reads a game's block table and its pool tables, and turns the block rows into a list of infos
 * and an array of looks, indexed by type, for making meshes. The constructor does all of it in a
 * fixed order: the first block row holds the measures of the atlas, each later one a block, and
 * the looks come last because they need both. Afterwards the lists are only read, and the looks
 * are shared by pointer, so that whoever holds them may outlive the manager.
 */
#include "games/voxel/blocks/voxel_world_data_manager.h"

#include <algorithm>
#include <cctype>
#include <cstddef>
#include <string_view>
#include <utility>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/data/xml.h"
#include "tables/game_data_util.h"

namespace client {
namespace {

IVec2 ReadTile(const engine::Xml& kRow, std::string_view strX, std::string_view strY) {
  return {kRow.number(strX), kRow.number(strY)};
}

}  // namespace

VoxelWorldDataManager::VoxelWorldDataManager(const Tables& kTables) {
  bool first = true;
  GameDataUtil::EachBundleRow(kTables.strBlocks, [this, &first](const engine::Xml& kRow) {
    // The exchange gives true once, so the very first row falls through to the measures and the
    // others become blocks.
    if (!std::exchange(first, false)) return AddBlock(kRow);
    m_fTextureOffset = kRow.decimal("textureOffset");
    m_fTileSizeX = kRow.decimal("tileSizeX");
    m_fTileSizeY = kRow.decimal("tileSizeY");
  });
  for (const char* pools : kTables.listPools) {
    GameDataUtil::EachBundleRow(pools,
                                [this](const engine::Xml& kRow) { m_listCacheData.push_back(CacheData::Read(kRow)); });
  }
  m_kLooks = MakeLooks();
}

void VoxelWorldDataManager::AddBlock(const engine::Xml& kRow) {
  const auto text = [&kRow](std::string_view strName) { return std::string(kRow.text(strName)); };
  BlockInfo block{.blockType = ToBlockType(kRow.number("blockType")),
                  .m_fHP = kRow.decimal("hp"),
                  .m_eRewardType = ToBlockType(kRow.number("rewardType")),
                  .m_iRewardCount = kRow.number("rewardCount"),
                  .up = ReadTile(kRow, "coordUpX", "coordUpY"),
                  .down = ReadTile(kRow, "coordDownX", "coordDownY"),
                  .side = ReadTile(kRow, "coordSideX", "coordSideY"),
                  .isSolid = kRow.number("solid") > 0,
                  .generatesCollider = kRow.number("collider") > 0,
                  .m_strFXHit = text("fxHit"),
                  .m_strFXDestroy = text("fxDestroy"),
                  .m_strSFXHit = text("sfxHit"),
                  .m_strSFXDestroy = text("sfxDestroy"),
                  .m_strSFXFootStepFormat = text("sfxFootStepFormat"),
                  .m_strFXIn = text("fxIn"),
                  .m_strSFXIn = text("sfxIn")};
  if (block.blockType == BlockVoxel_BlockType::Nothing) {
    return engine::logWarning("The block table names an unknown block " + text("blockType"));
  }
  // A second row for a type overwrites the first in its old place, so a type has one entry at most
  // and lookups needn't care which row came last.
  const auto old = std::ranges::find(m_listBlockInfo, block.blockType, &BlockInfo::blockType);
  if (old != m_listBlockInfo.end()) {
    *old = std::move(block);
  } else {
    m_listBlockInfo.push_back(std::move(block));
  }
}

// The pointer leads into the list itself: it holds as long as the manager does, since rows are
// added in the constructor alone.
const BlockInfo* VoxelWorldDataManager::GetBlockData(BlockVoxel_BlockType eType) const {
  return engine::findBy(m_listBlockInfo, eType, &BlockInfo::blockType);
}

std::shared_ptr<const BlockLooks> VoxelWorldDataManager::MakeLooks() const {
  const auto tile = [this](IVec2 vTile) {
    // With tiles of 0.1 by 0.1 and an offset of 0.001, tile 2, 3 reaches from 0.201, 0.301 to
    // 0.299, 0.399.
    const engine::Vec2 size(m_fTileSizeX, m_fTileSizeY), corner = size * engine::Vec2(vTile);
    return BlockLook::Tile{corner + m_fTextureOffset, corner + size - m_fTextureOffset};
  };
  auto looks = std::make_shared<BlockLooks>();
  // Types without a row keep this first tile and aren't solid, so an index by such a type still
  // finds a usable look.
  for (BlockLook& look : *looks) look.kUp = look.kDown = look.kSide = tile({0, 0});
  // The values below go by position, in the order of BlockLook's fields; a field put between those
  // would shift the rest.
  for (const BlockInfo& block : m_listBlockInfo) {
    (*looks)[static_cast<std::size_t>(block.blockType)] = {IsSolid(&block), IsTransparentBlock(&block), tile(block.up),
                                                           tile(block.down), tile(block.side)};
  }
  return looks;
}

std::string GetBlockIconName(BlockVoxel_BlockType eType) {
  std::string name = kBlockTypeNames[static_cast<std::size_t>(eType)];
  // The character is taken as unsigned because tolower isn't defined for negative values. A name
  // "Stone" ends up as "block_ui_stone".
  std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
  return "block_ui_" + name;
}

}  // namespace client
