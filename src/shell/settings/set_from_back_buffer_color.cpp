/*
 * Copies the background colour of the frame camera into a widget's material on every frame, so
 * that a changed background shows without a notice. The camera is looked up once, in onCreate.
 */
#include "shell/settings/set_from_back_buffer_color.h"

#include "engine/graphics/material.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/sprite_widget.h"
#include "options/stored_options.h"

namespace client {

void SetFromBackBufferColor::describe(engine::Description& d) {
  d.field("targetTexture", &SetFromBackBufferColor::targetTexture);
}

void SetFromBackBufferColor::onCreate() {
  // A widget set through the description wins over the one on this object.
  if (!targetTexture) targetTexture = object().get<engine::TextureWidget>();
  m_targetCam = StoredOptions::GetFrameCamera();
}

void SetFromBackBufferColor::onFrame() {
  if (!targetTexture || !m_targetCam || targetTexture->material() == nullptr) return;
  targetTexture->material()->setColor("_MulColor", m_targetCam->background);
}

}  // namespace client
