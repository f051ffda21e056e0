/*
 * Clones a tree in three passes over the original. The first builds the objects and bare
 * components and leaves in each original a pointer to its copy, the second copies the described
 * fields, and the third clears the pointers. Fields wait for the second pass because a reference
 * may lead to a place that is copied later.
 */
#include "engine/scene/tree_cloner.h"

#include "engine/scene/class_info.h"
#include "engine/scene/description.h"

namespace engine {

std::unique_ptr<SceneObject> TreeCloner::clone(const SceneObject& original) {
  std::unique_ptr<SceneObject> copy = copyTree(original);
  copyFields(original);
  forget(original);
  return copy;
}

std::unique_ptr<SceneObject> TreeCloner::copyTree(const SceneObject& original) {
  auto copy = std::make_unique<SceneObject>(world_, original.name_);
  // The mark goes on the original itself, const or not, so copyOf() needs no lookup table. Two
  // clones of one tree must therefore not overlap.
  const_cast<SceneObject&>(original).cloneTarget_ = copy.get();
  copy->localPosition_ = original.localPosition_;
  copy->localRotation_ = original.localRotation_;
  copy->localScale_ = original.localScale_;
  copy->activeSelf_ = original.activeSelf_;
  copy->layer_ = original.layer_;

  copy->components_.reserve(original.components_.size());
  for (const auto& component : original.components_) {
    Component* added = copy->attachComponent(*component->class_);
    component->cloneTarget_ = added;
    if (added) added->enabled_ = component->enabled_;
  }
  copy->children_.reserve(original.children_.size());
  for (const auto& child : original.children_) {
    copy->children_.push_back(copyTree(*child));
    copy->children_.back()->parent_ = copy.get();
  }
  return copy;
}

void TreeCloner::copyFields(const SceneObject& original) {
  for (const auto& component : original.components_) {
    // attachComponent() gave no copy for this one, so there is nothing to write to.
    if (component->cloneTarget_ == nullptr) continue;
    for (const Field& field : component->class_->description->fields()) {
      // Offsets count from the component, which is every described class's first base.
      field.type->clone(field.in(static_cast<void*>(component->cloneTarget_)),
                        field.in(static_cast<const void*>(component.get())));
    }
  }
  for (const auto& child : original.children_) copyFields(*child);
}

// A mark left behind would lead a later clone that refers to this tree into the old copy.
void TreeCloner::forget(const SceneObject& original) {
  const_cast<SceneObject&>(original).cloneTarget_ = nullptr;
  for (const auto& component : original.components_) component->cloneTarget_ = nullptr;
  for (const auto& child : original.children_) forget(*child);
}

namespace detail {

// Outside a clone both answer what they were given; null stays null.
SceneObject* cloneTarget(SceneObject* original) { return TreeCloner::copyOf(original); }
Component* cloneTarget(Component* original) { return TreeCloner::copyOf(original); }

}  // namespace detail
}  // namespace engine
