#pragma once

#include <string_view>

#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

namespace engine {
class Description;
class SpriteWidget;
}  // namespace engine

namespace client {

// Shows while it is pressed, and enters itself in the pad's value.
class DigitalButton : public engine::Component, public engine::PointerHandler {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;
  void onDisable() override { Show(false); }  // hidden, it would never hear of the finger's end
  void onPress(const engine::Pointer&) override;
  void onRelease(const engine::Pointer&) override;

 private:
  void Show(bool bPressed);

  int BitValue = 0;  // numbers of the bits
  int BitValue2 = 0;
  engine::Ref<engine::SceneObject> OnObject;  // seen while it is pressed
  engine::Ref<engine::SceneObject> OnObject2;
};

// The look of the C button. It can be touched even where it looks disabled.
class CButton : public engine::Component {
 public:
  void SetSprite(std::string_view strEnabled, std::string_view strDisabled);
  void EnableButton(bool bEnable);
  void ShowButton(bool bShow);

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::SpriteWidget> m_kEnabledSprite;
  engine::Ref<engine::SpriteWidget> m_kDisabledSprite;
};

}  // namespace client
