/*
 * Tells the store of each kind of shared asset how to turn a name into an asset. Animators,
 * sounds, videos and walkable areas are registered with file endings and a reader, while solids
 * and clips get functions that can build them from meshes and models. At the end, sounds and
 * videos are also registered with decoding and storing as two separate steps.
 */
#include "engine/content/shared_files.h"

#include "engine/animation/animator_controller.h"
#include "engine/animation/clip_reader.h"
#include "engine/audio/audio_clip.h"
#include "engine/core/tasks.h"
#include "engine/graphics/mesh.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/physics/solid_mesh.h"
#include "engine/render/assets.h"
#include "engine/render/model.h"
#include "engine/render/read_ahead.h"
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
  // The sub-meshes index one common list of positions, so their triangles join without shifting: 0
  // 1 2 and 2 3 0 become 0 1 2 2 3 0.
  std::vector<std::uint32_t> triangles;
  for (const auto& indices : mesh->data().subMeshes) {
    triangles.insert(triangles.end(), indices.begin(), indices.end());
  }
  const auto solid = std::make_shared<const SolidMesh>(name, mesh->data().positions, std::move(triangles));
  // Until the scene opens in which it stands, there is time.
  static const Tracked always;
  // The task holds its own share of the solid, which therefore lives until surface() has been
  // called, even if the caller lets go of it. The outcome is ignored.
  Tasks::current().start(
      always, [solid] { return solid->surface() != nullptr; }, [](bool) {});
  return solid;
}

// The asset travels between the two steps as a pointer to void. The cast back in keep is right
// only for what the read of the same entry made, so the two must stay paired.
template <class Asset>
DecodedKind decoded(std::string ending, std::shared_ptr<const Asset> (*read)(std::string, std::string_view)) {
  const auto keep = [](const std::string& name, std::shared_ptr<const void> asset) -> std::shared_ptr<const void> {
    return SharedAssets<Asset>::keep(name, std::static_pointer_cast<const Asset>(std::move(asset)));
  };
  return {std::move(ending), read, keep};
}

}  // namespace

void shareFiles(std::function<std::optional<std::string>(const std::string& path)> files) {
  SharedAssets<AnimatorController>::readFrom(files, {".animator.json"}, readAnimatorController);
  SharedAssets<AudioClip>::readFrom(files, {".ogg", ".wav"}, readAudioClip);
  SharedAssets<VideoClip>::readFrom(files, {".ogv"}, readVideoClip);
  SharedAssets<NavMesh>::readFrom(files, {".nav"}, NavMesh::load);
  SharedAssets<SolidMesh>::setSource(solidFromModel);
  // Holds a copy of files, since it is called after shareFiles() has returned. For "hero" it asks
  // for hero.clips.json first and turns to hero.glb only if that text doesn't exist.
  SharedAssets<ClipSet>::setSource([files](const std::string& name) {
    const std::optional<std::string> text = files(name + ".clips.json");
    return text ? readClips(*text, name) : clipsOfModel(name);
  });
  setDecodedKinds({decoded(".ogg", readAudioClip), decoded(".wav", readAudioClip), decoded(".ogv", readVideoClip)});
}

}  // namespace engine
