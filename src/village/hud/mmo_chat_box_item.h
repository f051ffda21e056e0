#pragma once

#include <string>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

class EmojiLabel;

// One line of the chat: a text, or an emoji below its sender's name.
class MMOChatBoxItem : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetChatBox(const std::string& strText);
  bool GetIsEmoji() const { return m_bEmoji; }
  float GetHeight() const;
  float GetWidthMargin() const;  // by which it is narrower than a text, on one side

 private:
  engine::Ref<engine::SceneObject> m_objGroupText, m_objGroupEmoji;
  engine::Ref<engine::SpriteWidget> m_spriteTextBG, m_spriteEmojiBG, m_spriteEmoji;
  engine::Ref<EmojiLabel> m_labelText;
  engine::Ref<engine::Label> m_labelEmoji;
  bool m_bEmoji = false;
};

}  // namespace client
