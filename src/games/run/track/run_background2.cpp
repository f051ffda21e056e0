/*
 * Moves a landscape of layered sprites by the way its object has travelled, and fades it in and
 * out. Each frame RunBackground2 hands that way to its layers, which scale it and pass it to their
 * parts; a part beyond the left limit jumps ahead by whole cycles. Alpha takes the same path and
 * is multiplied at each level: the landscape's, the layer's own fade and the sprite's original.
 */
#include "games/run/track/run_background2.h"

#include <cmath>

#include "engine/core/math.h"
#include "engine/render/sprite_renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace client {
namespace {

constexpr int SORTING_ORDER_OFFSET = 50;  // one that fades out is drawn over the new one

}  // namespace

// --- a picture ---

void RunBackgroundPart::onCreate() {
  m_fInitialPositionX = object().localPosition().x;
  m_fSpriteRenderer = object().get<engine::SpriteRenderer>();
  // SetAlpha multiplies by this, so a picture made at 0.5 is at 0.25 in the middle of a fade.
  if (m_fSpriteRenderer) m_fOriginalAlpha = m_fSpriteRenderer->color().a;
}

void RunBackgroundPart::UpdatePosition(float fPositionX, float fMinX, float fCycle) {
  engine::Vec3 place = object().localPosition();
  place.x = m_fInitialPositionX + fPositionX;
  // At -35 with a minimum of -10 and a cycle of 20, ceil(25 / 20) gives 2 cycles and the part
  // lands at 5. The test of the cycle keeps out a division by zero.
  if (place.x < fMinX && fCycle > 0) place.x += std::ceil((fMinX - place.x) / fCycle) * fCycle;
  object().setLocalPosition(place);
}

void RunBackgroundPart::SetAlpha(float fAlpha) const {
  if (!m_fSpriteRenderer) return;
  engine::Color color = m_fSpriteRenderer->color();
  color.a = m_fOriginalAlpha * fAlpha;
  m_fSpriteRenderer->setColor(color);
}

void RunBackgroundPart::AddSortingOrder(int iAmount) const {
  if (m_fSpriteRenderer) m_fSpriteRenderer->setSortingOrder(m_fSpriteRenderer->sortingOrder() + iAmount);
}

// --- a layer ---

void RunBackgroundLayer::describe(engine::Description& d) {
  using C = RunBackgroundLayer;
  d.field("PositionScaleX", &C::PositionScaleX).field("CycleXMultiplier", &C::CycleXMultiplier);
  d.field("FadeInWhenActivated", &C::FadeInWhenActivated);
}

void RunBackgroundLayer::onCreate() {
  for (const auto& child : object().children()) m_arrParts.emplace_back(child->add<RunBackgroundPart>());
}

void RunBackgroundLayer::onEnable() {
  m_bFading = FadeInWhenActivated;
  m_fFadeAlpha = m_bFading ? 0 : 1;
}

void RunBackgroundLayer::onFrame() {
  if (!m_bFading) return;
  m_fFadeAlpha = engine::moveTowards(m_fFadeAlpha, 1, RunBackgroundBase::FadeStep(1));
  UpdateAlpha();
  m_bFading = m_fFadeAlpha < 1;
}

void RunBackgroundLayer::UpdateAlpha() const {
  // The two factors are kept apart so that the layer's own fade and the landscape's can run at
  // once.
  for (const auto& part : m_arrParts) part->SetAlpha(m_fFadeAlpha * m_fBaseAlpha);
}

void RunBackgroundLayer::SetAlpha(float fAlpha) {
  m_fBaseAlpha = fAlpha;
  UpdateAlpha();
}

void RunBackgroundLayer::UpdatePosition(float fPositionX, float fMinX, float fCycle) const {
  for (const auto& part : m_arrParts)
    part->UpdatePosition(PositionScaleX * fPositionX, fMinX, CycleXMultiplier * fCycle);
}

void RunBackgroundLayer::AddSortingOrder(int iAmount) const {
  for (const auto& part : m_arrParts) part->AddSortingOrder(iAmount);
}

// --- the landscape ---

void RunBackground2::describe(engine::Description& d) {
  d.field("MinPositionX", &RunBackground2::MinPositionX).field("CycleX", &RunBackground2::CycleX);
}

void RunBackground2::onCreate() {
  for (RunBackgroundLayer* layer : object().allBelow<RunBackgroundLayer>()) m_arrLayers.emplace_back(layer);
}

void RunBackground2::onEnable() {
  SetAlpha(0);
  m_eFadeState = FadeState::None;
  BeginWay();
}

// The first layer fades faster.
void RunBackground2::SetAlpha(float fAlpha) {
  m_fAlpha = fAlpha;
  // At 0.5 the first layer gets 0.25 and the others 0.5.
  for (std::size_t i = 0; i < m_arrLayers.size(); ++i) m_arrLayers[i]->SetAlpha(i == 0 ? fAlpha * fAlpha : fAlpha);
}

void RunBackground2::AddSortingOrder(int iAmount) const {
  for (const auto& layer : m_arrLayers) layer->AddSortingOrder(iAmount);
}

void RunBackground2::FadeIn(bool bResetAlpha) {
  if (bResetAlpha) m_fAlpha = 0;
  // A fade out turned round midway gives its raised order back here, as onFrame won't reach the
  // end of it.
  if (m_eFadeState == FadeState::FadeOut) AddSortingOrder(-SORTING_ORDER_OFFSET);
  m_eFadeState = FadeState::FadeIn;
}

void RunBackground2::FadeOut(bool bResetAlpha) {
  if (bResetAlpha) m_fAlpha = 1;
  if (m_eFadeState != FadeState::FadeOut) AddSortingOrder(SORTING_ORDER_OFFSET);
  m_eFadeState = FadeState::FadeOut;
}

void RunBackground2::onFrame() {
  constexpr float FADE_SPEED = 1.5f;
  // IsNew has to be asked before GetWay, which clears it. With no fade asked for since enabling,
  // the landscape, hidden by onEnable, shows fully in its first frame.
  if (IsNew() && m_eFadeState == FadeState::None) SetAlpha(1);
  const float way = GetWay();
  if (m_eFadeState == FadeState::FadeOut) {
    SetAlpha(engine::moveTowards(m_fAlpha, 0, FadeStep(FADE_SPEED)));
    if (m_fAlpha <= 0) {
      // The sprites keep their order while inactive, so it is put back before the next use.
      AddSortingOrder(-SORTING_ORDER_OFFSET);
      m_eFadeState = FadeState::None;
      return object().setActive(false);
    }
  } else if (m_eFadeState == FadeState::FadeIn) {
    SetAlpha(engine::moveTowards(m_fAlpha, 1, FadeStep(FADE_SPEED)));
    if (m_fAlpha >= 1) m_eFadeState = FadeState::None;
  }
  for (const auto& layer : m_arrLayers) layer->UpdatePosition(way, MinPositionX, CycleX);
}

}  // namespace client
