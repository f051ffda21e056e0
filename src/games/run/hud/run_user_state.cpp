/*
 * Shows a runner's health, skill gauge, score, lives, letters and notices. onCreate finds the
 * parts, empties them and hides the whole; SetUIRunUserState then shows it and subscribes to the
 * runner's events. From there on the events drive it: each handler gets the new values and writes
 * them to the widgets, and nothing is polled. Most parts are checked before use, so a template may
 * lack some of them.
 */
#include "games/run/hud/run_user_state.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/core/text.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/tweens.h"
#include "games/common/place_on_screen.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr float kVignetteAlpha = 0.85f;

// Accepts a reference to any kind of widget and does nothing for an empty one, which spares
// callers the check.
template <class T>
void Show(const engine::Ref<T>& part, bool bShow) {
  if (part) part->object().setActive(bShow);
}

}  // namespace

void RunUserState::describe(engine::Description& d) {
  using C = RunUserState;
  d.child("Group_State/HP", &C::m_sliderHP).child("Group_State/HP/Sprite_Effect", &C::m_tweenHPEffect);
  d.child("Group_State/SP", &C::m_sliderSP).child("Group_State/SP/Sprite", &C::m_spriteSP);
  d.child("Group_State/SP/Sprite_Overlap", &C::m_spriteSPOverlap);
  d.child("Group_State/Label_Score", &C::m_labelScore).child("Group_State/Group_Life/Label_Count", &C::m_labelLife);
  d.child("Group_State/Sprite_Vignette_Groggy", &C::m_vignetteEffectGroggy);
  d.child("Group_State/Sprite_Vignette_Damage", &C::m_vignetteEffectDamage);
  d.child("Group_State/portrait", &C::m_spritePortrait).child("Group_State/Label_Notice", &C::m_labelNotice);
}

void RunUserState::onCreate() {
  m_kPlayShow = object().get<engine::TweenPlayer>();
  for (std::size_t i = 0; i < BONUS_ITEM_COUNT; ++i) {
    // The objects are numbered from 1 and the array from 0, so letter 0 is Sprite_Bonus_Fill_1.
    m_spriteBonus[i] =
        object().find<engine::SpriteWidget>("Group_State/Group_Bonus/Sprite_Bonus_Fill_" + std::to_string(i + 1));
    UpdateBonus(static_cast<std::int32_t>(i), 0);
  }
  if (m_tweenHPEffect) {
    // Kept before any effect has run, as the width that stands for full health; ShowHPEffect
    // scales it and then overwrites the tween's ends.
    m_fHPEffectWidth = m_tweenHPEffect->value();
    // The strip hides itself when its tween ends, and ShowHPEffect shows it again at the next
    // damage.
    m_tweenHPEffect->onFinished.handlers.add([this] { Show(m_tweenHPEffect, false); });
  }
  SetLabelText(m_labelScore, "0");
  SetLabelText(m_labelLife, "0");
  Show(m_sliderSP, false);
  Show(m_tweenHPEffect, false);
  Show(m_vignetteEffectGroggy, false);
  Show(m_vignetteEffectDamage, false);
  Show(m_labelNotice, false);
  // Stays hidden until SetUIRunUserState gets a runner.
  object().setActive(false);
}

// Null hides the whole and leaves the rest alone. The handlers are added without removing earlier
// ones, so binding the same runner twice would run each of them twice.
void RunUserState::SetUIRunUserState(RunPlayer* kPlayer) {
  object().setActive(kPlayer != nullptr);
  if (kPlayer == nullptr) return;
  if (m_kPlayShow) m_kPlayShow->playForward();
  // The runner goes with its scene, as this does.
  kPlayer->onHPChanged.add([this](IFloat fHP, IFloat fPrevious, IFloat fMaxHP) { UpdateHP(fHP, fPrevious, fMaxHP); });
  kPlayer->onDamaged.add([this](IFloat fHP, IFloat fPrevious, IFloat fMaxHP) { ShowHPEffect(fHP, fPrevious, fMaxHP); });
  kPlayer->onSPChanged.add([this](const RunPlayer::Gauge& gauge) { UpdateSP(gauge); });
  kPlayer->onMoved.add([this](const IVector3& vPosition, IFloat fHeight) { UpdateSPPosition(vPosition, fHeight); });
  kPlayer->onBonusFlagUpdated.add([this](std::int32_t iLetter, float fFill) { UpdateBonus(iLetter, fFill); });
  const auto number = [](const engine::Ref<engine::Label>& label) {
    // Captures the label by reference, which holds only because the callers pass members of this
    // object and not temporaries. The number is widened to 64 bits for grouped.
    return [&label](std::int32_t iNumber) { SetLabelText(label, engine::grouped(std::int64_t{iNumber})); };
  };
  kPlayer->onScoreChanged.add(number(m_labelScore));
  kPlayer->onLifeChanged.add(number(m_labelLife));

  const std::string hero = std::to_string(static_cast<std::int32_t>(kPlayer->GetHeroType()));
  if (m_spritePortrait) m_spritePortrait->setSprite("profile_pic_0" + hero);
  // Both layers of the gauge use the same picture, chosen by the hero's number.
  for (const auto& sprite : {m_spriteSP, m_spriteSPOverlap}) {
    if (sprite) sprite->setSprite("hud_shooting_gauge_xpower_0" + hero);
  }
  Show(m_spriteSPOverlap, false);
  // Calls the handler once by hand, since onLifeChanged speaks only of later changes.
  number(m_labelLife)(kPlayer->GetLife());
}

