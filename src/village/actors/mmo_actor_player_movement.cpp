// How an avatar is told to go somewhere, and walks there.
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/navigation/nav_agent.h"
#include "engine/scene/scene_object.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_actor_player.h"

namespace client {

// --- orders ---

bool MMOActorPlayer::SetAgentTargetPos(const engine::Vec3& vTarget, bool bRun) {
  constexpr float kThere = 0.05f;
  if (!IsPathAlive() && glm::distance(vTarget, m_vRenderPos) < kThere) return false;
  DoGetOffLocalProp();  // an order to walk may cross the one that let it sit down
  m_iRunTargetFlag = m_bOnWater ? kSwim : bRun ? kRun : kWalk;
  if (!(IsAgentWalking() ? m_kPathAgent->setDestination(vTarget) : TakePath(vTarget))) return false;
  if (!m_bJump && !IsGettingUp()) m_vGlide = engine::Vec3(0);  // the new way leads to the right place anyway
  TellPet(eMMOActorPetEvent::Follow);
  return true;
}

void MMOActorPlayer::DoMoveDir(const engine::Vec3& vDir, bool bRotUpdate, bool bRotImmediate, bool bKeepVertical) {
  if (m_vJumpVelocity != engine::Vec3(0)) return;
  m_vMoveVelocity = vDir * (m_fMoveSpeed * (m_iRunTargetFlag == kRun ? 2.0f : 1.0f));
  if (bRotUpdate) SetPlayerRotate({vDir.x, bKeepVertical ? vDir.y : 0, vDir.z}, bRotImmediate);
  ChangeRunProcess();
}

void MMOActorPlayer::DoMoveStop() {
  m_iRunFlag = kNoGait;
  m_vMoveVelocity = engine::Vec3(0);
  ChangeIdle(true);
}

void MMOActorPlayer::DoMoveStopAndStopPathFind() {
  if (m_kRidingLocalProp) return;  // who taps a friend from a seat goes on sitting
  if (m_kPathAgent) m_kPathAgent->stop();
  StopFindPath();
  DoMoveStop();
  if (m_bJump) return;  // the landing tells where it stands
  IsGettingUp() ? SyncTargetPos(GetFloorBeside(), GetRotation()) : SyncNowPos();
}

void MMOActorPlayer::SetPlayerRotate(const engine::Vec3& vDir, bool bImmediate) {
  if (vDir == engine::Vec3(0)) return;
  m_vModelRot = vDir;
  SetPlayerRotate(engine::lookRotation(vDir), bImmediate);
}

void MMOActorPlayer::SetPlayerRotate(const engine::Quat& qRot, bool bImmediate) {
  if (bImmediate) {
    SetRotImm(qRot);
  } else {
    SetTargetRot(qRot);
  }
}

void MMOActorPlayer::SetMoveSpeed(float fSpeed) {
  if (m_fMoveSpeed == fSpeed) return;
  m_fMoveSpeed = fSpeed;
  SetAnimatorParameter("MoveSpeed", fSpeed);
}

bool MMOActorPlayer::GetIsEnableMove() const {
  const eMMOActorAnimationState now = GetCurAniState();
  return now != MMO_ACTOR_ANISTATE_ACTION_SIT && now != MMO_ACTOR_ANISTATE_ACTION_STANDUP &&
         now != MMO_ACTOR_ANISTATE_ACTION_LIE;
}

void MMOActorPlayer::SetPosImm(const engine::Vec3& vPos) {
  MMOActorBase::SetPosImm(vPos);
  EndFall();
}

void MMOActorPlayer::SetPosImm3(const engine::Vec3& vPos) {
  MMOActorBase::SetPosImm3(vPos);
  EndFall();
}

// Over a slow line it has walked on since it asked to act. It glides back, after a jump in flight.
void MMOActorPlayer::SetActionPos(const engine::Vec3& vPos) {
  constexpr float kOnDeck = 2, kFarthestGlide = 3, kHighest = 1, kGlideTime = 0.6f;
  if (m_bJump || m_kRidingLocalProp || m_vGlide != engine::Vec3(0)) return;  // it sits, or is on its way
  const engine::Vec3 way = vPos - m_vRenderPos;
  // A boat under way has moved on, too: back at that place it would end up in the water.
  if (m_kRidingNetProp && m_kRidingNetProp->IsDriving() && glm::length(way) < kOnDeck) return;
  if (!(glm::length(way) < kFarthestGlide && std::abs(way.y) < kHighest)) return SetPosImm(vPos);
  GlideTo(vPos, kGlideTime);
}

void MMOActorPlayer::GlideTo(const engine::Vec3& vPos, float fTime) {
  m_vGlide = engine::flat(vPos - m_vRenderPos);
  m_fGlideTime = fTime;
  m_bGlidesOffSeat = false;
}

engine::Vec3 MMOActorPlayer::TakeGlide(float fDelta) {
  if (m_vGlide == engine::Vec3(0)) return m_vGlide;
  const engine::Vec3 part = fDelta < m_fGlideTime ? m_vGlide * (fDelta / m_fGlideTime) : m_vGlide;
  m_vGlide -= part;
  m_fGlideTime -= fDelta;
  return part;
}

// Who is put somewhere doesn't fall on from there with the old speed; a seat does it each frame.
void MMOActorPlayer::EndFall() {
  m_vGlide = engine::Vec3(0);
  if (!m_bJump) m_vVelocity = engine::Vec3(0);
}

// --- along a path ---

void MMOActorPlayer::PathFindProcess() {
  if (m_bJump || IsGettingUp()) return;  // a walk ordered in the air begins at the landing
  const std::vector<engine::Vec3>& corners = m_kNowNavPath.corners;
  const int count = static_cast<int>(corners.size());
  if (m_iCurPathIndex < 0 || m_iCurPathIndex >= count) return;
  if (m_iCurPathIndex > 0) {
    ChangeRunProcess();
    // One straight above or below is passed, too.
    const engine::Vec3 ahead = corners[static_cast<std::size_t>(m_iCurPathIndex)] - m_vRenderPos;
    if (glm::dot(ahead, m_vPathDir) > 0) return;
  }
  if (++m_iCurPathIndex == count) {
    StopFindPath();
    DoMoveStop();
    return OnNavAgentStop();
  }
  m_vPathDir = GetLevelDirection(corners[static_cast<std::size_t>(m_iCurPathIndex)]);
  DoMoveDir(m_vPathDir, true, false, false);
}

void MMOActorPlayer::ChangeRunProcess() {
  if (m_bJump || m_iRunFlag == m_iRunTargetFlag) return;
  m_iRunFlag = std::max<int>(m_iRunTargetFlag, kWalk);
  if (m_iRunFlag == kSwim) {
    ChangeAniState(MMO_ACTOR_ANISTATE_SWIM, true);
  } else if (m_iRunFlag == kRun) {
    ChangeAniState(m_bHungry ? MMO_ACTOR_ANISTATE_RUN_HUNGRY : MMO_ACTOR_ANISTATE_RUN, true);
  } else {
    ChangeAniState(m_bHungry ? MMO_ACTOR_ANISTATE_WALK_HUNGRY : MMO_ACTOR_ANISTATE_WALK, true);
  }
  if (m_kPathAgent) m_kPathAgent->speed = m_fMoveSpeed * (m_iRunFlag == kRun ? 2.0f : 1.0f);
}

// --- the engine's own path follower, where the template has one ---

void MMOActorPlayer::EnableAgent(bool bEnable) {
  if (m_kPathAgent) m_kPathAgent->setEnabled(bEnable);
}

bool MMOActorPlayer::IsAgentWalking() const { return m_kPathAgent && m_kPathAgent->enabled(); }

void MMOActorPlayer::NavAgentUpdate() {
  m_bNewMoving = m_kPathAgent->velocity() != engine::Vec3(0);
  if (m_bNewMoving || m_bOldMoving) {
    ChangeRunProcess();
    if (!std::exchange(m_bAgentLocomotion, true)) OnNavAgentStart();
  } else if (std::exchange(m_bAgentLocomotion, false)) {
    OnNavAgentStop();
  }
  m_vRenderPos = m_kPathAgent->nextPosition();
  m_bOldMoving = m_bNewMoving;
}

void MMOActorPlayer::OnNavAgentStop() {
  m_iRunFlag = kNoGait;
  switch (GetCurAniState()) {
    case MMO_ACTOR_ANISTATE_WALK:
    case MMO_ACTOR_ANISTATE_RUN:
    case MMO_ACTOR_ANISTATE_SWIM:
    case MMO_ACTOR_ANISTATE_WALK_HUNGRY:
    case MMO_ACTOR_ANISTATE_RUN_HUNGRY:
      return ChangeIdle(true);
    default:
      break;
  }
}

}  // namespace client
