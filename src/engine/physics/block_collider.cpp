/*
 * Turns a shared grid of cubes into a collision shape that ignores the object's scale; without a
 * grid there is none.
 */
#include "engine/physics/block_collider.h"

#include <utility>

#include "engine/physics/block_shape.h"

namespace engine {

void BlockCollider::setGrid(std::shared_ptr<const BlockGrid> grid) {
  grid_ = std::move(grid);
  changeShape();
}

std::unique_ptr<btCollisionShape> BlockCollider::makeShape(Vec3) const {
  return grid_ ? std::make_unique<BlockShape>(grid_) : nullptr;
}

}  // namespace engine
