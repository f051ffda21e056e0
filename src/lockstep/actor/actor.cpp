/*
 * Keeps an actor's logical pose in fixed-point numbers, copies it to the scene object, and runs
 * the stack of animation states. DoAnimationState builds a state and pushes it;
 * UpdateAnimationState processes the top one and takes it off when it is over, which uncovers the
 * one below. States leave the stack through Remove, which parks them until a later update frees
 * them. No state begins without an animation controller, and the idle state also needs
 * aniProperty.
 */
#include "lockstep/actor/actor.h"

#include <algorithm>
#include <utility>

#include "engine/core/find.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "lockstep/actor/actor_ani_states.h"
#include "lockstep/actor/animation_controller.h"
#include "lockstep/state_hash.h"

namespace client {

using State = eActorAnimationState;

void BlendMixingBody::describe(engine::Description& d) {
  d.field("bone", &BlendMixingBody::m_transMixingBody).field("withChildren", &BlendMixingBody::m_bRecusive);
}

void BlendMixingData::describe(engine::Description& d) {
  d.field("clip", &BlendMixingData::m_strAniClip).field("layer", &BlendMixingData::m_iBlendLayer);
  d.field("bones", &BlendMixingData::m_listMixingBodyInfo);
}

void Actor::describe(engine::Description& d) { d.field("blendMixing", &Actor::m_listAnimationBlendMixingData); }

// --- where it stands ---

void Actor::onCreate() {
  m_animation = object().getBelow<AnimationController>(engine::Include::Inactive);
  Init();
}

void Actor::Init() { LogicInit(IVector3::Zero, IFloat::Zero); }

void Actor::LogicInit(const IVector3& vCreatePos, IFloat fCreateRotY) {
  m_vPosition = vCreatePos;
  m_fRotationY = fCreateRotY;
  TransformRender();
}

void Actor::TransformRender() { object().setPose(m_vPosition.AsVector3(), GetRotation().AsQuaternion()); }

IQuaternion Actor::GetRotationYZ() const {
  // Applied to a vector, the turn about the forward axis comes first and the yaw after it.
  return GetRotation(m_fRotationY) * IQuaternion::AngleAxis(m_fRotationZ, IVector3::Forward);
}

void Actor::SetRotation(const IQuaternion& qRotation) {
  // The X angle is dropped, so a tilted rotation doesn't come back whole from GetRotation.
  const IVector3 angles = qRotation.ToEulerAngles();
  m_fRotationY = angles.Y;
  m_fRotationZ = angles.Z;
}

void Actor::AddState(StateHash& kHash) const {
  kHash.Add(m_vPosition);
  kHash.Add(m_fRotationY);
  kHash.Add(m_fRotationZ);
  kHash.Add(static_cast<std::int64_t>(GetCurAniStateEnum()));
}

// --- what it does ---

void Actor::InitAnimationState(bool /*bInitState*/) {
  while (!stackAniState.empty()) Remove(stackAniState.size() - 1);
  SetBlendMixing();
}

// Of several entries for a clip the first one counts.
void Actor::SetBlendMixing() {
  // The flag is set only once there is a controller, so a call that comes too early doesn't use up
  // the single attempt.
  if (!m_animation || std::exchange(m_bSetBlendMixingData, true)) return;
  for (const BlendMixingData& data : m_listAnimationBlendMixingData) {
    AnimationStateController* clip = m_animation->GetAnimationState(data.m_strAniClip);
    // The lookup gives the first entry of this name that lists bones. Comparing addresses skips
    // later duplicates as well as entries without a name or bones.
    if (clip == nullptr || GetBlendMixingData(data.m_strAniClip) != &data) continue;
    for (const BlendMixingBody& body : data.m_listMixingBodyInfo) {
      if (body.m_transMixingBody) clip->AddMixingTransform(*body.m_transMixingBody, body.m_bRecusive);
    }
  }
}

const BlendMixingData* Actor::GetBlendMixingData(std::string_view strClip) const {
  return engine::findWhere(m_listAnimationBlendMixingData, [strClip](const BlendMixingData& data) {
    return !strClip.empty() && data.m_strAniClip == strClip && !data.m_listMixingBodyInfo.empty();
  });
}

std::unique_ptr<ActorAniStateBase> Actor::GetAniStateBase(State eState) {
  // The state keeps a reference to the properties, so they must exist before it and outlive it.
  if (eState != State::ACTOR_ANISTATE_IDLE || !aniProperty) return nullptr;
  return std::make_unique<ActorAniState_Idle>(*aniProperty);
}

// The state is parked, not destroyed, because its own Process or End may still be on the call
// stack. End isn't called here; that is up to the caller.
void Actor::Remove(std::size_t iState) {
  m_listGoneState.push_back(std::move(stackAniState[iState]));
  stackAniState.erase(stackAniState.begin() + static_cast<std::ptrdiff_t>(iState));
}

bool Actor::DoAnimationState(State eState) {
  // Made before the stack is touched, so a state that this actor can't do leaves everything as it
  // was.
  std::unique_ptr<ActorAniStateBase> next = m_animation ? GetAniStateBase(eState) : nullptr;
  if (!next) return false;
  if (next->GetIsAllClear()) {
    while (!stackAniState.empty()) Remove(stackAniState.size() - 1);
  } else if (!stackAniState.empty()) {
    if (next->GetIsPrevClear()) {
      Remove(stackAniState.size() - 1);
    } else {
      stackAniState.back()->End();
    }
  }
  // A refusal doesn't bring back what was removed: with CEREMONY on top of IDLE, a refusing state
  // that has _bClearPrev set leaves only IDLE.
  if (!next->Start()) return false;
  stackAniState.push_back(std::move(next));
  return true;
}

void Actor::UpdateAnimationState() {
  // Must come before Process, because states parked during this call have to live until it
  // returns.
  m_listGoneState.clear();
  ActorAniStateBase* running = GetCurAniState();
  if (running == nullptr || running->Process()) return;
  running->End();
  const State next = running->GetNextState();
  // It may have begun another one or cleared the stack itself.
  const auto found = std::ranges::find(stackAniState, running,
                                       [](const std::unique_ptr<ActorAniStateBase>& state) { return state.get(); });
  if (found != stackAniState.end()) Remove(static_cast<std::size_t>(found - stackAniState.begin()));
  // Without a next state the one below goes on: IDLE under a finished CEREMONY is on top again and
  // is processed at the next call.
  if (next != State::ACTOR_ANISTATE_NONE) DoAnimationState(next);
}

bool Actor::ClearCurrentAniState(bool bCallEnd) {
  // With one state or none there is nothing to clear and the answer is true, even if that one is
  // DEAD.
  if (stackAniState.size() <= 1) return true;
  if (GetCurAniStateEnum() == State::ACTOR_ANISTATE_DEAD) return false;
  if (bCallEnd) stackAniState.back()->End();
  Remove(stackAniState.size() - 1);
  return true;
}

State Actor::GetCurAniStateEnum() const {
  const ActorAniStateBase* state = GetCurAniState();
  return state ? state->GetState() : State::ACTOR_ANISTATE_NONE;
}

void Actor::DoAnimationLocomotion(bool bLocomotion) {
  // Without properties the value is lost, not kept for later.
  if (aniProperty) aniProperty->_bLocomotion = bLocomotion;
}

void Actor::DoAnimationLocomotionSpeed(IFloat fSpeed) {
  if (aniProperty) aniProperty->_fMoveSpeed = fSpeed;
}

bool Actor::DoCeremonyAnimationState(bool bIsWin) {
  // Set first so that the new state can read it in Start. It stays set even if the state can't
  // begin.
  if (aniProperty) aniProperty->_bCeremonyResult = bIsWin;
  return DoAnimationState(State::ACTOR_ANISTATE_CEREMONY);
}

}  // namespace client
