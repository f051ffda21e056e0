/*
 * Drives three effects of the tank that work apart from one another. The hunger marker follows its
 * fish and lets a routine compare the item's hunger with what is shown, playing clips when the two
 * differ. The foam plays bursts at random times, at the front or the back. The rings note where a
 * finger was lifted in a small circular list, age the entries each frame and pass them to a
 * material through which the camera's image is drawn.
 */
#include "aquarium/water_tank_effects.h"

#include "aquarium/mmo_water_tank_fish.h"
#include "aquarium/tank_picture.h"
#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/input/input.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "foundation/sound/sound_manager.h"

namespace client {
namespace {

constexpr const char *kShow = "FishHungryFX_Show", *kIdle = "FishHungryFX_Idle";
constexpr const char *kHide = "FishHungryFX_Hide", *kHidden = "FishHungryFX_Hidden";

float Draw(float fMin, float fMax) { return engine::Random::shared().range(fMin, fMax); }

}  // namespace

// --- the marker of a hungry fish ---

void MMOWaterTankHungryFX::onCreate() {
  m_kIcon = object().child(0);
  if (m_kIcon) m_kIconAnimation = m_kIcon->get<engine::ClipPlayer>();
}

void MMOWaterTankHungryFX::onEnable() { StartWatch(); }

void MMOWaterTankHungryFX::Initialize(MMOWaterTankFish& kFish) {
  m_kFish = &kFish;
  m_kItemObject = kFish.GetItemObject();
  StartWatch();
}

bool MMOWaterTankHungryFX::IsActive() const {
  // Asks for the clip as well as the hunger, so a marker that is fading out no longer counts as
  // one to tap.
  return m_kFish && m_kItemObject != nullptr && m_kIcon && m_kIcon->activeSelf() && m_kItemObject->IsHungry() &&
         m_kIconAnimation && (m_kIconAnimation->playing(kShow) || m_kIconAnimation->playing(kIdle));
}

void MMOWaterTankHungryFX::StartWatch() {
  // Both onEnable and Initialize come here; stopping the earlier routine keeps two from playing
  // clips against each other.
  m_kWatch.stop();
  m_kWatch = run(WatchHunger());
}

engine::Routine MMOWaterTankHungryFX::WatchHunger() {
  bool bShown = false;
  // A random start keeps the markers from popping up all at once.
  co_await engine::waitSeconds(Draw(0.5f, 1.5f));
  while (m_kIconAnimation) {
    // The fish is asked for first: before Initialize there is neither fish nor item, and the item
    // must not be touched then.
    const bool bHungry = m_kFish && m_kItemObject->IsHungry();
    // Acts only on a change, as playing the clip again in every round would restart it.
    if (bHungry != bShown) {
      bShown = bHungry;
      m_kIconAnimation->play(bHungry ? kShow : kHide);
      m_kIconAnimation->queueCrossFade(bHungry ? kIdle : kHidden);
    }
    co_await engine::waitSeconds(Draw(0.2f, 0.5f));
    // A lost fish counts as not hungry, so a marker on show plays its hiding clip first and is
    // destroyed once the hidden clip runs.
    if (!m_kFish && m_kIconAnimation->playing(kHidden)) co_return object().destroy();
  }
}

void MMOWaterTankHungryFX::onLate() {
  constexpr engine::Vec3 kAbove{0, 0.15f, 0};
  if (!m_kFish || !m_kIcon || !m_kIcon->activeSelf()) return;
  // The offset is in the fish's space, so the gap of 0.15 turns and scales with it.
  object().setPosition(m_kFish->object().toWorld(m_kFish->GetNameCardOffset() + kAbove));
}

// --- foam ---

void MMOWaterTankFoam::describe(engine::Description& d) {
  using C = MMOWaterTankFoam;
  d.field("foamFX", &C::foamFX).field("frontFoamPosition", &C::frontFoamPosition);
  d.field("frontFoamScale", &C::frontFoamScale).field("backFoamPosition", &C::backFoamPosition);
  d.field("backFoamScale", &C::backFoamScale);
}

void MMOWaterTankFoam::onCreate() {
  if (!foamFX) return;
  engine::SceneObject* const effect = world().clone(*foamFX, object().parent());
  effect->setLayerBelow(object().layer());
  m_kFX = effect->get<engine::ParticleSystem>();
  if (!m_kFX) return;
  m_kFX->stop();
  // One call of play then gives a single burst, and Bubble decides when the next one comes.
  m_kFX->settings().loop = false;
}

void MMOWaterTankFoam::onEnable() {
  if (m_kFX) run(Bubble());
}

engine::Routine MMOWaterTankFoam::Bubble() {
  const float fDuration = m_kFX->settings().duration;
  // Spreads the first bursts, so that several foams do not bubble in step.
  co_await engine::waitSeconds(Draw(0, fDuration));
  ChooseSide();
  while (m_kFX) {
    co_await engine::waitSeconds(Draw(0.5f * fDuration, fDuration));
    // The effect may have been destroyed during the wait.
    if (!m_kFX) co_return;
    m_kFX->play();
    ChooseSide();
  }
}

void MMOWaterTankFoam::ChooseSide() {
  const bool bFront = engine::Random::shared().range(0, 2) == 0;
  const engine::Vec3 place = bFront ? frontFoamPosition : backFoamPosition;
  // The x of the set position is a half width: 2 means anywhere from -2 to 2. Height and depth are
  // taken as they are.
  m_kFX->object().setLocalPosition({Draw(-place.x, place.x), place.y, place.z});
  m_kFX->object().setLocalScale(bFront ? frontFoamScale : backFoamScale);
  m_kFX->setSortingOrder(bFront ? 1 : 0);
}

// --- rings ---

void MMOWaterTankScreenClickRipple::describe(engine::Description& d) {
  d.field("rippleMaterial", &MMOWaterTankScreenClickRipple::rippleMaterial);
}

void MMOWaterTankScreenClickRipple::onCreate() {
  m_kCamera = object().get<engine::Camera>();
  // A copy, because the rings are written into it and the material it came from should stay as it
  // is.
  if (rippleMaterial) m_kMaterial = std::make_shared<engine::Material>(*rippleMaterial);
}

void MMOWaterTankScreenClickRipple::onFrame() {
  constexpr float kSpreading = 0.6f;
  const engine::Input& input = engine::Input::current();
  if (input.primaryReleased() && m_kCamera) {
    const engine::Touch* const touch = input.touch(0);
    const engine::Vec2 finger = touch != nullptr ? touch->position : input.mousePosition();
    const engine::Vec3 place = TankPicture::FromScreen(*m_kCamera, engine::Vec3(finger, 0));
    const engine::Vec2 size = m_kCamera->pixelSize();
    // Stored as a share of the picture, so 200 of 800 pixels becomes 0.25. Progress 0 starts the
    // ring.
    m_RippleClick[m_CurrentRippleClick] = {place.x / size.x, place.y / size.y, 0};
    // Goes round the list, so a new ring replaces the oldest.
    m_CurrentRippleClick = (m_CurrentRippleClick + 1) % m_RippleClick.size();
    SoundManager::PlayMMOSFX("waterchoise", 3);
  }
  // Grows by 0.6 a second from the start, also for entries not yet clicked.
  for (RippleClick& ripple : m_RippleClick) ripple.Progress += kSpreading * world().clock().deltaTime();
  if (m_kMaterial == nullptr) return;
  const auto show = [this](const char* strProperty, const RippleClick& kRipple) {
    m_kMaterial->setVector(strProperty, {kRipple.MouseX, kRipple.MouseY, kRipple.Progress, 0});
  };
  show("_Ripple1", m_RippleClick[0]);
  show("_Ripple2", m_RippleClick[1]);
}

void MMOWaterTankScreenClickRipple::onImage(engine::RenderTarget& source, engine::RenderTarget* destination) {
  if (m_kMaterial) {
    engine::copyThrough(&source, destination, *m_kMaterial);
  } else {
    // Without a material the image must still be passed on, or the destination would get nothing.
    engine::copyTexture(source, destination);
  }
}

}  // namespace client
