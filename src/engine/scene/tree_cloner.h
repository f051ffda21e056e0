#pragma once

#include <memory>
#include <vector>

#include "engine/scene/scene_object.h"

namespace engine {

// Copies a tree of objects with the described fields of their components. References within
// the tree lead to the copies, all others to where they led.
class TreeCloner {
 public:
  explicit TreeCloner(World& world) : world_(world) {}

  std::unique_ptr<SceneObject> clone(const SceneObject& original);

  // While a tree is cloned: the copy of what belongs to it, everything else itself.
  template <class T>
  static T* copyOf(T* original) {
    return original && original->cloneTarget_ ? original->cloneTarget_ : original;
  }

 private:
  std::unique_ptr<SceneObject> copyTree(const SceneObject& original);
  void copyFields(const SceneObject& original);
  void forget(const SceneObject& original);

  World& world_;
};

}  // namespace engine
