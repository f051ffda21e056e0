/*
 * Runs the steps of an effect one after another. Play starts the first, onFrame feeds the running
 * step with its progress, and NextStep ends it and either starts the next or gives the object back
 * to the pool. Until Play sets m_bPlay, frames do nothing.
 */
#include "foundation/effects/fx_param_anim.h"

#include <algorithm>

#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "foundation/object_pooling_manager.h"

namespace client {

void FXParamAnim::describe(engine::Description& d) { d.field("sequences", &FXParamAnim::sequences); }

void FXParamAnim::Play() {
  if (sequences.empty()) return;
  m_bPlay = true;
  m_iSequence = 0;
  m_kTimer.Reset();
  object().setActive(true);
  if (auto* particles = object().get<engine::ParticleSystem>()) particles->play();
  sequences[0].Start();
}

void FXParamAnim::onFrame() {
  if (!m_bPlay) return;
  const FxParamAniData& step = sequences[m_iSequence];
  const float elapsed = m_kTimer.GetElapsedTime();
  // Late frames still give exactly 1, so the end values are reached before End: 0.6 seconds into a
  // step of 0.5 gives 1, not 1.2. A duration of 0 takes the same branch and is never divided by.
  step.Update(elapsed < step.fDuration ? elapsed / step.fDuration : 1);
  if (elapsed > step.fDuration) NextStep();
}

void FXParamAnim::NextStep() {
  sequences[m_iSequence].End();
  m_kTimer.Reset();
  if (++m_iSequence < sequences.size()) return sequences[m_iSequence].Start();
  m_bPlay = false;
  ObjectPoolingManager::DeactiveObject(object());
}

}  // namespace client
