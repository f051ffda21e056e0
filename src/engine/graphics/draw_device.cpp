/*
 * Holds the buffers that all drawing shares and sets the OpenGL state for each draw.
 * beginPicture() comes first: it fills the frame block from camera and light and forgets the
 * remembered state. Objects and bones are then loaded as rows in one go, and bindObjects() or
 * bindBones() chooses the stretch that a call reads. setState() passes on a render state only
 * where it differs from the last one.
 */
#include "engine/graphics/draw_device.h"

#include <cstddef>
#include <optional>

#include "engine/graphics/camera_view.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/gpu_mesh.h"
#include "engine/graphics/gpu_program.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/shadow_map.h"

namespace engine {
namespace {

// The block "Frame" of common.glsl, member by member.
struct FrameBlock {
  // Only Mat4 and Vec4 stand here, so the members follow each other without padding, as in a
  // std140 block. A smaller member would shift what comes after it.
  Mat4 viewProjection;
  Mat4 view;
  Vec4 cameraPosition;
  Vec4 sunDirection;
  Vec4 sunColor;
  Vec4 ambientSky;
  Vec4 ambientEquator;
  Vec4 ambientGround;
  Vec4 fogColor;
  Vec4 fogRange;
  Vec4 bend;
  Vec4 targetSize;
  Mat4 toShadow;
  Vec4 shadow;
};

Vec4 vectorOf(const Color& c) { return {c.r, c.g, c.b, c.a}; }

// Whole blocks are bound, so the buffer reaches a block beyond its last entry.
void loadBlocks(const gl::Buffer& buffer, std::span<const Vec4> rows, std::size_t blockRows) {
  glBindBuffer(GL_UNIFORM_BUFFER, buffer.id());
  // Fresh storage on each load lets earlier draws go on reading the old contents without a wait.
  glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>((rows.size() + blockRows) * sizeof(Vec4)), nullptr,
               GL_STREAM_DRAW);
  glBufferSubData(GL_UNIFORM_BUFFER, 0, static_cast<GLsizeiptr>(rows.size_bytes()), rows.data());
}

// The offset has to be a multiple of the device's uniform buffer alignment. Where that is 256
// bytes, firstRow must be a multiple of 16, as a row has 16 bytes.
void bindBlock(GLuint place, const gl::Buffer& buffer, std::size_t firstRow, std::size_t blockRows) {
  glBindBufferRange(GL_UNIFORM_BUFFER, place, buffer.id(), static_cast<GLintptr>(firstRow * sizeof(Vec4)),
                    static_cast<GLsizeiptr>(blockRows * sizeof(Vec4)));
}

constexpr std::size_t kObjectRows = kObjectsPerCall * 3;
constexpr std::size_t kBoneRows = kMaxBones * 3;

void toggle(GLenum feature, bool on) { on ? glEnable(feature) : glDisable(feature); }

// Colour and alpha are blended apart, so that the target's alpha stays meaningful. Alpha builds up
// coverage: 0.5 over 0.5 gives 0.75. Add and Multiply leave the target's alpha as it is.
void setBlend(Blend blend) {
  toggle(GL_BLEND, blend != Blend::Off);
  switch (blend) {
    case Blend::Off:
      break;
    case Blend::Alpha:
      glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
      break;
    case Blend::Add:
      glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
      break;
    case Blend::Multiply:
      glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
      break;
    case Blend::Premultiplied:
      glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
      break;
  }
}

void setDepth(const RenderState& state) {
  // Indexed by the value of Compare, so the order has to follow that enum.
  constexpr GLenum kFunctions[] = {GL_ALWAYS, GL_LEQUAL, GL_LESS, GL_EQUAL, GL_GEQUAL, GL_ALWAYS};
  // Depth is only written while the test is on.
  toggle(GL_DEPTH_TEST, state.depthTest != Compare::Off || state.depthWrite);
  glDepthFunc(kFunctions[static_cast<std::size_t>(state.depthTest)]);
  glDepthMask(state.depthWrite ? GL_TRUE : GL_FALSE);
  // Squeezes the depth into the nearest hundredth, which puts the object before nearly everything
  // else while its own parts still hide each other.
  glDepthRangef(0, state.inFront ? 0.01f : 1.0f);
}

void setStencil(const RenderState& state) {
  toggle(GL_STENCIL_TEST, state.stencil != StencilUse::Off);
  const bool writes = state.stencil == StencilUse::Write;
  // Writing puts the reference wherever the depth test passes too; other uses draw only where the
  // stencil equals it. The reference keeps its low 8 bits, so 256 acts as 0.
  glStencilFunc(writes ? GL_ALWAYS : GL_EQUAL, state.stencilRef & 0xff, 0xff);
  glStencilOp(GL_KEEP, GL_KEEP, writes ? GL_REPLACE : GL_KEEP);
}

}  // namespace

// Made on the first call, and again once gl::generation() has moved on, since the old buffers
// don't carry over. OpenGL has to be ready, because the constructor makes its objects at once.
DrawDevice& DrawDevice::current() {
  static std::optional<DrawDevice> device;
  if (!device || device->generation_ != gl::generation()) device = DrawDevice();
  return *device;
}

