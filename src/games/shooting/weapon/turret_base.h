#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "fixed/frame_timer.h"
#include "fixed/ivector3.h"
#include "games/shooting/data/shooting_rows.h"

namespace engine {
class Description;
}

namespace client {

class ShootingActorBase;
class ShootingBullet;
enum class eTeam : std::int32_t;

// From where, where to and for whom a turret shoots.
struct TurretShot {
  eTeam m_eTeam;
  IVector3 vPos;
  IFloat fRotationY;
  ShootingActorBase& kOwner;
};

// Makes bullets and the like when its carrier says so. It knows how many at once, how often, and how many may be on
// their way.
class TurretBase : public engine::Component {
 public:
  virtual bool Fire(const TurretShot& kShot) = 0;  // false where it wasn't its turn
  virtual void Simulate();
  virtual void TransformRender() {}
  virtual void FireReady() {}
  virtual void ResetTurret();
  void SetBaseDamage(IFloat fDamage) { m_fBaseDamage = fDamage; }

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  bool TakeTurn();
  IVector3 GetPosition(const TurretShot& kShot) const;  // turned with its carrier
  // Calls for each way that may have one more, with its heading; what is made counts until it is gone.
  template <class Make>
  void EachWay(IFloat fRotationY, Make make) {
    const std::int32_t ways = GetWays();
    for (std::int32_t way = 0; way < ways; ++way) {
      if (!CheckBulletLimitCount(way)) continue;
      const IFloat turn = m_fWayAngle * way - m_fWayAngle * (ways - 1) * IFloat::iHalf;
      AddActiveBullet(way, make(fRotationY + turn));
    }
  }
  bool CheckBulletLimitCount(std::int32_t iWay);
  void AddActiveBullet(std::int32_t iWay, ShootingActorBase* kActor);
  ShootingActorBase* CreateBullet(const TurretShot& kShot, const BulletData& kData, const IVector3& vPos,
                                  IFloat fRotationY) const;

  std::string m_strBulletResourceName, m_strOnFireFXName;
  IVector3 m_vecOriginLocalPos;
  IFloat m_fOriginLocalRotY;  // its own heading, seen from its carrier
  IFloat m_fBaseDamage;

 private:
  std::int32_t GetWays() const { return m_iTurretWay < 1 ? 1 : m_iTurretWay; }

  std::int32_t m_iValidDifficulty = 0;  // shoots from there on
  std::int32_t m_iTurretWay = 1;
  float m_fTurretWayAngle = 0;
  std::int32_t m_iBulletLimitCount = 0;  // a way; 0: no limit
  std::int32_t m_iFireDelayMS = 0;

  std::vector<std::vector<engine::Ref<ShootingActorBase>>> m_dicActiveBullet;  // by way
  std::optional<FrameTimer> m_kFireTimer;                                      // none: as often as it is asked
  IFloat m_fFireDelay, m_fWayAngle;
};

}  // namespace client
