/*
 * The fishing game is run in frames of a sixtieth of a second, without any interface, to check its
 * rules for winning, losing, bouncing and fish movement. Most tests begin with still(), which
 * keeps the fish in place so that only the window and the clock matter. The result arrives through
 * onGameEnd, which the loops wait for, and a game can be initialized again for another round.
 */
#include <gtest/gtest.h>

#include "engine/core/random.h"
#include "fishing/play/mmo_fishing_game.h"

namespace client {
namespace {

constexpr float kFrame = 1.0f / 60;

// Speeds, move range and the rate of the second pattern are all zero, so the fish never leaves its
// starting place.
MMOFishingGameSettings still() {
  MMOFishingGameSettings s;
  s.fishSpeed = s.fishSpeed2 = 0;
  s.fishMoveRangeMin = s.fishMoveRangeMax = s.fishPattern2Rate = 0;
  s.fishMoveCurve = engine::Curve::lines({{0, 0}, {1, 1}});
  return s;
}

struct Result {
  // Counted up by each call of the handler, and the loops use it as their end condition. It must
  // be reset before another round.
  int ends = 0;
  bool won = false;
  float seconds = 0;
};

TEST(FishingGameTest, TheFishTiresWithinTheWindowAndRecoversOutside) {
  MMOFishingGame game;
  Result result;
  game.onGameEnd.add([&](bool won, float seconds) { result = {result.ends + 1, won, seconds}; });
  MMOFishingGameSettings s = still();
  s.damage = 0.5f;
  game.Initialize(s);
  EXPECT_FLOAT_EQ(game.GetHP(), 0.9f);
  while (result.ends == 0) game.Update(kFrame);  // fish and window lie at the lower end
  EXPECT_TRUE(result.won);
  // The fish starts with 0.9 and loses 0.5 a second while it is in the window, so it takes 0.9 /
  // 0.5 = 1.8 seconds.
  EXPECT_NEAR(result.seconds, 1.8f, 0.05f);

  result = {};
  game.Initialize(s);
  game.StartPulling();
  float hpAfterGrace = 0;
  for (float t = 0; result.ends == 0; t += kFrame) {
    game.Update(kFrame);
    // This keeps the value of the last frame before the first second is over.
    if (t < 1) hpAfterGrace = game.GetHP();
  }
  EXPECT_FALSE(result.won);  // pulled too far up: it recovers, but not in the first second
  EXPECT_LT(hpAfterGrace, 0.9f);
  EXPECT_GT(result.seconds, 1);
}

TEST(FishingGameTest, TimeRunsOut) {
  MMOFishingGame game;
  Result result;
  game.onGameEnd.add([&](bool won, float seconds) { result = {result.ends + 1, won, seconds}; });
  MMOFishingGameSettings s = still();
  // In two seconds this takes only 0.002 of the 0.9, so the limit is reached long before a win.
  s.damage = 0.001f;
  s.timeLimit = 2;
  game.Initialize(s);
  while (result.ends == 0) game.Update(kFrame);
  EXPECT_FALSE(result.won);
  // The comparison is exact: the limit itself is reported and not a sum of frames, which would
  // miss 2 by a little.
  EXPECT_EQ(result.seconds, 2);
}

TEST(FishingGameTest, TheWindowBouncesAtTheEnds) {
  MMOFishingGame game;
  game.Initialize(still());
  game.StartPulling();
  float highest = 0;
  bool bounced = false;
  for (int i = 0; i < 300; ++i) {
    game.Update(kFrame);
    highest = std::max(highest, game.GetMyPosition());
    // The button is held all the time, so a downward speed can only come from hitting the upper
    // end.
    bounced |= game.GetPullVelocity() < 0;
  }
  EXPECT_FLOAT_EQ(highest, 0.9f);
  EXPECT_TRUE(bounced);
}

TEST(FishingGameTest, AWildFishStaysOnTheTrackAndSaysSo) {
  engine::Random::shared().seed(5);
  MMOFishingGame game;
  int turns = 0, wild = 0;
  game.onFishPatternChanged.add([&](bool normal) { ++turns, wild += normal ? 0 : 1; });
  MMOFishingGameSettings s;
  s.fishMoveCurve = engine::Curve::lines({{0, 0}, {1, 1}});
  // Far longer than the 200 seconds played below, so the time limit can't end the game early.
  s.timeLimit = 1000;
  s.fishPattern2Rate = 0.5f;
  game.Initialize(s);
  // Both start at the opposite end, so the first frame replaces them.
  float lowest = 1, highest = 0;
  for (int i = 0; i < 60 * 200; ++i) {
    game.Update(kFrame);
    lowest = std::min(lowest, game.GetFishPosition());
    highest = std::max(highest, game.GetFishPosition());
  }
  EXPECT_GE(lowest, MMOFishingGame::FISH_POSITION_MIN);
  EXPECT_LE(highest, MMOFishingGame::FISH_POSITION_MAX);
  // Staying within the limits would prove little if the fish hardly moved, so it must also have
  // crossed most of the track.
  EXPECT_GT(highest - lowest, 0.8f);
  EXPECT_GT(wild, 20);
  // If normal and wild alternate, half of all turns are wild. An odd number leaves a difference of
  // one: 43 turns with 21 wild ones compare 43 with 42.
  EXPECT_NEAR(turns, 2 * wild, 1);  // never the same twice
}

}  // namespace
}  // namespace client
