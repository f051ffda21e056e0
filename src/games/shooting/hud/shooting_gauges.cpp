/*
 * Draws the HP bars of enemies, the boss and charged shields. Each gauge finds its bar in onCreate
 * and hides; a SetUI call then gives it an actor, fills the bar and shows it. The Update methods
 * read the actor's HP share or position afresh and do nothing without an actor. Enemy and shield
 * gauges turn a place in the world into pixels and move through MoveTo, while the boss gauge is
 * not moved here.
 */
#include "games/shooting/hud/shooting_gauges.h"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui_root.h"
#include "games/common/place_on_screen.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/enemy/shooting_enemy.h"

namespace client {
namespace {

// The place is worked out relative to the parent, so a block without one can't be moved. If
// PlaceOnScreen gives no place, the block stays where it was.
void MoveTo(engine::SceneObject& kBlock, engine::Vec2 vPixels) {
  if (kBlock.parent() == nullptr) return;
  if (const auto place = PlaceOnScreen(*kBlock.parent(), vPixels)) kBlock.setLocalPosition(*place);
}

}  // namespace

// --- the bar ---

void FlashingBar::Find(const engine::SceneObject& kBar) {
  // Either part may be missing; the other methods check each one before use.
  m_sliderHP = kBar.get<engine::ProgressBar>();
  m_tweenHPEffect = kBar.find<engine::TweenFill>("Sprite_Effect");
}

engine::SceneObject* FlashingBar::GetObject() const { return m_sliderHP ? &m_sliderHP->object() : nullptr; }

// Starts from 0 so that the first Show after it counts as a rise and plays no effect, whatever the
// last actor's bar showed.
void FlashingBar::Reset() {
  m_fLastHPRate = 0;
  if (!m_tweenHPEffect) return;
  m_tweenHPEffect->from = m_tweenHPEffect->to = 0;
  m_tweenHPEffect->setValue(0);
}

void FlashingBar::Show(float fRate) {
  if (m_sliderHP) m_sliderHP->setValue(fRate);
  // The new rate is stored even when no effect plays, so the next loss starts from what the bar
  // shows. After Reset, Show(1) just fills the bar; Show(0.6) then runs the effect from 1 to 0.6.
  const float last = std::exchange(m_fLastHPRate, fRate);
  if (fRate >= last || !m_tweenHPEffect) return;
  m_tweenHPEffect->from = last;
  m_tweenHPEffect->to = fRate;
  m_tweenHPEffect->restart();
}

// --- of an enemy ---

void ShootingEnemyState::onCreate() {
  if (const engine::SceneObject* bar = object().find("HP")) m_kBar.Find(*bar);
  // Being inactive also marks the bar as free for GetEnemyStateItem.
  object().setActive(false);
}

// The actor is set first because both updates return without one. The object is switched on last,
// so the bar appears already filled and in place.
void ShootingEnemyState::SetUIShootingEnemyState(ShootingEnemy& kActor) {
  m_kActor = &kActor;
  m_kBar.Reset();
  UpdateEnemyState();
  UpdateEnemyStatePosition();
  object().setActive(true);
}

// An enemy that lives always shows a bit of its bar.
void ShootingEnemyState::UpdateEnemyState() {
  constexpr float kLeast = 0.1f;
  if (!m_kActor) return;
  const float rate = m_kActor->GetHPShare().AsFloat();
  // A share of 0.03 shows as 0.1, and 0 as empty. A fall from 0.08 to 0.03 shows as 0.1 both times
  // and so plays no effect.
  m_kBar.Show(rate > 0 ? std::max(rate, kLeast) : 0);
}

void ShootingEnemyState::UpdateEnemyStatePosition() {
  const engine::Camera* camera = engine::Camera::main(world());
  if (!m_kActor || camera == nullptr) return;
  const engine::Vec3 place = m_kActor->GetPosition().AsVector3() + m_kActor->GetHPLocalPosition();
  // Moves the whole block, while the check that follows switches just the "HP" child. The block's
  // own active flag has to stay on, or the bar would pass for free while its enemy still uses it.
  MoveTo(object(), engine::Vec2(camera->worldToScreen(place)));
  // A narrow screen goes on above the field.
  if (engine::SceneObject* bar = m_kBar.GetObject()) bar->setActive(camera->worldToViewport(place).y <= 1);
}

// Forgets the enemy and gives the bar back for the next GetEnemyStateItem.
void ShootingEnemyState::Release() {
  m_kActor.reset();
  object().setActive(false);
}

// --- of the boss ---

void ShootingBossState::onCreate() {
  constexpr float kTrailDelay = 0.1f;
  m_kHP.SetDelay(kTrailDelay);
  if (const engine::SceneObject* bar = object().find("HP")) m_kHP.Find(*bar);
  object().setActive(false);
}

void ShootingBossState::SetUIShootingBossState() {
  m_kBoss = ShootingField::current().GetBoss();
  // Without a boss the block is hidden and the old bar is left as it is.
  object().setActive(static_cast<bool>(m_kBoss));
  if (!m_kBoss) return;
  m_kHP.Reset(1);
  UpdateBossHP();
}

void ShootingBossState::UpdateBossHP() {
  if (m_kBoss) m_kHP.Show(m_kBoss->GetHPShare().AsFloat());
}

// The bar goes with its boss.
void ShootingBossState::onFrame() {
  m_kHP.Step();
  if (!m_kBoss || !m_kBoss->object().active()) object().setActive(false);
}

// --- of a shield ---

void ShootingChargeState::describe(engine::Description& d) {
  d.child("HP/Sprite_Icon", &ShootingChargeState::m_spriteXpowerIcon);
  d.child("HP/Sprite", &ShootingChargeState::m_spriteBar);
}

void ShootingChargeState::onCreate() {
  if (const engine::SceneObject* bar = object().find("HP")) m_kBar.Find(*bar);
  object().setActive(false);
}

// SetHeroPictures uses m_kActor unchecked, so it must stay inside this condition. As with the
// enemy bars, the object is shown after everything is filled in.
void ShootingChargeState::SetUIShootingChargeState(ShootingActorBase* kShield) {
  m_kActor = kShield;
  if (m_kActor) {
    SetHeroPictures();
    m_kBar.Reset();
    UpdateChargeHP();
    UpdateChargePosition();
  }
  object().setActive(static_cast<bool>(m_kActor));
}

void ShootingChargeState::SetHeroPictures() {
  const ShootingActorBase* owner = m_kActor->GetOwner();
  const std::int32_t hero = owner ? static_cast<std::int32_t>(owner->GetHeroType()) : 0;
  // A missing owner counts as hero 0. The test for 0 comes first, so such a call leaves m_bInit
  // false and a later call with a hero can still set the pictures.
  if (hero == 0 || std::exchange(m_bInit, true)) return;
  if (m_spriteXpowerIcon) m_spriteXpowerIcon->setSprite("hud_bg_icon_xpower_0" + std::to_string(hero));
  if (m_spriteBar) m_spriteBar->setSprite("hud_shooting_gauge_xpower_0" + std::to_string(hero));
}

void ShootingChargeState::UpdateChargeHP() {
  if (m_kActor) m_kBar.Show(m_kActor->GetHPShare().AsFloat());
}

// Below the hero, but never beyond the picture's edge.
void ShootingChargeState::UpdateChargePosition() {
  constexpr float kBehind = 1.5f;
  const engine::Camera* camera = engine::Camera::main(world());
  const engine::SceneObject* bar = m_kBar.GetObject();
  if (!m_kActor || camera == nullptr || bar == nullptr) return;
  // A step back along the camera's flat direction, so the bar stands on the camera's side of the
  // hero whichever way the camera faces.
  const engine::Vec3 behind = -engine::flatDirection(camera->object().forward()) * kBehind;
  const engine::Vec3 place = m_kActor->GetPosition().AsVector3() + behind;
  const engine::Vec2 corner = camera->pixelCorner(), screen = camera->pixelSize();
  const auto* widget = bar->get<engine::Widget>();
  // Pixels per UI unit. On a screen twice kHeight high it is 2, and a widget of 100 by 10 covers
  // 200 by 20 pixels.
  const float unit = screen.y / engine::UiRoot::kHeight;
  const engine::Vec2 size = widget ? widget->size() * unit : engine::Vec2(0);
  engine::Vec2 pixels(camera->worldToScreen(place));
  // Keeps half a width free at both sides: with a corner at 0, a picture 1000 wide and a bar of
  // 200, x stays within 100 and 900. std::clamp needs its lower bound not to exceed the upper one,
  // so the bar may not be wider than the picture, and 4.5 times its height must fit into the
  // picture's height.
  pixels.x = std::clamp(pixels.x, corner.x + size.x / 2, corner.x + screen.x - size.x / 2);
  pixels.y = std::clamp(pixels.y, corner.y + size.y * 1.5f, corner.y + screen.y - size.y * 3);
  MoveTo(object(), pixels);
}

}  // namespace client
