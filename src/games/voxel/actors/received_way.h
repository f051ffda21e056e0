#pragma once

#include <cstddef>
#include <vector>

#include "engine/core/math.h"

namespace client {

// Somebody else's way. It is told point by point and shown a little later, as one movement.
class ReceivedWay {
 public:
  void Stay(engine::Vec3 vPlace);   // it is there now, however it came
  void Begin(engine::Vec3 vPlace);  // follows the last way where that is still being shown
  void Add(engine::Vec3 vPlace);
  void End(engine::Vec3 vPlace);
  bool GoesOn() const { return m_bGoesOn; }  // more points are to come
  engine::Vec3 GetPosition() const;          // to be shown now

 private:
  struct Point {
    double dTime;
    engine::Vec3 vPlace;
  };
  engine::Vec3 GetVelocity(std::size_t uPoint) const;

  std::vector<Point> m_listPoint{{0, engine::Vec3(0)}};  // never empty
  double m_dDelay = 0;                                   // as long as it ever took until the next point came
  bool m_bGoesOn = false;
};

}  // namespace client
