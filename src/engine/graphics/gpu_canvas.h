#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/gl.h"

namespace engine {

struct CanvasVertex;

class GpuCanvas {
 public:
  GpuCanvas();
  bool valid() const { return array_.valid(); }
  void upload(const std::vector<CanvasVertex>& vertices, const std::vector<std::uint32_t>& indices);
  void bind() const { glBindVertexArray(array_.id()); }

 private:
  gl::VertexArray array_;
  gl::Buffer vertices_;
  gl::Buffer indices_;
};

}  // namespace engine
