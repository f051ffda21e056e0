#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "foundation/effects/cache_manager.h"
#include "games/voxel/blocks/block_type.h"

namespace engine {
class Xml;
}

namespace client {

struct BlockInfo {
  BlockVoxel_BlockType blockType = BlockVoxel_BlockType::Nothing;
  float m_fHP = 0;  // seconds of digging, at a strength of 1
  // What its digger gets.
  BlockVoxel_BlockType m_eRewardType = BlockVoxel_BlockType::Nothing;
  int m_iRewardCount = 0;
  IVec2 up{0}, down{0}, side{0};  // pictures of its faces: column and row of the atlas
  bool isSolid = false;
  bool generatesCollider = false;
  std::string m_strFXHit, m_strFXDestroy, m_strSFXHit, m_strSFXDestroy;
  std::string m_strSFXFootStepFormat;  // {0} is the foot's number, or "Jump"
  std::string m_strFXIn, m_strSFXIn;   // for who is inside
};

// What the pictures of blocks are made from, for workers.
struct BlockLook {
  bool bSolid = false;
  bool bSeeThrough = false;  // rays hit it, but bodies pass through
  struct Tile {
    engine::Vec2 vLow{0}, vHigh{0};
  };
  Tile kUp, kDown, kSide;
};
using BlockLooks = std::array<BlockLook, kBlockTypeCount>;

// The blocks of a game's world, and what it keeps ready.
class VoxelWorldDataManager {
 public:
  struct Tables {
    const char* strBlocks;
    std::vector<const char*> listPools;
  };

  static void Init(const Tables& kTables) { ms_kInst = std::make_unique<VoxelWorldDataManager>(kTables); }
  static void Clear() { ms_kInst.reset(); }
  static VoxelWorldDataManager* Instance() { return ms_kInst.get(); }
  // Of the present game; none without a row, or without a game.
  static const BlockInfo* GetBlock(BlockVoxel_BlockType eType) {
    return ms_kInst ? ms_kInst->GetBlockData(eType) : nullptr;
  }

  explicit VoxelWorldDataManager(const Tables& kTables);

  const BlockInfo* GetBlockData(BlockVoxel_BlockType eType) const;
  const std::vector<BlockInfo>& GetAllBlockInfoData() const { return m_listBlockInfo; }  // in the table's order
  const std::vector<CacheData>& GetCacheList() const { return m_listCacheData; }
  const std::shared_ptr<const BlockLooks>& GetLooks() const { return m_kLooks; }

 private:
  void AddBlock(const engine::Xml& kRow);
  std::shared_ptr<const BlockLooks> MakeLooks() const;

  static inline std::unique_ptr<VoxelWorldDataManager> ms_kInst;

  float m_fTextureOffset = 0;  // keeps neighbours out of a tile's edges
  float m_fTileSizeX = 0, m_fTileSizeY = 0;
  std::vector<BlockInfo> m_listBlockInfo;
  std::vector<CacheData> m_listCacheData;
  std::shared_ptr<const BlockLooks> m_kLooks;
};

// What a block is to who walks, digs or looks. Without a row it is nothing of that.
inline bool IsSolid(const BlockInfo* kBlock) { return kBlock && kBlock->isSolid; }
inline bool IsTransparentBlock(const BlockInfo* kBlock) { return IsSolid(kBlock) && !kBlock->generatesCollider; }

std::string GetBlockIconName(BlockVoxel_BlockType eType);

}  // namespace client
