#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "lockstep/byte_array_generator.h"
#include "lockstep/lockstep_action_net.h"

namespace client {

// Lends out bundles of actions and turns them into bytes and back. A used bundle is given
// back, so that a running match needs no new memory.
class ActionGenerator {
 public:
  ActionGenerator();

  std::unique_ptr<LockStepActionNet> GetActionNet();
  void Restore(std::unique_ptr<LockStepActionNet> kUsedAction);

  // The bytes lie here until the next call of either.
  std::span<const std::uint8_t> GetBytes(const LockStepActionNet& bundle);
  // None for bytes that can't be a bundle.
  std::unique_ptr<LockStepActionNet> GenActions(std::span<const std::uint8_t> src);

 private:
  std::vector<std::unique_ptr<LockStepActionNet>> m_listCacheActionNet;
  ByteArrayGenerator m_kBytes;
};

}  // namespace client
