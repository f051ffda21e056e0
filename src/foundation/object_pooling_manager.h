#pragma once

#include <string_view>

#include "engine/scene/scene_object.h"
#include "foundation/object_pool.h"

namespace client {

// The shooting game keeps its own pools beside the general ones; the same name may stand in several.
enum class ePool { General, ShootingBullet, ShootingEnemy, ShootingDeadPhase, ShootingChunk, Count };

// All pools by their template's name. A name that has no pool gives no object, with a line in the log.
namespace ObjectPoolingManager {

void ClearPool();  // all of them; every game begins with it

// False where the name has a pool already, or to expand, none.
bool CreatePool(engine::SceneObject& objToPool, int initialPoolSize, int maxPoolSize,
                ObjectPool::OnObjectCreated onObjectCreated = {}, ePool pool = ePool::General);
bool ExpandPool(std::string_view objName, int expandPoolSize, int expandMaxPoolSize, ePool pool = ePool::General);
bool HasPool(std::string_view objName, ePool pool = ePool::General);
int GetPoolSize(std::string_view objName);
int GetMaxPoolSize(std::string_view objName);
engine::SceneObject* GetPooledObj(std::string_view objName);

engine::SceneObject* GetObject(std::string_view objName, ePool pool = ePool::General);
engine::SceneObject* GetObjectFromQueue(std::string_view objName, ePool pool = ePool::General);
void DeactiveObject(engine::SceneObject& obj, ePool pool = ePool::General);

// The same for callers that want a component of the object. One without it isn't what its name promises, and goes back.
template <class T>
T* GetObject(std::string_view objName, ePool pool = ePool::General) {
  engine::SceneObject* object = GetObject(objName, pool);
  T* found = object ? object->get<T>() : nullptr;
  if (object && found == nullptr) object->setActive(false);
  return found;
}
template <class T>
T* GetObjectFromQueue(std::string_view objName, ePool pool = ePool::General) {
  const engine::SceneObject* object = GetObjectFromQueue(objName, pool);
  return object ? object->get<T>() : nullptr;
}

// For names that may well have no pool: that is no error then.
template <class T>
T* GetObjectIfPooled(std::string_view objName) {
  return HasPool(objName) ? GetObject<T>(objName) : nullptr;
}
template <class T>
T* GetObjectFromQueueIfPooled(std::string_view objName) {
  return HasPool(objName) ? GetObjectFromQueue<T>(objName) : nullptr;
}

}  // namespace ObjectPoolingManager
}  // namespace client
