/*
 * Handles the buttons for jumping, screenshots, fishing and firing a toy, and decides which of the
 * last two is visible. The creation of the local player leads to a subscription to its equipment,
 * which sets the toy; the fishing state switches the fishing button. Both paths end in ShowFire,
 * which reads the toy and the fishing button's active state, so these have to be set before it
 * runs.
 */
#include "village/hud/mmo_action_button.h"

#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/callbacks.h"
#include "tables/game_table_data_util.h"
#include "ui/show_object.h"
#include "ui/widgets/ui_sprite_expansion.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_player.h"
#include "village/common/fishing_front.h"
#include "village/hud/mmo_screen_shot_viewer.h"

namespace client {
namespace {

constexpr float kReloadSeconds = 0.5f;

}  // namespace

void MMOActionButton::describe(engine::Description& d) {
  using C = MMOActionButton;
  d.child("Button_Fishing", &C::m_kFishingButton).child("Button_Fire", &C::m_kFireButton);
  d.child("Button_Fire/Icon", &C::m_kFireIcon);
  d.operation("OnClickMMOActionButton", &C::OnClickMMOActionButton).operation("OnClickSnapshot", &C::OnClickSnapshot);
  d.operation("OnClickFishing", &C::OnClickFishing).operation("OnClickFire", &C::OnClickFire);
}

void MMOActionButton::onCreate() {
  ShowObject(m_kFishingButton, false);
  ShowFire();
  if (m_kFireIcon) UISpriteExpansion::LoadBundleAtlas(*m_kFireIcon, eBundleAtlas::MMOItemIcon);
  // Bound from creation to destruction, while the player's event is bound only as long as the
  // component is enabled.
  m_iFishingState =
      FishingFront::current().onStateChanged.add([this](eMMOFishingState eState) { OnFishingState(eState); });
}

void MMOActionButton::onDestroy() { FishingFront::current().onStateChanged.remove(m_iFishingState); }

void MMOActionButton::onEnable() {
  m_iPlayerCreated =
      MMOActorManager::ms_onLocalPlayerCreated.add([this](MMOActorPlayer& kPlayer) { OnLocalPlayerCreated(kPlayer); });
}

void MMOActionButton::onDisable() { MMOActorManager::ms_onLocalPlayerCreated.remove(m_iPlayerCreated); }

void MMOActionButton::OnLocalPlayerCreated(MMOActorPlayer& kPlayer) {
  kPlayer.m_onEquipItem.add(IfAlive(this, &MMOActionButton::OnEquipItem));
}

void MMOActionButton::OnEquipItem(std::int32_t iItemID) {
  const auto* item = GameTableDataUtil::GetGameData<Data_Item>(iItemID);
  // An unknown item, another type or an Effect of 0 or less leaves no toy. The row is kept by
  // pointer, so it has to stay in place while the toy is held.
  m_kEquipItem = item && item->Type == Data_Item::kToy && item->Effect > 0 ? item : nullptr;
  if (m_kEquipItem && m_kFireIcon) m_kFireIcon->setSprite(m_kEquipItem->Icon);
  ShowFire();
}

void MMOActionButton::OnFishingState(eMMOFishingState eState) {
  ShowObject(m_kFishingButton, eState == eMMOFishingState::Enter);
  ShowFire();
}

// The buttons for fishing and for the toy share one place, where fishing comes first.
void MMOActionButton::ShowFire() {
  // With a toy, the state Enter hides the fire button and another state shows it; without a toy it
  // stays hidden.
  ShowObject(m_kFireButton, m_kEquipItem && !(m_kFishingButton && m_kFishingButton->activeSelf()));
}

void MMOActionButton::OnClickMMOActionButton() {
  if (auto* controller = MMOActorController::Instance()) controller->Jump();
}

void MMOActionButton::OnClickSnapshot() { MMOScreenShotViewer::Snapshot(true); }

void MMOActionButton::OnClickFishing() { FishingFront::current().StartFishing(); }

void MMOActionButton::OnClickFire() {
  MMOActorController* controller = MMOActorController::Instance();
  // Every comes last, so a tap without a controller or a toy doesn't touch the timer.
  if (!controller || !m_kEquipItem || !Every(kReloadSeconds, m_kTimer)) return;
  controller->JustAction(MMO_ACTOR_ACTION_WATERGUN, m_kEquipItem->Effect);
}

}  // namespace client
