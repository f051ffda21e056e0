#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace engine {
class Button;
class Description;
class Label;
class SpriteWidget;
class Toggle;
}  // namespace engine

namespace client {

// The button of a ready item. It can be pressed while the player has some and may use one.
class MemoryUserParamSkill : public engine::Component {
 public:
  void SetMemoryUserParamSkill(std::int32_t iCount, CommonCallBackInt funcOnButton);
  void SetCount(std::int32_t iCount);
  void SetActive(bool bActive);
  void SetToggle(bool bOn);  // on while the item counts
  void OnButton();
  std::int32_t GetParamID() const { return m_iParamID; }

  static void describe(engine::Description& d);

 private:
  std::int32_t m_iParamID = 0;
  engine::Ref<engine::SpriteWidget> m_spriteIcon, m_spriteDeco;
  engine::Ref<engine::Label> m_labelCount;
  engine::Ref<engine::Button> m_button;
  engine::Ref<engine::Toggle> m_toggleUse;
  CommonCallBackInt m_funcOnButton;
  std::int32_t m_iCount = 0;
  bool m_bActive = false;
};

}  // namespace client
