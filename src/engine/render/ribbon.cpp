/*
 * Builds a band of triangles along a row of points, with two vertices for each point and six
 * indices for each stretch between two. Each build starts over in the same vectors, so spans taken
 * from vertices() and indices() before it no longer hold.
 */
#include "engine/render/ribbon.h"

#include <algorithm>

#include "engine/graphics/material.h"
#include "engine/render/renderer.h"
#include "engine/scene/description.h"

namespace engine {

void RibbonStyle::describe(Description& d) {
  d.field("startWidth", &RibbonStyle::startWidth).field("endWidth", &RibbonStyle::endWidth);
  d.field("startColor", &RibbonStyle::startColor).field("endColor", &RibbonStyle::endColor);
}

const Material& ribbonMaterial(const Renderer& renderer) {
  static const Material kPlain("Particle");
  const Material* own = renderer.sharedMaterial().get();
  return own != nullptr ? *own : kPlain;
}

void Ribbon::build(std::span<const Vec3> points, const RibbonStyle& style, Vec3 eye) {
  vertices_.clear();
  indices_.clear();
  if (points.size() < 2) return;
  Vec3 side(0);
  for (std::size_t i = 0; i < points.size(); ++i) {
    // The direction runs from the point before to the point after, so both stretches at a bend
    // share one edge; at the ends the point itself stands in.
    const Vec3 along = points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0];
    const Vec3 across = normalizedOrZero(glm::cross(along, eye - points[i]));
    // Nothing comes out where points coincide or the band runs straight at the eye. The last side
    // that was found serves there.
    if (across != Vec3(0)) side = across;
    const float share = static_cast<float>(i) / static_cast<float>(points.size() - 1);
    const Vec3 reach = side * (lerp(style.startWidth, style.endWidth, share) / 2);
    const Color32 color = toColor32(lerp(style.startColor, style.endColor, share));
    vertices_.push_back({points[i] - reach, {share, 0}, color, {}});
    vertices_.push_back({points[i] + reach, {share, 1}, color, {}});
    if (i == 0) continue;
    const auto last = static_cast<std::uint32_t>(vertices_.size()) - 1;
    // For the second point last is 3, which gives the triangles 0 1 3 and 0 3 2.
    for (const std::uint32_t back : {3u, 2u, 0u, 3u, 0u, 1u}) indices_.push_back(last - back);
  }
}

}  // namespace engine
