/*
 * Sets up a vertex array with two buffers for canvas geometry and fills them. The constructor
 * records the vertex layout once, upload gives both buffers new contents and sizes, and replace
 * overwrites a stretch of vertices within the size last uploaded.
 */
#include "engine/graphics/gpu_canvas.h"

#include <cstddef>

#include "engine/graphics/canvas.h"
#include "engine/graphics/gpu_mesh.h"

namespace engine {

GpuCanvas::GpuCanvas() : array_(gl::makeVertexArray()), vertices_(gl::makeBuffer()), indices_(gl::makeBuffer()) {
  glBindVertexArray(array_.id());
  glBindBuffer(GL_ARRAY_BUFFER, vertices_.id());
  describeVertices({{VertexInput::Position, 3, GL_FLOAT, false, offsetof(CanvasVertex, position)},
                    {VertexInput::Uv0, 2, GL_FLOAT, false, offsetof(CanvasVertex, uv)},
                    {VertexInput::Color, 4, GL_UNSIGNED_BYTE, true, offsetof(CanvasVertex, color)},
                    {VertexInput::Local, 2, GL_FLOAT, false, offsetof(CanvasVertex, local)},
                    {VertexInput::Half, 2, GL_FLOAT, false, offsetof(CanvasVertex, half)},
                    {VertexInput::Edge, 2, GL_FLOAT, false, offsetof(CanvasVertex, edge)},
                    {VertexInput::BorderTurn, 2, GL_FLOAT, false, offsetof(CanvasVertex, border)},
                    {VertexInput::BorderColor, 4, GL_UNSIGNED_BYTE, true, offsetof(CanvasVertex, borderColor)},
                    {VertexInput::Effect, 4, GL_UNSIGNED_BYTE, true, offsetof(CanvasVertex, effect)}},
                   sizeof(CanvasVertex));
  // The vertex array remembers its index buffer, so this has to come while the array is bound.
  // Thanks to that, upload can fill the indices after binding just the array.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_.id());
  glBindVertexArray(0);
}

void GpuCanvas::upload(const std::vector<CanvasVertex>& vertices, const std::vector<std::uint32_t>& indices) {
  glBindVertexArray(array_.id());
  glBindBuffer(GL_ARRAY_BUFFER, vertices_.id());
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(CanvasVertex)), vertices.data(),
               GL_DYNAMIC_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(std::uint32_t)), indices.data(),
               GL_DYNAMIC_DRAW);
  glBindVertexArray(0);
}

// The stretch must lie within what upload allocated, or the device reports an error and changes
// nothing. The vertex array needn't be bound, because GL_ARRAY_BUFFER isn't part of its state.
void GpuCanvas::replace(std::size_t firstVertex, std::span<const CanvasVertex> vertices) {
  glBindBuffer(GL_ARRAY_BUFFER, vertices_.id());
  glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(firstVertex * sizeof(CanvasVertex)),
                  static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data());
}

}  // namespace engine
