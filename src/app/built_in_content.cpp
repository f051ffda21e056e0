/*
 * Points the engine's asset, shared file, template and scene lookups at one folder.
 */
#include "app/built_in_content.h"

#include "engine/content/shared_files.h"
#include "engine/files/files.h"
#include "engine/render/assets.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "engine/ui/plain_template.h"

namespace client {

void useBuiltInContent(engine::World& world, const std::string& folder) {
  // Holds its own copy of the folder's name, because the engine keeps these readers after this
  // function has returned.
  const auto read = [folder](const std::string& path) { return engine::readFile(folder + "/" + path); };

  engine::setAssetSource(read);
  engine::shareFiles(read);
  world.templates().setSource(
      engine::withPlainTemplates([read](const std::string& name) { return read(name + ".json"); }));
  world.setSceneBuilder([read](engine::World& scene, const std::string& name) {
    // A missing file gives false here, before readScene() could see an empty text.
    const std::optional<std::string> text = read("scenes/" + name + ".json");
    return text && engine::readScene(scene, *text, name);
  });
}

}  // namespace client
