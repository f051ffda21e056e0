/*
 * Tells whether blocks have closed in on the player's body, and moves it to the nearest place with
 * room for it. Both methods ask the block data through IsWall instead of the colliders. GiveWay
 * searches the cells around the body, and falls back to the surface when that search leaves the
 * position as it was.
 */
#include <limits>

#include "engine/scene/scene_object.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "games/voxel/world/block_voxel_world.h"

// How the player makes way for blocks that appear where it stands.
namespace client {
namespace {

using engine::Vec3;

constexpr float kHeight = 1.1f, kRadius = 0.24f;  // of the body, with a little air around it

bool IsWall(Vec3 vPoint) {
  const IVec3 cell{engine::roundToInt(vPoint.x), engine::roundToInt(vPoint.y), engine::roundToInt(vPoint.z)};
  const BlockVoxelWorld* land = VoxelGame::current().GetWorld();
  // Without a world nothing is a wall. Solid blocks that are transparent don't count either.
  const BlockInfo* block = land ? VoxelWorldDataManager::GetBlock(land->GetWorldData().GetBlock(cell)) : nullptr;
  return IsSolid(block) && !IsTransparentBlock(block);
}

}  // namespace

// Physics sees to small overlaps, as of who lands or runs against a wall.
bool VoxelWorldGamePlayer::IsWalledIn() const {
  // Eight points, 0.15 to each side at knee and brow height, so a wall that reaches less deep into
  // the body is ignored.
  constexpr float kDeep = 0.15f, kKnee = 0.3f, kBrow = 0.9f, kSole = 0.05f;
  const Vec3 position = object().position();
  for (const float height : {kKnee, kBrow}) {
    for (const float x : {-kDeep, kDeep}) {
      for (const float z : {-kDeep, kDeep}) {
        if (IsWall(position + Vec3(x, height, z))) return true;
      }
    }
  }
  // Sole and head count only together, when the body is squeezed between floor and ceiling.
  return IsWall(position + engine::kUp * kSole) && IsWall(position + engine::kUp * kHeight);
}

void VoxelWorldGamePlayer::GiveWay() {
  constexpr int kReach = 4;
  const Vec3 position = object().position();
  // Feet at 3.5, on top of block 3, give cell 4, the one that the legs are in.
  const Vec3 middle = glm::round(position + engine::kUp * 0.5f);
  Vec3 nearest = position;
  float distance = std::numeric_limits<float>::max();
  for (int x = -kReach; x <= kReach; ++x) {
    for (int y = -kReach; y <= kReach; ++y) {
      for (int z = -kReach; z <= kReach; ++z) {
        const Vec3 cell = middle + Vec3(x, y, z);
        if (IsWall(cell) || IsWall(cell + engine::kUp)) continue;
        // The closest point at which the body fits into this cell and the one above. For a cell at
        // height 4 the feet may be from 3.5 to 4.4, where the head touches 5.5, and sideways up to
        // 0.26 from the middle.
        const Vec3 place = glm::clamp(position, cell - Vec3(0.5f - kRadius, 0.5f, 0.5f - kRadius),
                                      cell + Vec3(0.5f - kRadius, 1.5f - kHeight, 0.5f - kRadius));
        const float way = glm::distance(place, position);
        // Of equally near places the first one found stays. Places in magma are passed over.
        if (way >= distance || VoxelGame::current().GetBlockType(place) == BlockVoxel_BlockType::Magma) continue;
        nearest = place;
        distance = way;
      }
    }
  }
  if (nearest == position) VoxelGame::current().GetSurfacePosition(nearest, VoxelWorldGameConst::ms_fSpawnHeight);
  object().setPosition(nearest);
  m_vecStepStart = nearest;
  if (m_eState == State::Idle) SendMoveStop();  // who stands is heard of no more
}

}  // namespace client
