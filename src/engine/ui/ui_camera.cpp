#include "engine/ui/ui_camera.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Wide enough for models among the widgets.
constexpr float kReach = 20;

std::vector<UiCamera*> g_cameras;

}  // namespace

UiCamera::UiCamera() {
  clear = ClearMode::Depth;
  cullingMask = 1u << kLayer;
  depth = 100;
  orthographic = true;
  orthographicSize = 1;
  near = -kReach;
  far = kReach;
}

void UiCamera::describe(Description& d) {
  Camera::describe(d);
  d.field("touchable", &UiCamera::touchable);
}

const std::vector<UiCamera*>& UiCamera::allOn() { return g_cameras; }
UiCamera* UiCamera::first() { return g_cameras.empty() ? nullptr : g_cameras.front(); }

UiCamera* UiCamera::forLayer(int layer) {
  const auto found = std::find_if(g_cameras.begin(), g_cameras.end(), [layer](UiCamera* c) { return c->shows(layer); });
  return found == g_cameras.end() ? nullptr : *found;
}

void UiCamera::onEnable() {
  Camera::onEnable();
  const auto place = std::find_if(g_cameras.begin(), g_cameras.end(), [this](UiCamera* c) { return c->depth > depth; });
  g_cameras.insert(place, this);
}

void UiCamera::onDisable() {
  Camera::onDisable();
  std::erase(g_cameras, this);
}

std::optional<Vec2> UiCamera::pointOn(const SceneObject& plane, const Ray& ray) {
  const Vec3 normal = plane.forward();
  const float slope = glm::dot(ray.direction, normal);
  if (std::abs(slope) < 1e-5f) return std::nullopt;
  const float distance = glm::dot(plane.position() - ray.origin, normal) / slope;
  return Vec2(plane.toLocal(ray.origin + ray.direction * distance));
}

}  // namespace engine
