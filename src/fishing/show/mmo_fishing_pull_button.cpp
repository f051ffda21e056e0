/*
 * Runs the reel button: it passes presses on to the fishing manager and spins the handle and the
 * background. SetActive starts afresh with everything at rest, a press then sets the parts free to
 * move, and SetRotationSign tells onFrame which way to speed them up. The spin therefore shows how
 * the fight goes, not whether a finger is down.
 */
#include "fishing/show/mmo_fishing_pull_button.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "fishing/play/mmo_fishing_manager.h"
#include "foundation/sound/sound_manager.h"
#include "tables/data_rows.h"
#include "ui/show_object.h"
#include "ui/widgets/ui_sprite_expansion.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_player.h"

namespace client {
namespace {

void Turn(const engine::Ref<engine::SceneObject>& kObject, float fDegrees) {
  if (kObject) kObject->setLocalRotation(kObject->localRotation() * engine::angleAxis(fDegrees, engine::kForward));
}

}  // namespace

void MMOFishingPullButton::describe(engine::Description& d) {
  using C = MMOFishingPullButton;
  d.field("backgroundRotatePositiveAccel", &C::backgroundRotatePositiveAccel);
  d.field("backgroundRotateNegativeAccel", &C::backgroundRotateNegativeAccel);
  d.field("backgroundRotateMaxVelocity", &C::backgroundRotateMaxVelocity);
  d.field("handleRotatePositiveAccel", &C::handleRotatePositiveAccel);
  d.field("handleRotateNegativeAccel", &C::handleRotateNegativeAccel);
  d.field("handleRotateMaxVelocity", &C::handleRotateMaxVelocity);
  d.field("handleRotateMinVelocity", &C::handleRotateMinVelocity);
  d.child("Sprite_Button_Enabled", &C::m_objEnabled).child("Sprite_Button_Disabled", &C::m_objDisabled);
  d.child("Sprite_Button_Enabled/Sprite_Icon", &C::m_kIconSprite);
  d.child("Sprite_Background", &C::m_kBackground).child("Group_Handle", &C::m_kHandle);
  d.operation("OnPressButton", &C::OnPressButton).operation("OnReleaseButton", &C::OnReleaseButton);
}

void MMOFishingPullButton::onCreate() {
  m_kPlayTween = object().get<engine::TweenPlayer>();
  if (m_kIconSprite) UISpriteExpansion::LoadBundleAtlas(*m_kIconSprite, eBundleAtlas::MMOItemIcon);
}

void MMOFishingPullButton::onEnable() {
  // A button hidden while it is held may miss the release, and the leftover count would then keep
  // the pull from ending next time.
  m_iFingers = 0;
  for (const auto& part : {m_kBackground, m_kHandle}) {
    if (part) part->setLocalRotation(engine::kNoRotation);
  }
}

// Also used to reset the button: the speeds and the sign go to zero, so the reel rests until it is
// pressed and a new sign arrives.
void MMOFishingPullButton::SetActive(bool bActive) {
  m_bActive = bActive;
  m_bPressed = false;
  m_fBackgroundRotateVelocity = m_fHandleRotateVelocity = m_fRotationSign = 0;
  ShowObject(m_objEnabled, bActive);
  ShowObject(m_objDisabled, !bActive);
  if (!bActive) return;
  const MMOActorPlayer* const player = MMOActorController::ms_kTargetPlayer.get();
  const Data_Item* const rod = player != nullptr ? player->GetEquipWeaponData() : nullptr;
  // Without a rod the icon stays as it was.
  if (m_kIconSprite && rod != nullptr) m_kIconSprite->setSprite(rod->Icon);
  if (m_kPlayTween) m_kPlayTween->playForward();
}

void MMOFishingPullButton::SetVisible(bool bVisible) { object().setActive(bVisible); }

void MMOFishingPullButton::OnPressButton() {
  // Each finger starts the pull again, while its end is reported when no finger is left.
  ++m_iFingers;
  m_bPressed = true;
  if (MMOFishingManager* manager = MMOFishingManager::Instance()) manager->OnInputStartPulling();
  SoundManager::PlayMMOSFX("fish_spin", 0);
}

// Two fingers may hold the button: it is released when the last one leaves.
void MMOFishingPullButton::OnReleaseButton() {
  // A release can come without a counted press, as after onEnable. Below zero, the next press
  // would count as none.
  m_iFingers = std::max(m_iFingers - 1, 0);
  MMOFishingManager* const manager = MMOFishingManager::Instance();
  if (m_iFingers == 0 && manager != nullptr) manager->OnInputEndPulling();
}

void MMOFishingPullButton::onFrame() {
  // m_bPressed is not cleared on release, so the parts go on turning between two pulls.
  if (!m_bActive || !m_bPressed) return;
  const float delta = world().clock().deltaTime();
  if (m_fRotationSign > 0) {
    // The negative accelerations have to be set as negative numbers: with -90 and a maximum of 180
    // the background goes from rest to -180 in two seconds and stays there.
    m_fBackgroundRotateVelocity =
        std::max(m_fBackgroundRotateVelocity + backgroundRotateNegativeAccel * delta, -backgroundRotateMaxVelocity);
    m_fHandleRotateVelocity =
        std::max(m_fHandleRotateVelocity + handleRotateNegativeAccel * delta, handleRotateMinVelocity);
  } else if (m_fRotationSign < 0) {
    m_fBackgroundRotateVelocity =
        std::min(m_fBackgroundRotateVelocity + backgroundRotatePositiveAccel * delta, backgroundRotateMaxVelocity);
    // The handle has a limit of its own for each direction, whereas the background uses one for
    // both.
    m_fHandleRotateVelocity =
        std::min(m_fHandleRotateVelocity + handleRotatePositiveAccel * delta, handleRotateMaxVelocity);
  }
  // With a sign of 0 the speeds are left alone. Multiplying by the frame's time keeps the turn
  // independent of the frame rate.
  Turn(m_kBackground, m_fBackgroundRotateVelocity * delta);
  Turn(m_kHandle, m_fHandleRotateVelocity * delta);
}

}  // namespace client
