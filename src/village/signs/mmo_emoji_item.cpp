/*
 * Shows one emoji by turning its number into a sprite name. The long setter makes it a button for
 * the picker or a plain picture, and a tap passes the number to the stored callback.
 */
#include "village/signs/mmo_emoji_item.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/sprite_widget.h"
#include "ui/show_object.h"

namespace client {

void MMOEmojiItem::describe(engine::Description& d) {
  // The background may be missing from the object; ShowObject is then called with an empty Ref.
  d.optionalChild("Sprite_BG", &MMOEmojiItem::m_spriteBG).child("Sprite_Emoji", &MMOEmojiItem::m_spriteEmoji);
  d.operation("OnButtonEmojiItem", &MMOEmojiItem::OnButtonEmojiItem);
}

// The number is padded to two places, which must match the names in the atlas.
std::string MMOEmojiItem::GetSpriteName(std::int32_t iID) { return engine::padded(iID, 2); }

void MMOEmojiItem::SetMMOEmojiItem(std::int32_t iID, CommonCallBackInt funcOnButton, bool bStripBG) {
  SetMMOEmojiItem(iID);
  m_funcOnButton = std::move(funcOnButton);
  // An empty callback turns the button off, so a picture that is just shown takes no taps.
  if (auto* button = object().get<engine::Button>()) button->setEnabled(m_funcOnButton != nullptr);
  ShowObject(m_spriteBG, !bStripBG);
}

// Changes the picture alone; callback, button and background stay as they were.
void MMOEmojiItem::SetMMOEmojiItem(std::int32_t iID) {
  m_iID = iID;
  if (m_spriteEmoji) m_spriteEmoji->setSprite(GetSpriteName(iID));
}

void MMOEmojiItem::OnButtonEmojiItem() { Call(m_funcOnButton, m_iID); }

std::shared_ptr<engine::SpriteAtlas> MMOEmojiItem::GetEmojiAtlas() const {
  return m_spriteEmoji ? m_spriteEmoji->atlas() : nullptr;
}

}  // namespace client
