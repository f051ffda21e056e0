/*
 * Turns a model file into a mesh or into clips that fit a given skeleton, matching bones by name
 * alone. For a mesh, every node that carries one is brought into the figure's space, scaled and
 * appended to a single result, and its bone numbers are replaced by the skeleton's. For clips,
 * each track gets the skeleton's path of its bone and its positions are scaled in the same way.
 * Problems are returned as text in the result, so callers have to look at the fault before they
 * use the rest.
 */
#include "tools/modeller/artists_model.h"

#include "engine/animation/clip.h"
#include "engine/graphics/material.h"
#include "engine/graphics/texture.h"
#include "engine/render/model.h"
#include "tools/modeller/mesh_parts.h"
#include "tools/modeller/skeleton.h"

namespace content {

using engine::Mat4;
using engine::MeshData;
using engine::Vec3;

namespace {

// The callback answers every request with nothing, so a model can only use what its own file
// holds.
std::string read(std::string_view file, engine::Model& model) {
  return engine::readModel(
      file, [](const std::string&) { return std::nullopt; }, model);
}

std::string noBone(const std::string& name) { return "the figure has no bone \"" + name + "\""; }

class MeshTaker {
 public:
  // A figure size of 2 halves all positions. The size must not be zero.
  MeshTaker(const engine::Model& model, const Skeleton& skeleton, float figureSize)
      : model_(model), skeleton_(skeleton), scale_(1 / figureSize) {}

  // Moves the result out, so it can be called only once for each taker. The mesh's own check runs
  // last and never hides a fault found earlier.
  ArtistsMesh take() {
    for (const engine::ModelNode& node : model_.nodes) {
      if (node.mesh >= 0) takeNode(node);
    }
    if (result_.mesh.positions.empty()) result_.fault = "there is no mesh in it";
    if (result_.fault.empty()) result_.fault = result_.mesh.fault();
    return std::move(result_);
  }

 private:
  // Multiplies the matrices from the root down to the node; a parent below zero ends the climb.
  Mat4 placeOf(int node) const {
    if (node < 0) return Mat4(1);
    const engine::ModelNode& own = model_.nodes[static_cast<std::size_t>(node)];
    return placeOf(own.parent) * engine::composeMatrix(own.position, own.rotation, own.scale);
  }

  void takeNode(const engine::ModelNode& node) {
    const auto number = static_cast<std::size_t>(node.mesh);
    // A copy, because the vertices are changed in place and the model has to stay as it was read:
    // another node may use the same mesh.
    MeshData mesh = model_.meshes[number]->data();
    if (node.skin >= 0 && !mesh.weights.empty()) {
      takeSkinned(mesh, model_.skins[static_cast<std::size_t>(node.skin)]);
    } else {
      // The node's number is its distance from the start of the list, which works only because
      // take() passes references into that very list.
      const Mat4 place = placeOf(static_cast<int>(&node - model_.nodes.data()));
      for (std::size_t i = 0; i < mesh.positions.size(); ++i) put(mesh, i, place);
      mesh.weights.clear();
    }
    mesh.colors.clear();
    mesh.uvs[0].resize(mesh.positions.size());
    mesh.uvs[1].clear();
    // One mesh can't be half weighted, so each mesh is compared with what was gathered before it.
    // The first one has nothing to differ from.
    if (!result_.mesh.positions.empty() && result_.mesh.weights.empty() != mesh.weights.empty()) {
      result_.fault = "some of its meshes are moved by bones and others aren't";
    }
    append(result_.mesh, mesh, 0);
    // The weights now count bones in the skeleton's order, so the file's own bind poses would no
    // longer match them.
    if (!mesh.weights.empty()) result_.mesh.bindPoses = skeleton_.bindPoses();
    takePicture(number);
  }

