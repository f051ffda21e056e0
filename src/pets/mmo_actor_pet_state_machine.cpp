/*
 * Decides which state a pet may enter from which, and makes the state objects.
 * MMOActorPet::FireEvent supplies an event and perhaps a parameter; the table names the next state
 * and CreateState builds it. A new Action may replace a running one, but Ride while riding is
 * ignored, and from WaitForFishing the way out is Follow.
 */
#include "pets/mmo_actor_pet_state_machine.h"

#include "pets/mmo_actor_pet_states.h"

namespace client {
namespace {

using State = eMMOActorPetState;
using Event = eMMOActorPetEvent;

// Events that aren't listed for a state are ignored.
const MMOActorPetStateMachine::Transitions kTransitions{
    {State::Idle,
     {{Event::Follow, State::Follow},
      {Event::Ride, State::Ride},
      {Event::Action, State::Action},
      {Event::WaitForFishing, State::WaitForFishing}}},
    {State::Follow,
     {{Event::Ride, State::Ride}, {Event::WaitForFishing, State::WaitForFishing}, {Event::None, State::Idle}}},
    {State::Ride, {{Event::Follow, State::Follow}, {Event::Action, State::Action}}},
    {State::Action, {{Event::Follow, State::Follow}, {Event::Action, State::Action}}},
    {State::WaitForFishing, {{Event::Follow, State::Follow}}},
};

}  // namespace

// Belongs before Start: it supplies the actor, the table and the first state.
void MMOActorPetStateMachine::Initialize(MMOActorPet& kActor) {
  m_kActor = &kActor;
  SetStateTransition(kTransitions);
  SetInitialState(State::Idle);
}

std::unique_ptr<MMOActorPetStateMachine::StateObject> MMOActorPetStateMachine::CreateState(State eState,
                                                                                           const ParamPtr& kParam) {
  if (!m_kActor) return nullptr;
  switch (eState) {
    case State::Idle:
      return std::make_unique<MMOActorPetState_Idle>(*m_kActor);
    case State::Follow:
      return std::make_unique<MMOActorPetState_Follow>(*m_kActor);
    case State::Ride:
      // A null parameter is normal for an event that carried nothing. Ride then gets no prop and
      // looks for a seat near the owner's, and Action gets 0, which is None.
      return std::make_unique<MMOActorPetState_Ride>(*m_kActor, kParam != nullptr ? kParam->kProp : nullptr,
                                                     kParam != nullptr && kParam->bAtOnce);
    case State::Action:
      return std::make_unique<MMOActorPetState_Action>(
          *m_kActor, static_cast<eMMOActorPetAction>(kParam != nullptr ? kParam->iAction : 0));
    case State::WaitForFishing:
      return std::make_unique<MMOActorPetState_WaitForFishing>(*m_kActor);
    default:
      return nullptr;
  }
}

}  // namespace client
