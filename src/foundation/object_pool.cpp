/*
 * Makes copies of one template and hands them out again and again. pooledObjects lists the copies
 * made here, while deactiveObjects is a queue of those waiting, read from firstDeactive on.
 * GetObject looks only at the first list and GetObjectFromQueue only at the second; both fall back
 * on CreateIfAllowed. References to destroyed objects turn null in either list and are passed over
 * until they are cleared out.
 */
#include "foundation/object_pool.h"

#include <utility>

#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {

using engine::SceneObject;

ObjectPool::ObjectPool(SceneObject& obj, int initialPoolSize, int maxPoolSize, OnObjectCreated onObjectCreated)
    : pooledObj(&obj), maxPoolSize(maxPoolSize), onObjectCreated(std::move(onObjectCreated)) {
  Fill(initialPoolSize);
}

SceneObject* ObjectPool::GetObject() {
  for (const auto& pooled : pooledObjects) {
    SceneObject* object = pooled.get();
    if (object == nullptr || object->activeSelf()) continue;
    object->setActive(true);
    return object;
  }
  return CreateIfAllowed();
}

SceneObject* ObjectPool::GetObjectFromQueue() {
  // firstDeactive moves on even for a destroyed object, so no entry is looked at twice. A waiting
  // object comes out switched off, a new one switched on.
  while (firstDeactive < deactiveObjects.size()) {
    if (SceneObject* object = deactiveObjects[firstDeactive++].get()) return object;
  }
  return CreateIfAllowed();
}

void ObjectPool::AddObject(SceneObject& obj) {
  obj.setActive(false);
  Enqueue(obj);
}

// Moves the queue up over the places that were taken from it, instead of letting it grow: a game in play takes no
// memory.
void ObjectPool::Enqueue(SceneObject& obj) {
  // With 10 entries of which 6 are taken, 12 > 10, so the 6 go and 4 move up. With 5 taken nothing
  // moves yet, which keeps the moving rare.
  if (2 * firstDeactive > deactiveObjects.size()) {
    deactiveObjects.erase(deactiveObjects.begin(),
                          deactiveObjects.begin() + static_cast<std::ptrdiff_t>(firstDeactive));
    firstDeactive = 0;
  }
  deactiveObjects.emplace_back(&obj);
}

void ObjectPool::Expand(int expandPoolSize, int expandMaxPoolSize) {
  // Fill doesn't ask for the maximum, so the order of these two lines doesn't limit it.
  Fill(expandPoolSize);
  maxPoolSize += expandMaxPoolSize;
}

int ObjectPool::GetPoolSize() {
  std::erase(pooledObjects, nullptr);
  return static_cast<int>(pooledObjects.size());
}

void ObjectPool::ClearPool() {
  for (std::size_t i = pooledObjects.size(); i-- > 0;) {
    if (pooledObjects[i]) pooledObjects[i]->destroy();
  }
  pooledObjects.clear();
  deactiveObjects.clear();
  firstDeactive = 0;
}

SceneObject* ObjectPool::Create(bool bWaiting) {
  if (!pooledObj) return nullptr;
  SceneObject* made = pooledObj->world().clone(*pooledObj, engine::Vec3(0), engine::kNoRotation);
  made->setActive(!bWaiting);
  // DeactiveObject finds the pool by this name, so a copy has to bear the template's.
  made->setName(pooledObj->name());
  pooledObjects.emplace_back(made);
  if (bWaiting) Enqueue(*made);
  if (onObjectCreated) onObjectCreated(*pooledObj, *made);
  return made;
}

SceneObject* ObjectPool::CreateIfAllowed() {
  // The plain size still counts destroyed objects. Only when it reaches the maximum does
  // GetPoolSize drop those and count anew, which may leave room for another.
  const bool full = static_cast<int>(pooledObjects.size()) >= maxPoolSize && GetPoolSize() >= maxPoolSize;
  return full ? nullptr : Create(false);
}

void ObjectPool::Fill(int count) {
  for (int i = 0; i < count; ++i) Create(true);
}

}  // namespace client
