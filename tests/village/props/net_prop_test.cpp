/*
 * Tests the props whose state is shared over the network: a boat between two docks and a ball. The
 * server's part is played by direct calls: SetStation and Drive move the boat, while
 * ReservePassenger followed by UpdateReservedPassenger names its riders. ResetFromLocalTR puts a
 * prop back as at the start and comes before the station when a user returns. Much of the checking
 * is about keeping boat and rider together when those calls come late or in the middle of a trip.
 */
#include <gtest/gtest.h>

#include "engine/physics/rigid_body.h"
#include "tests/until.h"
#include "tests/village/props/prop_world.h"
#include "village/actors/mmo_actor_net_prop.h"

namespace client {
namespace {

using engine::Vec3;

struct NetPropTest : testing::Test, PropWorld {
  // Docks 40 apart, which the boat enters from the middle between them.
  MMOActorNetProp& boat() {
    // Station 0 is East at x 20 and station 1 is West at x -20. Each dock is turned to face away
    // from the middle, so a docked boat has its bow outwards.
    engine::SceneObject& bay = place(R"({"name": "bay", "children": [
        {"name": "Boat", "Counter": {}, "RigidBody": {"kinematic": true}, "BoxCollider": {"size": [4, 1, 4]},
         "MMOActorNetProp": {"Idx": 7, "ePropType": "MMO_NET_PROP_VEHICLE", "vehicleCollider": "/bay/Boat",
           "stations": ["/bay/East", "/bay/West"], "onVehicleDriveStart": "Up", "onVehicleDriveEnd": "Down"}},
        {"name": "East", "at": [20, 0, 0], "turn": [0, 90, 0]},
        {"name": "West", "at": [-20, 0, 0], "turn": [0, -90, 0]}]})");
    return *bay.find<MMOActorNetProp>("Boat");
  }
};

TEST_F(NetPropTest, ABoatBacksOutOfItsDockAndDrivesBowFirstIntoTheNext) {
  MMOActorNetProp& boat = this->boat();
  const Counter& events = *boat.object().get<Counter>();
  boat.SetStation(0);
  // There are two stations, so 5 is refused and the boat stays free for the next order.
  EXPECT_FALSE(boat.Drive(5, false));
  ASSERT_TRUE(boat.Drive(1, false));
  EXPECT_FALSE(boat.Drive(1, false)) << "it is on its way there";
  run(2);
  // It has moved towards the middle while its bow still points to East, so it goes backwards.
  // Later the bow points to West.
  EXPECT_LT(boat.object().position().x, 18.5f);
  EXPECT_GT(boat.GetForward().x, 0.99f);
  run(15);
  EXPECT_LT(boat.GetForward().x, -0.99f);
  // The docks are 40 apart, so the trip takes 40 / MOVE_SPEED seconds. 17 of them have passed, and
  // two more are given as a margin.
  run(40 / MMOActorNetProp::MOVE_SPEED - 17 + 2);
  EXPECT_LT(glm::distance(boat.object().position(), Vec3(-20, 0, 0)), 0.01f);
  EXPECT_FALSE(boat.IsDriving());
  EXPECT_EQ(std::pair(events.ups, events.downs), std::pair(1, 1));

  ASSERT_TRUE(boat.Drive(0, false));
  run(3);
  // The station's word ends the trip at once. The boat stands at West and must not drive on, yet
  // the end of the drive is still reported, which makes two starts and two ends.
  boat.SetStation(1);  // the server's word when the user comes back
  run(3);
  EXPECT_LT(glm::distance(boat.object().position(), Vec3(-20, 0, 0)), 0.001f);
  EXPECT_EQ(std::pair(events.ups, events.downs), std::pair(2, 2));
}

TEST_F(NetPropTest, ABallComesBackFromWhereverItWasSent) {
  ground({0, 0, 0}, {40, 40});
  engine::SceneObject& object = place(R"({"name": "ball", "at": [3, 1, 3], "RigidBody": {},
      "SphereCollider": {"radius": 0.2}, "MMOActorNetProp": {}})");
  auto& ball = *object.get<MMOActorNetProp>();
  const auto isInPlace = [&] { return levelDistance(object.position(), {1, 0, 0}) < 1 && object.position().y < 1.1f; };
  run(1);
  // Places far out of reach are ignored, one in all directions and one only in height. The ball
  // stays where it was.
  ball.SetPosImm2(Vec3(1e30f));
  ball.SetPosImm2(Vec3(0, 1e5f, 0));
  EXPECT_NEAR(object.position().x, 3, 0.1f);
  auto& body = *object.get<engine::RigidBody>();
  const auto fallsFrom = [&](const auto& place) {
    // Waits until physics has put the ball to sleep. A sleeping body that is merely moved would
    // hang in the air, so placing it has to wake it.
    ASSERT_TRUE(happensWithin(
        20, 1 / 60.0f, [&] { return body.sleeping(); }, [&] { world.step(1 / 60.0f); }));
    place();
    EXPECT_GT(object.position().y, 0.6f);
    run(1);
    // A ball at rest on the ground has its middle one radius above it.
    EXPECT_NEAR(object.position().y, 0.2f, 0.02f);
  };
  fallsFrom([&] { ball.SetPosImm2({5, 0.7f, 5}); });  // as the server's list puts it
  fallsFrom([&] {
    // The reset must also drop this speed, or the ball would roll away from x 3 during the second
    // that follows.
    body.setVelocity({-5, 0, 0});
    ball.ResetFromLocalTR(true);
  });
  EXPECT_NEAR(object.position().x, 3, 0.1f) << "for the others it lies there";
  ball.SetPosImm2({30, 1, 0});
  run(3);
  EXPECT_TRUE(isInPlace());
  ball.DoForce(Vec3(0, 1e30f, 0), engine::ForceMode::Impulse);
  run(2);
  EXPECT_TRUE(isInPlace());
}

