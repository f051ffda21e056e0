/*
 * Draws single sub-meshes at once and copies textures by drawing a quad with a material. The
 * copying functions end in drawFull, which sets up a camera that clears nothing and calls drawNow.
 * That one prepares the target through beginCamera, then loads a single matrix into the same
 * DrawDevice that the draw lists use.
 */
#include <algorithm>
#include <cmath>

#include "engine/graphics/camera_view.h"
#include "engine/graphics/draw_device.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/gpu_mesh.h"
#include "engine/graphics/gpu_program.h"
#include "engine/graphics/gpu_texture.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/shapes.h"

namespace engine {
namespace {

const Mesh& fullQuad() {
  static const Mesh mesh(quadShape(Vec2(1)));
  return mesh;
}

// For the length of one drawing; nobody takes the texture over.
std::shared_ptr<Texture> lent(Texture* texture) { return {std::shared_ptr<void>(), texture}; }

// A null target means the window. What lies in the target outside the share stays as it was.
void drawFull(RenderTarget* target, const Rect& share, const Material& material, int pass) {
  CameraView camera;
  camera.target = target;
  camera.viewport = share;
  camera.clear = ClearMode::Nothing;
  drawNow(fullQuad(), 0, material, pass, Mat4(1), camera, Lighting());
}

}  // namespace

void beginCamera(const CameraView& camera) {
  if (!gl::ready()) return;
  if (camera.target != nullptr) {
    camera.target->bind();
  } else {
    gl::bindWindow();
  }
  const Vec2 size = camera.pixelSize();
  // Dividing by the viewport's share gives the size of the whole target: 400 pixels at a width of
  // 0.5 mean 800, so an x of 0.5 starts at pixel 400. The lower limit avoids dividing by zero.
  const Vec2 corner = size / Vec2(std::max(camera.viewport.width, 1e-6f), std::max(camera.viewport.height, 1e-6f)) *
                      Vec2(camera.viewport.x, camera.viewport.y);
  const auto pixels = [](float v) { return static_cast<GLint>(std::lround(v)); };
  glViewport(pixels(corner.x), pixels(corner.y), pixels(size.x), pixels(size.y));
  glScissor(pixels(corner.x), pixels(corner.y), pixels(size.x), pixels(size.y));
  if (camera.clear == ClearMode::Nothing) return;
  // glClear heeds the scissor but not the viewport. Without this test it would wipe the whole
  // target, including the shares of other cameras.
  glEnable(GL_SCISSOR_TEST);
  // Write masks hold for glClear too, so masks left by an earlier drawing would keep old colour or
  // depth.
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glDepthMask(GL_TRUE);
  const Color& c = camera.background;
  glClearColor(c.r, c.g, c.b, c.a);
  const GLbitfield color = camera.clear == ClearMode::Depth ? 0 : GL_COLOR_BUFFER_BIT;
  glClear(color | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
  glDisable(GL_SCISSOR_TEST);
}

void drawNow(const Mesh& mesh, int subMesh, const Material& material, int pass, const Mat4& matrix,
             const CameraView& camera, const Lighting& lighting) {
  const GpuMesh* shape = mesh.gpu();
  if (shape == nullptr || !material.shader() || subMesh < 0 || subMesh >= mesh.subMeshCount()) return;
  const Shader& shader = *material.shader();
  const GpuProgram* program = shader.program(pass, material.keywordBits(shader), false);
  if (program == nullptr) return;
  // Comes after the checks, so that a drawing that can't be done doesn't clear the target.
  beginCamera(camera);
  DrawDevice& device = DrawDevice::current();
  device.beginPicture(camera, lighting);
  std::vector<Vec4> rows;
  appendRows(rows, matrix);
  device.loadObjects(rows);
  device.bindObjects(0);
  program->use();
  program->apply(material);
  device.setState(material.state(shader, pass), false);
  shape->bind();
  const GpuMesh::Part& part = shape->parts()[static_cast<std::size_t>(subMesh)];
  glDrawElementsInstanced(GL_TRIANGLES, part.count, GL_UNSIGNED_INT, reinterpret_cast<const void*>(part.offset), 1);
  glBindVertexArray(0);
}

void copyThrough(Texture* source, RenderTarget* target, Material& material, int pass) {
  if (!gl::ready()) return;
  // The material is the caller's, so its texture is held here and put back at the end. The lent
  // one has no owner and must not stay in the material beyond this call. With a null source the
  // material draws with its own texture.
  const std::shared_ptr<Texture> before = material.getTexture(Material::mainTexture());
  if (source != nullptr) material.setTexture(Material::mainTexture(), lent(source));
  drawFull(target, {0, 0, 1, 1}, material, pass);
  material.setTexture(Material::mainTexture(), before);
}

void copyTexture(Texture& source, RenderTarget* target) { copyInto(source, target, {0, 0, 1, 1}); }

void copyInto(Texture& source, RenderTarget* target, const Rect& share) {
  if (!gl::ready()) return;
  Material material("Copy");
  material.setTexture(Material::mainTexture(), lent(&source));
  drawFull(target, share, material, 0);
}

}  // namespace engine
