/*
 * Shows hit points as a bar with a trail that marks the loss. Show moves the bar at once and
 * records what the trail has to do; Step starts it when the delay is over and notices its end. The
 * trail either waits or runs, never both, and without a tween only the bar is moved.
 */
#include "games/shooting/hud/hp_trail.h"

#include <utility>

#include "engine/scene/scene_object.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/tweens.h"

namespace client {

void HPTrail::Find(const engine::SceneObject& kBar) {
  m_sliderHP = kBar.get<engine::ProgressBar>();
  m_tweenHPEffect = kBar.find<engine::TweenFill>("Sprite_Effect");
}

void HPTrail::ShowEnd(float fFrom, float fTo) {
  if (!m_tweenHPEffect) return;
  m_tweenHPEffect->from = fFrom;
  m_tweenHPEffect->to = fTo;
  // Sampling at 0 shows the trail at fFrom straight away, before it runs.
  m_tweenHPEffect->sample(0);
}

void HPTrail::Reset(float fRate) {
  m_fLastHPRate = fRate;
  m_bStartHPEffect = m_bPlayHPEffect = false;
  if (m_sliderHP) m_sliderHP->setValue(fRate);
  if (m_tweenHPEffect) m_tweenHPEffect->setEnabled(false);
  ShowEnd(fRate, fRate);
}

void HPTrail::Show(float fRate) {
  if (m_sliderHP) m_sliderHP->setValue(fRate);
  const float last = std::exchange(m_fLastHPRate, fRate);
  if (!m_tweenHPEffect) return;
  if (fRate == last) {
    // The same rate shown again ends the waiting early.
    if (m_bStartHPEffect && !m_bPlayHPEffect) PlayHPEffect();
  } else if (m_bPlayHPEffect) {  // it goes on from where it stands
    const float way = m_tweenHPEffect->from - fRate;
    // Running from 1 to 0.6 at factor 0.5, the trail stands at 0.8. For a new rate of 0.5 that is
    // 0.2 of a way of 0.5, so factor 0.4 keeps it there. A rate at or above the start leaves no
    // way and ends the run.
    const float gone = (m_tweenHPEffect->from - m_tweenHPEffect->to) * m_tweenHPEffect->factor();
    m_tweenHPEffect->setFactor(way > 0 ? gone / way : 1);
    m_tweenHPEffect->to = fRate;
  } else if (fRate > last) {
    Reset(fRate);
  } else {
    // A trail that already waits keeps its start: 1 to 0.8 and then to 0.5 becomes one run from 1
    // to 0.5. Each hit restarts the delay.
    ShowEnd(std::exchange(m_bStartHPEffect, true) ? m_tweenHPEffect->from : last, fRate);
    m_kHPEffectTimer.Reset();
  }
}

void HPTrail::PlayHPEffect() {
  m_bStartHPEffect = false;
  m_bPlayHPEffect = true;
  m_tweenHPEffect->restart();
}

void HPTrail::Step() {
  if (!m_tweenHPEffect) return;
  if (m_bPlayHPEffect) m_bPlayHPEffect = m_tweenHPEffect->enabled() && m_tweenHPEffect->factor() < 1;
  // With no points left the trail doesn't wait for the delay.
  const bool due = m_kHPEffectTimer.GetElapsedTime() >= m_fDelay || m_fLastHPRate <= 0;
  if (m_bStartHPEffect && !m_bPlayHPEffect && due) PlayHPEffect();
}

}  // namespace client
