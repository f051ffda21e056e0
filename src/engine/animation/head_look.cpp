/*
 * Each step eases a turn in world space towards the target, limited in angle and speed, and lays
 * it over the head's pose.
 */
#include "engine/animation/head_look.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {

void HeadLook::describe(Description& d) {
  d.field("head", &HeadLook::head).field("target", &HeadLook::target);
  d.field("farthest", &HeadLook::farthest).field("speed", &HeadLook::speed);
}

void HeadLook::step() {
  if (!head || !activeAndEnabled()) return;
  const Vec3 ahead = object().forward(), wanted = target - head->position();
  const Quat all = fromToRotation(ahead, wanted);
  const float angle = angleBetween(ahead, wanted);
  // With farthest at 70 and a target 140 degrees off, the share is 0.5 and the goal stops at 70
  // degrees.
  const Quat goal = slerp(kNoRotation, all, angle > farthest ? farthest / angle : 1);
  turn_ = rotateTowards(turn_, goal, speed * world().clock().deltaTime());

  // Where no clip has posed the head since, the last turn must not add up.
  if (head->localRotation() != written_) posed_ = head->localRotation();
  head->setLocalRotation(posed_);
  head->setRotation(turn_ * head->rotation());
  // Read back, so that the exact comparison in the next step is with what the object really holds.
  written_ = head->localRotation();
}

}  // namespace engine
