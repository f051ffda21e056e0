/*
 * Declares the scene component for a combatant's bubble, which takes its size from the owner in
 * Init and its state from the scene object.
 */
#pragma once

#include <string>

#include "engine/core/math.h"
#include "engine/scene/scene_object.h"

namespace engine {
class Description;
class ParticleSystem;
}  // namespace engine

namespace client {

class MemoryGamePlayer;

// The bubble around a combatant, through which no damage comes.
class MemoryShield : public engine::Component {
 public:
  void Init(const MemoryGamePlayer& kOwner);
  void Spawn();
  void Despawn();
  void OnHit(const engine::Vec3& vPos);
  bool IsActive() const { return object().active(); }
  // An owner of twice the default height gets 3 from the default radius of 1.5.
  float GetRadius() const { return m_fScale * m_fDefaultRadius; }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void PlayFX(const std::string& strEffect) const;

  // The owner's height at which the scale is 1. Init divides by it, so it must not be 0.
  float m_fDefaultActorHeight = 1;
  float m_fDefaultRadius = 1.5f;
  engine::Ref<engine::SceneObject> m_transPivot;
  engine::Ref<engine::ParticleSystem> m_kParticle;
  std::string m_strSpawnFX, m_strHitFX, m_strDespawnFX;
  float m_fScale = 1;
};

}  // namespace client
