#pragma once

#include <cstdint>

#include "fixed/frame_timer.h"

namespace client {

class ShootingManager;
class ShootingPlayer;

// Plays for somebody who has time: heroes keep below the nearest opponent, fire and hold their shield by turns, and let
// a boss show every step of a phase before they go on. They never die.
class StagePlayer {
 public:
  explicit StagePlayer(ShootingManager& game) : game_(game) {}
  void act();  // after each game frame

 private:
  void steer(ShootingPlayer& hero) const;
  bool mayFire();

  ShootingManager& game_;
  std::int32_t bossPhase_ = -1;
  FrameTimer phaseTimer_;
};

}  // namespace client
