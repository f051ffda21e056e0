#pragma once

#include "engine/animation/curve.h"

namespace engine {
class Description;
}

namespace client {

// How one tug at the line plays. Lengths are shares of the track on which fish and catch window move.
struct MMOFishingGameSettings {
  static void describe(engine::Description& d);

  // The sum of rod, bait and fish.
  float waitingDurationMax = 7;  // seconds until the bite, at most
  float hookTouchLimit = 1;      // seconds to press after it
  float hp = 1;                  // the fish's full strength
  float startDamage = 0.1f;      // share of it that is gone at the start
  float damage = 0.1f;           // that it loses a second within the window
  float recovery = 0.6f;         // how fast it recovers outside
  float damageRange = 0.1f;      // half of the window
  float pullVelocityBounce = 0.8f;
  float fishSpeed = 0.4f;
  float fishMoveRangeMin = 0.2f;
  float fishMoveRangeMax = 0.8f;
  float fishMoveCycleMin = 0.2f;  // seconds from move to move
  float fishMoveCycleMax = 1;
  float fishSpeed2 = 0.7f;  // while it is wild, as the next two
  float fishMoveRangeMin2 = 0.5f;
  float fishMoveRangeMax2 = 0.8f;
  float fishPattern2Rate = 0.3f;  // how often it is

  // The same for all.
  float timeLimit = 30;
  float waitingDurationMin = 1;
  float pullStartVelocity = 0;
  float pullMaxVelocity = 0.7f;
  float pullMinVelocity = -1;
  float pullInputAccel = 3;
  float pullOppositeAccel = 3;
  float fishJitterSpeed = 3;  // the wobble only shows
  float fishJitterRange = 0.03f;
  engine::Curve fishJitterCurve{{0, 0, 6, 6}, {0.25f, 1}, {0.75f, -1}, {1, 0, 6, 6}};  // comes again and again
  engine::Curve fishMoveCurve{{0, 0}, {1, 1}};                                         // over one move
};

}  // namespace client
