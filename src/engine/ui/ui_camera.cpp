/*
 * Sets up an orthographic camera that draws the interface layer, and finds where a ray meets an
 * object's plane. Cameras join a shared list while they are on, and first(), forLayer() and
 * allOn() answer from it.
 */
#include "engine/ui/ui_camera.h"

#include <cmath>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Wide enough for models among the widgets.
constexpr float kReach = 20;

ActiveList<UiCamera> g_cameras;

}  // namespace

UiCamera::UiCamera() {
  clear = ClearMode::Depth;
  cullingMask = 1u << kLayer;
  depth = 100;
  orthographic = true;
  // Half the height in view, which makes the 2 world units that UiRoot fills.
  orthographicSize = 1;
  near = -kReach;
  far = kReach;
}

void UiCamera::describe(Description& d) {
  Camera::describe(d);
  d.field("touchable", &UiCamera::touchable);
}

const ActiveList<UiCamera>& UiCamera::allOn() { return g_cameras; }
UiCamera* UiCamera::first() { return g_cameras.first(); }

UiCamera* UiCamera::forLayer(int layer) {
  return g_cameras.first([layer](const UiCamera& camera) { return camera.shows(layer); });
}

void UiCamera::onEnable() {
  Camera::onEnable();
  g_cameras.join(*this);
  // Sorted at each enabling, by the depths of that moment; forLayer() relies on this order.
  g_cameras.sort([](const UiCamera& a, const UiCamera& b) { return a.depth < b.depth; });
}

void UiCamera::onDisable() {
  Camera::onDisable();
  g_cameras.leave(*this);
}

std::optional<Vec2> UiCamera::pointOn(const SceneObject& plane, const Ray& ray) {
  const Vec3 normal = plane.forward();
  const float slope = glm::dot(ray.direction, normal);
  if (std::abs(slope) < 1e-5f) return std::nullopt;
  // With the plane 20 units ahead of the origin and a slope of 1 this is 20. A negative distance,
  // behind the origin, counts as well.
  const float distance = glm::dot(plane.position() - ray.origin, normal) / slope;
  const Vec3 place = transformPoint(glm::inverse(plane.matrix()), ray.origin + ray.direction * distance);
  // What is scaled to nothing, as a card in the middle of its flip, can't be met.
  return std::isfinite(place.x + place.y) ? std::optional(Vec2(place)) : std::nullopt;
}

}  // namespace engine
