/*
 * Tests how a head is turned toward a target, a bit with each call of step and on top of whatever
 * pose it has. The world is stepped once only to set the frame time to 0.1 seconds, which every
 * later step of the look then uses.
 */
#include "engine/animation/head_look.h"

#include <gtest/gtest.h>

#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

TEST(HeadLook, TurnsStepByStepAndNoFurtherThanANeckCan) {
  World world(Clock::Source::Manual);
  SceneObject* hero = world.create("hero");
  SceneObject* head = world.create("head", world.create("spine", hero));
  // This roll leaves the forward direction as it is, so the angle measured below is only the
  // look's.
  head->setLocalEuler({0, 0, 10});  // as posed by a clip
  auto* look = hero->add<HeadLook>();
  look->head = head;
  look->speed = 100;
  look->target = {10, 0, 10};
  const auto yaw = [&] { return angleBetween(kForward, head->forward()); };

  world.step(0.1f, 0);
  EXPECT_NEAR(yaw(), 0, 0.01f) << "only on demand";
  // 100 degrees a second for 0.1 seconds are 10. The target stands at 45.
  look->step();
  EXPECT_NEAR(yaw(), 10, 0.1f);
  for (int i = 0; i < 10; ++i) look->step();
  EXPECT_NEAR(yaw(), 45, 0.1f);
  // Plays the part of a clip that writes its pose anew.
  head->setLocalEuler({0, 0, 10});
  look->step();
  EXPECT_NEAR(yaw(), 45, 0.1f) << "the next pose is turned as far";
  // Straight behind would be 180 degrees; the neck stops at 70.
  look->target = {0, 0, -10};
  for (int i = 0; i < 30; ++i) look->step();
  EXPECT_NEAR(yaw(), 70, 0.1f);
  look->setEnabled(false);
  look->target = {0, 0, 10};
  look->step();
  EXPECT_NEAR(yaw(), 70, 0.1f);
}

}  // namespace
