/*
 * Declares the match's HUD panel, which is at once a PanelBase on the window stack and the
 * ShootingScreen through which the match reports changes. The panel holds references to its blocks
 * and no match values of its own.
 */
#pragma once

#include <vector>

#include "foundation/time_helper.h"
#include "games/shooting/actor/shooting_screen.h"
#include "ui/panel_base.h"

namespace engine {
class Label;
}

namespace client {

class ShootingBossState;
class ShootingChargeState;
class ShootingEnemyState;
class ShootingReady;
class ShootingUserState;

// The screen of the match. It shows, and changes nothing.
class Panel_ShootingHUD : public PanelBase, public ShootingScreen {
 public:
  // The block keeps this bare pointer, so the data must live until another call for the same
  // number replaces it or passes null.
  void SetUIUserState(std::int32_t iPlayerID, const ShootingUserData* kUserData) override;
  void UpdateUserState(std::int32_t iPlayerID) override;
  void UpdateHP(std::int32_t iPlayerID) override;
  void UpdateSkill(std::int32_t iPlayerID) override;
  void UpdateLife(std::int32_t iPlayerID) override;
  void UpdateScore(std::int32_t iPlayerID) override;
  void SetUIChargeState(std::int32_t iPlayerID, ShootingActorBase* kShield) override;
  void UpdateChargeHP(std::int32_t iPlayerID) override;
  void UpdateChargePosition(std::int32_t iPlayerID) override;
  void ShowShootingReadyItem(ShootingActorBase* kPlayer) override;
  void UpdateLabelStage() override;
  void SetUIBossState() override;
  void UpdateBossHP() override;
  // Null when no bar is free; a bar returns to the stock through its Release.
  ShootingGauge* GetEnemyStateItem(ShootingActorBase& kEnemy) override;

  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;  // asks first

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  // Parent of the enemy bars; it limits where onCreate looks for them.
  engine::Ref<engine::SceneObject> m_objGroupEnemyState;
  engine::Ref<engine::Label> m_labelStage, m_labelPing;
  engine::Ref<ShootingBossState> m_kBossState;
  engine::Ref<ShootingReady> m_kReady;
  std::vector<engine::Ref<ShootingUserState>> m_listUserState;  // by player
  // Indexed by player number like m_listUserState.
  std::vector<engine::Ref<ShootingChargeState>> m_kChargeState;
  // In no fixed order of enemies: an inactive entry is free.
  std::vector<engine::Ref<ShootingEnemyState>> m_kEnemyStateItem;
  TimeHelper m_kUpdateTimer{true};
};

}  // namespace client
