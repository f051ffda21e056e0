#include <cmath>
#include <cstdint>

#include "engine/core/math.h"

namespace engine {
namespace {

// One of eight directions for each grid point, dotted with the way from it.
float gradient(std::int32_t column, std::int32_t row, float x, float y) {
  std::uint32_t hash = static_cast<std::uint32_t>(column) * 0x8da6b343u ^ static_cast<std::uint32_t>(row) * 0xd8163841u;
  hash = (hash ^ (hash >> 15)) * 0x2c1b3c6du;
  hash ^= hash >> 13;
  const float along = (hash & 1u) != 0 ? x : -x;
  const float across = (hash & 2u) != 0 ? y : -y;
  if ((hash & 4u) != 0) return (along + across) * 0.70710678f;
  return (hash & 8u) != 0 ? along : across;
}

float ease(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }

}  // namespace

float smoothNoise(float x, float y) {
  // Far outside a float's whole numbers there is nothing left to interpolate.
  if (!(std::abs(x) < 1e9f && std::abs(y) < 1e9f)) return 0.5f;
  const float column = std::floor(x);
  const float row = std::floor(y);
  const float dx = x - column;
  const float dy = y - row;
  const auto c = static_cast<std::int32_t>(column);
  const auto r = static_cast<std::int32_t>(row);
  const float near = lerp(gradient(c, r, dx, dy), gradient(c + 1, r, dx - 1, dy), ease(dx));
  const float far = lerp(gradient(c, r + 1, dx, dy - 1), gradient(c + 1, r + 1, dx - 1, dy - 1), ease(dx));
  return clamp01(0.5f + lerp(near, far, ease(dy)) * 0.70710678f);
}

}  // namespace engine
