#pragma once

#include "foundation/time_helper.h"

namespace client {

// Where the directions of a stick go: in a game to the heroes, in a menu to the present screen, which takes a step now
// and then.
class PadStick {
 public:
  explicit PadStick(const int& iStickMode) : m_iStickMode(iStickMode) {}

  void Point(float fAngle);  // degrees, 0 is up, 90 right
  void Stop();

 private:
  const int& m_iStickMode;  // 0: in a game
  TimeHelper m_kSendTimer{false};
};

}  // namespace client
