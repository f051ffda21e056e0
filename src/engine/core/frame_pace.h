#pragma once

namespace engine {

// How many frames a second the program draws at the most, on any screen.
class FramePace {
 public:
  static int target() { return target_; }
  static void setTarget(int framesPerSecond) { target_ = framesPerSecond; }

  // Sleeps until the next frame is due. After a hitch frames don't come faster than usual.
  void wait();

 private:
  static inline int target_ = 60;
  double due_ = 0;
};

}  // namespace engine
