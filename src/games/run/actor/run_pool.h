#pragma once

#include <string>

#include "foundation/object_pooling_manager.h"

namespace client::RunUtil {

// A free copy of a template, switched on. None where all are in use, or there is no such template: that has been told
// when the pools were filled.
template <class T>
T* GetObject(const std::string& strTemplate) {
  engine::SceneObject* object =
      ObjectPoolingManager::HasPool(strTemplate) ? ObjectPoolingManager::GetObject(strTemplate) : nullptr;
  T* found = object ? object->get<T>() : nullptr;
  if (object && found == nullptr) object->setActive(false);  // it isn't what its name promises
  return found;
}

}  // namespace client::RunUtil
