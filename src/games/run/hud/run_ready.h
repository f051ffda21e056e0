/*
 * Adapts the common ready strip to the run game by overriding three of its hooks.
 */
#pragma once

#include "games/common/ready_strip.h"

namespace client {

class RunReady : public ReadyStrip {
 protected:
  std::int32_t GetParam(std::int32_t iSlot) const override;
  void PlayUseSound() const override;
  bool CostsNothing() const override;
};

}  // namespace client
