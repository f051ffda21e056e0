/*
 * Keeps a clone of each effect's template, made when the effect is first added and found by its
 * name afterwards.
 */
#include "foundation/effects/fx_one_shot_registry.h"

#include "engine/core/find.h"
#include "engine/scene/scene_object.h"
#include "foundation/bundle_asset.h"
#include "foundation/effects/fx_one_shot_emitter.h"

namespace client {

bool FXOneShotRegistry::Add(std::string_view strBundle, std::string_view strEffect) {
  if (Find(strEffect)) return true;
  const engine::SceneObject* original = LoadTemplate(strBundle, strEffect);
  if (original == nullptr || original->get<FXOneShotEmitter>() == nullptr) return false;
  FXOneShotEmitter* emitter = engine::World::current().clone(*original)->get<FXOneShotEmitter>();
  emitter->Init();
  // Assigns, because the key of an emitter that is gone can still be in the map, and a plain
  // insert would leave the old entry.
  m_dicEmitter.insert_or_assign(std::string(strEffect), emitter);
  return true;
}

FXOneShotEmitter* FXOneShotRegistry::Find(std::string_view strEffect) const {
  return engine::findKey(m_dicEmitter, strEffect);
}

}  // namespace client