// --- health ---

void RunUserState::UpdateHP(IFloat fHP, IFloat fPrevious, IFloat fMaxHP) const {
  constexpr float VIGNETTE_HP_RATE = 0.15f;
  const float rate = (fHP / fMaxHP).AsFloat();
  if (m_sliderHP) m_sliderHP->setValue(rate);
  const bool isGroggy = rate <= VIGNETTE_HP_RATE;
  // Acts only when the rate crosses the limit. With a maximum of 100, going from 16 to 14 starts
  // the effect, 14 to 13 leaves it running, and 13 to 20 hides it. Without the comparison each
  // small loss would restart the tween.
  if (isGroggy != ((fPrevious / fMaxHP).AsFloat() <= VIGNETTE_HP_RATE)) ShowGroggyVignetteEffect(isGroggy);
}

void RunUserState::ShowGroggyVignetteEffect(bool bShow) const {
  Show(m_vignetteEffectGroggy, bShow);
  if (!m_vignetteEffectGroggy || !bShow) return;
  // Only the end of the tween is set here; its start stays as it was.
  m_vignetteEffectGroggy->to = kVignetteAlpha;
  m_vignetteEffectGroggy->restart();
}

void RunUserState::ShowHPEffect(IFloat fHP, IFloat fPrevious, IFloat fMaxHP) const {
  // Turns an amount of health into a width in whole units. If full health is 200 wide, a fall from
  // 80 to 60 out of 100 shrinks the strip from 160 to 120.
  const auto width = [this, fMaxHP](IFloat fShown) {
    return std::round((fShown / fMaxHP).AsFloat() * m_fHPEffectWidth);
  };
  Show(m_tweenHPEffect, true);
  if (m_tweenHPEffect) {
    m_tweenHPEffect->from = width(fPrevious);
    m_tweenHPEffect->to = width(fHP);
    m_tweenHPEffect->restart();
  }
  Show(m_vignetteEffectDamage, true);
  if (m_vignetteEffectDamage) {
    // Here the start is set and the end is left, the reverse of the groggy effect.
    m_vignetteEffectDamage->from = kVignetteAlpha;
    m_vignetteEffectDamage->restart();
  }
}

// --- the skill's gauge, over the runner's head ---

void RunUserState::UpdateSP(const RunPlayer::Gauge& kGauge) const {
  // A gauge whose index isn't positive has no place on the screen. While m_bShowSP is off, updates
  // are dropped, so the slider keeps its last value until the next one after it is on.
  if (kGauge.iUIIndex <= 0 || !m_bShowSP || !m_sliderSP) return;
  m_sliderSP->setValue((kGauge.fCharge / kGauge.fFull).AsFloat());
  // onCreate hid the slider, so the first accepted update is what brings it up.
  Show(m_sliderSP, true);
  Show(m_spriteSPOverlap, kGauge.iOverlapCount > 0);
}

void RunUserState::UpdateSPPosition(const IVector3& vPosition, IFloat fHeight) const {
  constexpr float kAbove = 0.3f, kMargin = 0.01f;
  const engine::Camera* camera = engine::Camera::main(world());
  if (camera == nullptr || !m_sliderSP) return;
  // Starts from the runner's position, adds its height and then a little more, all in world units,
  // before turning the point into pixels.
  const engine::Vec3 place = vPosition.AsVector3() + engine::Vec3(0, fHeight.AsFloat() + kAbove, 0);
  engine::Vec2 pixels(camera->worldToScreen(place));
  // Keeps the gauge from leaving through the top of the view: with a corner at 0 and a height of
  // 1000, y goes no higher than 990. The other sides have no limit.
  pixels.y = std::min(pixels.y, camera->pixelCorner().y + camera->pixelSize().y * (1 - kMargin));
  engine::SceneObject& gauge = m_sliderSP->object();
  // The position is set in the space of the gauge's parent, so that is what the pixels are
  // converted to. Without a result the gauge stays where it was.
  if (const auto shown = PlaceOnScreen(*gauge.parent(), pixels)) gauge.setLocalPosition(*shown);
}

// --- the rest ---

void RunUserState::UpdateBonus(std::int32_t iLetter, float fFill) const {
  const auto letter = static_cast<std::size_t>(iLetter);
  // The sign is tested on the original number, and letters outside the array are ignored.
  if (iLetter >= 0 && letter < BONUS_ITEM_COUNT && m_spriteBonus[letter]) m_spriteBonus[letter]->setFillAmount(fFill);
}

// There is no queue: a new notice replaces the text of the one before.
void RunUserState::ShowNotice(std::string_view strText) const {
  if (!m_labelNotice) return;
  Show(m_labelNotice, true);
  m_labelNotice->setText(strText);
  if (auto* play = m_labelNotice->object().get<engine::TweenPlayer>()) play->playForward();
}

}  // namespace client
