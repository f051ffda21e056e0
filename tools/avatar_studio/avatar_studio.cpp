/*
 * Sets up a small world that draws avatars from a content folder. The constructor registers the
 * component classes, points assets, shared files and templates at that folder, and loads the
 * tables; only then does it clone a template, since cloning draws on all of these. CreateAvatar()
 * relies on that setup and adds one more avatar with each call.
 */
#include "tools/avatar_studio/avatar_studio.h"

#include "avatar/classes.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animated.h"
#include "engine/animation/classes.h"
#include "engine/content/shared_files.h"
#include "engine/files/files.h"
#include "engine/physics/classes.h"
#include "engine/render/assets.h"
#include "engine/render/model.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "records/mmo_resource_table_manager.h"

namespace client {

AvatarStudio::AvatarStudio(const std::string& strContent) : m_kTables(strContent) {
  engine::RenderSystem::registerComponents();
  engine::registerAnimationClasses();
  engine::registerPhysicsClasses();
  RegisterAvatarClasses();
  // Holds its own copy of the folder's name because the sources keep this function after the
  // constructor ends. "things/avatar.json" is looked for in builtin first, then in bundles.
  const auto read = [strContent](const std::string& path) {
    const auto builtIn = engine::readFile(strContent + "/builtin/" + path);
    return builtIn ? builtIn : engine::readFile(strContent + "/bundles/" + path);
  };
  engine::dropAllAssets();
  engine::setAssetSource(read);
  engine::shareFiles(read);
  engine::useModelsAsTemplates(m_kWorld);
  engine::installAnimation(m_kWorld);
  m_kWorld.templates().setSource([read](const std::string& name) { return read(name + ".json"); });
  m_kTables.LoadDataTables();
  MMOResourceTableManager::Instance().Initialize(false, true);
  // The light is optional: without its template the studio still opens.
  if (const engine::SceneObject* light = m_kWorld.templates().find("things/soft_light")) m_kWorld.clone(*light);
}

// Answers null if the content has no avatar template.
MMOCustomActor* AvatarStudio::CreateAvatar() {
  const engine::SceneObject* original = m_kWorld.templates().find("things/avatar");
  if (original == nullptr) return nullptr;
  return m_kWorld.clone(*original, engine::Vec3(0), engine::fromEuler({0, 180, 0}))->get<MMOCustomActor>();
}

}  // namespace client
