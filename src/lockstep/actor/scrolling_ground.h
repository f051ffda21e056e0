#pragma once

#include "fixed/ifloat.h"

namespace client {

// The ground of a game that moves towards its players.
class ScrollingGround {
 public:
  virtual ~ScrollingGround() = default;
  virtual IFloat GetPositionY() const = 0;  // how high it lies
  virtual IFloat GetMoveDelta() const = 0;  // its way in this game frame
};

}  // namespace client
