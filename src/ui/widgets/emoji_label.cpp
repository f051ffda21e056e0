/*
 * Replaces the emoji in a label's text by sprite objects. SetLabelText removes the pictures of the
 * text before, lets TakeEmoji swap each emoji for a blank while noting its index and name, and
 * gives the result to the label. PlaceEmoji then asks the label where the blanks were printed and
 * puts a picture from CreateEmoji on each. The text must be set before the places are read, as
 * they belong to the text that the label has.
 */
#include "ui/widgets/emoji_label.h"

#include <algorithm>
#include <cmath>

#include "engine/core/text.h"
#include "engine/render/assets.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "net/web/reply_reader.h"

namespace client {

void EmojiLabel::describe(engine::Description& d) {
  d.field("m_kEmojiAtlas", &EmojiLabel::m_kEmojiAtlas).field("m_iEmojiDepth", &EmojiLabel::m_iEmojiDepth);
  d.field("m_fEmojiOffsetY", &EmojiLabel::m_fEmojiOffsetY);
}

// A text that stands in content.
void EmojiLabel::onStart() {
  // GetLabel sets the flag, so an earlier SetLabelText from code skips this. Reading the label's
  // text a second time would remove the pictures and turn their blanks into plain spaces.
  if (!m_bInit) SetLabelText();
}

// Looks for the label once. If there is none, the component asks for its own removal and later
// calls return null.
engine::Label* EmojiLabel::GetLabel() {
  if (!m_bInit) {
    m_bInit = true;
    m_label = object().get<engine::Label>();
    if (!m_label) destroy();
  }
  return m_label.get();
}

void EmojiLabel::SetLabelText() {
  if (const engine::Label* label = GetLabel()) SetLabelText(label->text());
}

void EmojiLabel::SetLabelText(std::string strText, bool bParseEmoji) {
  engine::Label* label = GetLabel();
  if (label == nullptr) return;
  for (const auto& emoji : m_listEmoji) {
    if (emoji) emoji->destroyNow();
  }
  m_listEmoji.clear();
  std::vector<Emoji> listEmoji;
  // Without parsing, the text goes in as it is, and the old pictures are gone all the same.
  if (bParseEmoji) strText = TakeEmoji(ParseUTF32(strText), listEmoji);
  label->setText(strText);
  if (!listEmoji.empty()) PlaceEmoji(listEmoji);
}

// Puts a blank in the place of each emoji. Blanks that somebody typed become plain spaces, and with every emoji gone
// a character's place is its index.
std::string EmojiLabel::TakeEmoji(const std::string& strText, std::vector<Emoji>& listEmoji) {
  constexpr char32_t kLastPlain = 0xffff;
  // In UTF-32 each code point is one element, so a swap leaves the other indices as they are.
  // "Hi", U+1F600 and "!" give index 2 with the name "1f600", and the text keeps its four
  // characters.
  std::u32string text = engine::toUtf32(strText);
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] == ms_chSpace) text[i] = U' ';
    // Symbols up to 0xffff stay text. Above that each code point gets a picture of its own, so a
    // flag made of two code points becomes two pictures.
    if (text[i] <= kLastPlain) continue;
    listEmoji.push_back({static_cast<int>(i), engine::toLowerAscii(engine::hexUpper(text[i]))});
    text[i] = ms_chSpace;
  }
  return engine::toUtf8(text);
}

void EmojiLabel::PlaceEmoji(const std::vector<Emoji>& listEmoji) {
  const engine::Vec2 size = m_label->size();
  const engine::Vec2 corner = m_label->textCorner() + engine::Vec2(0, m_fEmojiOffsetY);
  const std::vector<engine::PlacedCharacter> characters = m_label->characters();
  auto character = characters.begin();
  for (const Emoji& emoji : listEmoji) {
    const auto isBlank = [&emoji](const engine::PlacedCharacter& c) { return c.textIndex == emoji.iIndex; };
    // Relies on both lists being in the order of the text: each search goes on behind the last
    // blank found. An emoji whose blank is missing leaves that position alone for the next one.
    const auto blank = std::find_if(character, characters.end(), isBlank);
    if (blank == characters.end()) continue;  // not printed
    character = blank + 1;
    // What sticks out of the label is cut off with its line.
    const engine::Vec2 low = blank->lowerLeft, high = blank->upperRight;
    // Measured from the label's upper left corner, with y going down to minus the height. In a
    // label 200 wide, a blank from x 190 to 210 gets no picture.
    if (low.x < 0 || high.x > size.x || high.y > 0 || low.y < -size.y) continue;
    engine::SceneObject* picture = CreateEmoji(emoji.strName);
    picture->setLocalPosition(engine::Vec3(corner + (low + high) * 0.5f, 0));
    m_listEmoji.emplace_back(picture);
  }
}

engine::SceneObject* EmojiLabel::CreateEmoji(const std::string& strName) {
  engine::SceneObject* emoji = world().create(strName, &object());
  emoji->setLayer(object().layer());
  const engine::Sprite* sprite = m_kEmojiAtlas ? m_kEmojiAtlas->find(strName) : nullptr;
  if (sprite == nullptr && m_kEmojiAtlas) sprite = m_kEmojiAtlas->find(ms_strFallback);
  // If the fallback is missing too, the object stays without a widget, and PlaceEmoji still has
  // something to place and remove.
  if (sprite == nullptr) return emoji;

  auto* widget = emoji->add<engine::SpriteWidget>();
  widget->setAtlas(m_kEmojiAtlas);
  widget->setSprite(sprite->name);
  widget->setDepth(m_iEmojiDepth);
  const float fHeight = std::floor(GetEmojiHeight());
  // The width follows the sprite's shape: font size 24 gives a height of 21, and a sprite of 64 by
  // 32 becomes 42 by 21. A sprite without height counts as square.
  const float fShape = sprite->size.y > 0 ? sprite->size.x / sprite->size.y : 1;
  widget->setSize({fHeight * fShape, fHeight});
  return emoji;
}

float EmojiLabel::GetEmojiHeight() {
  const engine::Label* label = GetLabel();
  return label ? static_cast<float>(label->finalFontSize()) * 0.9f : 0;
}

// Lays out the label only; the pictures stay where SetLabelText last put them.
void EmojiLabel::UpdateLabel() {
  if (engine::Label* label = GetLabel()) label->layoutNow();
}

}  // namespace client
