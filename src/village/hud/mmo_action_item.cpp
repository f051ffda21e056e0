/*
 * Shows the sprite of one action and, when its button is pressed, hands that action to the
 * function it was given.
 */
#include "village/hud/mmo_action_item.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/callbacks.h"

namespace client {

void MMOActionItem::describe(engine::Description& d) {
  d.child("Sprite_Action", &MMOActionItem::m_spriteAction);
  d.operation("OnButtonActionItem", &MMOActionItem::OnButtonActionItem);
}

void MMOActionItem::SetMMOActionItem(eMMOActorAction eType, OnSelect funcOnButton) {
  m_eActionType = eType;
  m_funcOnButton = std::move(funcOnButton);
  if (m_spriteAction) m_spriteAction->setSprite(GetActionName(eType));
}

void MMOActionItem::OnButtonActionItem() { Call(m_funcOnButton, m_eActionType); }

// The picker asks this of the prefab, before any item is created from it; null where there is no
// sprite.
std::shared_ptr<engine::SpriteAtlas> MMOActionItem::GetActionAtlas() const {
  return m_spriteAction ? m_spriteAction->atlas() : nullptr;
}

}  // namespace client
