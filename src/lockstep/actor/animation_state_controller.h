/*
 * Keeps a clip's enabled state, time and weight apart from the engine's clip state until Sample
 * copies them there. Wrap mode, layer, blend mode and bones aren't kept here: they go straight to
 * the engine's state and take effect without Sample. Private setters' bookkeeping lets Sample tell
 * whether a new pose is needed.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/animation/clip_player.h"
#include "lockstep/actor/animation_event_callback.h"

namespace client {

// One clip of a model, played in fixed point: the scene is told of it, but never asked.
class AnimationStateController {
 public:
  // Keeps a pointer to kState, which must outlive this object. kCallback may be null; the clip
  // then has no events.
  AnimationStateController(engine::ClipState& kState, const AnimationEventCallback* kCallback);

  // AnimationController finds a clip by this name, while blend data is looked up by GetClipName;
  // the two come from different objects and may differ.
  const std::string& GetName() const { return state->name; }
  const std::string& GetClipName() const { return state->clip->name; }
  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool bEnabled) { Set(enabled, bEnabled, Enabled); }
  IFloat GetTime() const { return time; }
  void SetTime(IFloat fTime) { Set(time, fTime, Time); }
  IFloat GetWeight() const { return weight; }
  void SetWeight(IFloat fWeight) { Set(weight, fWeight, Weight); }
  IFloat GetLength() const { return length; }
  // Scales each step, and with it the fades.
  IFloat Speed = IFloat::iOne;

  engine::WrapMode GetWrapMode() const { return state->wrap; }
  void SetWrapMode(engine::WrapMode eMode) { state->wrap = eMode; }
  void SetLayer(int iLayer) { state->layer = iLayer; }
  void SetBlendMode(engine::ClipBlend eMode) { state->blend = eMode; }
  // Limits the clip to some bones.
  void AddMixingTransform(engine::SceneObject& transBone, bool bRecursive) { state->bones.add(transBone, bRecursive); }
  void RemoveMixingTransform(const engine::SceneObject& transBone) { state->bones.remove(transBone); }

  void Play();
  void Stop();
  void FadeIn(IFloat fFadeLength);
  void FadeOut(IFloat fFadeLength);
  // Not the same as IsEnabled: a clip that plays once stays enabled at its end until it is
  // stopped.
  bool IsPlaying() const;

  void Update(IFloat fElapsedTime);
  bool Sample();  // tells the scene what has changed
  void MarkChanged() { stateChangeFlag = All; }

 private:
  enum class FadeState : std::uint8_t { None, FadeIn, FadeOut };
  enum class PlayDirection : std::uint8_t { Forward, Reverse };
  // Bits that add up: a change of time and weight gives 2 + 4 = 6.
  enum StateChangeFlag : std::uint8_t { Enabled = 1, Time = 2, Weight = 4, All = 7 };
  struct AnimationEventWrapper {
    AnimationEventData data;
    // Belongs to the callback, which must therefore live as long as this controller.
    const AnimationEventCallback::Handler* function;
  };

  template <class T>
  void Set(T& kept, T value, StateChangeFlag eFlag) {
    // An equal value leaves no mark, so a clip at rest causes no new pose.
    if (kept == value) return;
    kept = value;
    stateChangeFlag |= eFlag;
  }
  void StartFade(FadeState eState, IFloat fFadeLength);
  bool Fade(IFloat fStep);
  IFloat Wrap(IFloat fTime);
  void TriggerEvent(IFloat fStart, IFloat fEnd) const;

  engine::ClipState* state;
  bool enabled = false;
  IFloat time, weight, length;
  FadeState fadeState = FadeState::None;
  // Only Wrap turns it, at the ends of a PingPong clip.
  PlayDirection playDirection = PlayDirection::Forward;
  std::uint8_t stateChangeFlag = 0;
  // These have a meaning only while fadeState isn't None; StartFade sets all three.
  IFloat fadeLength, fadeStartWeight, fadeTime;
  std::vector<AnimationEventWrapper> animationEvents;  // those that somebody answers to, in the clip's order
};

}  // namespace client
