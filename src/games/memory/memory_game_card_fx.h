#pragma once

#include <string_view>

#include "engine/scene/component.h"

namespace engine {
class Description;
class SpriteWidget;
}  // namespace engine

namespace client {

// The card of a found pair, enlarged before its skill. Its template's animation dissolves it.
class MemoryGameCardFX : public engine::Component {
 public:
  void SetCard(std::string_view strSpriteName, int iWidth, int iHeight);

  static void describe(engine::Description& d);
  void onLate() override;

 private:
  engine::Ref<engine::SpriteWidget> m_kCardImage;
  float m_fMaskAmount = 0;  // moved by the animation
  float m_fOldAmount = 0;
};

}  // namespace client
