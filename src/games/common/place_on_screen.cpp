/*
 * Asks the interface camera of the object's layer for the point and gives it depth 0; without a
 * camera or a point the result is empty.
 */
#include "games/common/place_on_screen.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/ui_camera.h"

namespace client {

std::optional<engine::Vec3> PlaceOnScreen(const engine::SceneObject& kPlane, engine::Vec2 vPixels) {
  const engine::UiCamera* camera = engine::UiCamera::forLayer(kPlane.layer());
  const auto place = camera ? camera->pointOn(kPlane, vPixels) : std::nullopt;
  return place ? std::optional(engine::Vec3(*place, 0)) : std::nullopt;
}

}  // namespace client
