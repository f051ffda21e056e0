#pragma once

#include "village/actors/mmo_actor_player.h"

namespace client {

enum class eMMOActorPetEvent : std::int32_t { None, Follow, Ride, Action, WaitForFishing };

// A pet as its owner knows it. The class "MMOActorPet" of the pets' library is one; without it nobody has a pet.
class MMOActorPetBase : public MMOActorPlayer {
 public:
  struct Event {
    eMMOActorPetEvent eKind = eMMOActorPetEvent::None;
    MMOLocalProp* kProp = nullptr;  // on which to ride; none: the owner's
    std::int32_t iAction = 0;       // 1 to 4
    bool bAtOnce = false;           // it sits there already, instead of walking to its seat
  };

  virtual bool InitPet(std::int32_t iPetID) = 0;    // false where there is no such model
  virtual bool FireEvent(const Event& kEvent) = 0;  // false where it refuses
  virtual void GrowUp() = 0;
  virtual std::int32_t GetTableID() const = 0;  // of its form

  void SetOwner(MMOActorPlayer& kOwner) { m_kOwner = &kOwner; }
  MMOActorPlayer* GetOwner() const { return m_kOwner.get(); }

 private:
  engine::Ref<MMOActorPlayer> m_kOwner;
};

}  // namespace client
