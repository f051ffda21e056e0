#include "games/voxel/actors/voxel_world_game_remote_player.h"

#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "games/voxel/actors/cardinal_spline.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_game_const.h"

namespace client {
namespace {

using engine::Vec3;

constexpr float kMoveSpeed = 10, kRotateSpeed = 10;  // shares of the rest a second
constexpr float kArrived = 0.1f;
constexpr float kShovelReach = 5;
constexpr std::size_t kLongestWay = 100;  // points

}  // namespace

void VoxelWorldGameRemotePlayer::onCreate() {
  VoxelWorldActorBase::onCreate();
  UsePhysics(false);
}

void VoxelWorldGameRemotePlayer::SpawnActor() {
  VoxelWorldActorBase::SpawnActor();
  m_vecPosition = m_vecTargetPosition = object().position();
  m_fTargetRotate = m_vecRotation.y;
  m_listMovePoint.clear();
}

// --- its way ---

void VoxelWorldGameRemotePlayer::StartRecvSyncTransform(const Vec3& vPos, const Vec3& vVel, const engine::Quat& qRot) {
  vVel.x != 0 || vVel.z != 0 ? DoMove() : DoMoveStop();
  m_vecTargetPosition = vPos;
  SetTargetRotate(qRot);
  m_listMovePoint = {vPos};
  m_kRecvEventTimer.Reset();
  m_kRecvDeltaTimer.Reset();
  m_fTotalTime = 0;
}

void VoxelWorldGameRemotePlayer::UpdateRecvSyncPosition(const Vec3& vPos, const engine::Quat& qRot) {
  if (m_listMovePoint.empty()) StartRecvSyncTransform(vPos, engine::kForward, qRot);
  if (m_listMovePoint.size() == kLongestWay) {
    m_listMovePoint = {m_vecTargetPosition};
    m_fTotalTime = 0;
  }
  if (m_listMovePoint.size() == 1) m_kRecvEventTimer.Reset();
  m_listMovePoint.push_back(vPos);
  m_fTotalTime += m_kRecvDeltaTimer.GetElapsedTime();
  m_kRecvDeltaTimer.Reset();
  SetTargetRotate(qRot);
}

void VoxelWorldGameRemotePlayer::EndRecvSyncTransform(const Vec3& vPos, const engine::Quat& qRot) {
  VoxelWorldActorBase::DoMoveStop();
  m_vecTargetPosition = vPos;
  SetTargetRotate(qRot);
  m_listMovePoint.clear();
}

void VoxelWorldGameRemotePlayer::DoMoveStop() {
  VoxelWorldActorBase::DoMoveStop();
  ChangeState(State::Idle);
}

void VoxelWorldGameRemotePlayer::TransformUpdate() {
  VoxelWorldActorBase::TransformUpdate();
  const float seconds = world().clock().deltaTime();
  if (m_listMovePoint.size() > 1) {
    const float share = m_fTotalTime > 0 ? m_kRecvEventTimer.GetElapsedTime() / m_fTotalTime : 1;
    m_vecTargetPosition = GetSplinePosition(m_listMovePoint, share);
  }
  if (m_vecPosition != m_vecTargetPosition) {
    m_vecPosition = engine::slerp(m_vecPosition, m_vecTargetPosition, seconds * kMoveSpeed);
    if (glm::distance(m_vecPosition, m_vecTargetPosition) < kArrived) m_vecPosition = m_vecTargetPosition;
    object().setPosition(m_vecPosition);
  }
  if (m_vecRotation.y != m_fTargetRotate) {
    m_vecRotation.y = engine::lerpAngle(m_vecRotation.y, m_fTargetRotate, seconds * kRotateSpeed);
    object().setRotation(engine::angleAxis(m_vecRotation.y, engine::kUp));
  }
}

// Nobody tells when it jumps or falls: one sees it.
void VoxelWorldGameRemotePlayer::onFixedStep() {
  MeasureHeight();
  if (!IsActive()) return;
  if (m_fPositionYDelta > 0 && m_eState != State::Jump && m_eState != State::Drop) DoJump();
  if (m_fPositionYDelta < 0) ChangeState(State::Drop);
  UpdateState();
}

// --- what it does ---

void VoxelWorldGameRemotePlayer::DoAction(const message::RoomAction& kAction) {
  using enum eVoxelWorldActor_Action;
  SetTargetRotate(kAction.pose.rotation);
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
  if (!m_bShoveling) return;
  const Vec3 eye = object().position() + engine::kUp * 0.5f;
  const auto hit = engine::Physics::of(world()).raycast({eye, Vec3(m_vecShovelingTargetCoord) - eye}, kShovelReach,
                                                        engine::layerMask(VoxelWorldGameConst::ms_iGroundLayer));
  PlayHitEffect(m_vecShovelingTargetCoord, hit ? hit->normal : Vec3(0));
}

}  // namespace client
