/*
 * Turns a sprite into one textured quad in the object's own plane and hands it to the camera's
 * list, where the object's matrix places it. Drawing and bounds start from the same local
 * rectangle, so the box matches what is drawn. Flipping mirrors only the texture coordinates and
 * leaves both as they are.
 */
#include "engine/render/sprite_renderer.h"

#include <array>

#include "engine/graphics/camera_view.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/material.h"
#include "engine/render/quad_indices.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace engine {

void SpriteRenderer::describe(Description& d) {
  Renderer::describe(d);
  d.field("sprite", &SpriteRenderer::sprite_).field("color", &SpriteRenderer::color_);
  d.field("flipX", &SpriteRenderer::flipX_).field("flipY", &SpriteRenderer::flipY_);
}

// The pivot is a share of the size. 200 by 100 pixels at 100 pixels per unit with pivot (0.5, 0)
// give x -1, y 0, width 2, height 1. Both callers return early without a sprite.
Rect SpriteRenderer::area() const {
  const Vec2 size = sprite_.size / sprite_.pixelsPerUnit;
  return {-size.x * sprite_.pivot.x, -size.y * sprite_.pivot.y, size.x, size.y};
}

void SpriteRenderer::draw(DrawContext& context) {
  static const Material kPlain("Sprite");
  if (!sprite_ || color_.a <= 0) return;
  const Material* own = sharedMaterial().get();
  const Rect place = area();
  std::array<StreamVertex, 4> corners;
  for (std::size_t i = 0; i < 4; ++i) {
    const Vec2 side = kQuadCorners[i];
    const Vec2 uv(flipX_ ? 1 - side.x : side.x, flipY_ ? 1 - side.y : side.y);
    corners[i].position = {place.x + place.width * side.x, place.y + place.height * side.y, 0};
    corners[i].uv = Vec2(sprite_.uv.x, sprite_.uv.y) + Vec2(sprite_.uv.width, sprite_.uv.height) * uv;
    corners[i].color = toColor32(color_);
  }
  context.list.add(corners, kQuadIndices, own != nullptr ? *own : kPlain, object().matrix(),
                   {sortingLayer(), sortingOrder()}, sprite_.texture);
}

Bounds SpriteRenderer::bounds() const {
  if (!sprite_) return {};
  const Rect place = area();
  Bounds box;
  box.add(Vec3(place.x, place.y, 0));
  box.add(Vec3(place.x + place.width, place.y + place.height, 0));
  return moved(box, object().matrix());
}

}  // namespace engine
