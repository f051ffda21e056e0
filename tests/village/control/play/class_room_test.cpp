/*
 * Seats the player on the props of several scenes and lets it get up again, without servers. The
 * first test compares heights: on the seat with the seat's own place, afterwards with the floor
 * that GetFloor() finds. The second test asks the prop which seat the player has. Both let the
 * robot run the world after each order, since sitting down and getting up take time.
 */
#include <gtest/gtest.h>

#include "engine/physics/physics.h"
#include "tests/client_in_scene.h"
#include "tests/robot/robot.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_local_prop.h"
#include "village/props/local_prop_behaviors.h"

namespace client {
namespace {

// Looks from 1 above the place to 9 below it, on the ground layer alone, so that a seat isn't
// taken for the floor. If nothing is hit, the place's own height is returned.
float GetFloor(engine::Vec3 place) {
  const auto hit = engine::Physics::of(engine::World::current())
                       .raycast({place + engine::kUp, -engine::kUp}, 10, CommonActorUnitValue::g_iGroundLayer);
  return hit ? hit->point.y : place.y;
}

// Without servers.
TEST(ClassRoomTest, WhoSitsDownIsOnTheSeatAndWhoGetsUpOnTheFloor) {
  for (const char* scene : {"SchoolClass1-1", "SchoolClass2-1", "SchoolClass3-1", "SchoolClass4-1", "SchoolClass5-1",
                            "SchoolClass6-1", "SchoolHallway1", "SchoolCellar", "BigForest"}) {
    ClientInScene application{scene};
    robot::Robot robot{application, ""};
    ASSERT_EQ(robot.play(std::string("wait scene ") + scene + "\nrun 3"), "");
    const auto props = application.world().findAll<MMOLocalProp>();
    // With no props the loops below would check nothing.
    ASSERT_FALSE(props.empty());
    MMOActorLocalPlayer& player = *MMOActorManager::ms_kLocalPlayer;
    for (MMOLocalProp* prop : props) {
      for (int seat = 0; seat < prop->GetPlayPosCount(); ++seat) {
        player.DoLocalPropPlay(*prop, static_cast<std::uint8_t>(seat), false);
        robot.play("run 0.5");
        ASSERT_TRUE(player.IsRidingLocalProp());
        // Props with this behavior are spared the comparison of heights, but getting off them is
        // checked like the rest.
        if (!prop->object().get<MMOLocalPropBehavior_DoForce>()) {
          EXPECT_NEAR(player.GetHeight(), prop->GetPlayPos(seat)->position().y, 0.1f)
              << scene << ", " << prop->object().name() << " " << seat;
        }
        player.DoGetOffLocalProp();
        robot.play("run 1");
        // Whoever is left up on a seat fails: at 0.4 above the floor the difference is over 0.2.
        EXPECT_LT(player.GetHeight() - GetFloor(player.GetRenderPos()), 0.2f)
            << scene << ", " << prop->object().name() << " " << seat;
      }
    }
  }
}

TEST(ClassRoomTest, WhoTapsASeatSitsOnThatOne) {
  ClientInScene application{"SchoolClass1-1"};
  robot::Robot robot{application, ""};
  ASSERT_EQ(robot.play("wait scene SchoolClass1-1\nrun 3"), "");
  MMOActorLocalPlayer& player = *MMOActorManager::ms_kLocalPlayer;
  for (MMOLocalProp* prop : application.world().findAll<MMOLocalProp>()) {
    const int count = prop->GetPlayPosCount();
    // Getting off first makes each call a new sitting, also when the same seat is asked for twice.
    // It is called for the first seat too, when nobody sits yet. The result is true only if the
    // prop names this very seat within 10 seconds.
    const auto tap = [&](int seat) {
      player.DoGetOffLocalProp();
      player.DoLocalPropPlay(*prop, static_cast<std::uint8_t>(seat), true);
      return robot.waitFor([&] { return prop->GetSeatOf(player) == prop->GetPlayPos(seat); }, 10);
    };
    for (int seat = 0; seat < count; ++seat) {
      EXPECT_TRUE(tap(seat)) << prop->object().name() << " " << seat;
      player.DoGetOffLocalProp();
      robot.play("run 1");
      EXPECT_TRUE(tap(seat)) << "the same again: " << prop->object().name() << " " << seat;
    }
  }
}

}  // namespace
}  // namespace client
