/*
 * Puts the pet on a prop, either one given at construction or one chosen from where its owner
 * rides. CanStart settles prop and place, so it must succeed before Start sends the pet there. End
 * takes it off again.
 */
#include <algorithm>

#include "engine/scene/scene_object.h"
#include "pets/mmo_actor_pet_states.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_local_prop.h"
#include "village/props/local_prop_behaviors.h"

namespace client {
namespace {

float SquaredDistance(const engine::Vec3& a, const engine::Vec3& b) { return glm::dot(a - b, a - b); }

// Only these keep several on places of their own.
bool KeepsSeatsApart(const MMOLocalProp& kProp) {
  return kProp.object().get<MMOLocalPropBehavior_PlaceActor>() != nullptr ||
         kProp.object().get<MMOLocalPropBehavior_RotateActor>() != nullptr;
}

// Others that can stand in for that one, the nearest first.
std::vector<MMOLocalProp*> FindGroup(const MMOLocalProp& kProp) {
  std::vector<MMOLocalProp*> listProp;
  // A negative group means that the prop belongs to none.
  if (kProp.group < 0) return listProp;
  for (const engine::Ref<MMOLocalProp>& other : MMOActorManager::GetLocalProps()) {
    if (other && other != &kProp && other->group == kProp.group) listProp.push_back(other.get());
  }
  // Squared distances sort the same as real ones, and props equally far away keep their order in
  // the list.
  std::ranges::stable_sort(listProp, {}, [&kProp](const MMOLocalProp* kOther) {
    return SquaredDistance(kOther->object().position(), kProp.object().position());
  });
  return listProp;
}

}  // namespace

MMOActorPetState_Ride::MMOActorPetState_Ride(MMOActorPet& kActor, MMOLocalProp* kProp, bool bAtOnce)
    : MMOActorPetState(kActor), m_bAtOnce(bAtOnce) {
  // A prop without places isn't kept, and CanStart then looks at the owner's prop instead.
  if (kProp != nullptr && kProp->GetPlayPosCount() > 0) m_kLocalProp = kProp;
}

bool MMOActorPetState_Ride::TakeSeat(MMOLocalProp& kProp, int iPlayPos) {
  // A negative place means there is none. Nothing is changed then, so the next prop can be tried.
  if (iPlayPos < 0) return false;
  m_kLocalProp = &kProp;
  m_iPlayPos = static_cast<std::uint8_t>(iPlayPos);
  return true;
}

bool MMOActorPetState_Ride::CanStart() {
  if (!MMOActorPetState::CanStart()) return false;
  if (m_kLocalProp) return true;
  const MMOActorPlayer* const owner = m_kActor->GetOwner();
  MMOLocalProp* const prop = owner != nullptr ? owner->GetRidingLocalProp() : nullptr;
  if (prop == nullptr) return false;
  // On such a prop the pet shares the very place of its owner.
  if (!KeepsSeatsApart(*prop)) return TakeSeat(*prop, prop->GetPlayPosOf(*owner));
  const engine::Vec3 position = m_kActor->object().position();
  if (TakeSeat(*prop, prop->GetNearPlayPos(position, m_kActor.get()))) return true;
  // Stops at the first prop that has a place, and TakeSeat has then already stored it.
  return std::ranges::any_of(FindGroup(*prop), [&](MMOLocalProp* kOther) {
    return TakeSeat(*kOther, kOther->GetNearPlayPos(position, m_kActor.get()));
  });
}

void MMOActorPetState_Ride::Start() {
  if (m_kLocalProp) m_kActor->DoLocalPropPlay(*m_kLocalProp, m_iPlayPos, !m_bAtOnce);
}

// On its way it can't be called off, but one that found no way may leave.
bool MMOActorPetState_Ride::CanEnd() {
  return !m_kActor || !m_kLocalProp || m_kActor->IsRidingLocalProp() ||
         !(m_kActor->IsPathAlive() || m_kActor->IsJump());
}

void MMOActorPetState_Ride::End() {
  if (!m_kActor) return;
  // The pet may be leaving without ever having got on, so its target is cleared as well.
  m_kActor->ClearTargetLocalProp();
  m_kActor->DoGetOffLocalProp();
}

}  // namespace client
