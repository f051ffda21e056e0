/*
 * Finds the two points around the time and joins them with a Hermite curve.
 */
#include "games/voxel/actors/cardinal_spline.h"

#include <algorithm>
#include <cstddef>

namespace client {

engine::Vec3 GetSplinePosition(std::span<const engine::Vec3> listPoint, float fTime) {
  const std::size_t last = listPoint.size() - 1;
  // Needs at least one point.
  if (!(fTime < 1) || last == 0) return listPoint[last];
  // With 5 points, 0.6 gives 2.4: 0.4 of the way from point 2 to 3.
  const float place = std::max(fTime, 0.0f) * static_cast<float>(last);
  const std::size_t from = std::min(static_cast<std::size_t>(place), last - 1);
  const auto tangent = [&](std::size_t uPoint) {
    // Zero at both ends, so the movement starts and stops gently.
    return uPoint == 0 || uPoint == last ? engine::Vec3(0) : (listPoint[uPoint + 1] - listPoint[uPoint - 1]) * 0.5f;
  };
  return engine::hermite(listPoint[from], tangent(from), listPoint[from + 1], tangent(from + 1),
                         place - static_cast<float>(from));
}

}  // namespace client
