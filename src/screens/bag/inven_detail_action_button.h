#pragma once

#include <cstdint>
#include <string>

#include "engine/core/ref.h"

namespace engine {
class Button;
class Label;
class SceneObject;
class SpriteWidget;
}  // namespace engine

namespace client {

// One of a detail pane's buttons, with a price where it has one.
class InvenDetailActionButton {
 public:
  explicit InvenDetailActionButton(engine::Button& kButton);

  void SetActive(bool bActive, bool bEnableToo);
  // Disabled with a notice it only looks so: a press still reaches the pane, which says why not.
  void SetEnable(bool bEnable, bool bNotifyOnDisable);
  void SetUIName(const std::string& strName);
  void SetUIPrice(std::int32_t iPriceType, const std::string& strPrice);  // an empty one hides it

 private:
  engine::Ref<engine::Button> m_kButton;
  engine::Ref<engine::Label> m_labelButton, m_labelPrice;
  engine::Ref<engine::SceneObject> m_objGroupPrice;
  engine::Ref<engine::SpriteWidget> m_spritePrice;
};

}  // namespace client
