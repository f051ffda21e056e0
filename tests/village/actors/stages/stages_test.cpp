/*
 * Sends the player through the real stages and checks that it can always go on: after many changes
 * in a row, from odd places on the ground, and after the connection fails in the middle of a
 * change. Each failure is caused at the local servers, by a command or by taking them down, and
 * must lead to the dialog and from there back into a stage. The base class supplies the client,
 * the servers and the robot that taps.
 */
#include <set>

#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "net/socket/protocol.h"
#include "tests/village/actors/stages/real_village.h"

namespace client {
namespace {

class StagesTest : public RealVillageTest {
 protected:
  static constexpr const char* kLost = "The connection was lost.";

  // The dialog can be seen and touched, and then the player is there once and can walk.
  void expectWayBack() {
    // A failed ASSERT leaves only this method, so callers look at HasFatalFailure before they go
    // on.
    ASSERT_TRUE(until([this] { return robot->sees(kLost); }));
    frames(15);
    ASSERT_EQ(robot->play("tap okPopup/Button_Yes"), "");
    ASSERT_TRUE(until([this] { return isThere() && !robot->sees(kLost); }));
    const std::string here = scene();
    // Longer than the 95 frames that leave() waits for the portals to work, so a portal under the
    // player would have had its chance.
    frames(100);
    EXPECT_EQ(scene(), here) << "a portal takes who comes back in it";
    EXPECT_TRUE(canWalk());
    EXPECT_TRUE(until([] { return isThere(); }));
    EXPECT_EQ(application->world().findAll<MMOActorPlayer>().size(), 1u);
  }
};

// A finger comes down at any moment of the change, stays on the stick and steers in the next stage.
TEST_F(StagesTest, ThePlayerCanWalkInEachHoweverManyCameBefore) {
  constexpr std::size_t kStages = 15;
  std::set<std::string> seen{scene()};
  // Stages may come up again, so up to 90 changes are allowed for finding all 15.
  for (int i = 0; i < 90 && seen.size() < kStages; ++i) {
    const std::string here = scene();
    leave();
    // The finger comes down after 0, 7, 14 and so on up to 49 frames, then 6, 13: 50 different
    // moments before one repeats.
    frames(i * 7 % 50);
    finger(engine::InputEvent::Type::FingerDown, kStick);
    ASSERT_TRUE(until([&] { return scene() != here && isThere(); })) << here;
    frames(60);
    seen.insert(scene());
    ASSERT_TRUE(canWalk(true)) << i << " " << here << " " << scene();
    ASSERT_TRUE(until([] { return isThere(); }));
  }
  EXPECT_EQ(seen.size(), kStages);
}

// By jumps one gets to where no ways are: into a brook, onto a steep bank.
TEST_F(StagesTest, FromWhereverThePlayerStandsThereIsAWayOn) {
  // Stage 0 is where the test begins, so no command is played for it and no change of scene
  // awaited.
  for (const int stage : {0, 1, 2, 16, 19}) {
    const std::string here = scene();
    ASSERT_EQ(stage == 0 ? "" : robot->play("stage " + std::to_string(stage)), "");
    ASSERT_TRUE(until([&] { return (stage == 0 || scene() != here) && isThere(); }));
    const auto groundAt = [this](float x, float z) {
      return engine::Physics::of(application->world())
          .raycast({{x, 30, z}, -engine::kUp}, 100, CommonActorUnitValue::GroundArea);
    };
    for (int i = 0; i < 34 * 34; ++i) {
      // A grid of 34 by 34 points, 1.5 apart, from -25 to 24.5: i = 35 gives column 1, row 1,
      // hence (-23.5, -23.5).
      const float x = -25.0f + 1.5f * static_cast<float>(i % 34), z = -25.0f + 1.5f * static_cast<float>(i / 34);
      const auto ground = groundAt(x, z);
      // Points without ground, or with no way within 10 of it, are left out.
      if (!ground || !engine::Navigation::of(application->world()).nearest(ground->point, 10)) continue;
      player().SetPosImm3(ground->point);
      bool goesOn = false;
      for (const engine::Vec2 step : {engine::Vec2(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
        const auto ahead = groundAt(x + step.x, z + step.y);
        // Once one direction works, the others are no longer tried; a path of 0.2 or less does not
        // count as getting away.
        goesOn = goesOn ||
                 (ahead && player().SetAgentTargetPos(ahead->point, false) && player().GetNowNavPath().length() > 0.2f);
      }
      EXPECT_TRUE(goesOn) << scene() << " " << x << "," << z;
    }
  }
}

TEST_F(StagesTest, ALineCutAtAnyMomentOfAChangeEndsInADialogAndThenInAStage) {
  for (int moment = 0; moment < 36; moment += 3) {
    SCOPED_TRACE(moment);
    leave();
    frames(moment);
    // Even moments cut the line while the servers live on; odd ones take the servers down for 30
    // frames and start them again on the same ports.
    if (moment % 2 == 0) {
      servers->command("cut 0");
    } else {
      servers.reset();
      frames(30);
      openServers();
    }
    expectWayBack();
    if (HasFatalFailure()) return;
  }
}

TEST_F(StagesTest, AnAnswerThatNeverComesEndsThereToo) {
  using enum Protocol;
  for (const Protocol answer : {CLIENT_ROOM_CHANGE_ACK, CLIENT_LOADING_COMPLETE_ACK, CLIENT_CONNECTION_CHECK_ACK}) {
    SCOPED_TRACE(static_cast<int>(answer));
    servers->command("drop " + std::to_string(static_cast<int>(answer)) + " 0");
    leave();
    // This answer matters only when the client tries to come back, so the line is cut as well. The
    // first dialog is tapped away here, and the missing answer must then bring up a second one.
    if (answer == CLIENT_CONNECTION_CHECK_ACK) {
      servers->command("cut 0");
      ASSERT_TRUE(until([this] { return robot->sees(kLost); }));
      frames(15);
      ASSERT_EQ(robot->play("tap okPopup/Button_Yes"), "");
      ASSERT_TRUE(until([this] { return !robot->sees(kLost); }));
    }
    expectWayBack();
    if (HasFatalFailure()) return;
  }
}

}  // namespace
}  // namespace client
