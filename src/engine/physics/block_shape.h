#pragma once

#include <array>
#include <memory>
#include <optional>

#include "engine/physics/block_grid.h"
#include "engine/physics/bullet.h"

namespace engine {

// Cubes as the solver sees them: triangles of the faces that somebody comes near, made on the way.
class BlockShape final : public btConcaveShape {
 public:
  explicit BlockShape(std::shared_ptr<const BlockGrid> grid);

  static constexpr int kType = FAST_CONCAVE_MESH_PROXYTYPE, kWays = 6;
  const BlockGrid& grid() const { return *grid_; }

  void processAllTriangles(btTriangleCallback* callback, const btVector3& min, const btVector3& max) const override;
  // Only those that look one way.
  void eachFace(btTriangleCallback& callback, int way, const btVector3& min, const btVector3& max) const;
  // How a face pushes a body that touches it. Near its edges it pushes aside only where the ground really ends, so that
  // nobody who walks across feels the joints between cubes. None where the neighbouring face pushes more.
  std::optional<btVector3> pushOf(int face, const btVector3& touched, btVector3 push) const;

  void getAabb(const btTransform& pose, btVector3& min, btVector3& max) const override;
  void setLocalScaling(const btVector3&) override {}
  const btVector3& getLocalScaling() const override { return one_; }
  void calculateLocalInertia(btScalar, btVector3& inertia) const override { inertia.setZero(); }
  const char* getName() const override { return "Blocks"; }

 private:
  using Cell = std::array<int, 3>;
  bool filled(const Cell& cell) const { return grid_->filled(cell[0], cell[1], cell[2]); }
  static int axisOf(int way) { return way / 2; }
  static int sideOf(int way) { return way % 2 != 0 ? 1 : -1; }
  void addFace(btTriangleCallback& callback, const Cell& cell, int way) const;

  std::shared_ptr<const BlockGrid> grid_;
  btVector3 one_{1, 1, 1};
};

}  // namespace engine
