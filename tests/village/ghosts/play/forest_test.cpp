/*
 * Follows one night and one day in the real forest scene, without servers. It changes the time of
 * day until a chaser appears, puts the player near it and waits for the chase, the screen effect
 * and the ghost's end. Then it turns to day and checks for a while that no ghost comes.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "tests/client_in_scene.h"
#include "tests/robot/robot.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/ghosts/mmo_ghost_actor.h"
#include "village/ghosts/mmo_ghost_post_process.h"
#include "village/sky/mmo_time_of_day.h"

namespace client {
namespace {

TEST(ForestTest, GhostsChaseWhoComesNearAtNightAndAreGoneByDay) {
  // The time of day is static: forgotten here so that the start is known, and at the end so that
  // nothing is left for other tests.
  MMOTimeOfDay::Forget();
  ClientInScene application{"BigForest"};
  robot::Robot robot(application, "");
  ASSERT_EQ(robot.play("wait scene BigForest\nrun 4"), "");
  engine::World& world = application.world();
  const auto ghosts = [&world] { return world.findAll<MMOGhostActor>().size(); };
  EXPECT_EQ(ghosts(), 0u);

  // Not each of them comes each night.
  engine::SceneObject* chaser = nullptr;
  // Each round goes through day into a new night, which gives the chaser another chance to appear,
  // at most 20 times.
  for (int night = 0; night < 20 && chaser == nullptr; ++night) {
    MMOTimeOfDay::Change(true, eMMOWeather::Default);
    MMOTimeOfDay::Change(false, eMMOWeather::Default);
    chaser = world.findObject("Chaser");
  }
  ASSERT_TRUE(chaser);
  MMOActorLocalPlayer& player = *MMOActorManager::ms_kLocalPlayer;
  // Starts 3 away, so a distance below 1 can only come from the ghost's own way, as the player
  // gets no orders.
  player.SetPosImm(chaser->position() + engine::Vec3(0, 0.4f, -3));
  const auto* shiver = world.findFirst<MMOGhostPostProcess>();
  EXPECT_FALSE(shiver && shiver->activeAndEnabled());
  const auto distance = [&] { return glm::distance(chaser->position(), player.GetRenderPos()); };
  EXPECT_TRUE(robot.waitFor([&] { return distance() < 1; }, 8));
  // Searched again, because the effect may not have existed at the first look.
  shiver = world.findFirst<MMOGhostPostProcess>();
  EXPECT_TRUE(shiver && shiver->activeAndEnabled()) << "the view trembles";
  EXPECT_TRUE(robot.waitFor([&] { return !chaser->active(); }, 12)) << "it has had its fun";

  MMOTimeOfDay::Change(true, eMMOWeather::Default);
  // Looks once a second for thirty seconds, so a ghost that comes late is noticed too.
  for (int i = 0; i < 30; ++i) {
    ASSERT_EQ(robot.play("run 1"), "");
    ASSERT_EQ(ghosts(), 0u);
  }
  MMOTimeOfDay::Forget();
}

}  // namespace
}  // namespace client
