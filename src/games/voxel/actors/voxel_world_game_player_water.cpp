#include "engine/scene/scene_object.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/actors/voxel_world_game_player.h"

// How the player swims, and gets out of the water.
namespace client {
namespace {

constexpr engine::Vec3 kKnee{0, 0.3f, 0};  // above the feet

}  // namespace

void VoxelWorldGamePlayer::SwimUp() {
  const engine::Vec3 velocity = m_kRigidbody->velocity(), position = object().position();
  constexpr float kHighest = 0.1f;  // just below the surface
  const float threshold = VoxelGame::current().GetWaterPositionY(position) - kHighest;
  float speed = m_kDefault.fJump + m_kParam.fJump;
  if (position.y > threshold) {
    if (IsBeforeBank()) return LeapAshore();
    if (m_eTargetType == eTargetType::None) {
      object().setPosition({position.x, threshold, position.z});
      speed = 0;
    }
  }
  m_kRigidbody->setVelocity(engine::Vec3{velocity.x, speed, velocity.z} * 0.5f);
  if (m_eState != State::Drop) DoJump();
}

// Whoever wades out of the water counts as swimming until the water no longer reaches the knees; from then on one jumps
// as anywhere on the ground.
bool VoxelWorldGamePlayer::IsAshore() const { return CheckOnGround() && !IsWading(); }

bool VoxelWorldGamePlayer::IsWading() const {
  return VoxelGame::current().GetBlockType(object().position() + kKnee) == BlockVoxel_BlockType::Water;
}

// The ground that stands in the way is a block higher than the water.
bool VoxelWorldGamePlayer::IsBeforeBank() const {
  constexpr float kNear = 0.4f;
  return m_vecVelocity != engine::Vec3(0) &&
         engine::Physics::of(world())
             .raycast({object().position() + kKnee, m_vecVelocity}, kNear,
                      engine::layerMask(VoxelWorldGameConst::ms_iGroundLayer), engine::Triggers::Ignore)
             .has_value();
}

// As high as from firm ground: the water would hold it back.
void VoxelWorldGamePlayer::LeapAshore() {
  constexpr float kAboveWater = 0.2f;
  object().setPosition(object().position() + engine::kUp * kAboveWater);
  CrossSurface(false);
  LeapUp();
}

}  // namespace client
