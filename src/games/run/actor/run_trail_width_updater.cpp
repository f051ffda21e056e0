/*
 * Sets a trail's widths every frame from those it had at creation, times the scaler's world scale,
 * so factors don't pile up.
 */
#include "games/run/actor/run_trail_width_updater.h"

#include "engine/render/trail_renderer.h"
#include "engine/scene/scene_object.h"

namespace client {

void RunTrailWidthUpdater::onCreate() {
  m_kTrail = object().get<engine::TrailRenderer>();
  if (!m_kTrail) return;
  m_fStartWidth = m_kTrail->startWidth();
  m_fEndWidth = m_kTrail->endWidth();
}

void RunTrailWidthUpdater::UpdateWidth() const {
  if (!m_kTrail) return;
  const float factor = m_kScaler ? m_kScaler->worldScale().x : 1;
  m_kTrail->setStartWidth(factor * m_fStartWidth);
  m_kTrail->setEndWidth(factor * m_fEndWidth);
}

void RunTrailWidthUpdater::onDisable() {
  // Without a scaler the factor is 1, which gives the trail its first widths back.
  m_kScaler.reset();
  UpdateWidth();
}

}  // namespace client
