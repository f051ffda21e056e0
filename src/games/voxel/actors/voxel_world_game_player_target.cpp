/*
 * Casts a ray along the player's sight and makes a target of what it meets: a block, an actor
 * within reach, or nothing. UpdateTarget leads the way: Pick finds the hit, TakeBlockTarget fills
 * m_kTarget by the rules for digging or building, and SetTargetType stores the kind and shows the
 * selection. The action code reads the kind and m_kTarget together, so whoever changes one must
 * keep the other in step.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "engine/physics/collider.h"
#include "engine/scene/scene_object.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "games/voxel/world/block_voxel_world.h"

// What the player looks at, and where it could build.
namespace client {
namespace {

using engine::Vec3;

constexpr Vec3 kBlockHalf{0.47f, 0.47f, 0.47f};  // bodies sink a little into what they touch

IVec3 Rounded(Vec3 v) { return {engine::roundToInt(v.x), engine::roundToInt(v.y), engine::roundToInt(v.z)}; }

// The axis along which a way leads most.
Vec3 MainAxis(Vec3 vWay) {
  // Height is left out: (0.3, -0.9, -0.5) gives (0, 0, -1). Looking straight down still gives a
  // full step along z, never a zero vector.
  return std::abs(vWay.x) > std::abs(vWay.z) ? Vec3(std::copysign(1.0f, vWay.x), 0, 0)
                                             : Vec3(0, 0, std::copysign(1.0f, vWay.z));
}

}  // namespace

engine::Ray VoxelWorldGamePlayer::GetSight() const {
  const VoxelWorldCamera* camera = VoxelWorldCamera::Instance();
  if (!camera) return {object().position(), Vec3(0)};
  return {GetShownPosition() + camera->GetTargetLocalPos(), camera->object().forward()};
}

std::optional<engine::RayHit> VoxelWorldGamePlayer::Pick(float fLength, std::uint32_t iLayers) const {
  std::array<engine::RayHit, 4> hits;
  const std::size_t count = engine::Physics::of(world()).raycastAll(GetSight(), fLength, hits, iLayers);
  for (std::size_t i = 0; i < count; ++i) {
    // The player's own colliders lie in the way of its sight and are skipped. Only four hits are
    // kept, and their order decides which one counts.
    if (!hits[i].collider->object().isBelow(object())) return hits[i];
  }
  return std::nullopt;
}

void VoxelWorldGamePlayer::UpdateTarget() {
  constexpr std::uint32_t kSeen = engine::layerMask(VoxelWorldGameConst::ms_iGroundLayer) |
                                  engine::layerMask(VoxelWorldGameConst::ms_iActorLayer) |
                                  engine::layerMask(VoxelWorldGameConst::ms_iPlayerBodyLayer);
  // The ray is as long as the longer of the two ranges, which is why an actor that it meets still
  // has to pass IsInAttackRange.
  const std::optional<engine::RayHit> hit = Pick(std::max(GetTotalRange(), GetTotalAttackRange()), kSeen);
  if (!hit) return SetTargetType(eTargetType::None);
  const engine::SceneObject& seen = hit->collider->object();
  if (seen.layer() == VoxelWorldGameConst::ms_iGroundLayer) {
    return SetTargetType(TakeBlockTarget(*hit) ? eTargetType::Block : eTargetType::None);
  }
  // A hit on the body layer gives no actor and so no target, but it still hides the ground behind
  // it.
  const auto* actor =
      seen.layer() == VoxelWorldGameConst::ms_iActorLayer ? seen.getAbove<VoxelWorldActorBase>() : nullptr;
  SetTargetType(actor && IsInAttackRange(*actor) ? eTargetType::Player : eTargetType::None);
}

bool VoxelWorldGamePlayer::TakeBlockTarget(const engine::RayHit& kHit) {
  const bool builds = m_eSelectBlockType != BlockVoxel_BlockType::Nothing;
  m_kTarget = builds ? GetCreateTarget(kHit) : GetDigTarget(kHit);
  return m_kTarget.m_eBlockType != BlockVoxel_BlockType::Nothing;
}

void VoxelWorldGamePlayer::SetTargetType(eTargetType eType) {
  const bool changed = std::exchange(m_eTargetType, eType) != eType;
  if (eType != eTargetType::Block) m_kTarget = {};
  VoxelGame::current().ShowBlockSelection(eType == eTargetType::Block ? &m_kTarget.m_vecCoord : nullptr);
  // Called last, when the target and the selection are already up to date, and only when the kind
  // changes, not when the sight moves from one block to the next.
  if (changed) OnChangeTargetType();
}

VoxelWorldGamePlayer::ChunkTarget VoxelWorldGamePlayer::GetDigTarget(const engine::RayHit& kHit) const {
  const BlockVoxelWorld* land = VoxelGame::current().GetWorld();
  const IVec3 cell = GetWorldCoordinate(kHit.point, kHit.normal);
  if (!land) return {};
  const BlockVoxel_BlockType type = land->GetWorldData().GetBlock(cell);
  if (!IsSolid(VoxelWorldDataManager::GetBlock(type))) return {};
  // The floor at height 0 is still a target and gets selected, but the false flag keeps
  // UpdateAction_Dig from making progress on it.
  return {type, cell, Rounded(kHit.normal), cell.y > 0};  // nobody digs a hole into the world's floor
}

// Beside the block that is looked at. Where that place is taken by somebody, or filled, around it: first up the wall,
// or ahead on the ground.
VoxelWorldGamePlayer::ChunkTarget VoxelWorldGamePlayer::GetCreateTarget(const engine::RayHit& kHit) const {
  // In order of preference, in a frame turned to the face: z leads out of it, y up the wall or
  // ahead on the ground. On the ground, looking along +x, {0, 0, 1} becomes the cell on top and
  // {0, 1, 0} the next one in +x.
  constexpr std::array<Vec3, 12> kOffsets{Vec3{0, 0, 1}, {0, 1, 0}, {-1, 0, 0}, {1, 0, 0}, {0, 2, 0},  {0, 1, 1},
                                          {-1, 1, 0},    {1, 1, 0}, {-1, 0, 1}, {1, 0, 1}, {-1, 1, 1}, {1, 1, 1}};
  const BlockVoxelWorld* land = VoxelGame::current().GetWorld();
  if (!land) return {};
  const IVec3 block = GetWorldCoordinate(kHit.point, kHit.normal);
  const bool level = std::abs(kHit.normal.y) > 0.5f;
  // On level ground the normal itself points up or down, so up can't serve as the second axis, and
  // the direction of sight takes its place.
  const engine::Quat turn = engine::lookRotation(kHit.normal, level ? MainAxis(GetSight().direction) : engine::kUp);
  ChunkTarget first;
  for (const Vec3& offset : kOffsets) {
    const bool isFirst = &offset == &kOffsets.front();
    const IVec3 cell = block + Rounded(turn * offset);
    // The first cell lies right at the hit, which the ray has already limited. The others may lead
    // further away and are measured.
    if (!isFirst && glm::distance(object().position(), Vec3(cell)) > GetTotalRange()) continue;
    const BlockVoxel_BlockType type = land->GetWorldData().GetBlock(cell);
    // Cells of chunks that aren't there and solid blocks can't be built in. Whatever else fills a
    // cell is replaced.
    if (type == BlockVoxel_BlockType::Nothing || IsSolid(VoxelWorldDataManager::GetBlock(type))) continue;
    const ChunkTarget target{type, cell, IVec3{0, 1, 0}, false};
    if (!IsOccupied(cell)) return target;
    // Kept in case every other cell fails too. The player then still sees a selection, and
    // pressing the button tells that there is no room.
    if (isFirst) first = target;
  }
  return first;
}

bool VoxelWorldGamePlayer::IsOccupied(IVec3 vCell) const {
  // The box is 0.94 wide, so a body that reaches less than 0.03 over the cell's edge doesn't block
  // it.
  return engine::Physics::of(world()).anyInBox(Vec3(vCell), kBlockHalf, engine::kNoRotation,
                                               engine::layerMask(VoxelWorldGameConst::ms_iPlayerBodyLayer) |
                                                   engine::layerMask(VoxelWorldGameConst::ms_iActorLayer));
}

}  // namespace client
