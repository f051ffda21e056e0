#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {
class Description;
class SpriteWidget;
}  // namespace engine

namespace client {

// The picture of a ready item in a game's strip.
class RunReadyItem : public engine::Component {
 public:
  void RefreshItem();

  static void describe(engine::Description& d);

 private:
  std::int32_t ItemIndex = 0;  // in the game's list
  engine::Ref<engine::SpriteWidget> m_spriteIcon;
};

}  // namespace client
