/*
 * Keeps pools by kind and by the name of their template, and passes each request on to the right
 * one. Lookups go through Find, which also drops a pool whose template is gone, so even a question
 * such as HasPool may change the map. Taking an object from a missing pool is logged by
 * FindOrReport; the other calls just answer with false, zero or nothing.
 */
#include "foundation/object_pooling_manager.h"

#include <array>
#include <functional>
#include <map>
#include <string>
#include <utility>

#include "engine/core/log.h"

namespace client::ObjectPoolingManager {
namespace {

using Pools = std::map<std::string, ObjectPool, std::less<>>;
// The enum's value is the index, so Count has to stay last. The map's comparison takes a
// string_view as it is, without making a string of it.
std::array<Pools, static_cast<std::size_t>(ePool::Count)> g_pools;

Pools& PoolsOf(ePool pool) { return g_pools[static_cast<std::size_t>(pool)]; }

// A pool ends with its template, which goes with the scene that asked for it.
ObjectPool* Find(std::string_view objName, ePool pool) {
  Pools& pools = PoolsOf(pool);
  const auto found = pools.find(objName);
  if (found == pools.end()) return nullptr;
  if (found->second.GetPooledObj()) return &found->second;
  // Frees the name for a new CreatePool. The pool's ClearPool isn't called here, so copies still
  // in use aren't destroyed by this.
  pools.erase(found);
  return nullptr;
}

ObjectPool* FindOrReport(std::string_view objName, ePool pool) {
  ObjectPool* found = Find(objName, pool);
  if (found == nullptr) {
    engine::logError("ObjectPoolingManager.GetObject() Error - Can't find pool named '" + std::string(objName) + "'.");
  }
  return found;
}

}  // namespace

void ClearPool() {
  for (Pools& pools : g_pools) {
    // Dropping a pool doesn't destroy its copies, so that is done first.
    for (auto& [name, pool] : pools) pool.ClearPool();
    pools.clear();
  }
}

bool CreatePool(engine::SceneObject& objToPool, int initialPoolSize, int maxPoolSize,
                ObjectPool::OnObjectCreated onObjectCreated, ePool pool) {
  if (HasPool(objToPool.name(), pool)) return false;
  // The pool is built in place and filled at once, so onObjectCreated has run for the first copies
  // before this returns. The initial size isn't held to the maximum: 5 with a maximum of 3 makes
  // five.
  PoolsOf(pool).try_emplace(objToPool.name(), objToPool, initialPoolSize, maxPoolSize, std::move(onObjectCreated));
  return true;
}

bool ExpandPool(std::string_view objName, int expandPoolSize, int expandMaxPoolSize, ePool pool) {
  ObjectPool* found = Find(objName, pool);
  if (found) found->Expand(expandPoolSize, expandMaxPoolSize);
  return found != nullptr;
}

bool HasPool(std::string_view objName, ePool pool) { return Find(objName, pool) != nullptr; }

int GetPoolSize(std::string_view objName) {
  // Looks among the general pools only. Zero may mean an empty pool as well as none.
  ObjectPool* found = Find(objName, ePool::General);
  return found ? found->GetPoolSize() : 0;
}

int GetMaxPoolSize(std::string_view objName) {
  const ObjectPool* found = Find(objName, ePool::General);
  return found ? found->GetMaxPoolSize() : 0;
}

engine::SceneObject* GetPooledObj(std::string_view objName) {
  const ObjectPool* found = Find(objName, ePool::General);
  return found ? found->GetPooledObj() : nullptr;
}

engine::SceneObject* GetObject(std::string_view objName, ePool pool) {
  ObjectPool* found = FindOrReport(objName, pool);
  return found ? found->GetObject() : nullptr;
}

engine::SceneObject* GetObjectFromQueue(std::string_view objName, ePool pool) {
  ObjectPool* found = FindOrReport(objName, pool);
  return found ? found->GetObjectFromQueue() : nullptr;
}

void DeactiveObject(engine::SceneObject& obj, ePool pool) {
  // The object's present name decides where it goes. If it was renamed, or its pool is gone, it
  // stays as it is, still switched on if it was.
  if (ObjectPool* found = Find(obj.name(), pool)) found->AddObject(obj);
}

}  // namespace client::ObjectPoolingManager
