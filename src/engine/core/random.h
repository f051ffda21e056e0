#pragma once

#include <cstdint>

#include "engine/core/math.h"

namespace engine {

// The shared generator for everything that two devices needn't agree on.
class Random {
 public:
  explicit Random(std::uint64_t seed = 0x9e3779b97f4a7c15ull) { this->seed(seed); }
  static Random& shared();

  void seed(std::uint64_t seed);
  std::uint32_t next();
  int range(int from, int to);        // [from, to); an empty range gives from
  float range(float from, float to);  // both ends, also when to < from
  float unit() { return range(0.0f, 1.0f); }
  Vec3 inSphere(float radius);

 private:
  std::uint64_t state_ = 0;
};

}  // namespace engine
