#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/sign_fade.h"

namespace engine {
class Label;
}  // namespace engine

namespace client {

class MMOPropButton;
class SignInView;

// The plate above a villager. A tap on it leads the player there. While it would hang before the avatar's face it isn't
// there.
class MMONPCName : public engine::Component, public TapPlate {
 public:
  static constexpr int kLateOrder = 120;  // when the camera has moved and signs have their size

  static void describe(engine::Description& d);
  void SetUIString();
  bool IsThere() const override { return m_kPropButton && m_kFade.IsThere(); }
  bool OnButtonNPCName() override;

  void onCreate() override { SetUIString(); }
  void onStart() override { run(ProcessIcon()); }
  void onLate() override;

 private:
  engine::Routine ProcessIcon();
  void FitTapArea();

  std::int32_t m_iNameID = 0;
  std::string m_strIconFXName;  // an effect beside the name
  engine::Ref<engine::Label> m_labelName;
  engine::Ref<MMOPropButton> m_kPropButton;
  engine::Ref<SignInView> m_kSign;
  float m_fTapRadius = 0;  // at the sign's full size
  SignFade m_kFade;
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
