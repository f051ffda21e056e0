/*
 * Hands the events of animation clips to the actor found above this object. Tell takes the actor's
 * method as a template argument, so one body serves all events without parameters. The actor is
 * looked up in onStart, and without one the events are dropped.
 */
#include "games/voxel/actors/voxel_world_animation_event.h"

#include "engine/animation/clip_time.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "games/voxel/actors/voxel_world_actor_base.h"

namespace client {

void VoxelWorldAnimationEvent::describe(engine::Description& d) {
  using C = VoxelWorldAnimationEvent;
  using A = VoxelWorldActorBase;
  d.operation("OnFinishJumpStart", &C::Tell<&A::OnFinishJumpStart>);
  d.operation("OnFinishPick", &C::Tell<&A::OnFinishPick>);
  // Both shovel events end in HitBlock, so a clip that has both calls it twice.
  d.operation("OnShovelDown", &C::Tell<&A::HitBlock>).operation("OnShovelUp", &C::Tell<&A::HitBlock>);
  d.operation("OnFinishShoveling", &C::Tell<&A::OnFinishShoveling>);
  d.operation("OnFinishAttack", &C::Tell<&A::OnFinishAttack>);
  d.operation("OnFinishDamage", &C::Tell<&A::OnFinishDamage>).operation("OnFinishDie", &C::Tell<&A::OnFinishDie>);
  d.operation("PlayFootSFX", &C::PlayFootSFX).operation("PlaySFX", &C::PlaySFX);
}

void VoxelWorldAnimationEvent::onStart() { m_kPlayer = object().getAbove<VoxelWorldActorBase>(); }

void VoxelWorldAnimationEvent::PlayFootSFX(int iChannel) {
  if (m_kPlayer) m_kPlayer->PlayFootStep(iChannel);
}

void VoxelWorldAnimationEvent::PlaySFX() {
  // Sound and number come from the running event itself, so outside of one nothing is played.
  const engine::ClipEvent* event = engine::currentClipEvent();
  if (m_kPlayer && event) m_kPlayer->Play3DAudio(event->text, event->number, false);
}

}  // namespace client
