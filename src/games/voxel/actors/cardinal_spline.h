#pragma once

#include <span>

#include "engine/core/math.h"

namespace client {

// A point on the curve through all given ones, each part of it as long in time. From 0 to 1; beyond, the last point.
engine::Vec3 GetSplinePosition(std::span<const engine::Vec3> listPoint, float fTime);

}  // namespace client
