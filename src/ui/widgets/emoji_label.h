#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class SpriteAtlas;
struct PlacedCharacter;
}  // namespace engine

namespace client {

// Shows the emoji of a label as the client's own pictures, the same on every device. The text keeps a blank for each.
class EmojiLabel : public engine::Component {
 public:
  static constexpr const char* ms_strFallback = "1f1ee";  // for emoji that have no picture
  static constexpr char32_t ms_chSpace = 0x2001;          // the blank

  void SetLabelText();  // finds the emoji of the text that the label has
  void SetLabelText(std::string strText, bool bParseEmoji = true);
  void UpdateLabel();
  engine::Label* GetLabel();
  engine::SceneObject* CreateEmoji(const std::string& strName);
  float GetEmojiHeight();

  static void describe(engine::Description& d);
  void onStart() override;

 private:
  struct Emoji {
    int iIndex;  // of its blank
    std::string strName;
  };
  static std::string TakeEmoji(const std::string& strText, std::vector<Emoji>& listEmoji);
  void PlaceEmoji(const std::vector<Emoji>& listEmoji);

  std::shared_ptr<engine::SpriteAtlas> m_kEmojiAtlas;
  int m_iEmojiDepth = 1;
  float m_fEmojiOffsetY = 0;
  engine::Ref<engine::Label> m_label;
  std::vector<engine::Ref<engine::SceneObject>> m_listEmoji;
  bool m_bInit = false;
};

}  // namespace client
