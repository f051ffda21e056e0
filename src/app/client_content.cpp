/*
 * Makes one content folder, and the bundles, the source of assets, shared files, templates and
 * scenes. The constructor installs the readers in the engine and the world; they go through Files,
 * which looks among the built-in files first and in the bundles second. The table texts take
 * another way: their caller chooses one of the two places, and the ending is tried here.
 */
#include "app/client_content.h"

#include <utility>

#include "engine/content/shared_files.h"
#include "engine/files/files.h"
#include "engine/render/assets.h"
#include "engine/render/model.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "engine/ui/plain_template.h"
#include "shell/bundles/asset_bundle_manager.h"

namespace client {
namespace {

// Content names files, and content may come from outside.
std::optional<std::string> readBelow(const std::string& folder, const std::string& path) {
  // A path that safeJoin() refuses is treated like a missing file, so nothing is read for it.
  const std::optional<std::string> place = engine::safeJoin(folder, path);
  return place ? engine::readFile(*place) : std::nullopt;
}

// Texts are asked for without their ending.
template <class Read>
std::optional<std::string> readText(const std::string& path, Read read) {
  // XML wins where both exist: "shop/items" tries "shop/items.xml" and then "shop/items.json".
  std::optional<std::string> text = read(path + ".xml");
  return text ? text : read(path + ".json");
}

}  // namespace

ClientContent::ClientContent(engine::World& world, const std::string& folder, Bundles bundles)
    : files_{folder, bundles} {
  // Captures a copy of files_ instead of this, since the destructor doesn't take the readers back.
  const auto read = [files = files_](const std::string& path) { return files.read(path); };
  if (bundles == Bundles::InFolder) {
    engine::setAssetSource(read);
  } else {
    // Downloaded bundles are given as a second function that finds a file, instead of returning
    // its bytes like the first.
    engine::setAssetSource([files = files_](const std::string& path) { return files.readBuiltIn(path); },
                           [](const std::string& path) { return AssetBundleManager::Instance().FindFile(path); });
  }
  engine::shareFiles(read);
  engine::useModelsAsTemplates(world);
  world.templates().setSource(
      engine::withPlainTemplates([read](const std::string& name) { return read(name + ".json"); }));
  world.setSceneBuilder([read](engine::World& scene, const std::string& name) {
    const std::optional<std::string> text = read("scenes/" + name + ".json");
    return text && engine::readScene(scene, *text, name);
  });
  // A new bundle may hold what was looked for in vain before. Without forgetting those misses,
  // such templates and assets would stay missing.
  onLoaded_ = AssetBundleManager::ms_OnLoaded.add([&world] {
    world.templates().forgetMissing();
    engine::forgetMissingAssets();
  });
}

// The callback refers to the world, so it has to be gone before the world is.
ClientContent::~ClientContent() { AssetBundleManager::ms_OnLoaded.remove(onLoaded_); }

std::optional<std::string> ClientContent::Files::readBuiltIn(const std::string& path) const {
  return readBelow(folder + "/builtin", path);
}

std::optional<std::string> ClientContent::Files::readBundled(const std::string& path) const {
  return bundles == Bundles::InFolder ? readBelow(folder + "/bundles", path)
                                      : AssetBundleManager::Instance().ReadFile(path);
}

std::optional<std::string> ClientContent::Files::read(const std::string& path) const {
  std::optional<std::string> bytes = readBuiltIn(path);
  if (!bytes) bytes = readBundled(path);
  return bytes;
}

std::optional<std::string> ClientContent::LoadBundleText(const std::string& strBundle, const std::string& strAsset) {
  return readText(strBundle + "/" + strAsset, [this](const std::string& path) { return files_.readBundled(path); });
}

std::optional<std::string> ClientContent::LoadBuiltInText(const std::string& strPath) {
  return readText(strPath, [this](const std::string& path) { return files_.readBuiltIn(path); });
}

}  // namespace client
