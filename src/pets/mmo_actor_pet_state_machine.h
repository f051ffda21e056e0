#pragma once

#include <cstdint>
#include <memory>

#include "pets/simple_state_machine.h"
#include "village/actors/mmo_actor_pet_base.h"

namespace client {

class MMOActorPet;

enum class eMMOActorPetState : std::int32_t { None, Idle, Follow, Ride, Action, WaitForFishing };
enum class eMMOActorPetAction : std::int32_t { None, Eat, Stroke, Sit, Lie };

// What a pet wants: to stay near its owner, to ride where he rides, to do what he asks for.
class MMOActorPetStateMachine
    : public SimpleStateMachine<eMMOActorPetState, eMMOActorPetEvent, MMOActorPetBase::Event> {
 public:
  void Initialize(MMOActorPet& kActor);

 private:
  std::unique_ptr<StateObject> CreateState(eMMOActorPetState eState, const ParamPtr& kParam) override;

  engine::Ref<MMOActorPet> m_kActor;
};

}  // namespace client
