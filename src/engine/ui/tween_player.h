#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"

namespace engine {

class Tween;

// Plays all tweens of its group number on its object and below, also on inactive ones, as one animation.
class TweenPlayer : public Component {
 public:
  int group = 0;
  bool reversed = false;   // its set direction is backward: play() hides
  bool hidesAtEnd = true;  // a backward play switches the object off at its end
  bool restarts = false;   // always plays from the beginning
  SceneEvent onFinished;   // once, when the last tween has ended

  // Forward switches the object on first.
  void play(bool forward = true);
  void playForward() { play(true); }
  void playBackward() { play(false); }
  void finish();  // at once, with its notice
  bool playing() const { return playing_; }
  std::vector<Tween*> tweens() const;

  static void describe(Description& d);
  void onFrame() override;
  void onDisable() override;

 private:
  friend class Tween;
  void checkFinished();
  void end();

  bool playing_ = false;
  bool forward_ = true;
};

}  // namespace engine
