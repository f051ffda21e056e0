/*
 * Plays through a small stage with the whole application: walking and jumping by touch, and the
 * warp effect. The fixture loads the scene and runs it for four seconds, in which the player comes
 * out of the gate. The tests then mix robot scripts with direct calls on the player, and the runs
 * in the scripts give each movement or effect its time. What happens between two scripts takes no
 * time in the world.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <glm/geometric.hpp>

#include "avatar/mmo_custom_actor.h"
#include "engine/graphics/material.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "tests/robot/robot.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/target_attach_camera.h"

namespace client {
namespace {

// A small stage with everything that real ones have, without servers. Set CLIENT_PICTURES to a folder to see it.
struct VillageYardTest : testing::Test {
  VillageYardTest()
      : application({.options = {.offscreen = true, .scene = "VillageYard"},
                     .content = CLIENT_CONTENT,
                     .files = testing::TempDir() + "village_yard",
                     .window = pictures != nullptr,
                     .clock = engine::Clock::Source::Manual}) {
    EXPECT_EQ(robot.play("wait scene VillageYard\nrun 4"), "");
  }
  static MMOActorLocalPlayer& player() { return *MMOActorManager::ms_kLocalPlayer; }

  // Must stay above application and robot, whose initializers read it.
  const char* pictures = std::getenv("CLIENT_PICTURES");
  Application application;
  robot::Robot robot{application, pictures ? pictures : ""};
};

TEST_F(VillageYardTest, ThePlayerWalksOutOfTheGateAndThroughTheYard) {
  ASSERT_TRUE(MMOActorManager::ms_kLocalPlayer);
  EXPECT_LT(glm::distance(player().GetRenderPos(), {0, 0, -6}), 0.3f) << "out of the gate, and on the ground";
  // The stick is held until the release in a later script, so the player goes on walking between
  // the calls of play().
  EXPECT_EQ(robot.play("shot yard_gate\nhold HUD/Stick\nslide HUD/Stick 152,230\nrun 3\nshot yard_walk"), "");
  EXPECT_GT(player().GetRenderPos().z, -1.5f);
  // The way leads towards greater z, so a camera behind the player has the smaller z and the
  // difference is positive.
  const float behind = player().GetRenderPos().z - TargetAttachCamera::Instance()->object().position().z;
  EXPECT_GT(behind, 2) << "the camera follows";

  // A second finger jumps while the first one steers; then the house is in the way.
  EXPECT_EQ(robot.play("tap Button_Jump\nrun 0.1"), "");
  // Asked only a tenth of a second after the tap, while the player is still in the air.
  EXPECT_TRUE(player().IsJump());
  EXPECT_EQ(robot.play("run 8\nrelease HUD/Stick\nrun 0.5\nshot yard_house"), "");
  // Eight more seconds of walking would lead further than this if the house didn't stop the
  // player.
  EXPECT_LT(player().GetRenderPos().z, 7);
  EXPECT_NEAR(player().GetRenderPos().y, 0, 0.4f);
  EXPECT_EQ(player().GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
}

TEST_F(VillageYardTest, TheAvatarFlowsIntoAPointAndOutOfIt) {
  // Looked up anew each time, since the renderer may carry another material during the warp.
  const auto look = [] { return player().GetViewActor()->GetCombineRenderer()->sharedMaterial(); };
  const auto whole = look();
  const engine::Vec3 point = player().GetRenderPos() + engine::Vec3(1, 0.5f, 0.5f);
  int ended = 0;
  player().DoWarpIn(1, 0.1f, true, point, [&ended] { ++ended; });
  EXPECT_EQ(robot.play("run 0.55\nshot warp_1\nrun 0.25\nshot warp_2\nrun 0.5\nshot warp_3"), "");
  // The runs add up to 1.3 seconds, more than the 1 and 0.1 handed to DoWarpIn(), and the callback
  // must have come exactly once.
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(look()->getFloat("_Offset"), -1);
  EXPECT_TRUE(player().GetIsFreeze());

  player().DoWarpOutReady(point);
  player().DoWarpOut(1, [&ended] { ++ended; });
  // The freeze outlasts the warp in and ends with the call of DoWarpOut() itself, before any
  // frame.
  EXPECT_FALSE(player().GetIsFreeze());
  EXPECT_EQ(robot.play("run 0.5\nshot warp_4\nrun 0.7\nshot warp_5"), "");
  EXPECT_EQ(ended, 2);
  // The very same material object is back, not one that looks like it.
  EXPECT_EQ(look(), whole);
}

}  // namespace
}  // namespace client
