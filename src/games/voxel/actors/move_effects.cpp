/*
 * Shows effects and plays sounds for the see-through block an actor's body is in. Enter follows
 * the body from block to block, Play follows its starting and stopping, and Release gives up the
 * effects. An entry is made the first time a block type is met and used again until Release.
 */
#include "games/voxel/actors/move_effects.h"

#include <algorithm>

#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"
#include "foundation/object_pooling_manager.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "village/common/figure_sounds.h"

namespace client {
namespace {

void Show(engine::ParticleSystem& kFX, bool bPlay) { bPlay ? kFX.play() : kFX.stop(); }

}  // namespace

void MoveEffects::Enter(engine::SceneObject& kActor, BlockVoxel_BlockType eBodyBlock, bool bMoves) {
  const bool known = std::ranges::any_of(m_listEffect, [=](const Effect& e) { return e.eBlock == eBodyBlock; });
  if (!known && IsTransparentBlock(VoxelWorldDataManager::GetBlock(eBodyBlock))) Add(kActor, eBodyBlock);
  for (Effect& effect : m_listEffect) {
    const bool inside = effect.eBlock == eBodyBlock;
    // Only what changes is touched. Going from leaves to air stops the leaves; staying in the same
    // block does nothing, even if bMoves differs, which is what Play is for.
    if (inside == effect.m_bSet) continue;
    effect.m_bSet = inside;
    if (effect.m_kFX) Show(*effect.m_kFX, inside && bMoves);
  }
}

void MoveEffects::Add(engine::SceneObject& kActor, BlockVoxel_BlockType eBlock) {
  const BlockInfo& block = *VoxelWorldDataManager::GetBlock(eBlock);
  // The entry stays even when no effect can be had. Its sound still plays, and the pool isn't
  // asked again each time.
  Effect& effect = m_listEffect.emplace_back(Effect{eBlock, {}, block.m_strSFXIn});
  if (block.m_strFXIn.empty()) return;
  effect.m_kFX = ObjectPoolingManager::GetObject<engine::ParticleSystem>(block.m_strFXIn);
  if (!effect.m_kFX) return;
  engine::SceneObject& object = effect.m_kFX->object();
  object.setParent(&kActor, engine::Keep::Local);
  // One from a pool may still have its last pose, so all of it is set.
  object.setLocalPose({0, 1, 0}, engine::kNoRotation, engine::Vec3(1));
  object.setActive(true);
  // Enter starts it right after, if the actor moves.
  effect.m_kFX->stop();
}

void MoveEffects::Play(bool bPlay) {
  for (const Effect& effect : m_listEffect) {
    if (effect.m_bSet && effect.m_kFX) Show(*effect.m_kFX, bPlay);
  }
}

void MoveEffects::PlaySounds(FigureSounds& kSounds, int iChannel) const {
  for (const Effect& effect : m_listEffect) {
    if (effect.m_bSet && !effect.m_strSFX.empty()) kSounds.Play(effect.m_strSFX, iChannel, true);
  }
}

void MoveEffects::Release() {
  for (const Effect& effect : m_listEffect) {
    if (!effect.m_kFX) continue;
    // Taken off the actor first, so that it doesn't share the actor's fate while it waits for its
    // next use.
    effect.m_kFX->object().setParent(nullptr, engine::Keep::Local);
    effect.m_kFX->object().setActive(false);
  }
  m_listEffect.clear();
}

}  // namespace client
