#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {

class Material;
class Mesh;
class SceneObject;
class World;
struct Clip;

// One object of a model's tree; parents stand before their children.
struct ModelNode {
  std::string name;
  int parent = -1;
  Vec3 position{0};
  Quat rotation = kNoRotation;
  Vec3 scale{1};
  int mesh = -1;
  int skin = -1;
};

struct ModelSkin {
  std::vector<int> bones;  // nodes, in the order of the mesh's bind poses
  int root = -1;
};

// What a model file holds, as plain data.
struct Model {
  std::vector<ModelNode> nodes;
  std::vector<std::shared_ptr<Mesh>> meshes;
  std::vector<std::vector<std::shared_ptr<Material>>> materials;  // of each mesh, one a sub-mesh
  std::vector<ModelSkin> skins;
  std::vector<std::shared_ptr<const Clip>> clips;
};

using ModelFiles = std::function<std::optional<std::string>(const std::string& name)>;

// Reads glTF 2.0, as one binary file or as JSON with buffers beside it or inside. Turns its right-handed
// space into ours. An animation's "extras" may hold "events": [{"time", "function", "text", "number", "value"}], and
// true for "loop", or for "stays" where it holds its last pose.
// Answers an empty text, or what is wrong.
std::string readModel(std::string_view bytes, const ModelFiles& files, Model& model);

// The model as a tree of objects with renderers, below one object of that name. Stored, as templates are.
SceneObject* buildModel(World& world, const Model& model, std::string name);
// From now on a model file is a template by its own name, with its ending: {"include": "models/tree.glb"}.
void useModelsAsTemplates(World& world);

}  // namespace engine
