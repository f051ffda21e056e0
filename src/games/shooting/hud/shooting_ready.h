/*
 * Declares the ReadyStrip whose parameters come from the shooting field and whose use sound is
 * named by a described field.
 */
#pragma once

#include <string>

#include "games/common/ready_strip.h"

namespace engine {
class Description;
}

namespace client {

class ShootingReady : public ReadyStrip {
 public:
  static void describe(engine::Description& d);

 protected:
  std::int32_t GetParam(std::int32_t iSlot) const override;
  void PlayUseSound() const override;

 private:
  std::string m_strUseItemSFX;
};

}  // namespace client
