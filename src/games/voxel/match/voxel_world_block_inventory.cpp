/*
 * Shows how many blocks of each kind the player owns and lets him choose one to build with.
 * InitInventoryListItem makes the entries from the block tables; after that SetBlockInventory
 * fills in all counts from the player, and SetUIBlockCount changes a single one. A tap goes to the
 * game through SelectCreateBlock, and the mark on the chosen entry is set by SetUISelect.
 */
#include "games/voxel/match/voxel_world_block_inventory.h"

#include <algorithm>
#include <string>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"

namespace client {

// --- one kind ---

void VoxelWorld_BlockInventoryListItem::describe(engine::Description& d) {
  using C = VoxelWorld_BlockInventoryListItem;
  d.child("Sprite_Icon", &C::m_spriteIcon).child("Label_Count", &C::m_labelCount).child("Toggle", &C::m_toggle);
  d.operation("OnButtonItem", &C::OnButtonItem);
}

void VoxelWorld_BlockInventoryListItem::SetBlockInventoryItem(BlockVoxel_BlockType eType, int iMaxCount) {
  m_eBlockType = eType;
  // The limit has to be stored before SetBlockCount, which writes it into the label.
  m_iMaxCount = iMaxCount;
  if (m_spriteIcon) m_spriteIcon->setSprite(GetBlockIconName(eType));
  SetUISelectItem(false);
  SetBlockCount(0);
}

void VoxelWorld_BlockInventoryListItem::SetBlockCount(int iCount) {
  // Kept even without a label, since SetMaxCount draws the text again from it.
  m_iCount = iCount;
  if (!m_labelCount) return;
  const std::string count = engine::grouped(std::int64_t{iCount});
  if (m_iMaxCount <= 0) return m_labelCount->setText(count);
  // A full stock gets a colour mark around the count alone: with a limit of 64, a count of 12
  // gives 12/64, while 64 gives [ff5555]64[-]/64. Without a limit the count stands by itself.
  const std::string shown = iCount >= m_iMaxCount ? "[ff5555]" + count + "[-]" : count;
  m_labelCount->setText(shown + "/" + engine::grouped(std::int64_t{m_iMaxCount}));
}

void VoxelWorld_BlockInventoryListItem::SetMaxCount(int iMaxCount) {
  m_iMaxCount = iMaxCount;
  SetBlockCount(m_iCount);
}

void VoxelWorld_BlockInventoryListItem::SetUISelectItem(bool bSelect) {
  // Silent, so that showing a choice isn't reported as if the player had made it.
  if (m_toggle) m_toggle->setValue(bSelect, engine::Notice::Silent);
}

void VoxelWorld_BlockInventoryListItem::OnButtonItem() { VoxelGame::current().SelectCreateBlock(m_eBlockType); }

// --- all ---

void VoxelWorld_BlockInventory::describe(engine::Description& d) {
  d.field("m_objItemResource", &VoxelWorld_BlockInventory::m_objItemResource);
  d.child("Grid_BlockItem", &VoxelWorld_BlockInventory::m_kGrid);
}

bool VoxelWorld_BlockInventory::HasItem(BlockVoxel_BlockType eType) const {
  return std::ranges::any_of(m_listItem, [eType](const auto& item) { return item && item->GetBlockType() == eType; });
}

void VoxelWorld_BlockInventory::InitInventoryListItem(int iMaxCount) {
  const VoxelWorldDataManager* tables = VoxelWorldDataManager::Instance();
  if (!tables || !m_objItemResource || !m_kGrid) return;
  for (const BlockInfo& block : tables->GetAllBlockInfoData()) {
    const BlockVoxel_BlockType reward = block.m_eRewardType;
    // Entries go by what a block yields, not by the block itself: two solid blocks with the same
    // reward share one entry. HasItem also keeps a second call from doubling the list.
    if (!block.isSolid || reward == BlockVoxel_BlockType::Nothing || HasItem(reward)) continue;
    engine::SceneObject* made = world().clone(*m_objItemResource, m_kGrid.get());
    auto* item = made->get<VoxelWorld_BlockInventoryListItem>();
    if (item == nullptr) return;
    // The names are indexed by the value of the kind, so their table must keep the order of the
    // enum.
    made->setName(kBlockTypeNames[static_cast<std::size_t>(reward)]);
    made->setLayerBelow(m_kGrid->layer());
    made->setActive(true);
    item->SetBlockInventoryItem(reward, iMaxCount);
    m_listItem.emplace_back(item);
  }
  // Once for all the new entries rather than after each.
  if (auto* grid = m_kGrid->get<engine::Grid>()) grid->layoutNow();
}

void VoxelWorld_BlockInventory::SetBlockInventory(const VoxelWorldGamePlayer& kPlayer) {
  for (const auto& item : m_listItem) {
    if (item) item->SetBlockCount(kPlayer.GetOwnBlockCount(item->GetBlockType()));
  }
}

void VoxelWorld_BlockInventory::SetUIBlockCount(BlockVoxel_BlockType eType, int iCount) {
  for (const auto& item : m_listItem) {
    if (item && item->GetBlockType() == eType) item->SetBlockCount(iCount);
  }
}

void VoxelWorld_BlockInventory::SetUIBlockMaxCount(int iMaxCount) {
  for (const auto& item : m_listItem) {
    if (item) item->SetMaxCount(iMaxCount);
  }
}

void VoxelWorld_BlockInventory::SetUISelect(BlockVoxel_BlockType eType) {
  for (const auto& item : m_listItem) {
    // Every other entry loses its mark here, and a kind without an entry clears them all.
    if (item) item->SetUISelectItem(item->GetBlockType() == eType);
  }
}

}  // namespace client
