/*
 * Shows one chat line either as a text or as an emoji with a label, chosen by a key inside the
 * string. SetChatBox switches the groups and lays out the backgrounds; the height and margin that
 * the chat box reads afterwards come from these.
 */
#include "village/hud/mmo_chat_box_item.h"

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "ui/show_object.h"
#include "ui/widgets/emoji_label.h"
#include "ui/windows/label_text.h"
#include "village/signs/mmo_emoji_box.h"

namespace client {

void MMOChatBoxItem::describe(engine::Description& d) {
  using C = MMOChatBoxItem;
  d.child("Group_Text", &C::m_objGroupText).child("Group_Text/Sprite_BG", &C::m_spriteTextBG);
  d.child("Group_Text/Label", &C::m_labelText);
  d.child("Group_Emoji", &C::m_objGroupEmoji).child("Group_Emoji/Sprite_BG", &C::m_spriteEmojiBG);
  d.child("Group_Emoji/Label", &C::m_labelEmoji).child("Group_Emoji/Sprite_Emoji", &C::m_spriteEmoji);
}

void MMOChatBoxItem::SetChatBox(const std::string& strText) {
  const std::string_view key = MMOEmojiBox::g_strChattingEmojiKey;
  const std::size_t place = strText.find(key);
  m_bEmoji = place != std::string::npos;
  // Both groups are switched each time, as a reused line may have been of the other kind.
  ShowObject(m_objGroupText, !m_bEmoji);
  ShowObject(m_objGroupEmoji, m_bEmoji);
  if (m_bEmoji) {
    // What stands before the key goes trimmed to the label, and what follows it is the sprite's
    // name, taken as it is.
    SetLabelText(m_labelEmoji, engine::trim(std::string_view(strText).substr(0, place)));
    if (m_spriteEmoji) m_spriteEmoji->setSprite(std::string_view(strText).substr(place + key.size()));
  } else if (m_labelText) {
    m_labelText->SetLabelText(strText);
  }
  for (const auto& back : {m_spriteTextBG, m_spriteEmojiBG}) {
    // Laid out at once, because the chat box reads the sizes right after this call.
    if (back) back->layoutNow();
  }
}

float MMOChatBoxItem::GetHeight() const {
  const auto& back = m_bEmoji ? m_spriteEmojiBG : m_spriteTextBG;
  return back ? back->size().y : 0;
}

float MMOChatBoxItem::GetWidthMargin() const {
  if (!m_bEmoji || !m_spriteTextBG || !m_spriteEmojiBG) return 0;
  // Half the difference in width: 400 and 200 give 100. A text has no margin.
  return (m_spriteTextBG->size().x - m_spriteEmojiBG->size().x) / 2;
}

}  // namespace client
