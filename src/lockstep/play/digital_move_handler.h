#pragma once

#include <array>
#include <cstdint>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "lockstep/play/pad_stick.h"

namespace engine {
class Description;
}

namespace client {

// Four arrows. Between two of them both are held, which makes eight directions.
class DigitalMoveHandler : public engine::Component {
 public:
  static constexpr int kWays = 4;
  static constexpr std::array<int, kWays> AngleConst{2, 4, 8, 16};  // up, right, down, left
  static inline int PadValue = 0;                                   // the digital buttons that are pressed

  void SetEnable(bool bEnable) { m_bEnable = bEnable; }

  static void describe(engine::Description& d);
  void onFrame() override;
  void onDisable() override;

 private:
  int FindWays(engine::Vec2 vPlace) const;  // as bits
  void Apply(int iWays);
  void PadRelease();
  void ShowWays(int iWays);

  int StickMode = 0;
  int m_iMinRadius = 35;  // of the ring that takes touches
  int m_iMaxRadius = 90;
  float m_fWayAngle = 45;
  int m_iLastToggleState = 0;
  bool m_bPress = false;  // a direction is being told
  bool m_bEnable = true;
  PadStick m_kStick{StickMode};
};

}  // namespace client
