/*
 * Lets the pet wait at its owner's side during fishing. Update walks it there, turns it the
 * owner's way and then acts on what the listener has noted from the owner's fishing states. Start
 * adds that listener and End removes it, because it holds a pointer to this state.
 */
#include <utility>

#include "engine/scene/scene_object.h"
#include "pets/mmo_actor_pet_states.h"
#include "village/common/fishing_front.h"

namespace client {

MMOActorPetState_WaitForFishing::MMOActorPetState_WaitForFishing(MMOActorPet& kActor)
    : MMOActorPetState(kActor), m_kOwner(kActor.GetOwner()) {}

// On a boat there is no room for it.
bool MMOActorPetState_WaitForFishing::CanStart() {
  return MMOActorPetState::CanStart() && m_kOwner && m_kOwner->GetRidingNetProp() == nullptr;
}

void MMOActorPetState_WaitForFishing::Start() {
  m_iListener = m_kOwner->onFishingStateChanged.add([this](std::int32_t iState) { OnFishingStateChanged(iState); });
}

void MMOActorPetState_WaitForFishing::End() {
  if (m_kOwner && m_iListener != 0) m_kOwner->onFishingStateChanged.remove(m_iListener);
  m_iListener = 0;
}

bool MMOActorPetState_WaitForFishing::Update(float) {
  if (!m_kActor || !m_kOwner) return false;
  switch (m_iStep) {
    case 0:
      if (m_kActor->IsJump()) return true;
      m_kActor->SetAgentTargetPos(m_kOwner->object().position() + 0.6f * m_kOwner->GetViewTransform().right(), false);
      break;
    case 1:
      if (m_kActor->IsPathAlive()) return true;
      m_kActor->SetPlayerRotate(m_kOwner->GetRotation(), false);
      break;
    default:
      // Only noted by the listener, because the pull may come while the pet is still walking. The
      // exchange makes it lie down once for each note.
      if (std::exchange(m_bLiesDown, false)) m_kActor->ChangeAniState(MMO_ACTOR_ANISTATE_ACTION_LIE, true);
      // After a catch or miss it stays until that animation is over; a cancel starts none, so the
      // state can finish at once.
      return !m_bEndFishing || m_kActor->GetCurAniState() == MMO_ACTOR_ANISTATE_FISHING_CATCH;
  }
  ++m_iStep;
  return true;
}

void MMOActorPetState_WaitForFishing::OnFishingStateChanged(std::int32_t iState) {
  if (!m_kActor) return;
  switch (static_cast<FishingActor::eState>(iState)) {
    case FishingActor::eState::Pull:
      m_bLiesDown = true;
      return;
    case FishingActor::eState::Catch:
    case FishingActor::eState::Miss:
      m_kActor->ChangeAniState(MMO_ACTOR_ANISTATE_FISHING_CATCH, true);
      m_bEndFishing = true;
      // A lying down still outstanding would replace the animation just begun.
      m_bLiesDown = false;
      return;
    case FishingActor::eState::Cancel:
      m_bEndFishing = true;
      return;
    default:
      return;
  }
}

}  // namespace client
