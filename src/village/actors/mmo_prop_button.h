#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"

namespace client {

// A point that the player walks to, and then something happens.
class MMOPropButton : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void Excute() { m_funcOnButton.invoke(*this); }
  void OnSelect() { m_funcOnSelect.invoke(*this); }
  void OnDeselect() { m_funcOnDeselect.invoke(*this); }
  engine::SceneEvent& GetOnButton() { return m_funcOnButton; }

  void onStart() override;  // the actor manager learns of it

  float m_fExcuteDistance = 0.5f;  // on the ground
  bool m_bOnlyOnActorPos = false;  // only after walking to the place below
  engine::Ref<engine::SceneObject> m_transActorPos;

 private:
  engine::SceneEvent m_funcOnButton, m_funcOnSelect, m_funcOnDeselect;
};

}  // namespace client
