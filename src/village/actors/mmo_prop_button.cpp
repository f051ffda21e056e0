/*
 * Ties a prop button's settings and events to the names that scene descriptions use, and makes the
 * button known to the actor manager once it starts.
 */
#include "village/actors/mmo_prop_button.h"

#include "engine/scene/description.h"
#include "village/actors/mmo_actor_manager.h"

namespace client {

void MMOPropButton::describe(engine::Description& d) {
  using B = MMOPropButton;
  d.field("m_fExcuteDistance", &B::m_fExcuteDistance).field("m_bOnlyOnActorPos", &B::m_bOnlyOnActorPos);
  d.field("m_transActorPos", &B::m_transActorPos).field("m_funcOnButton", &B::m_funcOnButton);
  d.field("m_funcOnSelect", &B::m_funcOnSelect).field("m_funcOnDeselect", &B::m_funcOnDeselect);
}

void MMOPropButton::onStart() { MMOActorManager::AddPropButton(this); }

}  // namespace client
