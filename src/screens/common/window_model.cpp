/*
 * Fits models into the interface: it measures a model's box from its mesh and gives the scrolling
 * area and the models' renderers the same group number in their materials, by which the shader
 * cuts the models off.
 */
#include "screens/common/window_model.h"

#include <memory>

#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/sprite_widget.h"

namespace client {
namespace {

constexpr const char* kGroup = "_StencilRef";

}  // namespace

engine::Bounds MeasureModel(const engine::SceneObject& kModel) {
  const engine::SceneObject* part = nullptr;
  const engine::Mesh* mesh = nullptr;
  if (const auto* rigid = kModel.getBelow<engine::MeshRenderer>()) {
    part = &rigid->object();
    mesh = rigid->sharedMesh().get();
  } else if (const auto* skinned = kModel.getBelow<engine::SkinnedMeshRenderer>()) {
    part = &skinned->object();
    mesh = skinned->sharedMesh().get();
  }
  engine::Bounds box;
  if (mesh == nullptr) return box;
  // From the part's space into the model's, so that the model's own place and turn don't count.
  const engine::Mat4 toModel = glm::inverse(kModel.matrix()) * part->matrix();
  const engine::Bounds& own = mesh->bounds();
  // Bits 0, 1 and 2 choose max over min for x, y and z: corner 5 takes max x, min y and max z.
  for (int corner = 0; corner < 8; ++corner) {
    box.add(engine::transformPoint(toModel, {(corner & 1 ? own.max : own.min).x, (corner & 2 ? own.max : own.min).y,
                                             (corner & 4 ? own.max : own.min).z}));
  }
  return box;
}

void SetClippingGroup(engine::TextureWidget* kArea, int iGroup) {
  if (kArea == nullptr || kArea->material() == nullptr || iGroup < 0) return;
  // A copy, so that other widgets with the same material keep their number.
  auto own = std::make_shared<engine::Material>(*kArea->material());
  own->setFloat(kGroup, static_cast<float>(iGroup));
  kArea->setMaterial(std::move(own));
}

void SetClippingGroup(engine::Renderer& kRenderer, int iGroup) {
  if (iGroup < 0) return;
  for (const std::shared_ptr<engine::Material>& own : kRenderer.materials()) {
    if (!own || !own->shader()) continue;
    const std::string& shader = own->shader()->name();
    // A name that already ends in a bracket stays, so a second call doesn't append the variant
    // again.
    if (!shader.ends_with(")")) own->setShader(shader + "(Widget Clipping)");
    own->setFloat(kGroup, static_cast<float>(iGroup));
  }
}

}  // namespace client
