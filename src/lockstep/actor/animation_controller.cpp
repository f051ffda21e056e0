/*
 * Plays a model's clips by the game's frame tick instead of the engine's own clock. onCreate makes
 * one controller for each clip state; Simulate moves them on, and Sample hands over what has
 * changed and poses the model. Play and CrossFade pick the current clip and end or fade the
 * others.
 */
#include "lockstep/actor/animation_controller.h"

#include "engine/core/find.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "fixed/frame_timer.h"

namespace client {

void AnimationController::onCreate() {
  animation = object().get<engine::ClipPlayer>();
  // A skinned mesh is preferred to a plain one, and inactive objects count, so a model that starts
  // hidden is found too.
  renderer = object().getBelow<engine::SkinnedMeshRenderer>(engine::Include::Inactive);
  if (!renderer) renderer = object().getBelow<engine::MeshRenderer>(engine::Include::Inactive);
  if (!animation) return;
  animation->setAutomatic(false);
  const auto* callback = object().get<AnimationEventCallback>();
  for (const auto& state : animation->states()) {
    m_listAnimationStates.push_back(std::make_unique<AnimationStateController>(*state, callback));
  }
}

void AnimationController::onEnable() {
  // Makes the next Sample write every value again, even those that are the same as before.
  for (const auto& state : m_listAnimationStates) state->MarkChanged();
}

void AnimationController::Simulate() {
  if (!animation) return;
  if (!isPaused) {
    // Time and events go on for unseen models as well; only the posing below is left out, and the
    // changes stay marked until a later Sample.
    for (const auto& state : m_listAnimationStates) state->Update(FrameTimer::ms_fOneFrameTick);
  }
  if (!m_rendererCheck || (renderer && renderer->visible())) Sample(false);
}

bool AnimationController::Sample(bool forceSample) {
  if (!animation) return false;
  bool changed = forceSample;
  // Each state must be sampled, so this doesn't stop at the first change as || would.
  for (const auto& state : m_listAnimationStates) changed |= state->Sample();
  if (changed) animation->sample();
  return changed;
}

AnimationStateController* AnimationController::GetAnimationState(std::string_view strClip) {
  return engine::findBy(m_listAnimationStates, strClip, &AnimationStateController::GetName);
}

bool AnimationController::Play(AnimationStateController* kState) {
  if (kState == nullptr) return false;
  kState->Play();
  for (const auto& other : m_listAnimationStates) {
    if (other.get() != kState) other->Stop();
  }
  currentState = kState;
  return true;
}

bool AnimationController::CrossFade(AnimationStateController* kState, IFloat fFadeLength) {
  // Asking for the current clip again succeeds without starting it anew, even if it has run out.
  if (kState == nullptr || kState == currentState) return kState != nullptr;
  // Fade divides by the length, so a fade without one becomes a plain Play.
  if (fFadeLength <= IFloat::Zero) return Play(kState);
  kState->FadeIn(fFadeLength);
  for (const auto& other : m_listAnimationStates) {
    if (other.get() != kState) other->FadeOut(fFadeLength);
  }
  currentState = kState;
  return true;
}

bool AnimationController::IsPlaying(std::string_view strClip) {
  const AnimationStateController* state = GetAnimationState(strClip);
  return state != nullptr && state->IsPlaying();
}

}  // namespace client
