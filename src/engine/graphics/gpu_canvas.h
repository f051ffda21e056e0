/*
 * Keeps a canvas's vertices and indices on the device, with the vertex array that ties them
 * together: upload comes first, then replace for changed stretches and bind before drawing.
 */
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/graphics/gl.h"

namespace engine {

struct CanvasVertex;

class GpuCanvas {
 public:
  GpuCanvas();
  bool valid() const { return array_.valid(); }
  void upload(const std::vector<CanvasVertex>& vertices, const std::vector<std::uint32_t>& indices);
  void replace(std::size_t firstVertex, std::span<const CanvasVertex> vertices);
  void bind() const { glBindVertexArray(array_.id()); }

 private:
  gl::VertexArray array_;
  gl::Buffer vertices_;
  gl::Buffer indices_;
};

}  // namespace engine
