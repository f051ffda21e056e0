/*
 * Keeps the switched-on cameras in one shared list and does the arithmetic between the world, a
 * camera's viewport and screen pixels. onEnable() and onDisable() keep that list and the static
 * searches read it, so a camera that is switched off isn't found. View and projection matrices are
 * worked out anew at each call from the object's place and the fields, unless the camera was given
 * its own. The screen conversions build on the viewport ones and only bring in the viewport's
 * corner and size in pixels.
 */
#include "engine/render/camera.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/render_target.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/window.h"
#include "engine/render/assets.h"
#include "engine/render/registry.h"
#include "engine/render/render_system.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace engine {

constexpr const char* kClearNames[] = {"Sky", "Color", "Depth", "Nothing"};
const auto& enumNames(ClearMode) { return kClearNames; }

// The target, the replacement shader, mirrored and the camera's own matrices have no field here,
// so code has to set them.
void Camera::describe(Description& d) {
  d.field("main", &Camera::main_).field("clear", &Camera::clear).field("background", &Camera::background);
  d.field("cullingMask", &Camera::cullingMask).field("depth", &Camera::depth);
  d.field("near", &Camera::near).field("far", &Camera::far).field("fieldOfView", &Camera::fieldOfView);
  d.field("orthographic", &Camera::orthographic).field("orthographicSize", &Camera::orthographicSize);
  d.field("viewport", &Camera::viewport).field("keepsDepth", &Camera::keepsDepth);
}

ActiveList<Camera>& activeCameras() {
  static ActiveList<Camera> list;
  return list;
}

void Camera::onEnable() { activeCameras().join(*this); }
void Camera::onDisable() { activeCameras().leave(*this); }

void camerasInOrder(const World& world, std::vector<Camera*>& cameras) {
  cameras.clear();
  for (Camera& camera : activeCameras()) {
    if (&camera.world() != &world) continue;
    const auto later = [](const Camera* a, const Camera* b) { return a->depth < b->depth; };
    // upper_bound places a camera behind those of equal depth, so equals keep the order of the
    // list: depths 1, 0, 1 become 0, the first 1, the second 1.
    cameras.insert(std::upper_bound(cameras.begin(), cameras.end(), &camera, later), &camera);
  }
}

std::vector<Camera*> Camera::all(const World& world) {
  std::vector<Camera*> cameras;
  camerasInOrder(world, cameras);
  return cameras;
}

Camera* Camera::main(const World& world) {
  return activeCameras().first([&world](const Camera& c) { return c.main_ && &c.world() == &world; });
}

Camera* Camera::forLayer(const World& world, int layer) {
  Camera* found = nullptr;
  for (Camera* camera : all(world)) {
    if (camera->shows(layer)) found = camera;
  }
  return found;
}

Vec2 Camera::pixelSize() const {
  return (target ? target->size() : screenSize()) * Vec2(viewport.width, viewport.height);
}
Vec2 Camera::pixelCorner() const { return (target ? target->size() : screenSize()) * Vec2(viewport.x, viewport.y); }

float Camera::aspect() const {
  const Vec2 size = pixelSize();
  // A viewport without height would divide by zero, so it counts as square.
  return size.y > 0 ? size.x / size.y : 1;
}

Mat4 Camera::viewMatrix() const {
  return ownView_ ? *ownView_ : engine::viewMatrix(object().position(), object().rotation());
}

Mat4 Camera::projection() const {
  // A matrix of its own wins over near, far, fieldOfView and the viewport's shape until
  // resetProjection().
  if (ownProjection_) return *ownProjection_;
  return orthographic ? engine::orthographic(orthographicSize, aspect(), near, far)
                      : perspective(fieldOfView, aspect(), near, far);
}

CameraView Camera::view() const {
  CameraView result;
  result.view = viewMatrix();
  result.projection = projection();
  result.viewport = viewport;
  result.clear = clear;
  result.background = background;
  // The view gets bare pointers, not shares: the camera must keep its target and shader while the
  // view is in use.
  result.target = target.get();
  result.mirrored = mirrored;
  result.replacement = replacementShader.get();
  return result;
}

Vec3 Camera::worldToViewport(Vec3 point) const {
  const Vec4 seen = viewMatrix() * Vec4(point, 1);
  const Vec4 clip = projection() * seen;
  // A point beside the eye has no place in the picture.
  const float w = std::abs(clip.w) < 1e-6f ? 1e-6f : clip.w;
  // z is taken before projecting, so it is a plain distance. Behind the eye it is negative while x
  // and y may still lie in 0..1, so callers have to look at z as well.
  return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, seen.z};
}

// Projects a point straight ahead at the wanted distance to learn its clip z and w, then scales x
// and y by that w and goes back through the inverse. With x = 0.75 and w = 10, clip x is (0.75 * 2
// - 1) * 10 = 5.
Vec3 Camera::viewportToWorld(Vec3 point) const {
  const Mat4 toClip = projection();
  const Vec4 ahead = toClip * Vec4(0, 0, point.z, 1);
  // Not divided by its depth, so that a point at depth 0 has a place, too: that of the eye.
  const Vec4 clip((Vec2(point.x, point.y) * 2.0f - 1.0f) * ahead.w, ahead.z, ahead.w);
  const Vec4 world = glm::inverse(toClip * viewMatrix()) * clip;
  return Vec3(world) / world.w;
}

Vec3 Camera::worldToScreen(Vec3 point) const {
  const Vec3 share = worldToViewport(point);
  return {Vec2(share) * pixelSize() + pixelCorner(), share.z};
}

Vec3 Camera::screenToWorld(Vec3 point) const {
  // At least one pixel, so that an empty viewport doesn't divide by zero.
  return viewportToWorld({(Vec2(point) - pixelCorner()) / glm::max(pixelSize(), Vec2(1)), point.z});
}

Ray Camera::screenRay(Vec2 point) const {
  const Vec3 from = screenToWorld({point, near});
  return {from, normalizedOrZero(screenToWorld({point, far}) - from)};
}

std::array<Vec3, 4> Camera::corners(float distance) const {
  return {viewportToWorld({0, 0, distance}), viewportToWorld({0, 1, distance}), viewportToWorld({1, 1, distance}),
          viewportToWorld({1, 0, distance})};
}

void Camera::render() { RenderSystem::drawNow(*this); }

}  // namespace engine
