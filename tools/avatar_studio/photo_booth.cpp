/*
 * Photographs renderers with a camera of its own that draws only when asked. The first take()
 * measures the subjects as the camera would see them and passes a middle and a half size to the
 * second, which places the camera, draws at several times the wanted size and shrinks the result.
 * Both build the same rotation from the angle, and the measured size fits only as long as they
 * agree.
 */
#include "tools/avatar_studio/photo_booth.h"

#include <algorithm>
#include <memory>

#include "engine/graphics/render_target.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {
namespace {

using engine::Vec3;

constexpr int kFiner = 4;       // drawn larger first, for smooth edges
constexpr float kDistance = 5;  // of the camera
constexpr float kMargin = 1.06f;
constexpr float kPitch = 8;

// A skinned mesh is baked so that its present pose is measured. A renderer of another kind, or one
// without a mesh, gives no points and so doesn't count in the bounds.
engine::MeshData shapeOf(const engine::Renderer& renderer) {
  if (const auto* skinned = dynamic_cast<const engine::SkinnedMeshRenderer*>(&renderer)) return skinned->bake();
  const auto* plain = dynamic_cast<const engine::MeshRenderer*>(&renderer);
  return plain != nullptr && plain->sharedMesh() != nullptr ? plain->sharedMesh()->data() : engine::MeshData();
}

}  // namespace

PhotoBooth::PhotoBooth(engine::World& world, int pixels)
    : pixels_(pixels), camera_(world.create("Camera")->add<engine::Camera>()) {
  camera_->clear = engine::ClearMode::Color;
  camera_->background = {0, 0, 0, 0};
  camera_->orthographic = true;
  camera_->target = std::make_shared<engine::RenderTarget>(pixels_ * kFiner, pixels_ * kFiner, 4);
  // Switched off so that the world's usual drawing passes it by; take() calls render() itself.
  camera_->setEnabled(false);
}

engine::Image PhotoBooth::take(const std::vector<engine::Renderer*>& subjects, float angle, float share) {
  const engine::Quat turn = engine::fromEuler({kPitch, angle, 0});
  engine::Bounds seen;  // in the camera's directions
  for (const engine::Renderer* renderer : subjects) {
    for (const Vec3 position : shapeOf(*renderer).positions) {
      // The conjugate undoes the camera's turn, so x and y of the bounds are the picture's width
      // and height.
      seen.add(glm::conjugate(turn) * renderer->object().toWorld(position));
    }
  }
  // The centre is turned back into the world. The picture is square, so the longer side decides: 2
  // wide and 1 high gives 2 * 0.5 * 1.06 = 1.06, and a share of 0.5 doubles that to 2.12. The
  // share must not be zero.
  return take(turn * seen.center(), std::max(seen.size().x, seen.size().y) * 0.5f * kMargin / share, angle);
}

engine::Image PhotoBooth::take(Vec3 middle, float halfSize, float angle) {
  const engine::Quat turn = engine::fromEuler({kPitch, angle, 0});
  // The view is orthographic, so the distance doesn't change the size; it only keeps the subject
  // in front of the camera.
  camera_->object().setPose(middle - turn * engine::kForward * kDistance, turn);
  camera_->orthographicSize = halfSize;
  camera_->render();
  engine::Image picture = camera_->target->read();
  // This comes before the shrinking, which blends neighbouring pixels and would mix the clear
  // black ground into the outlines.
  picture.bleedEdges();
  return picture.resized(pixels_, pixels_);
}

}  // namespace client
