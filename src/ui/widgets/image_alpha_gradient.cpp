/*
 * Multiplies the alpha of each vertex by a factor that runs from BottomColor at the lowest vertex
 * to TopColor at the highest.
 */
#include "ui/widgets/image_alpha_gradient.h"

#include <algorithm>

#include "engine/graphics/canvas.h"
#include "engine/scene/description.h"

namespace client {

void ImageAlphaGradient::describe(engine::Description& d) {
  d.field("TopColor", &ImageAlphaGradient::TopColor).field("BottomColor", &ImageAlphaGradient::BottomColor);
}

void ImageAlphaGradient::changeMesh(std::vector<engine::CanvasVertex>& triangles) {
  if (triangles.empty()) return;
  const auto [low, high] = std::minmax_element(
      triangles.begin(), triangles.end(), [](const auto& a, const auto& b) { return a.position.y < b.position.y; });
  const float bottom = low->position.y, height = high->position.y - bottom;
  for (engine::CanvasVertex& vertex : triangles) {
    // A mesh without height takes TopColor throughout, which avoids a division by zero.
    const float share = height > 0 ? (vertex.position.y - bottom) / height : 1;
    // With 0.5 at the bottom and 1 at the top, a vertex halfway up gets 0.75, and its alpha of 200
    // becomes 150. The shares have to stay between 0 and 1 for the result to fit into eight bits.
    const float factor = engine::lerp(BottomColor, TopColor, share);
    vertex.color.a = static_cast<std::uint8_t>(static_cast<int>(factor * static_cast<float>(vertex.color.a)));
  }
}

}  // namespace client
