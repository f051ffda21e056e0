#pragma once

#include <cstddef>
#include <vector>

#include "engine/graphics/gl.h"

namespace engine {

struct MeshData;

// Places of the vertex attributes in every shader (common.glsl names them).
enum class VertexInput : GLuint {
  Position,
  Normal,
  Uv0,
  Uv1,
  Uv2,
  Color,
  Bones,
  Weights,
  Local,
  Half,
  Edge,
  BorderTurn,
  BorderColor,
  Effect
};

// One attribute inside an interleaved vertex.
struct VertexPart {
  VertexInput input;
  GLint size;
  GLenum type;
  bool normalized;
  std::size_t offset;
};

// Describes interleaved vertices of the bound buffer to the bound vertex array.
void describeVertices(const std::vector<VertexPart>& parts, std::size_t stride);

class GpuMesh {
 public:
  GpuMesh();

  bool valid() const { return array_.valid(); }
  void upload(const MeshData& data);
  void bind() const;

  struct Part {
    std::size_t offset = 0;  // bytes in the index buffer
    GLsizei count = 0;
  };
  const std::vector<Part>& parts() const { return parts_; }

 private:
  gl::VertexArray array_;
  gl::Buffer vertices_;
  gl::Buffer indices_;
  std::vector<Part> parts_;
  bool hasNormals_ = false;
  bool hasColors_ = false;
};

}  // namespace engine
