#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "games/voxel/blocks/block_type.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class Toggle;
}  // namespace engine

namespace client {

class VoxelWorldGamePlayer;

// One kind of block in the player's stock.
class VoxelWorld_BlockInventoryListItem : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetBlockInventoryItem(BlockVoxel_BlockType eType, int iMaxCount);
  BlockVoxel_BlockType GetBlockType() const { return m_eBlockType; }
  void SetBlockCount(int iCount);
  void SetMaxCount(int iMaxCount);  // 0: any
  void SetUISelectItem(bool bSelect);

  void OnButtonItem();

 private:
  engine::Ref<engine::SpriteWidget> m_spriteIcon;
  engine::Ref<engine::Label> m_labelCount;
  engine::Ref<engine::Toggle> m_toggle;
  BlockVoxel_BlockType m_eBlockType = BlockVoxel_BlockType::Nothing;
  int m_iCount = 0;
  int m_iMaxCount = 0;
};

// The blocks that the player has dug out. A chosen one is built with.
class VoxelWorld_BlockInventory : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void InitInventoryListItem(int iMaxCount);  // one entry for each kind of block that digging can yield
  void SetBlockInventory(const VoxelWorldGamePlayer& kPlayer);
  void SetUIBlockCount(BlockVoxel_BlockType eType, int iCount);
  void SetUIBlockMaxCount(int iMaxCount);
  void SetUISelect(BlockVoxel_BlockType eType);
  bool IsEmpty() const { return m_listItem.empty(); }

 private:
  bool HasItem(BlockVoxel_BlockType eType) const;

  engine::Ref<engine::SceneObject> m_objItemResource;
  engine::Ref<engine::SceneObject> m_kGrid;
  std::vector<engine::Ref<VoxelWorld_BlockInventoryListItem>> m_listItem;
};

}  // namespace client