  // Puts the skin where the bones hold it, so that it doesn't matter how it was stored.
  void takeSkinned(MeshData& mesh, const engine::ModelSkin& skin) {
    std::vector<Mat4> places;
    std::vector<int> bones;
    for (std::size_t i = 0; i < skin.bones.size(); ++i) {
      // A bone without a stored bind pose counts as having the identity.
      places.push_back(placeOf(skin.bones[i]) * (i < mesh.bindPoses.size() ? mesh.bindPoses[i] : Mat4(1)));
      bones.push_back(skin.bones[i] < 0 ? -1
                                        : skeleton_.find(model_.nodes[static_cast<std::size_t>(skin.bones[i])].name));
    }
    for (std::size_t i = 0; i < mesh.positions.size(); ++i) {
      // Starts from zero, not from the identity, because it becomes the weighted sum of the bones'
      // matrices: with weights 0.75 and 0.25, three quarters of one and a quarter of the other.
      Mat4 place(0);
      engine::BoneWeights& pull = mesh.weights[i];
      for (std::size_t k = 0; k < pull.bones.size(); ++k) {
        const std::size_t bone = pull.bones[k];
        pull.bones[k] = 0;
        if (pull.weights[k] <= 0 || bone >= bones.size()) continue;
        place += places[bone] * pull.weights[k];
        // An unknown bone is a fault only if it really pulls a vertex; spare bones of the artist's
        // program do no harm.
        if (bones[bone] >= 0) {
          pull.bones[k] = static_cast<std::uint16_t>(bones[bone]);
        } else if (skin.bones[bone] >= 0) {
          result_.fault = noBone(model_.nodes[static_cast<std::size_t>(skin.bones[bone])].name);
        }
      }
      put(mesh, i, place);
    }
  }

  void put(MeshData& mesh, std::size_t vertex, const Mat4& place) const {
    mesh.positions[vertex] = Vec3(place * engine::Vec4(mesh.positions[vertex], 1)) * scale_;
    // The 3x3 part leaves out the shift, which must not affect a direction.
    mesh.normals[vertex] = engine::normalizedOrZero(glm::mat3(place) * mesh.normals[vertex]);
  }

  void takePicture(std::size_t mesh) {
    for (const auto& material : model_.materials[mesh]) {
      const auto texture = material ? material->getTexture(engine::Material::mainTexture()) : nullptr;
      if (texture && result_.picture.empty()) result_.picture = texture->image();
    }
  }

  const engine::Model& model_;
  const Skeleton& skeleton_;
  float scale_;
  ArtistsMesh result_;
};

}  // namespace

ArtistsMesh readArtistsMesh(std::string_view file, const Skeleton& skeleton, float figureSize) {
  engine::Model model;
  std::string fault = read(file, model);
  if (!fault.empty()) return {{}, {}, std::move(fault)};
  return MeshTaker(model, skeleton, figureSize).take();
}

ArtistsClips readArtistsClips(std::string_view file, const Skeleton& skeleton, float figureSize) {
  engine::Model model;
  ArtistsClips result;
  result.fault = read(file, model);
  for (const auto& clip : model.clips) {
    auto own = std::make_shared<engine::Clip>(*clip);
    for (engine::BoneTracks& tracks : own->bones) {
      // "Hips/Spine/Arm" becomes "Arm". Without a slash rfind gives npos, and adding 1 wraps it to
      // 0, so the whole name is kept.
      const std::string name = tracks.bone.substr(tracks.bone.rfind('/') + 1);
      const int bone = skeleton.find(name);
      if (bone < 0) result.fault = clip->name + ": " + noBone(name);
      tracks.bone = bone < 0 ? "" : skeleton.path(bone);
      // Tangents are slopes of the position, so they shrink with it; otherwise the curves between
      // the keys would bulge.
      for (auto* values : {&tracks.position.values, &tracks.position.inTangents, &tracks.position.outTangents}) {
        for (Vec3& value : *values) value /= figureSize;
      }
    }
    result.clips.push_back(std::move(own));
  }
  if (result.fault.empty() && result.clips.empty()) result.fault = "there is no movement in it";
  return result;
}

}  // namespace content
