/*
 * Records which actor sits at which place of a prop and passes attaching, actions and detaching on
 * to the behaviours beside it. AttachPlayer and DetachPlayer change m_listActor, and the searches
 * for a free place read it together with playPos. When the user's own avatar attaches,
 * m_funcOnActorAttach may run too, at once or after a delay that getting off cuts short. Pets are
 * in the same list but give way to everyone else.
 */
#include "village/actors/mmo_local_prop.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/sound/sound_object.h"
#include "net/socket/packet_process.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_actor_player.h"

namespace client {
namespace {

bool IsPet(const MMOActorPlayer& kActor) { return dynamic_cast<const MMOActorPetBase*>(&kActor) != nullptr; }

// Pets are numbered on their own.
bool IsUser(const MMOActorPlayer& kActor) { return kActor.GetIdx() == PacketProcess::g_lIdx && !IsPet(kActor); }

}  // namespace

void MMOLocalPropBehavior::onCreate() { m_kProp = object().get<MMOLocalProp>(); }

void MMOLocalProp::describe(engine::Description& d) {
  using P = MMOLocalProp;
  d.field("Idx", &P::Idx).field("group", &P::group).field("playPos", &P::playPos);
  d.field("usePlayPosRotation", &P::usePlayPosRotation);
  d.field("getOffType", &P::getOffType).field("getOffPower", &P::getOffPower);
  d.field("getOffAnimation", &P::getOffAnimation).field("canGetOffWithJump", &P::canGetOffWithJump);
  d.field("petGetOffDistance", &P::petGetOffDistance);
  d.field("m_fExcuteDelay", &P::m_fExcuteDelay).field("m_funcOnActorAttach", &P::m_funcOnActorAttach);
  d.field("onSelect", &P::onSelect).field("onAttach", &P::onAttach).field("onDetach", &P::onDetach);
}

void MMOLocalProp::onCreate() {
  // A prop without places of its own is itself the one seat, at index 0.
  if (playPos.empty()) playPos.emplace_back(&object());
  for (const auto& component : object().components()) {
    auto* behavior = dynamic_cast<MMOLocalPropBehavior*>(component.get());
    if (behavior == nullptr) continue;
    m_arrBehavior.emplace_back(behavior);
    // Behaviours rest until AttachPlayer enables them.
    behavior->setEnabled(false);
  }
  m_kSoundObj = object().get<SoundObject>();
}

// --- who sits where ---

void MMOLocalProp::AttachPlayer(MMOActorPlayer& kActor, engine::SceneObject& kPlayPos) {
  // Who left the scene without getting off no longer counts.
  std::erase_if(m_listActor, [](const Seat& seat) { return !seat.kActor; });
  // Taken after the dead entries are gone and before the new one is added. Someone who only
  // changes seats is still listed, so he isn't first.
  const bool first = m_listActor.empty();
  for (const auto& behavior : m_arrBehavior) {
    if (!behavior) continue;
    behavior->setEnabled(true);
    // The list isn't changed yet, so a behaviour that calls GetSeatOf for this actor here gets his
    // former seat or null.
    behavior->OnActorAttach(kActor, kPlayPos, first);
  }
  const auto seat = std::ranges::find(m_listActor, &kActor, [](const Seat& s) { return s.kActor.get(); });
  if (seat != m_listActor.end()) {
    // Changing seats moves the entry, so nobody is listed twice.
    seat->transPlayPos = &kPlayPos;
  } else {
    m_listActor.push_back({&kActor, &kPlayPos});
  }
  if (!IsPet(kActor)) ClearOfPets(kPlayPos);

  if (IsUser(kActor) && m_funcOnActorAttach.bound()) {
    // Attaching again within the delay starts the wait anew instead of letting two run side by
    // side.
    m_processExcuteOnActorAttach.stop();
    if (m_fExcuteDelay > 0) {
      m_processExcuteOnActorAttach = run(ExcuteOnActorAttach());
    } else {
      m_funcOnActorAttach.invoke(*this);
    }
  }
  onAttach.invoke(*this);
}

engine::Routine MMOLocalProp::ExcuteOnActorAttach() {
  co_await engine::waitSeconds(m_fExcuteDelay);
  m_funcOnActorAttach.invoke(*this);
}

void MMOLocalProp::DetachPlayer(MMOActorPlayer& kActor, bool bJump) {
  const auto found = std::ranges::find(m_listActor, &kActor, [](const Seat& s) { return s.kActor.get(); });
  if (found == m_listActor.end()) return;
  // Copied out, because erasing the entry makes found invalid.
  const engine::Ref<engine::SceneObject> seat = found->transPlayPos;
  m_listActor.erase(found);
  // Has to come before the behaviours are told, or an actor long gone would keep the list from
  // counting as empty when the last one gets off.
  std::erase_if(m_listActor, [](const Seat& s) { return !s.kActor; });
  for (const auto& behavior : m_arrBehavior) {
    if (behavior) behavior->OnActorDetach(kActor, m_listActor.empty());
  }

  // Should the seat itself be gone, the prop gives the direction.
  if (bJump) JumpOff(kActor, seat ? *seat : object());
  if (IsUser(kActor)) m_processExcuteOnActorAttach.stop();
  onDetach.invoke(*this);
}

void MMOLocalProp::JumpOff(MMOActorPlayer& kActor, const engine::SceneObject& transSeat) const {
  // Jump goes the way the actor faces, the other kinds the way the seat faces. With Default he
  // gets off without a leap even if bJump is set.
  if (getOffType == eGetOffType::Jump) {
    kActor.DoJump(kActor.GetForward() * getOffPower, MMOActorPlayer::kJumpPitch);
  } else if (getOffType != eGetOffType::Default) {
    kActor.DoJumpLocalProp(getOffType, transSeat.forward(), getOffPower, getOffAnimation);
  }
}

void MMOLocalProp::OnActorStartAction(MMOActorPlayer& kActor) {
  for (const auto& behavior : m_arrBehavior) {
    if (behavior) behavior->OnActorStartAction(kActor);
  }
}

void MMOLocalProp::OnActorEndAction(MMOActorPlayer& kActor) {
  for (const auto& behavior : m_arrBehavior) {
    if (behavior) behavior->OnActorEndAction(kActor);
  }
}

engine::SceneObject* MMOLocalProp::GetSeatOf(const MMOActorPlayer& kActor) const {
  const auto seat = std::ranges::find(m_listActor, &kActor, [](const Seat& s) { return s.kActor.get(); });
  return seat != m_listActor.end() ? seat->transPlayPos.get() : nullptr;
}

int MMOLocalProp::GetPlayPosOf(const MMOActorPlayer& kActor) const {
  const engine::SceneObject* const seat = GetSeatOf(kActor);
  // Gives -1 for an actor who isn't seated, and also for one whose seat isn't among playPos.
  for (int i = 0; seat != nullptr && i < GetPlayPosCount(); ++i) {
    if (GetPlayPos(i) == seat) return i;
  }
  return -1;
}

engine::SceneObject* MMOLocalProp::GetPlayPos(int iIndex) const {
  return iIndex >= 0 && iIndex < GetPlayPosCount() ? playPos[static_cast<std::size_t>(iIndex)].get() : nullptr;
}

// Who has slid down a slide leaves its top to the next one.
bool MMOLocalProp::IsTaken(const engine::SceneObject& transSeat, const MMOActorPlayer& kActor) const {
  constexpr float kAtPlace = 1;
  // For a pet, anyone else at the seat makes it taken. For others only those who aren't pets do,
  // since AttachPlayer then sends the pets away.
  return std::ranges::any_of(m_listActor, [&](const Seat& seat) {
    return seat.kActor && seat.kActor != &kActor && seat.transPlayPos == &transSeat &&
           (IsPet(kActor) || !IsPet(*seat.kActor)) &&
           glm::length(engine::flat(transSeat.position() - seat.kActor->GetRenderPos())) < kAtPlace;
  });
}

void MMOLocalProp::ClearOfPets(const engine::SceneObject& transSeat) const {
  const std::vector<Seat> listActor = m_listActor;  // who gets off leaves it
  for (const Seat& seat : listActor) {
    auto* const pet = seat.transPlayPos == &transSeat ? dynamic_cast<MMOActorPetBase*>(seat.kActor.get()) : nullptr;
    if (pet != nullptr) pet->FireEvent({.eKind = eMMOActorPetEvent::Follow});
  }
}

int MMOLocalProp::GetNearPlayPos(const engine::Vec3& vPos, const MMOActorPlayer* kActor) const {
  int nearest = -1;
  float least = 0;
  for (int i = 0; i < GetPlayPosCount(); ++i) {
    const engine::SceneObject* seat = GetPlayPos(i);
    // Without an actor the nearest place counts whether or not someone sits there.
    if (seat == nullptr || (kActor != nullptr && IsTaken(*seat, *kActor))) continue;
    const engine::Vec3 way = seat->position() - vPos;
    // The squared distance gives the same order and spares the root.
    const float distance = glm::dot(way, way);
    // Of two places equally far the lower index stays.
    if (nearest >= 0 && distance >= least) continue;
    nearest = i;
    least = distance;
  }
  return nearest;
}

int MMOLocalProp::GetFreePlayPos(int iChosen, const MMOActorPlayer& kActor) const {
  const engine::SceneObject* const seat = GetPlayPos(iChosen);
  if (seat == nullptr) return -1;
  const auto* const pet = dynamic_cast<const MMOActorPetBase*>(&kActor);
  // A pet may join its owner on his seat, which IsTaken would otherwise refuse.
  const bool shared = pet != nullptr && pet->GetOwner() != nullptr && GetSeatOf(*pet->GetOwner()) == seat;
  // The search starts at the chosen seat, so that one wins at distance 0 if it is free. If it is
  // taken and others lie 2 and 5 away, the one at 2 is given; if all are taken, -1.
  return shared ? iChosen : GetNearPlayPos(seat->position(), &kActor);
}

// --- sound ---

void MMOLocalProp::PlaySound(eSound eKind, bool bLoop) {
  if (m_kSoundObj) m_kSoundObj->Play3D(eKind, bLoop);
}

void MMOLocalProp::StopSound() {
  if (m_kSoundObj) m_kSoundObj->Stop();
}

}  // namespace client
