/*
 * Keeps an entry for each active collider and a Bullet box tree of those that have a shape.
 * Changes of pose or shape only queue the entry; refresh() later renews pose, shape and box
 * together, and the searches call it before they look.
 */
#include "engine/physics/collider_tree.h"

#include <algorithm>

#include "engine/physics/collider.h"
#include "engine/scene/scene_object.h"

namespace engine {

void PlacedCollider::poseChanged() {
  // The flag keeps an entry from being queued twice, however often it moves between two refreshes.
  if (!outdated) tree->outdated_.push_back(this);
  outdated = true;
}

PlacedCollider& ColliderTree::add(Collider& collider) {
  PlacedCollider& placed = *placed_.emplace_back(std::make_unique<PlacedCollider>());
  placed.tree = this;
  placed.collider = &collider;
  placed.object = &collider.object();
  collider.object().watchPose(placed);
  // Queues the new entry, so its shape and leaf are made at the first refresh.
  placed.poseChanged();
  return placed;
}

void ColliderTree::remove(PlacedCollider& placed) {
  placed.collider->object().unwatchPose(placed);
  // The queue holds plain pointers, so a waiting entry must leave it before it is destroyed.
  std::erase(outdated_, &placed);
  if (placed.leaf) tree_.remove(placed.leaf);
  const auto place =
      std::find_if(placed_.begin(), placed_.end(), [&placed](const auto& other) { return other.get() == &placed; });
  // Swapping with the last avoids moving the rest, so the order of all() isn't kept.
  std::swap(*place, placed_.back());
  placed_.pop_back();
}

void ColliderTree::reshape(PlacedCollider& placed) {
  // Differs from the object's scale at the next refresh, which makes that build the shape anew.
  placed.scale = Vec3(0);
  placed.shape.reset();
  placed.poseChanged();
}

void ColliderTree::refresh() {
  for (PlacedCollider* placed : outdated_) refresh(*placed);
  outdated_.clear();
}

void ColliderTree::refresh(PlacedCollider& placed) {
  placed.outdated = false;
  placed.moved = true;
  const Vec3 scale = placed.object->worldScale();
  if (scale != placed.scale) {
    placed.scale = scale;
    placed.shape = placed.collider->makeShape(scale);
  }
  placed.pose.setRotation(toBullet(placed.object->rotation()));
  placed.pose.setOrigin(toBullet(placed.object->toWorld(placed.collider->center())));
  if (!placed.shape) {
    if (placed.leaf) tree_.remove(placed.leaf);
    placed.leaf = nullptr;
    return;
  }
  btVector3 min, max;
  placed.shape->getAabb(placed.pose, min, max);
  btDbvtVolume volume = btDbvtVolume::FromMM(min, max);
  if (placed.leaf) {
    tree_.update(placed.leaf, volume);
  } else {
    placed.leaf = tree_.insert(volume, &placed);
  }
}

}  // namespace engine
