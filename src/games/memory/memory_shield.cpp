/*
 * Shows and hides a bubble and plays the effects that go with it. Init scales it to its owner and
 * hides it, then Spawn and Despawn switch the scene object on and off.
 */
#include "games/memory/memory_shield.h"

#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "foundation/effects/game_fx_player.h"
#include "games/memory/memory_game_player.h"

namespace client {

void MemoryShield::describe(engine::Description& d) {
  using C = MemoryShield;
  d.field("m_fDefaultActorHeight", &C::m_fDefaultActorHeight).field("m_fDefaultRadius", &C::m_fDefaultRadius);
  d.child("Pivot", &C::m_transPivot).field("m_kParticle", &C::m_kParticle);
  d.field("m_strSpawnFX", &C::m_strSpawnFX).field("m_strHitFX", &C::m_strHitFX);
  d.field("m_strDespawnFX", &C::m_strDespawnFX);
}

void MemoryShield::onCreate() {
  if (m_kParticle) m_kParticle->stopAndClear();
}

void MemoryShield::Init(const MemoryGamePlayer& kOwner) {
  // An owner 3 high against a default of 2 gives 1.5, which GetRadius applies too.
  m_fScale = kOwner.GetActorHeight() / m_fDefaultActorHeight;
  if (m_transPivot) m_transPivot->setLocalScale(engine::Vec3(m_fScale));
  object().setActive(false);
}

void MemoryShield::PlayFX(const std::string& strEffect) const {
  // Without a name or a particle system no effect plays, but Spawn and Despawn still switch the
  // object.
  if (strEffect.empty() || !m_kParticle) return;
  const engine::SceneObject& place = m_kParticle->object();
  GameFXPlayer::Instance().PlayFX(strEffect, place.position(), place.rotation());
}

void MemoryShield::Spawn() {
  PlayFX(m_strSpawnFX);
  object().setActive(true);
  if (!m_kParticle) return;
  m_kParticle->simulate(1);
  m_kParticle->play();
}

void MemoryShield::Despawn() {
  PlayFX(m_strDespawnFX);
  object().setActive(false);
}

void MemoryShield::OnHit(const engine::Vec3& vPos) {
  if (m_strHitFX.empty() || !m_kParticle) return;
  // Looks from the particle system's place towards the hit, so the effect faces outwards.
  GameFXPlayer::Instance().PlayFX(m_strHitFX, vPos, engine::lookRotation(vPos - m_kParticle->object().position()));
}

}  // namespace client
