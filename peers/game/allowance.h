#pragma once

#include <algorithm>

namespace peers {

// How much somebody may do in a time: so much at once, and what he leaves comes back by and by. Times are seconds.
class Allowance {
 public:
  Allowance(double atOnce, double perSecond) : atOnce_(atOnce), perSecond_(perSecond), left_(atOnce) {}

  bool take(double now) {
    if (last_ > 0) left_ = std::min(atOnce_, left_ + (now - last_) * perSecond_);
    last_ = now;
    if (left_ < 1) return false;
    --left_;
    return true;
  }

 private:
  double atOnce_, perSecond_;
  double left_;
  double last_ = 0;
};

}  // namespace peers
