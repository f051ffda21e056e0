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

}  // namespace

void beginCamera(const CameraView& camera) {
  if (!gl::ready()) return;
  if (camera.target != nullptr) {
    camera.target->bind();
  } else {
    gl::bindWindow();
  }
  const Vec2 size = camera.pixelSize();
  const Vec2 corner = size / Vec2(std::max(camera.viewport.width, 1e-6f), std::max(camera.viewport.height, 1e-6f)) *
                      Vec2(camera.viewport.x, camera.viewport.y);
  const auto pixels = [](float v) { return static_cast<GLint>(std::lround(v)); };
  glViewport(pixels(corner.x), pixels(corner.y), pixels(size.x), pixels(size.y));
  glScissor(pixels(corner.x), pixels(corner.y), pixels(size.x), pixels(size.y));
  if (camera.clear == ClearMode::Nothing) return;
  glEnable(GL_SCISSOR_TEST);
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
  const GpuProgram* program = material.shader()->program(pass, material.keywordBits(), false);
  if (program == nullptr) return;
  beginCamera(camera);
  DrawDevice& device = DrawDevice::current();
  device.beginPicture(camera, lighting);
  std::vector<Vec4> rows;
  appendRows(rows, matrix);
  device.loadObjects(rows);
  device.bindObjects(0);
  program->use();
  program->apply(material);
  device.setState(material.state(pass), false);
  shape->bind();
  const GpuMesh::Part& part = shape->parts()[static_cast<std::size_t>(subMesh)];
  glDrawElementsInstanced(GL_TRIANGLES, part.count, GL_UNSIGNED_INT, reinterpret_cast<const void*>(part.offset), 1);
  glBindVertexArray(0);
}

void copyThrough(Texture* source, RenderTarget* target, Material& material, int pass) {
  if (!gl::ready()) return;
  const std::shared_ptr<Texture> before = material.getTexture(Material::mainTexture());
  // Lent for this drawing only, so nobody takes it over.
  if (source != nullptr) material.setTexture(Material::mainTexture(), std::shared_ptr<Texture>(std::shared_ptr<void>(), source));
  CameraView camera;
  camera.target = target;
  camera.clear = ClearMode::Nothing;
  drawNow(fullQuad(), 0, material, pass, Mat4(1), camera, Lighting());
  material.setTexture(Material::mainTexture(), before);
}

void copyTexture(Texture& source, RenderTarget* target) {
  static Material material("Copy");
  copyThrough(&source, target, material);
}

void copyRegion(Texture& source, RenderTarget& target, int x, int y) {
  static const Material kCopy("Copy");
  if (!gl::ready() || target.width() <= 0) return;
  Material material = kCopy;
  material.setTexture(Material::mainTexture(), std::shared_ptr<Texture>(std::shared_ptr<void>(), &source));
  CameraView camera;
  camera.target = &target;
  camera.clear = ClearMode::Nothing;
  const Vec2 scale = 1.0f / target.size();
  camera.viewport = {static_cast<float>(x) * scale.x, static_cast<float>(y) * scale.y, source.size().x * scale.x,
                     source.size().y * scale.y};
  drawNow(fullQuad(), 0, material, 0, Mat4(1), camera, Lighting());
}

}  // namespace engine
