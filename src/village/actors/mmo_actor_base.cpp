#include "village/actors/mmo_actor_base.h"

#include <algorithm>
#include <array>
#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animator.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"
#include "foundation/callbacks.h"
#include "village/actors/mmo_animator_state_event_handler.h"
#include "village/actors/mmo_prop_button.h"

namespace client {
namespace {

// How an animation state looks on the model. The others play nothing.
struct AniStateRow {
  eMMOActorAnimationState eState;
  std::string_view strAnimation;
  float fFade = 0.2f;
  bool bIgnoreRootOffset = false;  // it doesn't stand on its shoes
  float fOffsetSpeed = 4;
};

constexpr std::array kAniStates{
    AniStateRow{MMO_ACTOR_ANISTATE_IDLE, "Idle", 0.4f},
    AniStateRow{MMO_ACTOR_ANISTATE_WALK, "Walk", 0.1f},
    AniStateRow{MMO_ACTOR_ANISTATE_RUN, "Run"},
    AniStateRow{MMO_ACTOR_ANISTATE_JUMP, "Jump_Start"},
    AniStateRow{MMO_ACTOR_ANISTATE_EMOTION, "Emotion_Happy", 0.2f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_SIT, "Sit_Idle", 0.4f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_LIE, "Lie_Start", 0.5f, true, 8},
    AniStateRow{MMO_ACTOR_ANISTATE_HANG_JUMP, "Hang_Jump"},
    AniStateRow{MMO_ACTOR_ANISTATE_SWIM_IDLE, "Swim_Idle", 0.4f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_SWIM, "Swim", 0.2f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_FISHING_THROW, "Fishing_Throw"},
    AniStateRow{MMO_ACTOR_ANISTATE_FISHING_PULL, "Fishing_Pull"},
    AniStateRow{MMO_ACTOR_ANISTATE_FISHING_CATCH, "Fishing_Catch"},
    AniStateRow{MMO_ACTOR_ANISTATE_FISHING_PUT, "Fishing_InPocket"},
    AniStateRow{MMO_ACTOR_ANISTATE_FISHING_MISS, "Fishing_Miss"},
    AniStateRow{MMO_ACTOR_ANISTATE_FISHING_CANCEL, "Fishing_Cancel"},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_SIT, "Action_Sit", 0.2f, true, 0.5f},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_SIT_LOOP, "Action_Sit_Loop", 0.4f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_STANDUP, "Action_StandUp", 0.4f, false, 0.5f},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_LIE, "Action_Lie", 0.2f, true, 0.5f},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_LIE_LOOP, "Action_Lie_Loop", 0.4f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_HI, "Action_Hi"},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_DANCE1, "Action_Dance1"},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_DANCE2, "Action_Dance2"},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_DANCE3, "Action_Dance3"},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_DANCE4, "Action_Dance4"},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_DANCE5, "Action_Dance5"},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_DICE, "Action_Dice"},
    AniStateRow{MMO_ACTOR_ANISTATE_ACTION_FREEZE, "Action_Freeze"},
    AniStateRow{MMO_ACTOR_ANISTATE_ATTACK, "Attack", 0.2f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_EAT, "Eat"},
    AniStateRow{MMO_ACTOR_ANISTATE_IDLE_HUNGRY, "Idle_Hungry", 0.4f},
    AniStateRow{MMO_ACTOR_ANISTATE_WALK_HUNGRY, "Walk_Hungry", 0.1f},
    AniStateRow{MMO_ACTOR_ANISTATE_RUN_HUNGRY, "Run_Hungry"},
    AniStateRow{MMO_ACTOR_ANISTATE_STROKE, "Stroke"},
    AniStateRow{MMO_ACTOR_ANISTATE_FEED, "Feed"},
    AniStateRow{MMO_ACTOR_ANISTATE_RIDE_SEESAW, "Ride_Seesaw", 0.2f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_RIDE_MERRYGOROUND, "Ride_MerryGoRound"},
    AniStateRow{MMO_ACTOR_ANISTATE_RIDE_SWING, "Ride_Swing", 0.2f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_RIDE_SPRING, "Ride_Spring", 0.2f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_RIDE_SLIDE, "Ride_Slide", 0.2f, true},
    AniStateRow{MMO_ACTOR_ANISTATE_RIDE_HANG, "Hang_Idle", 0.2f, true},
};

}  // namespace

// --- set-up ---

void MMOActorBase::InitUnit() {
  engine::SceneObject* model = object().child(0);
  TakeModel(model != nullptr ? *model : object());
}

