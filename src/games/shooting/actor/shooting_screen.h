#pragma once

#include <cstdint>

#include "engine/core/current.h"

namespace client {

class ShootingActorBase;
class ShootingUserData;

// A small bar of an enemy's HP over its head.
class ShootingGauge {
 public:
  virtual ~ShootingGauge() = default;
  virtual void UpdateEnemyState() = 0;
  virtual void UpdateEnemyStatePosition() = 0;
  virtual void Release() = 0;
};

// What the match tells the screen, which reads the rest from the actors and players themselves. This one shows nothing.
class ShootingScreen : public engine::Current<ShootingScreen> {
 public:
  virtual ~ShootingScreen() = default;

  // Of a player
  virtual void SetUIUserState(std::int32_t /*iPlayerID*/, const ShootingUserData* /*kUserData*/) {}
  virtual void UpdateUserState(std::int32_t /*iPlayerID*/) {}
  virtual void UpdateHP(std::int32_t /*iPlayerID*/) {}
  virtual void UpdateSkill(std::int32_t /*iPlayerID*/) {}
  virtual void UpdateLife(std::int32_t /*iPlayerID*/) {}
  virtual void UpdateScore(std::int32_t /*iPlayerID*/) {}
  virtual void SetUIChargeState(std::int32_t /*iPlayerID*/, ShootingActorBase* /*kShield*/) {}
  virtual void UpdateChargeHP(std::int32_t /*iPlayerID*/) {}
  virtual void UpdateChargePosition(std::int32_t /*iPlayerID*/) {}
  virtual void ShowShootingReadyItem(ShootingActorBase* /*kPlayer*/) {}

  // Of the match and its opponents
  virtual void UpdateLabelStage() {}
  virtual void SetUIBossState() {}
  virtual void UpdateBossHP() {}
  virtual ShootingGauge* GetEnemyStateItem(ShootingActorBase& /*kEnemy*/) { return nullptr; }  // none: all are in use
};

}  // namespace client
