/*
 * Moves a factor between 0 and 1 in real time and hands its eased value to the subclass through
 * apply(). Each frame first uses up the delay, then advances the factor and wraps it, turns it
 * round or finishes, depending on the style. The stored factor is linear; easing is applied in
 * sample() alone, so turning round in mid-way causes no jump.
 */
#include "engine/ui/tween.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/tween_player.h"

namespace engine {

float ease(Easing easing, float t) {
  const float rest = 1 - t;
  switch (easing) {
    case Easing::Linear:
      return t;
    case Easing::In:
      return t * t;
    case Easing::Out:
      return 1 - rest * rest;
    case Easing::InOut:
      return t * t * (3 - 2 * t);
    case Easing::Back:
      // Halfway this already gives 1.0875, and it returns to exactly 1 at the end.
      return 1 - rest * rest * (rest * 2.7f - 1.7f);  // a little too far and back
    case Easing::Bounce: {
      constexpr float kStrength = 7.5625f;
      constexpr float kStarts[] = {0, 1.5f / 2.75f, 2.25f / 2.75f, 2.625f / 2.75f};
      constexpr float kHeights[] = {0, 0.75f, 0.9375f, 0.984375f};
      // Picks one of four parabolas. Neighbouring ones meet at 1, and between them the value dips
      // to 0.75, 0.9375 and 0.984375, so the bounces get smaller.
      const int hop = t < 1 / 2.75f ? 0 : t < 2 / 2.75f ? 1 : t < 2.5f / 2.75f ? 2 : 3;
      return kStrength * (t - kStarts[hop]) * (t - kStarts[hop]) + kHeights[hop];
    }
  }
  return t;
}

void Tween::describe(Description& d) {
  d.field("duration", &Tween::duration_).field("delay", &Tween::delay_).field("group", &Tween::group_);
  d.field("style", &Tween::style_).field("easing", &Tween::easing_).field("onFinish", &Tween::onFinished);
  d.operation("PlayForward", &Tween::playForward).operation("PlayBackward", &Tween::playBackward);
  d.operation("Restart", &Tween::restart);
}

void Tween::onEnable() { waited_ = 0; }

void Tween::play(bool forward) {
  forward_ = forward;
  setEnabled(true);
}

void Tween::rewind() {
  factor_ = 0;
  waited_ = 0;
  forward_ = true;
}

void Tween::sample(float factor, bool finished) { apply(ease(easing_, clamp01(factor)), finished); }

void Tween::restart() {
  rewind();
  sample(0);
  setEnabled(true);
}

void Tween::finish() {
  factor_ = forward_ ? 1.0f : 0.0f;
  const Ref<Tween> self = this;
  // The player is taken out beforehand, so that a round started by a handler can set its own
  // without being told of this end.
  const Ref<TweenPlayer> player = std::exchange(player_, {});
  // Off before anybody hears of it: showing the end or a handler may start the next round.
  setEnabled(false);
  sample(factor_, true);
  if (self) onFinished.invoke(*this);
  if (player) player->checkFinished();
}

void Tween::onFrame() {
  const float seconds = world().clock().realDeltaTime();
  if (waited_ < delay_) {
    waited_ += seconds;
    if (waited_ < delay_) return;
  }
  // Without a duration one step covers the whole way.
  const float step = duration_ > 0 ? seconds / duration_ : 1;
  factor_ += forward_ ? step : -step;
  const bool over = forward_ ? factor_ >= 1 : factor_ <= 0;
  if (style_ == TweenStyle::Loop) {
    // Subtracting the floor wraps both ways: 1.2 becomes 0.2, and -0.2 becomes 0.8.
    factor_ -= std::floor(factor_);
  } else if (style_ == TweenStyle::PingPong && over) {
    // What goes beyond the end is walked back: 1.25 turns into 0.75, now backwards. The cap keeps
    // a very long frame within 0 to 1.
    const float beyond = std::min(forward_ ? factor_ - 1 : -factor_, 1.0f);
    factor_ = forward_ ? 1 - beyond : beyond;
    forward_ = !forward_;
  } else if (over) {
    return finish();
  }
  sample(factor_);
}

}  // namespace engine
