/*
 * Runs the frame of a village avatar and turns action numbers into animations, jumps, effects and
 * orders to its pet. Each frame moves the avatar first, then matches the footstep effect to the
 * ground, then calls the subclass's OnUpdate; the ride on a net prop follows in onLate. PlayAction
 * is the entrance for actions, and the animation state it leaves behind decides whether the prop
 * being ridden hears of it. Water, hunger and the prop in turn influence which idle state follows
 * or who handles an action's end.
 */
#include "village/actors/mmo_actor_player.h"

#include <algorithm>
#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/navigation/nav_agent.h"
#include "engine/physics/collider.h"
#include "engine/scene/world.h"
#include "village/actors/fx_manager.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_area_index_checker.h"
#include "village/actors/mmo_ice_fx.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"
#include "village/common/fishing_front.h"
#include "village/signs/mmo_user_name.h"
#include "village/signs/mmo_user_speech.h"

namespace client {

void MMOActorPlayer::InitUnit() {
  MMOActorBase::InitUnit();
  m_kPathAgent = object().get<engine::NavAgent>();
  // The agent stays off until OnFirstUpdate, so it can't steer the avatar while that is still
  // being set up and placed.
  EnableAgent(false);
  InitPlayer();
  constexpr int kSoundChannels = 2;
  constexpr float kHeardFrom = 10;
  m_kSounds.Create(object(), kSoundChannels, kHeardFrom);
  m_kFishingActor = object().get<FishingActor>();
  if (m_kFishingActor) {
    // The callback tests its reference because the fishing figure may report a state when this
    // avatar is gone.
    m_kFishingActor->onStateChanged.add([self = engine::Ref(this)](std::int32_t iState) {
      if (self) self->onFishingStateChanged.run(iState);
    });
  }
  m_kCollider = object().get<engine::Collider>();
}

void MMOActorPlayer::InitPlayer() { m_vModelRot = object().forward(); }

void MMOActorPlayer::OnFirstUpdate() {
  MMOActorBase::OnFirstUpdate();
  EnableAgent(true);
  // A state that was set before the first frame, such as walking or riding, must not be
  // overwritten with idle.
  if (GetCurAniState() == MMO_ACTOR_ANISTATE_NONE) ChangeAniState(MMO_ACTOR_ANISTATE_IDLE, true);
}

void MMOActorPlayer::Terminate() {
  MMOActorBase::Terminate();
  if (m_kRidingLocalProp) LeaveLocalProp(false);
}

void MMOActorPlayer::onFrame() {
  MoveProcess(world().clock().deltaTime());
  UpdateFootStep();
  OnUpdate();
}

void MMOActorPlayer::onLate() {
  if (m_bNeedUpdateUnitUIPosition && m_transGroupUnitUI) PlaceUnitUI();
  if (m_kRidingNetProp) RideNetPropProcess();
}

PSControl* MMOActorPlayer::GetFootStep(int iGround) const {
  const bool known = iGround >= 0 && iGround < static_cast<int>(m_kPS.size());
  // Negative and too large numbers mean ground without an effect. That covers the initial -1 as
  // well, so callers can pass any index.
  return known ? m_kPS[static_cast<std::size_t>(iGround)].get() : nullptr;
}

void MMOActorPlayer::UpdateFootStep() {
  if (m_bOut || m_kPS.empty()) return;
  const int ground = MMOAreaIndexChecker::GetAreaIndex(m_vRenderPos, *this);
  PSControl* const steps = GetFootStep(ground);
  // On unchanged ground the effect just runs on. On a change the old one is switched off and the
  // new one on: from 1 to 7 with 4 effects, number 1 stops, nothing starts, and 7 is remembered.
  if (ground == m_iLastFootStepIndex) {
    if (steps != nullptr) steps->Process();
    return;
  }
  if (PSControl* last = GetFootStep(m_iLastFootStepIndex)) last->PSInActive(false);
  m_iLastFootStepIndex = ground;
  if (steps != nullptr) steps->PSActive();
}

void MMOActorPlayer::EnableCollider(bool bEnable) {
  if (m_kCollider) m_kCollider->setEnabled(bEnable);
}

engine::Vec3 MMOActorPlayer::GetCenter() const {
  return m_kCollider ? m_kCollider->worldBounds().center() : object().position();
}

float MMOActorPlayer::GetHeight() const { return object().position().y; }

// --- what it does ---

bool MMOActorPlayer::IsPlayingActionAni() const {
  // Relies on all action states lying between the two marks, both of which count as actions
  // themselves.
  return GetCurAniState() >= MMO_ACTOR_ANISTATE_ACTION_START && GetCurAniState() <= MMO_ACTOR_ANISTATE_ACTION_END;
}

void MMOActorPlayer::ChangeIdle(bool bPlay) {
  // Water comes before hunger: a hungry swimmer keeps swimming.
  if (m_bOnWater) {
    ChangeAniState(MMO_ACTOR_ANISTATE_SWIM_IDLE, bPlay);
  } else if (m_bHungry) {
    ChangeAniState(MMO_ACTOR_ANISTATE_IDLE_HUNGRY, bPlay);
  } else {
    MMOActorBase::ChangeIdle(bPlay);
  }
}

void MMOActorPlayer::SetHungry(bool bHungry) {
  if (m_bHungry == bHungry) return;
  m_bHungry = bHungry;
  constexpr std::array kPairs{std::pair{MMO_ACTOR_ANISTATE_IDLE, MMO_ACTOR_ANISTATE_IDLE_HUNGRY},
                              std::pair{MMO_ACTOR_ANISTATE_WALK, MMO_ACTOR_ANISTATE_WALK_HUNGRY},
                              std::pair{MMO_ACTOR_ANISTATE_RUN, MMO_ACTOR_ANISTATE_RUN_HUNGRY}};
  // Swaps a state for its counterpart only where the avatar is in one of these now. During an
  // action nothing changes at once; the stored flag takes effect with the next ChangeIdle.
  for (const auto& [fed, hungry] : kPairs) {
    if (GetCurAniState() == (bHungry ? fed : hungry)) return ChangeAniState(bHungry ? hungry : fed, true);
  }
}

void MMOActorPlayer::OnActionEnd() {
  if (m_kRidingLocalProp) {
    m_kRidingLocalProp->OnActorEndAction(*this);
  } else {
    MMOActorBase::OnActionEnd();
  }
}

// Limits how often another user's avatar acts: each action brings things, sounds and lines of chat to all devices.
bool MMOActorPlayer::MayAct() {
  const double now = world().clock().preciseTime();
  // The time is noted on refused calls too. Nothing is lost by that, since the share for the time
  // passed is credited in the next line.
  const auto passed = static_cast<float>(now - std::exchange(m_fLastActionTime, now));
  // The store refills at kActionsASecond and holds at most kActionsAtOnce. With 0.5 left and 0.25
  // s passed it has 1.5, so the action is allowed and 0.5 remains; with 0.1 s it has 0.9 and the
  // action is refused.
  m_fActionsLeft = std::min(m_fActionsLeft + passed * kActionsASecond, kActionsAtOnce);
  if (m_fActionsLeft < 1) return false;
  --m_fActionsLeft;
  return true;
}

void MMOActorPlayer::PlayAction(std::uint8_t byAction, const engine::Vec3& vDir, std::int32_t iParam) {
  const auto action = static_cast<eMMOActorAction>(byAction);
  // Fishing actions become states counted from 0 and go to the fishing figure. They return here,
  // so a ridden prop isn't told about them.
  if (action >= MMO_ACTOR_ACTION_FISHING_IDLE && action <= MMO_ACTOR_ACTION_FISHING_CANCEL) {
    if (m_kFishingActor) m_kFishingActor->ChangeState(action - MMO_ACTOR_ACTION_FISHING_IDLE, iParam);
    return;
  }
  switch (action) {
    case MMO_ACTOR_ACTION_JUMP:
      DoJump(vDir, kJumpPitch);
      break;
    case MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP:
      DoGetOffLocalProp();
      break;
    case MMO_ACTOR_ACTION_SIT:
      Rest(MMO_ACTOR_ANISTATE_ACTION_SIT, MMO_ACTOR_ANISTATE_ACTION_LIE);
      break;
    case MMO_ACTOR_ACTION_LIE:
      Rest(MMO_ACTOR_ANISTATE_ACTION_LIE, MMO_ACTOR_ANISTATE_ACTION_SIT);
      break;
    case MMO_ACTOR_ACTION_STANDUP:
      ChangeAniState(MMO_ACTOR_ANISTATE_ACTION_STANDUP, true);
      break;
    case MMO_ACTOR_ACTION_HI:
    case MMO_ACTOR_ACTION_DANCE1:
    case MMO_ACTOR_ACTION_DANCE2:
    case MMO_ACTOR_ACTION_DANCE3:
    case MMO_ACTOR_ACTION_DANCE4:
    case MMO_ACTOR_ACTION_DANCE5:
      // The distance from HI is carried over, so the greeting and the dances must have the same
      // order in both enums: the action two places after HI gets the state two places after
      // ACTION_HI.
      ChangeAniState(
          static_cast<eMMOActorAnimationState>(MMO_ACTOR_ANISTATE_ACTION_HI + (action - MMO_ACTOR_ACTION_HI)), true);
      break;
    case MMO_ACTOR_ACTION_DICE1:
    case MMO_ACTOR_ACTION_DICE2:
    case MMO_ACTOR_ACTION_DICE3:
    case MMO_ACTOR_ACTION_DICE4:
      ChangeAniState(MMO_ACTOR_ANISTATE_ACTION_DICE, true);
      break;
    case MMO_ACTOR_ACTION_FREEZE:
      ShowIce(true);
      break;
    case MMO_ACTOR_ACTION_FREEZE_END:
      ShowIce(false);
      break;
    case MMO_ACTOR_ACTION_WATERGUN:
      ShootWater(iParam);
      break;
    case MMO_ACTOR_ACTION_PET1:
    case MMO_ACTOR_ACTION_PET2:
    case MMO_ACTOR_ACTION_PET3:
    case MMO_ACTOR_ACTION_PET4:
      // Counted from 1, as the pet's event expects: PET1 gives 1.
      TellPet(eMMOActorPetEvent::Action, action - MMO_ACTOR_ACTION_PET1 + 1);
      break;
    default:
      break;
  }
  // Has to follow the switch, because it looks at the state that the action has just brought
  // about. A jump is named separately, as it needn't show as an action animation.
  if (m_kRidingLocalProp && (action == MMO_ACTOR_ACTION_JUMP || IsPlayingActionAni())) {
    m_kRidingLocalProp->OnActorStartAction(*this);
  }
}

// Sits or lies down: at once where it does the other already, or rides on something low.
void MMOActorPlayer::Rest(eMMOActorAnimationState eDown, eMMOActorAnimationState eOther) {
  // The lasting pose must directly follow its way down in the enum; a state put between the two
  // would be shown instead.
  const auto loopOf = [](eMMOActorAnimationState eState) { return static_cast<eMMOActorAnimationState>(eState + 1); };
  const eMMOActorAnimationState now = GetCurAniState();
  const bool low = now == MMO_ACTOR_ANISTATE_SIT || now == MMO_ACTOR_ANISTATE_LIE || now == eOther ||
                   now == loopOf(eOther) || now == MMO_ACTOR_ANISTATE_RIDE_SEESAW ||
                   (now >= MMO_ACTOR_ANISTATE_RIDE_SWING && now <= MMO_ACTOR_ANISTATE_RIDE_SLIDE);
  // From a low pose the movement down is left out, since the avatar would otherwise first appear
  // standing.
  ChangeAniState(low ? loopOf(eDown) : eDown, true);
  // Reports where the avatar will come to rest, not where it is now: at x = 2 with 0.5 still to
  // glide, that is 2.5.
  SyncTargetPos(object().position() + m_vGlide, GetRotation());
}

}  // namespace client
