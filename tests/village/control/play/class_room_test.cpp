#include <gtest/gtest.h>

#include "tests/client_in_scene.h"
#include "tests/robot/robot.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_local_prop.h"

namespace client {
namespace {

// Without servers.
TEST(ClassRoomTest, WhoGetsUpStandsOnTheFloor) {
  for (const char* scene : {"SchoolClass1-1", "SchoolClass2-1", "SchoolClass3-1", "SchoolClass4-1", "SchoolClass5-1",
                            "SchoolClass6-1", "SchoolHallway1"}) {
    ClientInScene application{scene};
    robot::Robot robot{application, ""};
    ASSERT_EQ(robot.play(std::string("wait scene ") + scene + "\nrun 3"), "");
    const auto props = application.world().findAll<MMOLocalProp>();
    ASSERT_FALSE(props.empty());
    MMOActorLocalPlayer& player = *MMOActorManager::ms_kLocalPlayer;
    for (MMOLocalProp* prop : props) {
      for (int seat = 0; seat < prop->GetPlayPosCount(); ++seat) {
        player.DoLocalPropPlay(*prop, static_cast<std::uint8_t>(seat), false);
        robot.play("run 0.5");
        ASSERT_TRUE(player.IsRidingLocalProp());
        player.DoGetOffLocalProp();
        robot.play("run 1");
        EXPECT_LT(player.GetHeight(), 0.2f) << scene << ", " << prop->object().name() << " " << seat;
      }
    }
  }
}

}  // namespace
}  // namespace client
