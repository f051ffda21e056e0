/*
 * Declares the emoji item shared by picker and bubbles, which also gives the picker access to its
 * atlas.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace engine {
class Description;
class SpriteAtlas;
class SpriteWidget;
}  // namespace engine

namespace client {

// One emoji picture, in the picker and in bubbles.
class MMOEmojiItem : public engine::Component {
 public:
  static void describe(engine::Description& d);
  static std::string GetSpriteName(std::int32_t iID);

  // Sets up the whole item; an empty funcOnButton disables its button, and bStripBG hides the
  // background.
  void SetMMOEmojiItem(std::int32_t iID, CommonCallBackInt funcOnButton, bool bStripBG);
  void SetMMOEmojiItem(std::int32_t iID);
  void OnButtonEmojiItem();
  // Null without a picture widget.
  std::shared_ptr<engine::SpriteAtlas> GetEmojiAtlas() const;

 private:
  engine::Ref<engine::SceneObject> m_spriteBG;
  engine::Ref<engine::SpriteWidget> m_spriteEmoji;
  CommonCallBackInt m_funcOnButton;
  std::int32_t m_iID = 0;
};

}  // namespace client
