#pragma once

#include <cstdint>

#include "fixed/ifloat.h"

namespace client {

// How the two difficulties change what opponents are worth, by the game's row. Two devices compute the same: whole
// numbers in single precision, cut off.
struct ShootingFactors {
  static std::int32_t Damage();
  static IFloat HP(IFloat fHP);
  static std::int32_t Score(std::int32_t iScore);
};

}  // namespace client
