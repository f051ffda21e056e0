/*
 * Weights of an actor's animation layers, kept apart from the animator so that they can be faded
 * over time. The animator is passed in on each call and not held.
 */
#pragma once

#include <array>
#include <cstddef>

namespace engine {
class Animator;
}

namespace client {

// The layers of an actor's movements, lowest first.
enum class eAnimatorLayer : std::size_t {
  // The values serve as the animator's layer indices, so their order must match its layers.
  BaseLayer,
  RightArmLayer,
  PetLayer,
  BothArmsLayer,
  Pick,
  Shoveling,
  Attack,
  JumpEnd,
  Damage,
  // Not a layer: it sizes the array of states.
  Count
};

// Fades layers in and out.
class AnimatorLayers {
 public:
  using Layer = eAnimatorLayer;
  static constexpr float ANIMATOR_LAYER_WEIGHT_UPDATE_SPEED = 5;  // a second

  // With a null animator the weight is still remembered.
  void Set(Layer eLayer, float fWeight, engine::Animator* kAnimator);  // at once
  void Fade(Layer eLayer, float fWeight, float fSpeed = ANIMATOR_LAYER_WEIGHT_UPDATE_SPEED);
  void Advance(float fSeconds, engine::Animator* kAnimator);
  float Get(Layer eLayer) const { return At(eLayer).fWeight; }

 private:
  struct State {
    float fWeight = 0, fTarget = 0, fSpeed = 0;
  };
  State& At(Layer eLayer) { return m_arrState[static_cast<std::size_t>(eLayer)]; }
  const State& At(Layer eLayer) const { return m_arrState[static_cast<std::size_t>(eLayer)]; }

  std::array<State, static_cast<std::size_t>(Layer::Count)> m_arrState{};
};

}  // namespace client
