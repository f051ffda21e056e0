/*
 * Draws the sub-meshes of a mesh, one for each material slot, with the object's matrix. The mesh
 * is shared until mesh() is called, which swaps in a private copy; ownMesh_ remembers which of the
 * two is held.
 */
#include "engine/render/mesh_renderer.h"

#include <algorithm>

#include "engine/graphics/camera_view.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/material.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace engine {

void MeshRenderer::describe(Description& d) {
  Renderer::describe(d);
  d.field("mesh", &MeshRenderer::mesh_);
}

void MeshRenderer::setSharedMesh(std::shared_ptr<Mesh> mesh) {
  mesh_ = std::move(mesh);
  // Left true, this would make mesh() hand out the shared mesh itself, and changes would reach its
  // other users.
  ownMesh_ = false;
  boundsChanged();
}

const std::shared_ptr<Mesh>& MeshRenderer::mesh() {
  if (mesh_ && !ownMesh_) {
    mesh_ = std::make_shared<Mesh>(*mesh_);
    ownMesh_ = true;
    boundsChanged();
  }
  return mesh_;
}

void MeshRenderer::draw(DrawContext& context) {
  if (!mesh_ || mesh_->subMeshCount() == 0) return;
  // More materials than sub-meshes draw the last one again.
  for (int slot = 0; slot < materialCount(); ++slot) {
    const Material* material = sharedMaterials()[static_cast<std::size_t>(slot)].get();
    // With 2 sub-meshes and 3 materials, slots 0, 1 and 2 draw parts 0, 1 and 1.
    const int part = std::min(slot, mesh_->subMeshCount() - 1);
    if (material == nullptr || mesh_->data().subMeshes[static_cast<std::size_t>(part)].empty()) continue;
    context.list.add(*mesh_, part, *material, object().matrix(), {sortingLayer(), sortingOrder()});
  }
}

Bounds MeshRenderer::bounds() const {
  if (!mesh_) return {};
  return moved(ownMesh_ ? mesh_->bounds() : mesh_->keptBounds(), object().matrix());
}

}  // namespace engine
