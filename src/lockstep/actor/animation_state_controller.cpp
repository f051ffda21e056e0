/*
 * Runs time, weight and fade of one clip in fixed point and passes them on in Sample. Update takes
 * the time a step further, wraps it at the ends, moves the fade on and then calls the handlers of
 * the events it has passed. The setters note each change in stateChangeFlag, which Sample reads
 * and clears.
 */
#include "lockstep/actor/animation_state_controller.h"

#include <utility>

namespace client {

using engine::WrapMode;

AnimationStateController::AnimationStateController(engine::ClipState& kState, const AnimationEventCallback* kCallback)
    : state(&kState), length(IFloat::Create(kState.length())) {
  if (kCallback == nullptr) return;
  for (const engine::ClipEvent& event : kState.clip->events) {
    // An event with the function "Hit" looks for the handler "_Hit"; events without a handler
    // aren't kept.
    const AnimationEventCallback::Handler* handler = kCallback->Find("_" + event.function);
    if (event.function.empty() || handler == nullptr) continue;
    animationEvents.push_back(
        {{IFloat::Create(event.time), event.number, IFloat::Create(event.value), event.text}, handler});
  }
}

// --- playing ---

void AnimationStateController::Play() {
  SetEnabled(true);
  SetWeight(IFloat::iOne);
  SetTime(IFloat::Zero);
  fadeState = FadeState::None;
}

void AnimationStateController::Stop() {
  // The time stays where it was, since both Play and FadeIn set a disabled clip back to 0.
  if (!enabled) return;
  SetEnabled(false);
  SetWeight(IFloat::Zero);
  fadeState = FadeState::None;
}

void AnimationStateController::StartFade(FadeState eState, IFloat fFadeLength) {
  fadeState = eState;
  fadeLength = fFadeLength;
  // A fade starts from the present weight, so turning round halfway makes no jump: a clip faded in
  // to 0.4 goes from 0.4 down to 0.
  fadeStartWeight = weight;
  fadeTime = IFloat::Zero;
}

void AnimationStateController::FadeIn(IFloat fFadeLength) {
  // Asking again during the fade doesn't begin it anew.
  if (enabled && fadeState == FadeState::FadeIn) return;
  // A clip that goes round and still shows keeps its place.
  const bool goesOn = enabled && GetWrapMode() == WrapMode::Loop && weight > IFloat::Zero;
  if (!goesOn) SetTime(IFloat::Zero);
  SetEnabled(true);
  StartFade(FadeState::FadeIn, fFadeLength);
}

void AnimationStateController::FadeOut(IFloat fFadeLength) {
  if (enabled && fadeState != FadeState::FadeOut) StartFade(FadeState::FadeOut, fFadeLength);
}

bool AnimationStateController::IsPlaying() const {
  const WrapMode wrap = GetWrapMode();
  // These modes play for as long as they are enabled, ClampForever even while it stands at its
  // end. The others are over when the time reaches the length.
  const bool endless = wrap == WrapMode::Loop || wrap == WrapMode::PingPong || wrap == WrapMode::ClampForever;
  return enabled && (endless || time < length);
}

// --- each game frame ---

void AnimationStateController::Update(IFloat fElapsedTime) {
  if (!enabled) return;
  const IFloat step = fElapsedTime * Speed;
  const IFloat before = time;
  const IFloat after = playDirection == PlayDirection::Forward ? before + step : before - step;
  SetTime(Wrap(after));
  // The fade goes at the clip's speed: 0.3 s at Speed 2 take 0.15 s. Events come last, so that a
  // handler that plays or stops this clip isn't overruled by the rest of the step. They get the
  // time before wrapping, and a clip that has just faded out has none.
  if (Fade(IFloat::Abs(step))) TriggerEvent(before, after);
}

// What goes beyond an end is dropped: a loop begins again exactly at 0.
IFloat AnimationStateController::Wrap(IFloat fTime) {
  // With a length of 1, a step from 0.9 to 1.1 puts a loop at 0 and the other modes at 1; PingPong
  // also turns round and goes back from there in the next step.
  const WrapMode wrap = GetWrapMode();
  if (playDirection == PlayDirection::Forward) {
    if (fTime < length) return fTime;
    if (wrap == WrapMode::PingPong) playDirection = PlayDirection::Reverse;
    return wrap == WrapMode::Loop ? IFloat::Zero : length;
  }
  if (fTime > IFloat::Zero) return fTime;
  if (wrap == WrapMode::PingPong) playDirection = PlayDirection::Forward;
  return wrap == WrapMode::Loop ? length : IFloat::Zero;
}

// False where the clip has faded out.
bool AnimationStateController::Fade(IFloat fStep) {
  if (fadeState == FadeState::None) return true;
  fadeTime += fStep;
  const bool out = fadeState == FadeState::FadeOut;
  // Needs a fade length above 0. From weight 1 over 0.3 s, the weight is 0.5 after 0.15 s.
  SetWeight(IFloat::Lerp(fadeStartWeight, out ? IFloat::Zero : IFloat::iOne, fadeTime / fadeLength));
  const bool done = out ? weight <= IFloat::Zero : weight >= IFloat::iOne;
  if (!done) return true;
  fadeState = FadeState::None;
  if (out) SetEnabled(false);
  return !out;
}

// The end may lie beyond the clip, so that what stands there happens in the frame that gets there.
void AnimationStateController::TriggerEvent(IFloat fStart, IFloat fEnd) const {
  const bool forward = fStart < fEnd;
  // A clip held at its end starts from there in each frame. Without this check, events that lie
  // beyond its length would happen again every time.
  if (fStart == fEnd || (forward ? fStart >= length : fStart <= IFloat::Zero)) return;
  for (const AnimationEventWrapper& event : animationEvents) {
    const IFloat at = event.data.time;
    // The step's end counts and its start doesn't, so an event at 0.4 belongs to the step from 0.2
    // to 0.4 and not to the next one. A start at the very beginning counts, as no step before it
    // could have reached an event there.
    const bool passed = forward ? (fStart == IFloat::Zero || at > fStart) && at <= fEnd
                                : (fStart == length || at < fStart) && at >= fEnd;
    if (passed) (*event.function)(event.data);
  }
}

bool AnimationStateController::Sample() {
  // Read and cleared at once, so each change is handed over a single time.
  const std::uint8_t changes = std::exchange(stateChangeFlag, std::uint8_t{0});
  if ((changes & Enabled) != 0) state->enabled = enabled;
  if ((changes & Time) != 0) state->time = time.AsFloat();
  if ((changes & Weight) != 0) state->weight = weight.AsFloat();
  return changes != 0;
}

}  // namespace client
