#pragma once

#include <cstdint>

#include "fixed/ivector3.h"

namespace client {

enum class eLimitSide : std::int32_t { None, Left, Top, Right, Bottom };

// A box on the field: as wide to the left as to the right of the track's middle.
struct ShootingLimit {
  IFloat m_fLimitX, m_fLimitNearZ, m_fLimitFarZ;

  static constexpr ShootingLimit Create(std::int32_t iX, std::int32_t iNearZ, std::int32_t iFarZ) {
    return {IFloat::Create(iX), IFloat::Create(iNearZ), IFloat::Create(iFarZ)};
  }
  // The side on which a place lies outside.
  eLimitSide IsOutScreen(const IVector3& vPos) const {
    if (vPos.X < -m_fLimitX) return eLimitSide::Left;
    if (vPos.X > m_fLimitX) return eLimitSide::Right;
    if (vPos.Z < m_fLimitNearZ) return eLimitSide::Bottom;
    return vPos.Z > m_fLimitFarZ ? eLimitSide::Top : eLimitSide::None;
  }
};

// Which box holds whom at the moment: in a boss's arena most actors keep to that.
class ShootingLimits {
 public:
  static constexpr ShootingLimit kPlayerStart = ShootingLimit::Create(4, -1, 5);
  static constexpr ShootingLimit kEnemy = ShootingLimit::Create(20, -2, 30);
  static constexpr ShootingLimit kBullet = ShootingLimit::Create(25, -5, 35);
  static constexpr ShootingLimit kItem = ShootingLimit::Create(15, -5, 50);

  static inline ShootingLimit kPlayer = kPlayerStart;  // changes with the stage
  static inline ShootingLimit kBoss = kPlayerStart;    // the arena
  static inline bool m_bUseBossLimit = false;
  static inline bool g_bUseBossLimit = true;  // for bullets, too

  static void Reset() {
    kPlayer = kBoss = kPlayerStart;
    m_bUseBossLimit = false;
    g_bUseBossLimit = true;
  }
  static const ShootingLimit& GetPlayerLimit() { return m_bUseBossLimit ? kBoss : kPlayer; }
  static const ShootingLimit& GetEnemyLimit() { return m_bUseBossLimit ? kBoss : kEnemy; }
  static const ShootingLimit& GetBulletLimit() { return m_bUseBossLimit && g_bUseBossLimit ? kBoss : kBullet; }
};

}  // namespace client
