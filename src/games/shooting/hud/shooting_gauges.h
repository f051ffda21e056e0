#pragma once

#include "engine/scene/component.h"
#include "games/shooting/actor/shooting_screen.h"
#include "games/shooting/hud/hp_trail.h"

namespace engine {
class Description;
class ProgressBar;
class SpriteWidget;
class TweenFill;
}  // namespace engine

// The bars of opponents, and of the shields that heroes charge.
namespace client {

class ShootingActorBase;
class ShootingBoss;
class ShootingEnemy;

// A bar whose lost part runs after it at once.
class FlashingBar {
 public:
  void Find(const engine::SceneObject& kBar);
  void Reset();  // empty
  void Show(float fRate);
  engine::SceneObject* GetObject() const;

 private:
  engine::Ref<engine::ProgressBar> m_sliderHP;
  engine::Ref<engine::TweenFill> m_tweenHPEffect;
  float m_fLastHPRate = 0;
};

// Floats over a hurt enemy.
class ShootingEnemyState : public engine::Component, public ShootingGauge {
 public:
  void SetUIShootingEnemyState(ShootingEnemy& kActor);
  void UpdateEnemyState() override;
  void UpdateEnemyStatePosition() override;
  void Release() override;

  static void describe(engine::Description&) {}
  void onCreate() override;

 private:
  FlashingBar m_kBar;
  engine::Ref<ShootingEnemy> m_kActor;
};

class ShootingBossState : public engine::Component {
 public:
  void SetUIShootingBossState();  // the match's boss; none hides it
  void UpdateBossHP();

  static void describe(engine::Description&) {}
  void onCreate() override;
  void onFrame() override;

 private:
  HPTrail m_kHP;
  engine::Ref<ShootingActorBase> m_kBoss;
};

// Stands beside a hero who charges.
class ShootingChargeState : public engine::Component {
 public:
  void SetUIShootingChargeState(ShootingActorBase* kShield);  // none hides it
  void UpdateChargeHP();
  void UpdateChargePosition();

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void SetHeroPictures();

  engine::Ref<engine::SpriteWidget> m_spriteXpowerIcon, m_spriteBar;
  FlashingBar m_kBar;
  engine::Ref<ShootingActorBase> m_kActor;
  bool m_bInit = false;
};

}  // namespace client
