#pragma once

#include <cstdint>
#include <string>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "foundation/time_helper.h"
#include "games/memory/memory_projectile_data.h"

namespace engine {
class Description;
class ParticleSystem;
}  // namespace engine

namespace client {

enum class eMemoryProjectileType : std::int32_t { MagicMissile, Laser, Bullet };
inline constexpr const char* kMemoryProjectileTypeNames[] = {"MagicMissile", "Laser", "Bullet"};
inline const auto& enumNames(eMemoryProjectileType) { return kMemoryProjectileTypeNames; }

// What flies when a pair's skill is used. It comes from a pool and goes back there by itself.
class MemoryProjectile : public engine::Component {
 public:
  virtual void Spawn(MemoryProjectileDataPtr kData);
  virtual void OnHit(const engine::Vec3& vPos, const engine::Quat& qRot);
  void Despawn();

  eMemoryProjectileType GetType() const { return m_eProjectileType; }
  bool IsActive() const { return m_bActive; }

  static void describe(engine::Description& d);

 protected:
  void Show();
  // Both devices have agreed on what a hit does.
  bool IsReadyToHit() const { return static_cast<bool>(m_kProjectileData->m_funcOnProjectileHitAction); }
  engine::Vec3 GetTarget() const;

  MemoryProjectileDataPtr m_kProjectileData;
  engine::Ref<engine::ParticleSystem> m_kProjectileFX;
  TimeHelper m_kTimer{true};

 private:
  eMemoryProjectileType m_eProjectileType = eMemoryProjectileType::MagicMissile;
  std::string m_strHitSuccessFX, m_strHitFailFX;
  bool m_bActive = false;
};

}  // namespace client
