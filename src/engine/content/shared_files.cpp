#include "engine/content/shared_files.h"

#include "engine/animation/animator_controller.h"
#include "engine/animation/clip_reader.h"
#include "engine/audio/audio_clip.h"
#include "engine/graphics/mesh.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/physics/solid_mesh.h"
#include "engine/render/assets.h"
#include "engine/render/model.h"
#include "engine/scene/shared_asset.h"
#include "engine/video/video_player.h"

namespace engine {
namespace {

std::shared_ptr<const ClipSet> clipsOfModel(const std::string& name) {
  const std::shared_ptr<const Model> model = findModel(name + ".glb");
  if (!model) return nullptr;
  auto clips = std::make_shared<ClipSet>();
  clips->name = name;
  clips->clips = model->clips;
  return clips;
}

// Solids come from the same files as what is drawn.
std::shared_ptr<const SolidMesh> solidFromModel(const std::string& name) {
  const std::shared_ptr<Mesh> mesh = findMesh(name);
  if (!mesh) return nullptr;
  auto solid = std::make_shared<SolidMesh>();
  solid->name = name;
  solid->positions = mesh->data().positions;
  for (const auto& indices : mesh->data().subMeshes) {
    solid->triangles.insert(solid->triangles.end(), indices.begin(), indices.end());
  }
  return solid;
}

}  // namespace

void shareFiles(std::function<std::optional<std::string>(const std::string& path)> files) {
  SharedAssets<AnimatorController>::readFrom(files, {".animator.json"}, readAnimatorController);
  SharedAssets<AudioClip>::readFrom(files, {".ogg", ".wav"}, readAudioClip);
  SharedAssets<VideoClip>::readFrom(files, {".ogv"}, readVideoClip);
  SharedAssets<NavMesh>::readFrom(files, {".nav"}, NavMesh::load);
  SharedAssets<SolidMesh>::setSource(solidFromModel);
  SharedAssets<ClipSet>::setSource([files](const std::string& name) {
    const std::optional<std::string> text = files(name + ".clips.json");
    return text ? readClips(*text, name) : clipsOfModel(name);
  });
}

}  // namespace engine
