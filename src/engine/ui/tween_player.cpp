/*
 * Plays all tweens of one group on and below its object together and reports once when none of
 * them runs any more. play() links each tween to this player, and a tween that finishes calls
 * checkFinished(); onFrame() asks the same for ends that nobody reports. Both ways, and finish(),
 * lead to end(), with playing_ guarding against a second report.
 */
#include "engine/ui/tween_player.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/tween.h"

namespace engine {

void TweenPlayer::describe(Description& d) {
  d.field("group", &TweenPlayer::group).field("reversed", &TweenPlayer::reversed);
  d.field("hidesAtEnd", &TweenPlayer::hidesAtEnd).field("restarts", &TweenPlayer::restarts);
  d.field("onFinish", &TweenPlayer::onFinished);
  d.operation("PlayForward", &TweenPlayer::playForward).operation("PlayBackward", &TweenPlayer::playBackward);
}

std::vector<Tween*> TweenPlayer::tweens() const {
  // Inactive ones are included, since a tween is disabled after its end and has to be found for
  // the next round.
  std::vector<Tween*> tweens = object().allBelow<Tween>(Include::Inactive);
  std::erase_if(tweens, [this](const Tween* tween) { return tween->group() != group; });
  return tweens;
}

void TweenPlayer::play(bool forward) {
  // A reversed player swaps the directions: forward with reversed set plays backwards.
  forward_ = forward != reversed;
  playing_ = true;
  // The object has to be active before its tweens start, as they advance in its frames.
  if (forward_) object().setActive(true);
  // Hiding what is invisible already needs no animation: it jumps to the end.
  const bool hidden = !forward_ && !object().active();
  for (Tween* tween : tweens()) {
    tween->player_ = this;
    if (restarts) {
      tween->setFactor(forward_ ? 0 : 1);
      tween->sample(tween->factor());
    }
    tween->play(forward_);
  }
  if (hidden) finish();
}

void TweenPlayer::checkFinished() {
  if (!playing_) return;
  const std::vector<Tween*> all = tweens();
  if (std::none_of(all.begin(), all.end(), [](const Tween* tween) { return tween->activeAndEnabled(); })) end();
}

// Also ends where there is no tween, or where somebody has stopped the last one.
void TweenPlayer::onFrame() {
  if (playing_) checkFinished();
}

// Switching the player off abandons the round without onFinished.
void TweenPlayer::onDisable() { playing_ = false; }

void TweenPlayer::finish() {
  if (!playing_) return;
  for (Tween* tween : tweens()) {
    // Unlinked first, so that the tween's own finish doesn't report back while others are still
    // being ended.
    tween->player_.reset();
    if (tween->enabled()) tween->finish();
  }
  // A handler of a tween may have ended the round or disabled this player meanwhile.
  if (playing_) end();
}

void TweenPlayer::end() {
  // Cleared before hiding and before the handlers, so that a handler can start a new round that
  // stays marked as playing.
  playing_ = false;
  if (!forward_ && hidesAtEnd) object().setActive(false);
  onFinished.invoke(*this);
}

}  // namespace engine
