#pragma once

#include <cstdint>

#include "fixed/ifloat.h"
#include "fixed/ivector3.h"

namespace client {

class LockStepSimulator;

// One number for everything that decides a game, so that two devices can compare theirs. Put in the same order
// everywhere.
class StateHash {
 public:
  void Add(std::int64_t value) {
    m_lValue = (m_lValue ^ static_cast<std::uint64_t>(value)) * 0x9e3779b97f4a7c15u;
    m_lValue ^= m_lValue >> 32;
  }
  void Add(IFloat value) { Add(value.Value); }
  void Add(const IVector3& value) {
    for (const IFloat part : {value.X, value.Y, value.Z}) Add(part);
  }
  std::uint64_t GetValue() const { return m_lValue; }

 private:
  std::uint64_t m_lValue = 0x5bd1e995u;
};

// What a simulator adds, and the game clock.
std::uint64_t HashState(const LockStepSimulator& kSimulator);

}  // namespace client