TEST_F(NetPropTest, RidersWhoComeLateStandOnDeckOrTheBoatComesToThem) {
  MMOActorNetProp& boat = this->boat();
  boat.SetStation(1);
  MMOActorManager& manager = stage();
  manager.CreateLocalPlayerActor(1);
  MMOActorPlayer& ann = *MMOActorManager::GetMMOActorPlayer(1);
  // Does what a list of riders from the server does: all are reserved first and then handled
  // together.
  const auto announce = [&boat](std::initializer_list<std::int64_t> riders) {
    for (const std::int64_t rider : riders) boat.ReservePassenger(rider);
    boat.UpdateReservedPassenger();
  };
  ann.SetPosImm3({-15, 0, 0});
  // Ann is 5 away from the boat's middle, while the deck reaches only 2, so she is put on it at
  // half the hull's height. 99 has no avatar and must do no harm.
  announce({1, 99});
  EXPECT_LT(glm::distance(ann.object().position(), Vec3(-20, 0.5f, 0)), 0.01f);
  EXPECT_FALSE(boat.IsDriving());

  ann.SetPosImm3({0, 0.3f, 5});
  // Nobody is reserved any more, so her distance from the boat has no effect.
  boat.UpdateReservedPassenger();
  EXPECT_FALSE(boat.IsDriving()) << "each announcement counts once";
  // Now she is about 20 away, too far to be fetched to the dock. The boat goes to her and drives
  // on from there.
  announce({1});
  EXPECT_LT(glm::distance(boat.object().position(), Vec3(0, 0.3f, 5)), 0.01f);
  EXPECT_TRUE(boat.IsDriving());

  boat.ResetFromLocalTR(false);
  boat.SetStation(1);
  // This spot is within the deck, so she must keep it and not be moved to the middle.
  ann.SetPosImm3({-19, 0.5f, 1});
  announce({1});
  EXPECT_LT(glm::distance(ann.object().position(), Vec3(-19, 0.5f, 1)), 0.01f) << "she has her place on the deck";
  // No boat may follow a rider to such a place, so it stays at its dock.
  ann.SetPosImm3(Vec3(1e20f));
  announce({1});
  EXPECT_LT(glm::distance(boat.object().position(), Vec3(-20, 0, 0)), 0.01f);
}

// The server names stations alone, wherever the others see the boat and who stands on it.
TEST_F(NetPropTest, WhoLosesTheLineAboardRidesOnUnlessTheBoatHasLeftAgain) {
  MMOActorManager& manager = stage();
  MMOActorNetProp& boat = this->boat();
  boat.object().setLayer(CommonActorUnitValue::g_iNetPropLayerNumber);
  manager.CreateLocalPlayerActor(1);
  MMOActorPlayer& ann = *MMOActorManager::GetMMOActorPlayer(1);
  // The steps of a return: the boat is reset, gets its station and looks after its riders. Nobody
  // is reserved, so Ann's own place has to tell where the boat is.
  const auto comeBack = [&](std::uint8_t byStation) {
    boat.ResetFromLocalTR(true);
    boat.SetStation(byStation);
    boat.UpdateReservedPassenger();
    run(0.1f);
  };
  boat.SetStation(0);
  ASSERT_TRUE(boat.Drive(1, false));
  ann.SetPosImm3({20, 0.5f, 1});
  // The waits add up, so the line is lost after about 1, 4, 8, 18 and 25 seconds of the trip.
  for (const float seconds : {1.0f, 3.0f, 4.0f, 10.0f, 7.0f}) {  // from leaving to entering
    run(seconds);
    // Both places are taken before the return. Comparing her in the world and on the deck shows
    // that the boat came back under her and turned the same way.
    const Vec3 place = ann.object().position(), onDeck = boat.object().toLocal(place);
    comeBack(1);
    EXPECT_LT(levelDistance(ann.object().position(), place), 0.3f);
    EXPECT_LT(levelDistance(boat.object().toLocal(ann.object().position()), onDeck), 0.2f);
    EXPECT_TRUE(ann.IsOnDeck());
  }

  const Vec3 left = ann.object().position();
  // The server now names East, so the boat isn't at the end of her trip. It goes there without
  // her, and she stays where she stood.
  comeBack(0);
  EXPECT_LT(levelDistance(ann.object().position(), left), 0.1f) << "there all others see her";
  EXPECT_LT(levelDistance(boat.object().position(), {20, 0, 0}), 0.1f);
}

}  // namespace
}  // namespace client
