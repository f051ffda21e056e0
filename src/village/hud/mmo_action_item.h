/*
 * Declares a picker button that holds an action and the function to call with it, both set by one
 * call after creation.
 */
#pragma once

#include <functional>
#include <memory>

#include "engine/scene/component.h"
#include "village/common/actor_values.h"

namespace engine {
class Description;
class SpriteAtlas;
class SpriteWidget;
}  // namespace engine

namespace client {

// One gesture in its picker.
class MMOActionItem : public engine::Component {
 public:
  using OnSelect = std::function<void(eMMOActorAction eAction)>;
  static void describe(engine::Description& d);

  void SetMMOActionItem(eMMOActorAction eType, OnSelect funcOnButton);
  void OnButtonActionItem();
  std::shared_ptr<engine::SpriteAtlas> GetActionAtlas() const;

 private:
  engine::Ref<engine::SpriteWidget> m_spriteAction;
  OnSelect m_funcOnButton;
  // Stays NONE until SetMMOActionItem gives the item its action.
  eMMOActorAction m_eActionType = MMO_ACTOR_ACTION_NONE;
};

}  // namespace client
