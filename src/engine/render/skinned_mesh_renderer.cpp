/*
 * Draws a mesh that follows its bones and tells how much room it takes. Everything rests on
 * fillMatrices(), which makes the matrices that lead from the bind pose into the world: draw()
 * hands them to the draw list, boundsWith() moves the boxes of the bones by them, and bake()
 * applies them to the vertices itself. Drawing and measuring a mesh without skinning use the
 * object's own matrix instead.
 */
#include "engine/render/skinned_mesh_renderer.h"

#include <algorithm>

#include "engine/graphics/camera_view.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/material.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace engine {

void SkinnedMeshRenderer::describe(Description& d) {
  Renderer::describe(d);
  d.field("mesh", &SkinnedMeshRenderer::mesh_).field("bones", &SkinnedMeshRenderer::bones_);
  d.field("rootBone", &SkinnedMeshRenderer::rootBone_);
}

void SkinnedMeshRenderer::setSharedMesh(std::shared_ptr<Mesh> mesh) { mesh_ = std::move(mesh); }

void SkinnedMeshRenderer::fillMatrices(std::vector<Mat4>& matrices) const {
  // Callers have to make sure that there is a mesh. The longer list decides: 3 bones and 5 bind
  // poses give 5 matrices, the last two made with the object's own matrix.
  const std::vector<Mat4>& poses = mesh_->data().bindPoses;
  matrices.clear();
  for (std::size_t i = 0; i < std::max(bones_.size(), poses.size()); ++i) {
    const SceneObject* bone = i < bones_.size() ? bones_[i].get() : nullptr;
    if (bone == nullptr) bone = &object();  // a missing bone leaves its part where the figure stands
    matrices.push_back(i < poses.size() ? bone->matrix() * poses[i] : bone->matrix());
  }
  if (matrices.empty()) matrices.push_back(object().matrix());
}

void SkinnedMeshRenderer::draw(DrawContext& context) {
  // Kept between calls to save allocations and shared by all objects of this class, so only one
  // thread may draw at a time.
  static std::vector<Mat4> matrices;
  if (!mesh_ || mesh_->subMeshCount() == 0) return;
  Vec3 center(0);
  int bones = -1;
  if (mesh_->skinned()) {
    fillMatrices(matrices);
    center = boundsWith(matrices).center();
    // The bones are added once and serve all slots; -1 remains for a mesh without skinning.
    bones = context.list.addBones(matrices);
  }
  for (int slot = 0; slot < materialCount(); ++slot) {
    const Material* material = sharedMaterials()[static_cast<std::size_t>(slot)].get();
    if (material == nullptr) continue;
    // Materials beyond the sub-meshes draw the last one again: with 2 sub-meshes, slots 0, 1 and 2
    // draw 0, 1 and 1.
    const int subMesh = std::min(slot, mesh_->subMeshCount() - 1);
    const DrawPlace place{sortingLayer(), sortingOrder()};
    if (bones >= 0) {
      context.list.addSkinned(*mesh_, subMesh, *material, bones, center, place);
    } else {
      context.list.add(*mesh_, subMesh, *material, object().matrix(), place);
    }
  }
}

Bounds SkinnedMeshRenderer::bounds() const { return boundsIn(Mat4(1)); }

Bounds SkinnedMeshRenderer::boundsIn(const Mat4& fromWorld) const {
  static std::vector<Mat4> matrices;
  if (!mesh_) return {};
  if (!mesh_->skinned()) return moved(mesh_->bounds(), fromWorld * object().matrix());
  fillMatrices(matrices);
  // Applied to each bone's matrix and not to the finished box, as a box around a turned box would
  // be larger than needed.
  for (Mat4& matrix : matrices) matrix = fromWorld * matrix;
  return boundsWith(matrices);
}

// Every vertex lies between the places where its bones would put it.
Bounds SkinnedMeshRenderer::boundsWith(const std::vector<Mat4>& matrices) const {
  const std::vector<Bounds>& boxes = mesh_->boneBounds();
  Bounds result;
  // There may be more matrices than boxes, as fillMatrices() goes by bones and bind poses.
  for (std::size_t bone = 0; bone < std::min(boxes.size(), matrices.size()); ++bone) {
    if (!boxes[bone].empty()) result.add(moved(boxes[bone], matrices[bone]));
  }
  return result;
}

MeshData SkinnedMeshRenderer::bake() const {
  if (!mesh_) return {};
  MeshData data = mesh_->data();
  std::vector<Mat4> matrices;
  fillMatrices(matrices);
  // The matrices lead into the world; this brings the result back into the object's space, so that
  // it fits when drawn with the object's matrix.
  const Mat4 toObject = glm::inverse(object().matrix());
  for (Mat4& matrix : matrices) matrix = toObject * matrix;
  for (std::size_t i = 0; i < data.weights.size() && i < data.positions.size(); ++i) {
    Mat4 mixed(0);
    for (std::size_t k = 0; k < 4; ++k) {
      const std::size_t bone = data.weights[i].bones[k];
      if (bone < matrices.size()) mixed += matrices[bone] * data.weights[i].weights[k];
    }
    data.positions[i] = transformPoint(mixed, data.positions[i]);
    // The 3 by 3 part leaves out the shift, which must not act on a direction; the length is set
    // right afterwards.
    if (i < data.normals.size()) data.normals[i] = normalizedOrZero(glm::mat3(mixed) * data.normals[i]);
  }
  // The pose is now in the positions, so the data that would apply it once more has to go.
  data.weights.clear();
  data.bindPoses.clear();
  return data;
}

}  // namespace engine
