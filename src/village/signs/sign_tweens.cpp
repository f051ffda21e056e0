/*
 * Puts tweens back to their first state, and for hiding also disables them and switches off the
 * player's object, so nothing moves before its first showing.
 */
#include "village/signs/sign_tweens.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/tween.h"
#include "engine/ui/tween_player.h"

namespace client {

void ShowStart(engine::TweenPlayer& kPlayer) {
  for (engine::Tween* tween : kPlayer.tweens()) {
    tween->rewind();
    tween->sample(0);
  }
}

void HideAtStart(engine::TweenPlayer& kPlayer) {
  ShowStart(kPlayer);
  for (engine::Tween* tween : kPlayer.tweens()) tween->setEnabled(false);
  kPlayer.object().setActive(false);
}

}  // namespace client
