/*
 * Lets a texture drift by adding speed times frame time to its coordinates, beginning with those
 * the widget had at creation.
 */
#include "ui/widgets/ui_texture_uv.h"

#include <cmath>

#include "engine/scene/world.h"
#include "engine/ui/sprite_widget.h"

namespace client {

void UITextureUV::describe(engine::Description& d) {
  d.field("xspeed", &UITextureUV::xspeed).field("yspeed", &UITextureUV::yspeed);
}

void UITextureUV::onCreate() {
  m_texture = object().get<engine::TextureWidget>();
  if (m_texture) m_uv = m_texture->uv();
}

void UITextureUV::onFrame() {
  if (!m_texture) return;
  // Whole textures count for nothing and would cost precision in time.
  const float seconds = world().clock().deltaTime();
  // 0.9 plus 0.2 becomes 0.1. fmod keeps the sign, so a negative speed ends up between 0 and -1.
  m_uv.x = std::fmod(m_uv.x + xspeed * seconds, 1.0f);
  m_uv.y = std::fmod(m_uv.y + yspeed * seconds, 1.0f);
  m_texture->setUv(m_uv);
}

}  // namespace client