void MMOActorBase::TakeModel(engine::SceneObject& transModel) {
  m_viewTransform = &transModel;
  m_animator = transModel.get<engine::Animator>();
  auto* const handler = transModel.get<MMOAnimatorStateEventHandler>();
  if (handler == nullptr) return;
  handler->SetCallback("Action_End", IfAlive(this, &MMOActorBase::OnActionEnd));
  // Once an avatar has finished sitting or lying down, it rests and may walk off again.
  const auto followIntoRest = [&](std::string_view strLoop, eMMOActorAnimationState eDown,
                                  eMMOActorAnimationState eRest) {
    handler->SetCallback(strLoop, [self = engine::Ref(this), eDown, eRest] {
      if (self && self->m_eCurAniState == eDown) self->ChangeAniState(eRest, false);
    });
  };
  followIntoRest("Action_Sit_Loop", MMO_ACTOR_ANISTATE_ACTION_SIT, MMO_ACTOR_ANISTATE_ACTION_SIT_LOOP);
  followIntoRest("Action_Lie_Loop", MMO_ACTOR_ANISTATE_ACTION_LIE, MMO_ACTOR_ANISTATE_ACTION_LIE_LOOP);
}

void MMOActorBase::SetViewActor(MMOCustomActor* kView) { m_viewActor = kView; }
MMOCustomActor* MMOActorBase::GetViewActor() const { return m_viewActor.get(); }

engine::SceneObject& MMOActorBase::GetViewTransform() const { return m_viewTransform ? *m_viewTransform : object(); }

void MMOActorBase::SetUserCustomData(const MMOUserCustomData& kData) {
  if (m_viewActor) m_viewActor->SetCustomData(kData);
}

// --- the render pose ---

void MMOActorBase::SetPosImm(const engine::Vec3& vPos) {
  m_vRenderPos = vPos;
  m_bMarkPos = true;
}

void MMOActorBase::SetPosImm2(const engine::Vec3& vPos) { object().setPosition(vPos); }

void MMOActorBase::SetPosImm3(const engine::Vec3& vPos) {
  m_vRenderPos = vPos;
  m_bMarkPos = false;
  SetPosImm2(vPos);
}

void MMOActorBase::AddPosImm(const engine::Vec3& vDelta) { SetPosImm(m_vRenderPos + vDelta); }

void MMOActorBase::SetHeight(float fHeight) { SetPosImm({m_vRenderPos.x, fHeight, m_vRenderPos.z}); }

void MMOActorBase::SetRotImm(const engine::Quat& qRot) {
  m_qRenderRot = qRot;
  m_bMarkRot = true;
  m_bRotationProcess = false;  // a turn that still runs would undo it
}

void MMOActorBase::SetRotImm2(const engine::Quat& qRot) { GetViewTransform().setRotation(qRot); }

void MMOActorBase::SetRotImm3(const engine::Quat& qRot) {
  m_qRenderRot = qRot;
  m_bMarkRot = false;
  SetRotImm2(qRot);
}

engine::Vec3 MMOActorBase::GetForward() const { return GetViewTransform().forward(); }
engine::Quat MMOActorBase::GetRotation() const { return GetViewTransform().rotation(); }

void MMOActorBase::RenderUnit() {
  if (m_bMarkPos) SetPosImm3(m_vRenderPos);
  if (m_bMarkRot) SetRotImm3(m_qRenderRot);
}

// --- smooth moves ---

void MMOActorBase::SetTargetPos(const engine::Vec3& vPos, float fSpeed) {
  if (fSpeed != 0) m_fTargetPosSpeed = fSpeed;
  m_vTargetPos = vPos;
  m_vTargetPosStart = object().position();
  m_fTargetPosPer = 0;
  m_bTargetPosProcess = true;
}

void MMOActorBase::SetTargetRot(const engine::Quat& qRot) {
  m_qTargetRotation = qRot;
  m_qTargetRotationStart = GetRotation();
  m_fRotationPer = 0;
  m_bRotationProcess = true;
}

void MMOActorBase::DoParabola(const engine::Vec3& vTarget, float fRate, float fSpeed, ParavolicCallbackFun funcEnd) {
  if (!m_kParavola) m_kParavola.emplace(object());
  m_kParavola->DoParabola(vTarget, fRate, fSpeed, std::move(funcEnd));
}

void MMOActorBase::TransformUpdate(float fDelta) {
  const bool hopping = m_kParavola && m_kParavola->ProcessParabola();
  if (!hopping && m_bTargetPosProcess) TransformUpdate_TargetPosition(fDelta);
  if (m_bRotationProcess) TransformUpdate_TargetRotation(fDelta);
}

bool MMOActorBase::TransformUpdate_TargetPosition(float fDelta) {
  m_fTargetPosPer = std::min(m_fTargetPosPer + m_fTargetPosSpeed * fDelta, 1.0f);
  const bool arrived = m_fTargetPosPer == 1 && std::exchange(m_bTargetPosProcess, false);
  object().setPosition(engine::slerp(m_vTargetPosStart, m_vTargetPos, m_fTargetPosPer));
  return arrived;
}

void MMOActorBase::TransformUpdate_TargetRotation(float fDelta) {
  m_fRotationPer = std::min(m_fRotationPer + m_fRotationSpeed * fDelta, 1.0f);
  if (m_fRotationPer == 1) m_bRotationProcess = false;
  SetRotImm3(engine::slerp(m_qTargetRotationStart, m_qTargetRotation, m_fRotationPer));
}

