/*
 * Taps and drags on points of the village and checks which buttons open and whether the player
 * sits down. The fixture puts its own handler on each prop button, which adds the button's path to
 * a string instead of doing the button's work. A test places the player with stand(), plays a
 * script and then reads that string.
 */
#include <gtest/gtest.h>

#include <string>

#include "tests/client_in_scene.h"
#include "tests/robot/robot.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_prop_button.h"

namespace client {
namespace {

// The real village without servers: what opens where a finger taps.
struct TapTest : testing::Test {
  TapTest() {
    play("wait scene Village\nrun 4");
    for (MMOPropButton* button : application.world().findAll<MMOPropButton>()) {
      // The button's own handlers are dropped first, so a tap leaves nothing but its record.
      button->GetOnButton() = {};
      button->GetOnButton().handlers.add([this, button] { opened += button->object().path() + " "; });
    }
  }
  static MMOActorLocalPlayer& player() { return *MMOActorManager::ms_kLocalPlayer; }
  void play(const std::string& script) { EXPECT_EQ(robot.play(script), ""); }
  void stand(engine::Vec3 place) {
    player().DoMoveStopAndStopPathFind();
    player().SetPosImm3(place);
    play("run 2");
  }

  // The robot is built on the application, so it has to come after it.
  ClientInScene application{"Village"};
  robot::Robot robot{application, ""};
  std::string opened;
};

// Ends with the space that the handler adds after each path. Comparing the whole string also shows
// that the button opened just once.
constexpr const char* kToys = "Place/ShopToy/Shop/NameCard/Button ";
constexpr const char *kKeeper = "3,0.8,-5.6", *kCounter = "2.4,0.45,-4.6", *kBench = "2.4,0.35,-2.4";

TEST_F(TapTest, AStallThatIsSeenThroughLeavesABenchItsTaps) {
  for (const float side : {1.0f, -1.0f}) {
    // The second round is the mirror image: it stands at x -3.6 and taps at x -2.4.
    stand({3.6f * side, 0, -3.6f});
    play("tap " + std::to_string(2.4f * side) + ",0.35,-2.4\nrun 2.5");
    EXPECT_EQ(opened, "");
    EXPECT_TRUE(player().IsRidingLocalProp()) << side;
    player().DoGetOffLocalProp();
    play("run 1");
  }
  // Its keeper and its counter are still there.
  stand({3.6f, 0, -3.6f});
  for (const char* part : {kKeeper, kCounter}) {
    // The handlers only append, so the record of the part before has to go.
    opened.clear();
    play(std::string("tap ") + part + "\nrun 2");
    EXPECT_EQ(opened, kToys) << part;
  }
}

TEST_F(TapTest, ASwipeOpensNothing) {
  stand({3.6f, 0, -3.6f});
  for (const char* part : {kKeeper, kCounter, kBench}) {
    play(std::string("drag ") + part + " 900,400\nrun 2");
    EXPECT_EQ(opened, "") << part;
    EXPECT_FALSE(player().IsRidingLocalProp()) << part;
  }
}

}  // namespace
}  // namespace client
