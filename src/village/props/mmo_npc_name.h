#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "village/actors/mmo_actor_controller.h"

namespace engine {
class Label;
}

namespace client {

class MMOPropButton;

// The plate above a villager. A tap on it leads the player there.
class MMONPCName : public engine::Component, public TapPlate {
 public:
  static void describe(engine::Description& d);
  void SetUIString();
  bool OnButtonNPCName() override;

  void onCreate() override { SetUIString(); }
  void onStart() override { run(ProcessIcon()); }

 private:
  engine::Routine ProcessIcon();

  std::int32_t m_iNameID = 0;
  std::string m_strIconFXName;  // an effect beside the name
  engine::Ref<engine::Label> m_labelName;
  engine::Ref<MMOPropButton> m_kPropButton;
};

// Effects that a villager's movement switches on: a state names this with "MMONPCAnimatorFXControl".
class MMONPCAnimatorFX : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void SetActiveFX(bool bActive);
  void onCreate() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> m_kFXList;
};

}  // namespace client
