/*
 * Puts a motionless copy of a ball template into a screen group, clearing the group first so that
 * repeated calls don't pile up balls.
 */
#include "games/block/still_ball.h"

#include "engine/scene/world.h"
#include "foundation/scene/render_queue_modifier.h"
#include "games/block/ball.h"

namespace client {

void ShowStillBall(RenderQueueModifier* kGroup, const engine::SceneObject& kTemplate, BallType eType) {
  if (kGroup == nullptr) return;
  // The children have to go at once, because the loop ends only when the count reaches 0.
  engine::SceneObject& group = kGroup->object();
  while (group.childCount() > 0) group.child(0)->destroyNow();
  engine::SceneObject* object = group.world().clone(kTemplate, &group);
  object->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  object->setLayerBelow(group.layer());
  object->setActive(true);
  if (auto* ball = object->get<Ball>()) ball->Initialize({.eType = eType});
  // Comes last, when the new ball is already in the group.
  kGroup->Reset();
}

}  // namespace client
