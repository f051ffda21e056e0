#pragma once

#include "engine/core/ref.h"
#include "foundation/time_helper.h"

namespace engine {
class ProgressBar;
class SceneObject;
class TweenFill;
}  // namespace engine

namespace client {

// A bar of hit points. What was lost stays to be seen for a moment and then runs after it; hits that follow closely
// count as one.
class HPTrail {
 public:
  void Find(const engine::SceneObject& kBar);  // with the trail below it
  void SetDelay(float fSeconds) { m_fDelay = fSeconds; }
  void Reset(float fRate);
  void Show(float fRate);
  void Step();  // once a frame

 private:
  void PlayHPEffect();
  void ShowEnd(float fFrom, float fTo);

  engine::Ref<engine::ProgressBar> m_sliderHP;
  engine::Ref<engine::TweenFill> m_tweenHPEffect;
  float m_fDelay = 0;
  float m_fLastHPRate = 1;
  TimeHelperReal m_kHPEffectTimer{true};
  bool m_bStartHPEffect = false, m_bPlayHPEffect = false;  // waits; runs
};

}  // namespace client
