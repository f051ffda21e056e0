#pragma once

#include <string>

#include "engine/core/random.h"

namespace engine {

// Hands broken copies of a good input to a parser: bytes changed, cut out, doubled, the end missing.
// The same every run, so that a failure can be repeated.
template <class Try>
void forMutations(const std::string& good, int rounds, Try attempt) {
  Random random(4711);
  for (int round = 0; round < rounds; ++round) {
    std::string text = good;
    for (int change = random.range(1, 5); change > 0 && !text.empty(); --change) {
      const auto at = static_cast<std::size_t>(random.range(0, static_cast<int>(text.size())));
      const auto count = static_cast<std::size_t>(random.range(1, 9));
      switch (random.range(0, 6)) {
        case 0:
          text[at] = static_cast<char>(random.range(0, 256));
          break;
        case 1:
          text[at] = static_cast<char>(text[at] ^ (1 << random.range(0, 8)));
          break;
        case 2:
          text.erase(at, count);
          break;
        case 3:
          text.insert(at, text.substr(at, count));
          break;
        case 4:
          text[at] = good[static_cast<std::size_t>(random.range(0, static_cast<int>(good.size())))];
          break;
        default:
          text.resize(at);
          break;
      }
    }
    attempt(text);
  }
}

}  // namespace engine
