#pragma once

#include <cstdint>
#include <string>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "ui/windows/window_callbacks.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

struct PopupCustomButtonData {
  CommonCallBack m_funcOnButton{};
  std::string m_strButtonSpriteName{};  // empty: the template's
  std::string m_strButtonName{};        // empty: "OK"
  engine::Color m_colorButtonName{0, 0, 0, 1};
  bool m_bOnBackAction = false;  // the back key presses it
  float m_fAutoActionTime = -1;  // seconds after which it presses itself; 0 and below: never
};

// One of a custom popup's buttons.
class PopupCustomButton : public engine::Component {
 public:
  void SetCustomButton(const PopupCustomButtonData& kData);
  void UpdateTimer(float fSeconds);
  void OnButtonAction();
  bool OnBackClose();  // false where the back key isn't meant for it

  static void describe(engine::Description& d);

 private:
  PopupCustomButtonData m_kCustomButtonData;
  engine::Ref<engine::Label> m_labelName;
  engine::Ref<engine::SceneObject> m_objGroupTimer;
  engine::Ref<engine::Label> m_labelTimer;
  float m_fTimer = -1;
  std::int32_t m_iVisibleTime = -1;
};

}  // namespace client
