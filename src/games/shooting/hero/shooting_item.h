#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "fixed/frame_timer.h"
#include "games/shooting/data/shooting_limit.h"
#include "games/shooting/data/shooting_rows.h"

namespace engine {
class Description;
}

namespace client {

class ShootingPlayer;
class StateHash;

// Something to pick up. It flies about or lies on the track, until somebody takes it or its time is over.
class ShootingItem : public engine::Component {
 public:
  void LogicInit(const ShootingItemData& kData, const IVector3& vPos, bool bHovering);
  void OnSpawn();
  void OnDespawn();
  void Simulate();
  void TransformRender();
  bool CheckCollision(ShootingPlayer& kPlayer);  // it is taken now
  void OnPlayerContact(ShootingPlayer& kPlayer);
  void AddState(StateHash& kHash) const;
  const ShootingItemData& GetItemData() const { return m_kItemData; }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  bool IsFor(const ShootingPlayer& kPlayer) const;
  bool AimAtHero();
  void Bounce(eLimitSide eSide);
  void LeaveLimit(eLimitSide eSide);
  void UpdateTransform();
  void Give(ShootingPlayer& kPlayer) const;

  std::vector<eHeroDefine> m_ePrivateHero;  // none: for everybody
  std::int32_t m_iCollisionRadius = 0;      // hundredths of a unit
  std::int32_t m_iDuration = 0, m_iSpeed = 0;
  std::string m_strHitFXName, m_strHitSFXName;
  float SFXVolume = 1.5f;

  std::int32_t m_iPrivateHeroBit = 0;
  IFloat m_fCollisionRadius, m_fSpeed, m_fDuration;
  ShootingItemData m_kItemData;
  engine::Ref<ShootingPlayer> m_kTargetActor;  // that draws it
  IFloat m_fMagnetTime;
  FrameTimer m_kSpawnTimer;
  bool m_bIsLanding = false, m_bTimeOver = false, m_bMagnet = false, m_bHovering = false;
  bool m_bIsScreenOut = true;
  bool m_bBounced = false;  // at the last edge; at the next one it turns to a hero
  IVector3 m_vecPos, m_vecVelocity, m_vecCollisionPos;
};

}  // namespace client
