/*
 * Shows a card beside the chosen fish and keeps it there while the fish swims. Open ties the card
 * to a fish by a reference and a listener, onLate moves it after the fish, and Close or
 * destruction unties both. When the fish leaves its eating state the listener has the growth bar
 * run to its new value, whereas opening sets the bar directly.
 */
#include "aquarium/window/water_tank_fish_detail.h"

#include <cmath>
#include <string>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/ui_camera.h"
#include "tables/game_table_data_util.h"
#include "ui/windows/label_text.h"

namespace client {

void WaterTankFishDetail::describe(engine::Description& d) {
  using C = WaterTankFishDetail;
  d.child("Group_Bottom/Button_Out", &C::m_kOutButton);
  d.child("Group_Bottom/Button_Out/Group_Supply/Label", &C::m_kSupplyLabel);
  d.child("Group_FishInfo", &C::m_kFishInfoGroup).child("Group_FishInfo/Grid", &C::m_kFishInfoGrid);
  d.child("Group_FishInfo/Grid/Label_Name", &C::m_kNameLabel);
  d.child("Group_FishInfo/Grid/Progress_Growth", &C::m_kGrowthProgress);
  d.operation("OnClickOut", &C::OnClickOut);
}

void WaterTankFishDetail::onCreate() { m_kPlayTween = object().get<engine::TweenPlayer>(); }

// The listener holds a bare pointer to this card, so it must not outlive it on the fish.
void WaterTankFishDetail::onDestroy() { Follow(nullptr); }

void WaterTankFishDetail::Open(MMOWaterTankFish& kFish, bool bIsMine) {
  m_bIsMine = bIsMine;
  // Going from one fish to another leaves an open card as it is. A card still playing out is
  // active but has no fish, so it plays in again.
  if (!object().activeSelf() || !m_kFish) {
    object().setActive(true);
    if (m_kPlayTween) m_kPlayTween->playForward();
  }
  Follow(&kFish);
  if (m_kOutButton) {
    m_kOutButton->object().setActive(bIsMine);
    m_kOutButton->setEnabled(true);
  }
  if (m_kGrowthProgress) m_kGrowthProgress->object().setActive(bIsMine);
  UpdateInfoUI(true);
}

bool WaterTankFishDetail::Close() {
  // Must be read before Follow clears the fish, or the answer would be false each time.
  const bool bShown = object().activeSelf() && m_kFish;
  Follow(nullptr);
  if (!bShown) return false;
  // A card on its way out takes no more clicks; Open enables the button again.
  if (m_kOutButton) m_kOutButton->setEnabled(false);
  if (m_kPlayTween) {
    m_kPlayTween->playBackward();
  } else {
    object().setActive(false);
  }
  return true;
}

void WaterTankFishDetail::Follow(MMOWaterTankFish* kFish) {
  // The number belongs to the fish that gave it out, so it is handed back before the reference
  // changes; otherwise the former fish would go on reporting here.
  if (m_kFish) m_kFish->onStageChanged.remove(m_iListener);
  m_kFish = kFish;
  if (!m_kFish) return;
  m_iListener = m_kFish->onStageChanged.add(
      [this](MMOWaterTankFish::eState eState, MMOWaterTankFish::eState eLast) { OnFishStateChanged(eState, eLast); });
}

void WaterTankFishDetail::OnClickOut() {
  if (!m_kFish) return;
  const MMOWarehouseItemObjectPtr item = m_kFish->GetItemObject();
  onClickOut.run(item);
}

void WaterTankFishDetail::OnFishStateChanged(MMOWaterTankFish::eState, MMOWaterTankFish::eState eLastState) {
  if (eLastState == MMOWaterTankFish::eState::Eat) UpdateInfoUI(false);
}

// Above the fish is the marker of its hunger: what the card tells hangs below both.
void WaterTankFishDetail::onLate() {
  const engine::UiCamera* const camera = engine::UiCamera::forLayer(object().layer());
  if (!m_kFish || camera == nullptr || !m_kFishInfoGroup) return;
  const engine::Vec3 pixels = m_kFish->GetScreenPoint(m_kFish->GetNameCardOffset());
  const auto place = camera->pointOn(object(), engine::Vec2(pixels));
  if (place) m_kFishInfoGroup->setLocalPosition({place->x, place->y, m_kFishInfoGroup->localPosition().z});
  // Measured against the group, which has just been moved: taken before that move, the distance
  // would be that of the last frame.
  const engine::Vec3 belly = m_kFish->GetScreenPoint(-m_kFish->GetNameCardOffset());
  const auto below = camera->pointOn(*m_kFishInfoGroup, engine::Vec2(belly));
  if (below && m_kFishInfoGrid) m_kFishInfoGrid->object().setLocalPosition({0, below->y, 0});
}

// --- what it tells ---

void WaterTankFishDetail::UpdateInfoUI(bool bImmediate) {
  // Ends a bar still running, so that two routines do not pull it to different goals.
  m_kGrowth.stop();
  const MMOWarehouseItemObjectPtr item = m_kFish->GetItemObject();
  if (const auto* row = GameTableDataUtil::GetGameData<Data_Item>(item->m_iItemID)) {
    SetLabelText(m_kNameLabel, row->TitleID);
    SetLabelText(m_kSupplyLabel, std::to_string(row->Supply));
    if (m_bIsMine && m_kGrowthProgress && bImmediate) {
      ShowGrowth(item->GetGrowthProgress());
    } else if (m_bIsMine && m_kGrowthProgress) {
      // ShowGrowth hides the bar at zero, so it has to be shown again before it can be seen
      // filling.
      m_kGrowthProgress->object().setActive(true);
      m_kGrowth = run(UpdateGrowthProgress(item->GetGrowthProgress()));
    }
  }
  if (m_kFishInfoGrid) m_kFishInfoGrid->layoutNow();
}

void WaterTankFishDetail::ShowGrowth(float fProgress) {
  m_kGrowthProgress->setValue(fProgress);
  m_kGrowthProgress->object().setActive(fProgress > 0);
  if (m_kFishInfoGrid) m_kFishInfoGrid->layoutNow();
}

// One that has just grown fills its bar before it begins a new one.
engine::Routine WaterTankFishDetail::UpdateGrowthProgress(float fTarget) {
  // A target of 0 means a new stage: a bar at 0.8 first runs to 1, then ShowGrowth sets it to 0
  // and hides it.
  const float fGoal = fTarget == 0 ? 1 : fTarget;
  const float fWay = std::abs(fGoal - m_kGrowthProgress->value());
  // Twice the way per second makes each run last about half a second: from 0.2 to 0.6 the speed is
  // 0.8. Without any way to go the loop is skipped.
  const float fSpeed = fWay > 0 ? 2 * fWay : 1;
  while (m_kGrowthProgress->value() != fGoal) {
    const float step = fSpeed * world().clock().deltaTime();
    m_kGrowthProgress->setValue(engine::moveTowards(m_kGrowthProgress->value(), fGoal, step));
    co_await engine::nextFrame();
  }
  ShowGrowth(fTarget);
}

}  // namespace client
