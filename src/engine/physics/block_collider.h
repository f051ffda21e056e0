#pragma once

#include <memory>

#include "engine/physics/block_grid.h"
#include "engine/physics/collider.h"

namespace engine {

// Ground of cubes. Nothing is built for it, so it may change at any time. It stands still: no body carries one.
class BlockCollider : public Collider {
 public:
  void setGrid(std::shared_ptr<const BlockGrid> grid);  // none: nothing to hit
  static void describe(Description& d) { Collider::describe(d); }

 private:
  std::unique_ptr<btCollisionShape> makeShape(Vec3 scale) const override;
  std::shared_ptr<const BlockGrid> grid_;
};

}  // namespace engine
