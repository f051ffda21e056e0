#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/math.h"
#include "engine/graphics/draw_list.h"

namespace engine {

class Description;
class Material;
class Renderer;

// How a ribbon looks from its first to its last point.
struct RibbonStyle {
  float startWidth = 0.1f;
  float endWidth = 0.1f;
  Color startColor;
  Color endColor;

  float reach() const { return std::max(startWidth, endWidth) / 2; }  // to both sides of its points
  static void describe(Description& d);
};

// A band along points of the world that always shows its broad side to the eye.
class Ribbon {
 public:
  void build(std::span<const Vec3> points, const RibbonStyle& style, Vec3 eye);
  std::span<const StreamVertex> vertices() const { return vertices_; }
  std::span<const std::uint32_t> indices() const { return indices_; }

 private:
  std::vector<StreamVertex> vertices_;
  std::vector<std::uint32_t> indices_;
};

// The renderer's own material, or a plain coloured one.
const Material& ribbonMaterial(const Renderer& renderer);

}  // namespace engine
