#pragma once

#include <vector>

#include "engine/graphics/mesh.h"
#include "engine/render/renderer.h"

namespace engine {

class SceneObject;

// Draws a mesh that follows bones: scene objects in the order of the mesh's bind poses.
class SkinnedMeshRenderer : public Renderer {
 public:
  static void describe(Description& d);
  RendererKind kind() const override { return RendererKind::Skinned; }

  const std::shared_ptr<Mesh>& sharedMesh() const { return mesh_; }
  void setSharedMesh(std::shared_ptr<Mesh> mesh);
  const std::vector<Ref<SceneObject>>& bones() const { return bones_; }
  void setBones(std::vector<Ref<SceneObject>> bones) { bones_ = std::move(bones); }
  const Ref<SceneObject>& rootBone() const { return rootBone_; }
  void setRootBone(Ref<SceneObject> bone) { rootBone_ = bone; }

  // The present pose as a mesh without bones, in the space of this object.
  MeshData bake() const;

  void draw(DrawContext& context) override;
  Bounds bounds() const override;  // of the present pose
  Bounds boundsIn(const Mat4& fromWorld) const;

 private:
  // Brings vertices from the mesh to the world, bone by bone.
  void fillMatrices(std::vector<Mat4>& matrices) const;
  Bounds boundsWith(const std::vector<Mat4>& matrices) const;

  std::shared_ptr<Mesh> mesh_;
  std::vector<Ref<SceneObject>> bones_;
  Ref<SceneObject> rootBone_;
};

}  // namespace engine