DrawDevice::DrawDevice()
    : frame_(gl::makeBuffer()),
      objects_(gl::makeBuffer()),
      bones_(gl::makeBuffer()),
      streamArray_(gl::makeVertexArray()),
      streamVertices_(gl::makeBuffer()),
      streamIndices_(gl::makeBuffer()) {
  // The vertex array records the attributes and the index buffer bound below, so it has to be
  // bound before them. The four floats of custom are passed as two pairs, in Uv1 and Uv2.
  glBindVertexArray(streamArray_.id());
  glBindBuffer(GL_ARRAY_BUFFER, streamVertices_.id());
  describeVertices({{VertexInput::Position, 3, GL_FLOAT, false, offsetof(StreamVertex, position)},
                    {VertexInput::Uv0, 2, GL_FLOAT, false, offsetof(StreamVertex, uv)},
                    {VertexInput::Color, 4, GL_UNSIGNED_BYTE, true, offsetof(StreamVertex, color)},
                    {VertexInput::Uv1, 2, GL_FLOAT, false, offsetof(StreamVertex, custom)},
                    {VertexInput::Uv2, 2, GL_FLOAT, false, offsetof(StreamVertex, custom) + sizeof(Vec2)}},
                   sizeof(StreamVertex));
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, streamIndices_.id());
  // Unbound so that a later index buffer binding doesn't end up in this array.
  glBindVertexArray(0);
}

void DrawDevice::beginPicture(const CameraView& camera, const Lighting& light) {
  const Vec2 size = camera.pixelSize();
  FrameBlock block{};
  block.viewProjection = camera.projection * camera.view;
  block.view = camera.view;
  block.cameraPosition = Vec4(camera.position(), 1);
  block.sunDirection = Vec4(normalizedOrZero(light.sunDirection), 0);
  block.sunColor = vectorOf(light.sunColor);
  block.ambientSky = vectorOf(light.ambientSky);
  block.ambientEquator = vectorOf(light.ambientEquator);
  block.ambientGround = vectorOf(light.ambientGround);
  block.fogColor = Vec4(light.fog.color.r, light.fog.color.g, light.fog.color.b, light.fog.on ? 1 : 0);
  block.fogRange = Vec4(light.fog.start, light.fog.end, 0, light.time);
  block.bend = light.bend;
  // Size and its reciprocal; the lower bound of 1 avoids dividing by zero for an empty target.
  block.targetSize = Vec4(size, 1 / std::max(size.x, 1.0f), 1 / std::max(size.y, 1.0f));
  // The map is read in 0..1.
  block.toShadow = composeMatrix(Vec3(0.5f), kNoRotation, Vec3(0.5f)) * light.toShadow;
  // The last two are the projection's depth terms, a and b. With perspective() the distance comes
  // back as b / (depth - a): for near 1 and far 3, depth -1 gives -3 / (-1 - 2) = 1.
  block.shadow = Vec4(light.shadow != nullptr ? 1 : 0, light.depth != nullptr ? 1 : 0, camera.projection[2][2],
                      camera.projection[3][2]);
  if (light.shadow != nullptr) light.shadow->bind(kShadowUnit);
  if (light.depth != nullptr) light.depth->bind(kDepthUnit);
  glBindBuffer(GL_UNIFORM_BUFFER, frame_.id());
  glBufferData(GL_UNIFORM_BUFFER, sizeof(block), &block, GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, kFrameBlock, frame_.id());
  cameraMirrored_ = camera.mirrored;
  // Needed even if nobody else touched OpenGL: cameraMirrored_ affects the front face but isn't
  // part of the comparison in setState().
  stateKnown_ = false;
}

void DrawDevice::loadObjects(std::span<const Vec4> rows) { loadBlocks(objects_, rows, kObjectRows); }
void DrawDevice::loadBones(std::span<const Vec4> rows) { loadBlocks(bones_, rows, kBoneRows); }
void DrawDevice::bindObjects(std::size_t firstRow) const { bindBlock(kObjectBlock, objects_, firstRow, kObjectRows); }
void DrawDevice::bindBones(std::size_t firstRow) const { bindBlock(kBoneBlock, bones_, firstRow, kBoneRows); }

void DrawDevice::loadStream(std::span<const StreamVertex> vertices, std::span<const std::uint32_t> indices) {
  // The index buffer binding belongs to the bound vertex array, so without this the indices would
  // go into another array's buffer. The vertex buffer isn't covered by that and is bound by
  // itself.
  bindStream();
  glBindBuffer(GL_ARRAY_BUFFER, streamVertices_.id());
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(), GL_STREAM_DRAW);
}

void DrawDevice::setState(const RenderState& state, bool mirrored) {
  // Relies on nobody else changing these OpenGL settings between two calls within a picture.
  if (stateKnown_ && state == state_ && mirrored == mirrored_) return;
  stateKnown_ = true;
  state_ = state;
  mirrored_ = mirrored;
  setBlend(state.blend);
  setDepth(state);
  setStencil(state);
  toggle(GL_CULL_FACE, state.cull != Cull::Off);
  glCullFace(state.cull == Cull::Front ? GL_FRONT : GL_BACK);
  // Two mirrorings cancel out: a mirrored object seen by a mirrored camera keeps clockwise front
  // faces, while one mirroring alone turns them round.
  glFrontFace(mirrored != cameraMirrored_ ? GL_CCW : GL_CW);
  const GLboolean color = state.colorWrite ? GL_TRUE : GL_FALSE;
  glColorMask(color, color, color, color);
}

}  // namespace engine
