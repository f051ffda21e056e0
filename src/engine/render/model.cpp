/*
 * Turns a model's plain data into a tree of scene objects. Objects are made first and renderers
 * second, because a skin's bones may come later in the list than the node that uses them. The same
 * builder serves as the world's template maker for model files.
 */
#include "engine/render/model.h"

#include "engine/core/text.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/render/assets.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

void addRenderer(const Model& model, const ModelNode& node, SceneObject& object,
                 const std::vector<SceneObject*>& objects) {
  const auto mesh = static_cast<std::size_t>(node.mesh);
  // The sign is tested first, as a negative number turns into a huge one in the cast.
  if (node.mesh < 0 || mesh >= model.meshes.size()) return;
  const auto skin = static_cast<std::size_t>(node.skin);
  if (node.skin < 0 || skin >= model.skins.size()) {
    auto* renderer = object.add<MeshRenderer>();
    renderer->setSharedMesh(model.meshes[mesh]);
    renderer->setSharedMaterials(model.materials[mesh]);
    return;
  }
  auto* renderer = object.add<SkinnedMeshRenderer>();
  const auto objectAt = [&objects](int place) {
    // A missing bone gives an empty reference instead of being left out, so later bones keep their
    // places and still fit the bind poses.
    return place >= 0 ? Ref<SceneObject>(objects[static_cast<std::size_t>(place)]) : Ref<SceneObject>();
  };
  std::vector<Ref<SceneObject>> bones;
  for (const int bone : model.skins[skin].bones) bones.push_back(objectAt(bone));
  renderer->setSharedMesh(model.meshes[mesh]);
  renderer->setSharedMaterials(model.materials[mesh]);
  renderer->setBones(std::move(bones));
  renderer->setRootBone(objectAt(model.skins[skin].root));
}

}  // namespace

SceneObject* buildModel(World& world, const Model& model, std::string name) {
  SceneObject* root = world.createStored(std::move(name));
  std::vector<SceneObject*> objects;
  for (const ModelNode& node : model.nodes) {
    // Works only because parents stand before their children: a later parent would be an index
    // past the end of objects.
    SceneObject* parent = node.parent < 0 ? root : objects[static_cast<std::size_t>(node.parent)];
    SceneObject* object = world.create(node.name, parent);
    object->setLocalPose(node.position, node.rotation, node.scale);
    objects.push_back(object);
  }
  // Only now do all bones stand.
  for (std::size_t i = 0; i < objects.size(); ++i) addRenderer(model, model.nodes[i], *objects[i], objects);
  return root;
}

void useModelsAsTemplates(World& world) {
  world.templates().setMaker([](World& w, const std::string& name) -> SceneObject* {
    // Names with another ending, and models that aren't found, answer null.
    const std::shared_ptr<const Model> model = endsWith(name, ".glb") ? findModel(name) : nullptr;
    return model ? buildModel(w, *model, name) : nullptr;
  });
}

}  // namespace engine
