/*
 * Moves a figure by received messages, with its own physics switched off. Positions go into
 * m_kWay, TransformUpdate draws the shown place and yaw after it, and onFixedStep works out jumps
 * and falls from the change in height. DoAction turns received action numbers into calls of the
 * figure's own methods. A figure that is placed at once needs Stay afterwards, or it would glide
 * off toward its old goal.
 */
#include "games/voxel/actors/voxel_world_game_remote_player.h"

#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "net/socket/room_values.h"

namespace client {
namespace {

using engine::Vec3;

// At 10, a frame of 0.02 seconds covers a fifth of what is left.
constexpr float kMoveSpeed = 10, kRotateSpeed = 10;  // shares of the rest a second
constexpr float kArrived = 0.1f;
constexpr float kShovelReach = 5;

}  // namespace

void VoxelWorldGameRemotePlayer::onCreate() {
  VoxelWorldActorBase::onCreate();
  UsePhysics(false);
}

void VoxelWorldGameRemotePlayer::SetPose(const message::Pose& kPose) {
  VoxelWorldActorBase::SetPose(kPose);
  // Must come before Stay, which takes this yaw as the goal. The other way round the figure would
  // turn back.
  SetRotateYaw(engine::toEuler(kPose.rotation).y);
  Stay();
}

void VoxelWorldGameRemotePlayer::SpawnActor() {
  VoxelWorldActorBase::SpawnActor();
  Stay();
}

void VoxelWorldGameRemotePlayer::Stay() {
  m_vecPosition = object().position();
  m_fTargetRotate = m_fRotateYaw;
  m_kWay.Stay(m_vecPosition);
}

// --- its way ---

void VoxelWorldGameRemotePlayer::StartRecvSyncTransform(const Vec3& vPos, const Vec3& vVel, const engine::Quat& qRot) {
  // Height doesn't count: a velocity straight up or down is treated as standing.
  vVel.x != 0 || vVel.z != 0 ? DoMove() : DoMoveStop();
  m_kWay.Begin(vPos);
  SetTargetRotate(qRot);
}

void VoxelWorldGameRemotePlayer::UpdateRecvSyncPosition(const Vec3& vPos, const engine::Quat& qRot) {
  // A position may come without a start before it, and then begins the way itself. The forward
  // vector only says that the figure moves, as its length and direction aren't used.
  if (!m_kWay.GoesOn()) StartRecvSyncTransform(vPos, engine::kForward, qRot);
  m_kWay.Add(vPos);
  SetTargetRotate(qRot);
}

void VoxelWorldGameRemotePlayer::EndRecvSyncTransform(const Vec3& vPos, const engine::Quat& qRot) {
  // Names the base version, so the change to Idle in the override below doesn't happen here.
  VoxelWorldActorBase::DoMoveStop();
  m_kWay.End(vPos);
  SetTargetRotate(qRot);
}

void VoxelWorldGameRemotePlayer::DoMoveStop() {
  VoxelWorldActorBase::DoMoveStop();
  if (IsActive()) ChangeState(State::Idle);  // the dead lie still, whatever their devices tell
}

void VoxelWorldGameRemotePlayer::TransformUpdate() {
  VoxelWorldActorBase::TransformUpdate();
  const float seconds = world().clock().deltaTime();
  const Vec3 place = m_kWay.GetPosition();
  if (m_vecPosition != place) {
    m_vecPosition = engine::slerp(m_vecPosition, place, seconds * kMoveSpeed);
    // Covering a share of the rest never quite arrives. The last 0.1 is skipped, after which both
    // places are equal and the object is left alone.
    if (glm::distance(m_vecPosition, place) < kArrived) m_vecPosition = place;
    object().setPosition(m_vecPosition);
  }
  if (m_fRotateYaw != m_fTargetRotate) {
    m_fRotateYaw = engine::lerpAngle(m_fRotateYaw, m_fTargetRotate, seconds * kRotateSpeed);
    object().setRotation(engine::angleAxis(m_fRotateYaw, engine::kUp));
  }
}

// No message tells when it jumps or falls: that follows from its height.
void VoxelWorldGameRemotePlayer::onFixedStep() {
  // Comes before the return, so the height is followed even while the figure isn't active.
  MeasureHeight();
  if (!IsActive()) return;
  // Rising starts a jump only once, and not out of a fall.
  if (m_fPositionYDelta > 0 && m_eState != State::Jump && m_eState != State::Drop) DoJump();
  if (m_fPositionYDelta < 0) ChangeState(State::Drop);
  UpdateState();
}

// --- what it does ---

void VoxelWorldGameRemotePlayer::DoAction(const message::RoomAction& kAction) {
  using enum eVoxelWorldActor_Action;
  SetTargetRotate(kAction.pose.rotation);
  // The first three parameters are a cell for PickBlock and ChangeBlock, and the fourth is the new
  // block's type. The other actions don't use them.
  const IVec3 cell{kAction.params[0], kAction.params[1], kAction.params[2]};
  switch (static_cast<eVoxelWorldActor_Action>(kAction.action)) {
    case Spawn:
      SetSpawnPosition(kAction.pose.position);
      return SpawnActor();
    case Damage:
      return DoDamage(0);
    case Die:
      return DoDie();
    case Pick:
      return DoPick();
    case PickBlock:
      m_vecShovelingTargetCoord = cell;
      return DoShoveling();
    case ChangeBlock:
      // A type number that isn't known arrives as Nothing.
      return VoxelGame::current().BlockChange(cell, ToBlockType(kAction.params[3]), this);
    case Attack:
      return DoAttack();
    case None:
      return;
  }
}

void VoxelWorldGameRemotePlayer::DoShoveling() {
  VoxelWorldActorBase::DoShoveling();
  m_bShoveling = true;
}

void VoxelWorldGameRemotePlayer::OnFinishShoveling() {
  VoxelWorldActorBase::OnFinishShoveling();
  m_bShoveling = false;
}

void VoxelWorldGameRemotePlayer::HitBlock() {
  // The stored cell belongs to the last PickBlock, so it only counts while that swing lasts.
  if (!m_bShoveling) return;
  const Vec3 eye = object().position() + engine::kUp * 0.5f;
  // The ray toward the block's middle is there to find the face that is hit. If it meets no
  // ground, the effect still plays, with a zero normal.
  const auto hit = engine::Physics::of(world()).raycast({eye, Vec3(m_vecShovelingTargetCoord) - eye}, kShovelReach,
                                                        engine::layerMask(VoxelWorldGameConst::ms_iGroundLayer));
  PlayHitEffect(m_vecShovelingTargetCoord, hit ? hit->normal : Vec3(0));
}

}  // namespace client
