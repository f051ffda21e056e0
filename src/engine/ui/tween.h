#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"

namespace engine {

class TweenPlayer;

enum class TweenStyle : std::uint8_t { Once, Loop, PingPong };
inline constexpr const char* kTweenStyleNames[] = {"Once", "Loop", "PingPong"};
inline const auto& enumNames(TweenStyle) { return kTweenStyleNames; }

enum class Easing : std::uint8_t { Linear, In, Out, InOut, Back, Bounce };
inline constexpr const char* kEasingNames[] = {"Linear", "In", "Out", "InOut", "Back", "Bounce"};
inline const auto& enumNames(Easing) { return kEasingNames; }

float ease(Easing easing, float fraction);

// Leads a value from its start to its end, in real time, while it is enabled. Its factor runs from 0 to 1 and
// back; subclasses show what stands at a factor.
class Tween : public Component {
 public:
  float factor() const { return factor_; }
  void setFactor(float factor) { factor_ = clamp01(factor); }
  float duration() const { return duration_; }
  void setDuration(float seconds) { duration_ = seconds; }  // counts from now on
  int group() const { return group_; }
  void setGroup(int group) { group_ = group; }
  void setStyle(TweenStyle style) { style_ = style; }

  // Goes on from the present factor; from its end it finishes at once, unless rewound.
  void play(bool forward = true);
  void playForward() { play(true); }
  void playBackward() { play(false); }
  // Back to the start, to go forward next; shows nothing.
  void rewind();
  // Shows what stands at that factor, without changing the own one.
  void sample(float factor, bool finished = false);
  // Shows its beginning and plays from there.
  void restart();
  void finish();  // straight to the end of the present direction

  SceneEvent onFinished;

  static void describe(Description& d);
  void onEnable() override;
  void onFrame() override;

 protected:
  virtual void apply(float factor, bool finished) = 0;

 private:
  friend class TweenPlayer;

  float factor_ = 0;
  float duration_ = 0.3f;
  float delay_ = 0;
  float waited_ = 0;
  int group_ = 0;
  TweenStyle style_ = TweenStyle::Once;
  Easing easing_ = Easing::Linear;
  bool forward_ = true;
  Ref<TweenPlayer> player_;  // that waits for its end
};

}  // namespace engine
