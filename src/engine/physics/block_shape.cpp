/*
 * Presents a grid of unit cubes to Bullet as a concave shape without storing any triangles. A
 * query's box is cut down to a range of cells, and each filled cell with an empty neighbour yields
 * two triangles on that side. Their face number encodes cell and way, so that pushOf() can later
 * find the cell again and judge a touch by its neighbours.
 */
#include "engine/physics/block_shape.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {
namespace {

constexpr btScalar kEdge = 0.01f;  // so near to a face's border a touch counts as one of the edge

}  // namespace

BlockShape::BlockShape(std::shared_ptr<const BlockGrid> grid) : grid_(std::move(grid)) {
  // The library takes its own number for custom shapes for distance fields.
  m_shapeType = kType;
}

void BlockShape::getAabb(const btTransform& pose, btVector3& min, btVector3& max) const {
  const btVector3 size(btScalar(grid_->size(0)), btScalar(grid_->size(1)), btScalar(grid_->size(2)));
  // Cells are centred on whole numbers: a width of 4 reaches from -0.5 to 3.5, so its middle is
  // 1.5.
  const btVector3 half = size * 0.5f, middle = pose * (half - btVector3(0.5f, 0.5f, 0.5f));
  const btVector3 reach =
      half.dot3(pose.getBasis()[0].absolute(), pose.getBasis()[1].absolute(), pose.getBasis()[2].absolute());
  min = middle - reach;
  max = middle + reach;
}

void BlockShape::processAllTriangles(btTriangleCallback* callback, const btVector3& min, const btVector3& max) const {
  for (int way = 0; way < kWays; ++way) eachFace(*callback, way, min, max);
}

void BlockShape::eachFace(btTriangleCallback& callback, int way, const btVector3& min, const btVector3& max) const {
  Cell first, last;
  for (int axis = 0; axis < 3; ++axis) {
    // Adding a half before rounding down finds the cell around a coordinate: 2.7 gives 3, which
    // spans 2.5 to 3.5. The limits come before the cast so that a range far larger than the grid
    // still fits an int.
    first[axis] = std::max(static_cast<int>(std::floor(std::max(min[axis], btScalar(-1)) + 0.5f)), 0);
    const btScalar end = std::min(max[axis], btScalar(grid_->size(axis)));
    last[axis] = std::min(static_cast<int>(std::floor(end + 0.5f)), grid_->size(axis) - 1);
  }
  Cell cell;
  for (cell[2] = first[2]; cell[2] <= last[2]; ++cell[2]) {
    for (cell[1] = first[1]; cell[1] <= last[1]; ++cell[1]) {
      for (cell[0] = first[0]; cell[0] <= last[0]; ++cell[0]) {
        Cell next = cell;
        next[axisOf(way)] += sideOf(way);
        // At the rim next lies outside the grid's size; the extra row of cells there answers for
        // it.
        if (filled(cell) && !filled(next)) addFace(callback, cell, way);
      }
    }
  }
}

// A face's number tells its cell and the way it looks.
void BlockShape::addFace(btTriangleCallback& callback, const Cell& cell, int way) const {
  const int axis = axisOf(way), u = (axis + 1) % 3, v = (axis + 2) % 3;
  const btVector3 middle{btScalar(cell[0]), btScalar(cell[1]), btScalar(cell[2])};
  btVector3 corners[4];
  for (int i = 0; i < 4; ++i) {
    corners[i] = middle;
    corners[i][axis] += 0.5f * btScalar(sideOf(way));
    corners[i][u] += i == 0 || i == 3 ? -0.5f : 0.5f;
    // Flipping v with the side keeps the corners counterclockwise as seen from outside, whichever
    // way the face looks.
    corners[i][v] += (i < 2) == (sideOf(way) > 0) ? -0.5f : 0.5f;
  }
  // In a grid 4 wide and 3 high, cell (1, 2, 0) is place 9, and its way 3 is face 57. pushOf()
  // undoes this, so both must change together.
  const int face = (cell[0] + grid_->size(0) * (cell[1] + grid_->size(1) * cell[2])) * kWays + way;
  btVector3 triangle[3] = {corners[0], corners[1], corners[2]};
  callback.processTriangle(triangle, 0, face);
  triangle[1] = corners[2];
  triangle[2] = corners[3];
  callback.processTriangle(triangle, 0, face);
}

std::optional<btVector3> BlockShape::pushOf(int face, const btVector3& touched, btVector3 push) const {
  const int way = face % kWays, axis = axisOf(way), place = face / kWays;
  const Cell cell{place % grid_->size(0), place / grid_->size(0) % grid_->size(1),
                  place / (grid_->size(0) * grid_->size(1))};
  // From here on, positive means out of the face; a push from behind counts as 0.
  push[axis] = std::max(push[axis] * btScalar(sideOf(way)), btScalar(0));
  btScalar aside = 0;
  for (int i = 0; i < 3; ++i) {
    if (i == axis) continue;
    Cell next = cell;
    next[i] += push[i] > 0 ? 1 : -1;
    const bool atEdge = std::abs(touched[i] - btScalar(cell[i])) > 0.5f - kEdge;
    // Over a joint the sideways part goes: (0.6, 0.8, 0) on an upper face becomes (0, 1, 0) if the
    // next cell along x is filled.
    if (!atEdge || filled(next)) push[i] = 0;
    aside = std::max(aside, std::abs(push[i]));
  }
  // At a free edge (0.6, 0.8) stays as it is, but (0.8, 0.6) is left to the face at the side. The
  // slack keeps a push of 45 degrees from being refused by both.
  if (aside > push[axis] + kEdge) return std::nullopt;
  push[axis] = btScalar(sideOf(way)) * (aside > 0 ? push[axis] : 1);
  return push.normalized();
}

}  // namespace engine
