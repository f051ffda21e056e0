#pragma once

#include <cstdint>
#include <span>

#include "engine/core/math.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/render_state.h"

namespace engine {

struct CameraView;
struct Lighting;
struct StreamVertex;

// Shared blocks start at multiples of this many vectors.
inline constexpr std::size_t kBlockStep = 16;

// Appends the three upper rows of a matrix, as the shaders read them.
template <class List>
void appendRows(List& rows, const Mat4& m) {
  for (int i = 0; i < 3; ++i) rows.emplace_back(m[0][i], m[1][i], m[2][i], m[3][i]);
}

template <class List>
void padToBlock(List& rows) {
  rows.resize((rows.size() + kBlockStep - 1) / kBlockStep * kBlockStep);
}

// What the shaders of one picture share, and the device's present switches.
class DrawDevice {
 public:
  // The device of the open window.
  static DrawDevice& current();

  void beginPicture(const CameraView& camera, const Lighting& lighting);
  void loadObjects(std::span<const Vec4> rows);
  void loadBones(std::span<const Vec4> rows);
  void loadStream(std::span<const StreamVertex> vertices, std::span<const std::uint32_t> indices);
  void bindObjects(std::size_t firstRow) const;
  void bindBones(std::size_t firstRow) const;
  void bindStream() const { glBindVertexArray(streamArray_.id()); }
  void setState(const RenderState& state, bool mirrored);

 private:
  DrawDevice();

  int generation_ = gl::generation();
  gl::Buffer frame_;
  gl::Buffer objects_;
  gl::Buffer bones_;
  gl::VertexArray streamArray_;
  gl::Buffer streamVertices_;
  gl::Buffer streamIndices_;
  RenderState state_;
  bool mirrored_ = false;
  bool stateKnown_ = false;
  bool cameraMirrored_ = false;
};

}  // namespace engine
