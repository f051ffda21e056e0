#include <array>

#include "engine/core/random.h"
#include "engine/render/camera.h"
#include "foundation/client_front.h"
#include "net/socket/protocol.h"
#include "net/socket/village_messages.h"
#include "net/web/web_packet_module.h"
#include "options/stored_options.h"
#include "tests/peers/game/guest.h"
#include "tests/robot/sight.h"
#include "tests/village/actors/stages/real_village.h"
#include "ui/window_manager.h"

namespace client {
namespace {

using engine::Vec2;
using engine::Vec3;
using enum engine::InputEvent::Type;

// A small child taps and wipes all over the world with one and two fingers. Another player stands in the way.
class WildFingersTest : public RealVillageTest {
 protected:
  WildFingersTest() : RealVillageTest(Start::LoggedIn), guest(ports.village) {
    const Vec3 place = player().GetRenderPos() + Vec3(1, 0, 1);
    guest.send(Protocol::CLIENT_FIRST_INFO_REQ, message::EnterVillage{.idx = 77, .name = "Ben", .pose = {place, {}}});
    random.seed(7);
  }
  ~WildFingersTest() override { StoredOptions::ms_bTouchMoveMode = false; }

  void touch(engine::InputEvent::Type type, int id, Vec2 place) {
    application->input().add({.type = type, .id = id, .position = place});
  }
  void play() {
    const auto anywhere = [this] { return Vec2(random.range(250.0f, 1080.0f), random.range(110.0f, 620.0f)); };
    std::array<Vec2, 2> places{anywhere(), anywhere()};
    const int fingers = random.range(1, 3);
    const auto each = [&](auto&& act) {
      for (int i = 0; i < fingers; ++i) act(i, places[static_cast<std::size_t>(i)]);
    };
    each([this](int id, Vec2 place) {
      touch(FingerDown, id, place);
      frames(random.range(0, 3));
    });
    const float reach = random.range(0, 2) == 0 ? 40.0f : 0.0f;
    for (int step = random.range(0, 20); step > 0; --step) {
      each([&](int id, Vec2& place) {
        place += Vec2(random.range(-reach, reach), random.range(-reach, reach));
        touch(FingerMove, id, place);
      });
      frame();
    }
    each([this](int id, Vec2 place) {
      touch(random.range(0, 10) == 0 ? FingerCancel : FingerUp, id, place);
      frames(random.range(0, 3));
    });
  }

  bool closeWindow() {
    WindowManager& windows = *WindowManager::Instance();
    int kind = 0;
    while (kind < kWindowCount && !windows.IsShown(static_cast<eWindow>(kind))) ++kind;
    if (kind == kWindowCount) return false;
    if (static_cast<eWindow>(kind) == eWindow::DialogueYesno) {
      EXPECT_EQ(robot->play("tap yesnoPopup/Button_Yes"), "");  // what isn't saved is left behind
    } else {
      windows.OnEscape();
    }
    frames(10);
    return true;
  }
  // All that was asked of the servers is answered, and the avatar is where it was sent: both may open windows.
  bool settles() {
    int calm = 0;
    return until([&] {
      const bool waits = !WebPacketModule::ms_bCallCallback || AsyncUpdate::ms_bCheckActionTime;
      const bool walks = isThere() && player().IsPathAlive();
      calm = waits || walks || !robot::isCalm(application->world()) ? 0 : calm + 1;
      return calm == 3;  // the next question may have waited for its turn
    });
  }
  // Back in a stage, with no window open.
  bool returns() {
    frames(60);
    for (int i = 0; i < 30 && settles() && closeWindow();) ++i;
    if (scene() == "MyRoom") ClientFront::current().ChangeScene("ServerConnect");
    return until([this] { return isThere() && scene() != "MyRoom"; }) && settles();
  }

  bool followsTaps() {
    const std::string here = scene();
    for (const Vec2 way : {Vec2(0, 90), {110, 0}, {-110, 0}, {0, -70}, {200, 60}, {-200, 60}, {0, 200}}) {
      const Vec3 before = player().GetRenderPos();
      const Vec2 place = Vec2(engine::Camera::main(application->world())->worldToScreen(before)) + way;
      touch(FingerDown, 0, place);
      frames(2);
      touch(FingerUp, 0, place);
      // Only the server's echo moves the avatar, and that comes in the server's own time.
      const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(1);
      while (std::chrono::steady_clock::now() < patience) {
        frame();
        if (scene() != here || !isThere() || glm::distance(before, player().GetRenderPos()) > 0.25f) return true;
      }
      while (closeWindow()) continue;  // it was a shop
    }
    return false;
  }

  peers::Guest guest;
  engine::Random random;
};

TEST_F(WildFingersTest, AfterwardsTheAvatarStillAnswers) {
  for (const bool touchMode : {true, false}) {
    StoredOptions::ms_bTouchMoveMode = touchMode;
    for (int round = 0; round < 12; ++round) {
      SCOPED_TRACE(std::to_string(round) + (touchMode ? " touch" : " stick"));
      for (int i = 0; i < 15; ++i) play();
      ASSERT_TRUE(returns()) << scene();
      ASSERT_TRUE(touchMode ? followsTaps() : canWalk()) << scene();
    }
  }
}

}  // namespace
}  // namespace client
