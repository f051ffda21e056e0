#pragma once

#include <cstddef>
#include <functional>
#include <vector>

#include "engine/core/ref.h"

namespace engine {
class SceneObject;
}

namespace client {

// Copies of one template, made ahead of time. They bear its name, by which they find their way back.
//
// There are two styles of taking, and a pool is used in one of them only. The scan gives the first
// object that is switched off, so switching one off returns it. The queue gives the one that was
// returned longest ago, still switched off.
//
// Objects destroyed elsewhere, as with a parent that they were put under, leave the pool by themselves.
class ObjectPool {
 public:
  using OnObjectCreated = std::function<void(engine::SceneObject& sourceObject, engine::SceneObject& createdObject)>;

  ObjectPool(engine::SceneObject& obj, int initialPoolSize, int maxPoolSize, OnObjectCreated onObjectCreated = {});

  // Both make a new one, switched on, where none is free and the maximum allows; else they give none.
  engine::SceneObject* GetObject();
  engine::SceneObject* GetObjectFromQueue();
  void AddObject(engine::SceneObject& obj);  // returns it to the queue

  void Expand(int expandPoolSize, int expandMaxPoolSize);
  int GetPoolSize();
  int GetMaxPoolSize() const { return maxPoolSize; }
  engine::SceneObject* GetPooledObj() const { return pooledObj.get(); }
  void ClearPool();  // destroys them all

 private:
  engine::SceneObject* Create(bool bWaiting);
  engine::SceneObject* CreateIfAllowed();
  void Fill(int count);
  void Enqueue(engine::SceneObject& obj);

  engine::Ref<engine::SceneObject> pooledObj;
  std::vector<engine::Ref<engine::SceneObject>> pooledObjects;
  std::vector<engine::Ref<engine::SceneObject>> deactiveObjects;  // the queue, from firstDeactive on
  std::size_t firstDeactive = 0;
  int maxPoolSize;
  OnObjectCreated onObjectCreated;
};

}  // namespace client
