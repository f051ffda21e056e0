#pragma once

#include <cstdint>
#include <random>
#include <string>

#include "engine/core/text.h"

namespace engine {

// Unlike any other, also of other devices and starts.
inline std::string freshId() {
  std::random_device source;
  const std::uint64_t high = source();
  return hexUpper(high << 32 | source());
}

}  // namespace engine
