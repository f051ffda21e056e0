#include <atomic>

#include "engine/ui/ui_camera.h"
#include "tests/village/control/online_stage.h"

namespace client {
namespace {

using engine::Vec3;

constexpr float kFrame = 1 / 60.0f;

// The server's answers take as long as the test says, counted in the client's own frames.
class SlowLineTest : public OnlineStageTest {
 protected:
  SlowLineTest() : OnlineStageTest([] { return passed_.load(); }) {}

  void frame() {
    passed_ = passed_ + kFrame;
    world.step(kFrame);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }

  struct Seen {
    int still = 0, frames = 0;
    float back = 0;  // how far it was thrown back altogether
  };
  // Ann pushes the stick straight up. Only what follows her first step counts.
  Seen watch(float seconds) {
    Seen seen;
    for (float passed = 0; passed < seconds; passed += kFrame) {
      const float before = ann().object().position().z;
      controller().MoveDir_UseTargetPos(0, true);
      frame();
      const float way = ann().object().position().z - before;
      if (way == 0 && seen.frames == 0) continue;
      ++seen.frames;
      if (way == 0) ++seen.still;
      if (way < 0) seen.back -= way;
    }
    return seen;
  }

 private:
  static inline std::atomic<double> passed_ = 0;  // also before the fixture begins
};

TEST_F(SlowLineTest, WhoRunsAndJumpsMovesSmoothly) {
  enter();
  for (const char* lag : {"0.02", "0.15", "0.3"}) {
    server->order("lag 0");
    for (int i = 0; i < 60; ++i) frame();
    ann().DoMoveStopAndStopPathFind();
    ann().SetPosImm3({0, 0, -18});
    server->order(std::string("lag ") + lag);
    for (int i = 0; i < 60; ++i) frame();
    const Seen ran = watch(5);
    controller().Jump();
    const Seen jumped = watch(3);
    EXPECT_GT(ran.frames, 200) << lag;
    EXPECT_LT(ran.still, ran.frames / 50) << lag;
    EXPECT_LT(jumped.still, jumped.frames / 50) << lag << ", with the way after the landing";
    EXPECT_LT(ran.back + jumped.back, 0.05f) << lag;
  }
}

}  // namespace
}  // namespace client
