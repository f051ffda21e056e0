/*
 * Brings up a world in which avatars can be made from the project's own content. The constructor
 * registers the classes, points assets, shared files and templates at one reader, and loads the
 * tables last. CreateAvatar then clones the avatar's template.
 */
#pragma once

#include <memory>
#include <string>

#include "avatar/classes.h"
#include "avatar/mmo_custom_actor.h"
#include "avatar/record/mmo_custom_utility.h"
#include "avatar/record/mmo_resource_table_manager.h"
#include "engine/animation/animated.h"
#include "engine/animation/classes.h"
#include "engine/content/shared_files.h"
#include "engine/files/files.h"
#include "engine/render/assets.h"
#include "engine/render/model.h"
#include "engine/render/render_system.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"
#include "shell/tables/folder_table_source.h"

namespace client {

// A world with the project's own content in it.
struct AvatarWorld {
  FolderTableSource source{CLIENT_CONTENT};
  engine::World world{engine::Clock::Source::Manual};
  engine::RenderSystem render{world};

  AvatarWorld() {
    engine::RenderSystem::registerComponents();
    engine::registerAnimationClasses();
    RegisterAvatarClasses();
    // A builtin file hides one of the same path in the bundles: things/avatar.json is looked for
    // under builtin/ first. If neither can be read, the caller gets the empty result of the second
    // read.
    const auto read = [](const std::string& path) {
      const auto builtIn = engine::readFile(std::string(CLIENT_CONTENT "/builtin/") + path);
      return builtIn ? builtIn : engine::readFile(std::string(CLIENT_CONTENT "/bundles/") + path);
    };
    engine::dropAllAssets();
    engine::setAssetSource(read);
    engine::shareFiles(read);
    engine::useModelsAsTemplates(world);
    engine::installAnimation(world);
    world.templates().setSource([read](const std::string& name) { return read(name + ".json"); });
    source.LoadDataTables();
    MMOResourceTableManager::Instance().Initialize(false, true);
  }

  MMOCustomActor* CreateAvatar() {
    // Gives null when the template isn't found, so the caller has to check before dressing it.
    engine::SceneObject* original = world.templates().find("things/avatar");
    return original != nullptr ? world.clone(*original)->get<MMOCustomActor>() : nullptr;
  }
};

}  // namespace client
