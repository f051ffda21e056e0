#pragma once

#include "engine/graphics/mesh.h"
#include "engine/render/renderer.h"

namespace engine {

// Draws a mesh where its object stands.
class MeshRenderer : public Renderer {
 public:
  static void describe(Description& d);
  RendererKind kind() const override { return RendererKind::Mesh; }

  const std::shared_ptr<Mesh>& sharedMesh() const { return mesh_; }
  void setSharedMesh(std::shared_ptr<Mesh> mesh);
  // A copy that belongs to this renderer, made at the first call; none without a mesh.
  const std::shared_ptr<Mesh>& mesh();

  void draw(DrawContext& context) override;
  Bounds bounds() const override;
  bool standsStill() const override { return !ownMesh_; }

 private:
  std::shared_ptr<Mesh> mesh_;
  bool ownMesh_ = false;
};

}  // namespace engine
