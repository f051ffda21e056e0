#pragma once

#include <cstdint>

#include "engine/core/math.h"

namespace engine {

// Lower left, upper left, upper right, lower right.
inline constexpr Vec2 kQuadCorners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
inline constexpr std::uint32_t kQuadIndices[] = {0, 1, 2, 0, 2, 3};

}  // namespace engine
