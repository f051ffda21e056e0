#pragma once

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class TextureWidget;
}  // namespace engine

namespace client {

// Lets a repeating texture run through its widget.
class UITextureUV : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  float xspeed = 0;  // textures a second
  float yspeed = 1;
  engine::Ref<engine::TextureWidget> m_texture;
  engine::Rect m_uv;
};

}  // namespace client
