/*
 * Steps a 64-bit state by a constant and scrambles a copy of it for each draw, so equal seeds give
 * equal sequences. All ranges draw from next(). Nothing locks the state, so threads must not share
 * a generator.
 */
#include "engine/core/random.h"

namespace engine {

Random& Random::shared() {
  static Random instance;
  return instance;
}

void Random::seed(std::uint64_t seed) { state_ = seed; }

std::uint32_t Random::next() {
  state_ += 0x9e3779b97f4a7c15ull;
  std::uint64_t mixed = state_;
  mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9ull;
  mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111ebull;
  return static_cast<std::uint32_t>((mixed ^ (mixed >> 31)) >> 32);
}

int Random::range(int from, int to) {
  if (to <= from) return from;
  const auto span = static_cast<std::uint64_t>(static_cast<std::int64_t>(to) - from);
  // Scales the draw without a division: for 10 to 16, a draw of 0x80000000 gives 13.
  return static_cast<int>(from + static_cast<std::int64_t>((next() * span) >> 32));
}

float Random::range(float from, float to) {
  constexpr std::uint32_t kSteps = (1u << 24) - 1;
  const float fraction = static_cast<float>(next() >> 8) / static_cast<float>(kSteps);
  return fraction == 1.0f ? to : from + (to - from) * fraction;
}

Vec3 Random::inSphere(float radius) {
  for (;;) {
    const Vec3 point{range(-1.0f, 1.0f), range(-1.0f, 1.0f), range(-1.0f, 1.0f)};
    // Points outside are drawn again, which keeps the spread even.
    if (glm::dot(point, point) <= 1) return point * radius;
  }
}

}  // namespace engine
