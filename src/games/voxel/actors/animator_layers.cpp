/*
 * Remembers a weight, a target and a speed for each layer. Set jumps there at once, while Fade
 * only notes the wish; nothing moves until Advance is called with the time passed.
 */
#include "games/voxel/actors/animator_layers.h"

#include "engine/animation/animator.h"
#include "engine/core/math.h"

namespace client {

void AnimatorLayers::Set(Layer eLayer, float fWeight, engine::Animator* kAnimator) {
  At(eLayer) = {fWeight, fWeight, 0};
  if (kAnimator) kAnimator->setLayerWeight(static_cast<int>(eLayer), fWeight);
}

void AnimatorLayers::Fade(Layer eLayer, float fWeight, float fSpeed) {
  State& state = At(eLayer);
  state.fTarget = fWeight;
  state.fSpeed = fSpeed;
}

void AnimatorLayers::Advance(float fSeconds, engine::Animator* kAnimator) {
  for (std::size_t i = 0; i < m_arrState.size(); ++i) {
    State& state = m_arrState[i];
    if (state.fWeight == state.fTarget) continue;
    // At speed 5 and 0.1 seconds a step is 0.5, so going from 0 to 1 takes two calls.
    state.fWeight = engine::moveTowards(state.fWeight, state.fTarget, state.fSpeed * fSeconds);
    if (kAnimator) kAnimator->setLayerWeight(static_cast<int>(i), state.fWeight);
  }
}

}  // namespace client
