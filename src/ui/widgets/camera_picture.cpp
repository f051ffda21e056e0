/*
 * Lets a camera draw into a render target and shows that target in a texture widget. onStart
 * creates the target and shares it between the two, and onFrame keeps it at the number of pixels
 * that the widget covers.
 */
#include "ui/widgets/camera_picture.h"

#include "engine/graphics/render_target.h"
#include "engine/graphics/window.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/ui_root.h"

namespace client {
namespace {

constexpr int kSamples = 4;

}  // namespace

void CameraPicture::describe(engine::Description& d) { d.field("m_kCamera", &CameraPicture::m_kCamera); }

void CameraPicture::onStart() {
  auto* widget = object().get<engine::TextureWidget>();
  // If either is missing, m_kPicture stays null, and that also keeps onFrame from doing anything.
  if (!widget || !m_kCamera) return;
  // One pixel is only a beginning; onFrame sets the real size.
  m_kPicture = std::make_shared<engine::RenderTarget>(1, 1, kSamples);
  m_kCamera->target = m_kPicture;
  widget->setTexture(m_kPicture);
}

// As sharp as the screen, also after its size has changed.
void CameraPicture::onFrame() {
  const auto* widget = m_kPicture ? object().get<engine::TextureWidget>() : nullptr;
  const engine::UiRoot* root = engine::UiRoot::first();
  if (!widget || !root) return;
  // From interface units to pixels: with a view 1000 units high on a screen of 2000 pixels, a
  // widget of 300 units needs 600 pixels.
  const engine::Vec2 size = widget->size() * (engine::screenSize().y / root->viewSize().y);
  m_kPicture->resize(static_cast<int>(size.x), static_cast<int>(size.y));
}

void CameraPicture::SwitchCamera(bool bOn) {
  if (m_kCamera) m_kCamera->setEnabled(bOn);
}

}  // namespace client