// --- ground and walls ---

void MMOActorBase::GroundCheckProcess() {
  const engine::Ray down{m_vRenderPos + kGroundAbove * engine::kUp, -engine::kUp};
  engine::Physics& physics = engine::Physics::of(world());
  auto hit = physics.raycast(down, kGroundAbove + kGroundBelow, GetGroundArea());
  // The area in which a thing takes its taps isn't one to stand on.
  if (hit && hit->collider->trigger && hit->collider->object().get<MMOPropButton>()) {
    hit = physics.raycast(down, kGroundAbove + kGroundBelow, GetGroundArea(), engine::Triggers::Ignore);
  }
  m_bChangeGround = hit.has_value() != m_bOnGround;
  m_bOnGround = hit.has_value();
  if (hit) m_fGroundHeight = hit->point.y;
  OnCheckGround(hit ? &hit->collider->object() : nullptr);
}

bool MMOActorBase::GetPropCollisionCheck(const engine::Vec3& vPos) const {
  constexpr std::uint32_t kSolid = CommonActorUnitValue::g_iWallLayer | CommonActorUnitValue::g_iPropLayer;
  engine::Physics& physics = engine::Physics::of(world());
  return !physics.overlapBox(vPos, m_vCollisionBoxHalfLength, object().rotation(), kSolid).empty();
}

// --- animation ---

bool MMOActorBase::IsIdleAniState(eMMOActorAnimationState eState) {
  return eState == MMO_ACTOR_ANISTATE_IDLE || eState == MMO_ACTOR_ANISTATE_SWIM_IDLE ||
         eState == MMO_ACTOR_ANISTATE_IDLE_HUNGRY;
}

void MMOActorBase::ChangeAniState(eMMOActorAnimationState eState, bool bPlay) {
  if (eState == m_eCurAniState) return;
  const eMMOActorAnimationState previous = std::exchange(m_eCurAniState, eState);
  if (!bPlay) return;
  const auto found = std::find_if(kAniStates.begin(), kAniStates.end(),
                                  [eState](const AniStateRow& kRow) { return kRow.eState == eState; });
  const AniStateRow row = found != kAniStates.end() ? *found : AniStateRow{eState, {}};
  if (!row.strAnimation.empty()) PlayAnimation(row.strAnimation, row.fFade);
  if (m_viewActor) m_viewActor->SetIgnoreRootOffset(row.bIgnoreRootOffset, row.fOffsetSpeed);
  onAniStateChanged.run(eState, previous);
}

void MMOActorBase::PlayAnimation(std::string_view strState, float fFade) {
  if (m_viewActor) {
    m_viewActor->PlayAnimation(strState, fFade);
  } else if (m_animator) {
    m_animator->crossFade(strState, fFade);
  }
}

void MMOActorBase::SetAnimatorParameter(const std::string& strName, float fValue) {
  if (m_viewActor) {
    m_viewActor->SetAnimatorParameter(strName, fValue);
  } else if (m_animator) {
    m_animator->setFloat(strName, fValue);
  }
}

// --- paths ---

bool MMOActorBase::FindPath(const engine::Vec3& vTarget) {
  StopFindPath();
  return TakePath(vTarget);
}

// Who has jumped to where no ways are, up a steep bank or into a brook, goes straight back to the nearest one first.
engine::NavPath MMOActorBase::GetWayTo(const engine::Vec3& vTarget) const {
  constexpr float kFarthestWay = 12, kBesideIt = 0.5f;
  const engine::Navigation& navigation = engine::Navigation::of(world());
  engine::NavPath path = navigation.findPath(m_vRenderPos, vTarget);
  if (!path.corners.empty()) return path;
  const auto way = navigation.nearest(m_vRenderPos, kFarthestWay);
  if (!way) return path;
  path = navigation.findPath(*way, vTarget);
  // No further where the target lies off the ways, too.
  if (path.corners.empty() && glm::distance(*way, m_vRenderPos) > kBesideIt) path.corners = {*way};
  if (!path.corners.empty()) path.corners.insert(path.corners.begin(), m_vRenderPos);
  return path;
}

// A way that doesn't exist leaves the old one as it is.
bool MMOActorBase::TakePath(const engine::Vec3& vTarget) {
  engine::NavPath path = GetWayTo(vTarget);
  if (path.corners.size() < 2) return false;
  m_kNowNavPath = std::move(path);
  m_bAlivePath = true;
  m_iCurPathIndex = 0;
  m_vPathDir = GetLevelDirection(m_kNowNavPath.corners[1]);
  return true;
}

void MMOActorBase::StopFindPath() {
  m_iCurPathIndex = -1;
  m_bAlivePath = false;
  m_vPathDir = engine::Vec3(0);
}

engine::Vec3 MMOActorBase::GetLevelDirection(const engine::Vec3& vPos) const {
  return engine::flatDirection(vPos - m_vRenderPos);
}

}  // namespace client
