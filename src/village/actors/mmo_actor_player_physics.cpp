// How speed, gravity and the ground move an avatar: jumps, pushes, falls and landings.
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/scene_object.h"
#include "village/actors/fx_manager.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_actor_player.h"
#include "village/actors/mmo_local_prop.h"

namespace client {
namespace {

constexpr float kFastestJump = 20;  // whatever other clients say
constexpr float kFastestFall = 70;  // from wherever they put it
constexpr float kWorldFloor = -100;
constexpr float kBackInWorld = -50;

// A frame's movement is cut into steps of at most so many seconds, in which one falls at most so deep:
// else the ground would be missed, and the end of a path on a narrow pier.
constexpr float kLongestStep = 0.05f;
constexpr float kDeepestStep = 0.5f;

constexpr float kRail = 0.2f;  // who is that far below a deck isn't on it

}  // namespace

// --- jumps and pushes ---

void MMOActorPlayer::BeginJump() {
  EnableAgent(false);
  StopFindPath();
  DoMoveStop();
  m_bJump = true;
  m_bChangeGround = false;  // a landing just now isn't this jump's
}

void MMOActorPlayer::DoJump(const engine::Vec3& vDir, float fPitch) {
  if (m_bJump) return;
  BeginJump();
  m_fForce = 0;
  ClearTargetLocalProp();
  const engine::Vec3 speed = glm::clamp(vDir, -kFastestJump, kFastestJump);
  if (const engine::Vec3 ahead = engine::normalizedOrZero(speed); ahead != engine::Vec3(0)) {
    SetPlayerRotate(engine::flat(ahead), false);
    m_vJumpVelocity = TurnUp(ahead, fPitch) * std::min(glm::length(speed), kFastestJump);
  } else {
    m_vJumpVelocity = engine::kUp * m_fJumpPower;
  }
  ChangeAniState(MMO_ACTOR_ANISTATE_JUMP, true);
  if (!m_kRidingLocalProp) TellPet(eMMOActorPetEvent::Follow);
}

void MMOActorPlayer::SetJumpClear() {
  m_vJumpVelocity = engine::Vec3(0);
  m_bJump = false;
  m_bJumpLocalProp = false;
  m_bOnGround = true;
  EnableAgent(true);
  ChangeIdle(true);
}

void MMOActorPlayer::DoForce(const engine::Vec3& vDir, float fPitch, float fPower, float fDrag, bool bUseGravity) {
  m_vForceDir = TurnUp(vDir, fPitch);
  m_fForce = fPower;
  m_fForceDrag = fDrag;
  m_bForceUseGravity = bUseGravity;
}

engine::Vec3 MMOActorPlayer::TurnUp(const engine::Vec3& vDir, float fDegrees) {
  return engine::angleAxis(-fDegrees, glm::cross(engine::kUp, vDir)) * vDir;
}

// --- each frame ---

void MMOActorPlayer::MoveProcess(float fDelta) {
  if (IsAgentWalking()) return NavAgentUpdate();
  const int steps = std::max({1, static_cast<int>(std::ceil(fDelta / kLongestStep)),
                              static_cast<int>(std::ceil(-m_vVelocity.y * fDelta / kDeepestStep))});
  for (int i = 0; i < steps; ++i) {
    if (IsPathAlive()) PathFindProcess();
    TransformUpdate(fDelta / static_cast<float>(steps));
    GroundCheckProcess();
    LocalPropProcess();
    RenderUnit();
  }
}

void MMOActorPlayer::TransformUpdate(float fDelta) {
  if (!m_kParavola || !m_kParavola->ProcessParabola()) {
    if (m_bTargetPosProcess) TransformUpdate_TargetPosition(fDelta);
    if (m_bOnGround) StandProcess();
    Move(GetStep(fDelta), TakeGlide(fDelta));
  }
  if (m_bRotationProcess) TransformUpdate_TargetRotation(fDelta);
  m_bOldMoving = m_bNewMoving;
}

void MMOActorPlayer::StandProcess() {
  m_vVelocity.y = 0;
  if (m_bChangeGround) {
    Land();
  } else if (!m_bJump && (IsPathAlive() || m_fForce > 0 || m_vGlide != engine::Vec3(0))) {
    // A low jump takes more than a frame to leave the ground.
    StepOnGround();
  }
}

// Only as high as a step. An avatar that was just put elsewhere still has the ground of its old place.
void MMOActorPlayer::StepOnGround() {
  constexpr float kRounding = 0.01f;
  const float up = m_fGroundHeight - m_vRenderPos.y;
  if (up > -kGroundBelow - kRounding && up < kGroundAbove + kRounding) SetHeight(m_fGroundHeight);
}

void MMOActorPlayer::Land() {
  StepOnGround();
  // A seat that swings down to the ground is no landing.
  if (m_kRidingLocalProp && !m_bJump) return;
  if (m_bJump) SyncTargetPos(object().position() + m_vGlide, GetRotation());
  m_vJumpVelocity = engine::Vec3(0);
  m_bJumpLocalProp = false;
  EnableAgent(true);
  if (std::exchange(m_bJump, false) && IsPathAlive()) {
    const engine::Vec3 goal = m_kNowNavPath.corners.back();
    StopFindPath();
    SetAgentTargetPos(goal, m_iRunTargetFlag == kRun);
  }
  if (!IsPathAlive()) ChangeIdle(true);
  if (m_kRidingLocalProp) m_kRidingLocalProp->OnActorEndAction(*this);
  if (FXManager* effects = FXManager::Instance()) effects->PlayLandingFX(object().position(), *this);
}

// How far it comes in that time, by walking, jumping, falling and being pushed together.
engine::Vec3 MMOActorPlayer::GetStep(float fDelta) {
  const bool falls = CommonActorUnitValue::UseGravity && !m_bOnGround && (m_fForce <= 0 || m_bForceUseGravity);
  const engine::Vec3 accel = falls ? CommonActorUnitValue::g_vGravity : engine::Vec3(0);
  engine::Vec3 step = 0.5f * accel * fDelta * fDelta + (m_vVelocity + m_vMoveVelocity + m_vJumpVelocity) * fDelta;
  m_vVelocity += accel * fDelta;
  m_vVelocity.y = std::max(m_vVelocity.y, -kFastestFall);
  if (m_fForce > 0) {
    const float time = m_fForceDrag > 0 ? std::min(fDelta, m_fForce / m_fForceDrag) : fDelta;
    step += m_vForceDir * (m_fForce * time - 0.5f * m_fForceDrag * time * time);
    m_fForce = std::max(m_fForce - m_fForceDrag * fDelta, 0.0f);
  }
  return step;
}

void MMOActorPlayer::Move(engine::Vec3 vStep, const engine::Vec3& vGlide) {
  m_bNewMoving = vStep != engine::Vec3(0) || vGlide != engine::Vec3(0);
  if (m_bNewMoving) {
    if (m_bJump) vStep = LimitJump(vStep);
    AddPosImm(vStep + vGlide);
  }
  if (m_vRenderPos.y < kWorldFloor) {
    if (PSControl* steps = GetFootStep(m_iLastFootStepIndex); !std::exchange(m_bOut, true) && steps != nullptr) {
      steps->PSInActive(false);
    }
    SetHeight(kWorldFloor);
    m_vVelocity = engine::Vec3(0);
  } else if (m_bOut && m_vRenderPos.y > kBackInWorld) {
    m_bOut = false;
    if (m_transGroupUnitUI) m_transGroupUnitUI->setActive(true);
  }
}

engine::Vec3 MMOActorPlayer::LimitJump(engine::Vec3 vStep) {
  const engine::Vec3 ahead = m_vRenderPos + 0.3f * engine::kUp + 0.1f * engine::normalizedOrZero(vStep);
  if (GetPropCollisionCheck(ahead)) vStep = {0, vStep.y, 0};
  if (vStep.y > 0 && m_vRenderPos.y + vStep.y >= MMOActorManager::ms_fLimitHeight) {
    vStep.y = 0;
    if (m_bOnGround) Land();  // a jump that can't rise would never end otherwise
  }
  return vStep;
}

// --- ground ---

std::uint32_t MMOActorPlayer::GetGroundArea() const {
  const std::uint32_t area = MMOActorBase::GetGroundArea();
  return m_bJumpLocalProp ? area & ~CommonActorUnitValue::g_iLocalPropLayer : area;
}

// A boat comes along where he swims.
void MMOActorPlayer::LiftOnDeck() {
  constexpr float kFromRail = 0.6f;
  const engine::Vec3 inwards = GetLevelDirection(m_kRidingNetProp->object().position());
  SetPosImm(engine::Vec3(m_vRenderPos.x, m_fGroundHeight, m_vRenderPos.z) + inwards * kFromRail);
}

void MMOActorPlayer::OnCheckGround(engine::SceneObject* transHit) {
  const int layer = transHit != nullptr ? transHit->layer() : -1;
  if (transHit == nullptr) {
    OnUnrideNetProp();
  } else if (layer == CommonActorUnitValue::g_iNetPropLayerNumber) {
    OnRideNetProp(transHit->getAbove<MMOActorNetProp>());
    if (!m_bJump && m_kRidingNetProp && m_vRenderPos.y < m_fGroundHeight - kRail) LiftOnDeck();
  }
  const bool water = layer == CommonActorUnitValue::g_iWaterLayerNumber;
  if (std::exchange(m_bOnWater, water) == water) return;
  m_iRunTargetFlag = water ? kSwim : kWalk;
  m_iRunFlag = kNoGait;
  if (m_vMoveVelocity != engine::Vec3(0)) {  // goes on at the new pace
    DoMoveDir(engine::normalizedOrZero(m_vMoveVelocity), false, false, false);
  } else if (IsIdleAniState(GetCurAniState())) {
    ChangeIdle(true);
  }
}

}  // namespace client
