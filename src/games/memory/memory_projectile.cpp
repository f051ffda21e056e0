/*
 * Carries a projectile through its life: Spawn takes the data and starts the timer, Show makes it
 * visible, OnHit triggers the effect of the skill, and Despawn hides it. Spawn has to come first,
 * because the target and the hit are read from its data.
 */
#include "games/memory/memory_projectile.h"

#include <utility>

#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/sound/sound_manager.h"
#include "games/memory/memory_game_data_manager.h"

namespace client {

void MemoryProjectile::describe(engine::Description& d) {
  using C = MemoryProjectile;
  d.field("m_eProjectileType", &C::m_eProjectileType).field("m_kProjectileFX", &C::m_kProjectileFX);
  d.field("m_strHitSuccessFX", &C::m_strHitSuccessFX).field("m_strHitFailFX", &C::m_strHitFailFX);
}

void MemoryProjectile::Spawn(MemoryProjectileDataPtr kData) {
  m_kProjectileData = std::move(kData);
  // Counts as active from here, although the object is only switched on by Show.
  m_bActive = true;
  m_kTimer.Reset();
  SoundManager::PlaySFX(m_kProjectileData->m_kCardData->m_strSound1, 1);
}

void MemoryProjectile::Show() {
  object().setActive(true);
  if (m_kProjectileFX) m_kProjectileFX->play();
}

engine::Vec3 MemoryProjectile::GetTarget() const {
  // Without a target it aims at its own position.
  return m_kProjectileData->m_transHit ? m_kProjectileData->m_transHit->position() : object().position();
}

void MemoryProjectile::OnHit(const engine::Vec3& vPos, const engine::Quat& qRot) {
  // The hit's result picks the effect: success where an attack hurt or a card was taken, failure
  // otherwise.
  const std::string& effect = m_kProjectileData->Hit(this) ? m_strHitSuccessFX : m_strHitFailFX;
  if (!effect.empty()) {
    if (engine::ParticleSystem* played = GameFXPlayer::Instance().PlayFX(effect, vPos, qRot)) {
      played->object().setLayerBelow(object().layer());
    }
  }
  SoundManager::PlaySFX(m_kProjectileData->m_kCardData->m_strSound2, 2);
}

void MemoryProjectile::Despawn() {
  if (m_kProjectileFX) m_kProjectileFX->stop();
  // Leaves its parent, so a pooled object doesn't stay attached to the last place of use.
  object().setParent(nullptr);
  object().setActive(false);
  m_bActive = false;
}

}  // namespace client
