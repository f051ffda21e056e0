#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/core/math.h"

namespace engine {

class Canvas;
class Material;
class Mesh;
class ShadowMap;
class Texture;
struct CameraView;
struct Lighting;

// Where something stands in the drawing order: solid things first, then by layer, order and
// the material's render queue, see-through ones from far to near.
struct DrawPlace {
  int sortingLayer = 0;
  int sortingOrder = 0;
};

// A corner of triangles that are made anew each frame: particles, lines, trails.
struct StreamVertex {
  Vec3 position{0};
  Vec2 uv{0};
  Color32 color;
  Vec4 custom{0};
};

struct DrawCounts {
  int calls = 0;
  int items = 0;
  int triangles = 0;
};

// What one camera shall draw. Filled each frame and drawn at once; keeps its memory.
// Meshes, materials, textures and canvases must live until the drawing.
class DrawList {
 public:
  DrawList();
  ~DrawList();

  void clear();

  // Matrices that bring vertices from the mesh's space to the world, for all sub-meshes of a figure.
  int addBones(std::span<const Mat4> matrices);

  void add(const Mesh& mesh, int subMesh, const Material& material, const Mat4& matrix, DrawPlace place = {});
  void addSkinned(const Mesh& mesh, int subMesh, const Material& material, int bones, Vec3 center,
                  DrawPlace place = {});
  // A texture replaces the material's main one.
  void add(std::span<const StreamVertex> vertices, std::span<const std::uint32_t> indices, const Material& material,
           const Mat4& matrix, DrawPlace place = {}, const std::shared_ptr<Texture>& texture = nullptr);
  // Each range is drawn at this queue plus its own offset.
  void add(const Canvas& canvas, const Mat4& matrix, int renderQueue = 3000, DrawPlace place = {});

  // Sorts and draws everything; skipped without a window.
  void draw(const CameraView& camera, const Lighting& lighting);
  // Draws how far the solid things are.
  void drawDepth(ShadowMap& map, const CameraView& from);
  const DrawCounts& counts() const;

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

// Draws one sub-mesh at once, without sorting: for pictures made on the way.
void drawNow(const Mesh& mesh, int subMesh, const Material& material, int pass, const Mat4& matrix,
             const CameraView& camera, const Lighting& lighting);
// Clears as the camera says and makes its target the one that is drawn into.
void beginCamera(const CameraView& camera);

}  // namespace engine
