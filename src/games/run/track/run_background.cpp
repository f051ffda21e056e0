/*
 * Scrolls a set of pictures by shifting their material offsets with the distance travelled, and
 * fades them out before the object goes inactive. Enabling restores full alpha and restarts the
 * distance. FadeOut only marks the fade; onFrame then lowers the alpha step by step.
 */
#include "games/run/track/run_background.h"

#include "engine/core/log.h"
#include "engine/core/math.h"
#include "engine/render/renderer.h"
#include "engine/scene/description.h"
#include "games/run/actor/material_control.h"

namespace client {
namespace {

constexpr int RENDER_QUEUE_OFFSET = 10;  // one that fades out is drawn over the new one
constexpr float FADE_SPEED = 2;

}  // namespace

void RunBackground::describe(engine::Description& d) { d.field("OffsetScales", &RunBackground::OffsetScales); }

void RunBackground::onCreate() {
  for (const engine::Renderer* renderer : object().allBelow<engine::Renderer>()) {
    m_arrBackgroundImages.emplace_back(renderer->object().getOrAdd<MaterialControl>());
  }
}

void RunBackground::onEnable() {
  SetAlpha(1);
  m_bIsFading = false;
  BeginWay();
}

void RunBackground::SetAlpha(float fAlpha) {
  m_fAlpha = fAlpha;
  for (const auto& image : m_arrBackgroundImages) image->SetAlpha(fAlpha);
}

void RunBackground::AddRenderQueue(int iAmount) const {
  for (const auto& image : m_arrBackgroundImages) image->AddRenderQueue(iAmount);
}

void RunBackground::FadeIn(bool /*bResetAlpha*/) { engine::logError("Not Supported"); }

void RunBackground::FadeOut(bool bResetAlpha) {
  if (bResetAlpha) m_fAlpha = 1;
  // A repeated call must not raise the queue twice, as onFrame takes the offset back only once.
  if (!m_bIsFading) AddRenderQueue(RENDER_QUEUE_OFFSET);
  m_bIsFading = true;
}

void RunBackground::onFrame() {
  const float way = GetWay();
  if (m_bIsFading) {
    // From 1, at 2 a second, this takes half a second.
    SetAlpha(engine::moveTowards(m_fAlpha, 0, FadeStep(FADE_SPEED)));
    if (m_fAlpha <= 0) {
      AddRenderQueue(-RENDER_QUEUE_OFFSET);
      return object().setActive(false);
    }
  }
  for (std::size_t i = 0; i < m_arrBackgroundImages.size(); ++i) {
    // A scale of 0.02 turns 50 units of way into an offset of 1.
    const float scale = i < OffsetScales.size() ? OffsetScales[i] : 0;
    m_arrBackgroundImages[i]->SetMainOffset(0, {way * scale, 0});
  }
}

}  // namespace client
