/*
 * Adjusts what a camera shows and where on the screen. Viewports are shares of the screen from 0
 * to 1, so sizes in pixels or interface units are divided by the screen's before they are set.
 */
#include "foundation/scene/camera_helpers.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/shader.h"
#include "engine/graphics/window.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace client {

void KeepSameView(engine::Camera& kCamera) {
  constexpr float kUsualAspect = 16.0f / 9;
  const engine::Vec2 screen = engine::screenSize();
  // A screen of 1000 by 1000 gives 562.5, rounded up to 563, so a height of 0.563. Wider screens
  // than usual would come out above 1 and are held there.
  kCamera.viewport = {0, 0, 1, std::min(std::ceil(screen.x / kUsualAspect) / screen.y, 1.0f)};  // whole pixels
}

void MirrorCamera::onPreCull(engine::Camera& camera) {
  // The flip is multiplied onto the present projection. Without going back to the plain one first,
  // a second flip would undo the first.
  camera.resetProjection();
  camera.setProjection(camera.projection() * engine::composeMatrix({}, engine::kNoRotation, {-1, 1, 1}));
}

void CameraShaderReplacer::describe(engine::Description& d) {
  d.field("replacementShader", &CameraShaderReplacer::replacementShader);
}

void CameraShaderReplacer::onStart() {
  if (auto* camera = object().get<engine::Camera>()) camera->replacementShader = engine::findShader(replacementShader);
}

void GameViewPort::describe(engine::Description& d) {
  d.field("targetCamera", &GameViewPort::targetCamera).field("FixedHeight", &GameViewPort::FixedHeight);
  d.field("Width", &GameViewPort::Width).field("Height", &GameViewPort::Height);
  d.field("HeightMargin", &GameViewPort::HeightMargin);
}

void GameViewPort::Play() {
  // A FixedHeight of zero would be divided by below; the viewport then stays as it was.
  if (!targetCamera || FixedHeight <= 0) return;
  const engine::Vec2 screen = engine::screenSize();
  const float unit = 1.0f / static_cast<float>(FixedHeight);  // share of the height
  const float width = static_cast<float>(Width) * unit * screen.y / screen.x;
  const float height = static_cast<float>(Height) * unit;
  // With the default sizes on 1920 by 1080, the width is 912 / 720 * 1080 / 1920 = 0.7125 and the
  // height 454 / 720 = 0.631. That puts the left edge at 0.144 and the lower one at 0.185 + 0.028
  // = 0.2125.
  targetCamera->viewport = {(1 - width) / 2, (1 - height) / 2 + static_cast<float>(HeightMargin) * unit, width, height};
}

}  // namespace client
