/*
 * Finds the block behind a point on a face, one axis at a time, where plain rounding could pick
 * either neighbour.
 */
#include "games/voxel/blocks/block_place.h"

#include <algorithm>
#include <cmath>

namespace client {
namespace {

constexpr float kFarthest = 1e8f;  // whole numbers hold more

int GetWorldCoordinateIn(float fCoordinate, float fNormal) {
  // Rounding to hundredths turns 2.4999 into 2.5, which the next line recognizes as a border: a
  // normal of 1 gives block 2, and -1 gives block 3.
  float place = std::nearbyint(fCoordinate * 100) / 100;
  if (std::abs(place - std::trunc(place)) == 0.5f) place -= fNormal * 0.5f;
  return std::isfinite(place) ? engine::roundToInt(std::clamp(place, -kFarthest, kFarthest)) : 0;
}

}  // namespace

IVec3 GetWorldCoordinate(engine::Vec3 vPoint, engine::Vec3 vNormal) {
  return {GetWorldCoordinateIn(vPoint.x, vNormal.x), GetWorldCoordinateIn(vPoint.y, vNormal.y),
          GetWorldCoordinateIn(vPoint.z, vNormal.z)};
}

}  // namespace client
