/*
 * Declares the card of one fish at a time. Its owner opens it with a fish, hears through a
 * callback list that the fish is to be taken out, and closes it again; the card itself changes
 * nothing in the tank.
 */
#pragma once

#include "aquarium/mmo_water_tank_fish.h"
#include "engine/core/callbacks.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class Description;
class Label;
class ProgressBar;
class Table;
class TweenPlayer;
}  // namespace engine

namespace client {

// The name card that swims along with the chosen fish.
class WaterTankFishDetail : public engine::Component {
 public:
  static constexpr int kLateOrder = 400;  // when the fish has moved
  engine::CallbackList<const MMOWarehouseItemObjectPtr&> onClickOut;
  static void describe(engine::Description& d);

  void Open(MMOWaterTankFish& kFish, bool bIsMine);
  bool Close();  // false where it was closed already
  void OnClickOut();
  void OnFishStateChanged(MMOWaterTankFish::eState eState, MMOWaterTankFish::eState eLastState);

  void onCreate() override;
  void onLate() override;
  void onDestroy() override;

 private:
  void Follow(MMOWaterTankFish* kFish);
  void UpdateInfoUI(bool bImmediate);
  void ShowGrowth(float fProgress);
  engine::Routine UpdateGrowthProgress(float fTarget);

  engine::Ref<engine::TweenPlayer> m_kPlayTween;
  engine::Ref<engine::Button> m_kOutButton;
  engine::Ref<engine::Label> m_kSupplyLabel, m_kNameLabel;
  engine::Ref<engine::SceneObject> m_kFishInfoGroup;
  engine::Ref<engine::Table> m_kFishInfoGrid;
  engine::Ref<engine::ProgressBar> m_kGrowthProgress;
  // Empty while the card is closed, even if its object is still active and playing out.
  engine::Ref<MMOWaterTankFish> m_kFish;
  bool m_bIsMine = false;
  // Has a meaning only together with m_kFish, whose callback list gave it out.
  int m_iListener = 0;
  // Kept so that a new update can stop the bar's current run.
  engine::RoutineHandle m_kGrowth;
};

}  // namespace client
