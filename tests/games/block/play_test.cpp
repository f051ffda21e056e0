/*
 * Plays the real block scene with robots and compares the game with an account kept beside it.
 * Each frame() lets the ball player act, advances the application, checks where the balls are and
 * counts the bricks that went; until() repeats this until a condition holds or the time is up. The
 * account compares each frame with the one before, so a test that checks points must advance
 * through frame() up to that check, and not by robot scripts.
 */
#include <gtest/gtest.h>

#include <array>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/random.h"
#include "engine/physics2d/physics2d.h"
#include "games/block/block_game_manager.h"
#include "games/block/block_use_item.h"
#include "tests/client_in_scene.h"
#include "tests/robot/ball_player.h"
#include "tests/robot/robot.h"
#include "tests/until.h"

namespace client {
namespace {

using State = BlockGameManager::State;

struct Pace {
  float frame;
  int hitchEvery;  // frames; 0: never
};

// The real scene, played by a robot. After each frame it looks whether the balls are where they may be, and counts.
class BlockGamePlay : public testing::Test {
 protected:
  BlockGamePlay() {
    // Each test starts the shared generator from the same seed, so its course doesn't depend on
    // the tests before it.
    engine::Random::shared().seed(7);
    EXPECT_TRUE(until([] { return BlockGameManager::Instance() && game().GetState() == State::Control; }, 20));
    for (const char* name : {"Left", "Top", "Right"}) {
      // The order gives the indices that watchBalls uses: 0 left, 1 top, 2 right.
      walls_.push_back(game().object().parent()->find(std::string("Board/Walls/") + name)->position());
    }
  }

  static const BlockGameManager& game() { return *BlockGameManager::Instance(); }
  static bool isIn(State state) { return game().GetState() == state; }

  template <class Condition>
  bool until(Condition condition, float seconds) {
    return happensWithin(seconds, pace.frame, condition, [this] { frame(); });
  }

  void frame() {
    constexpr float kHitch = 0.7f;
    if (player) player->act(application.world(), application.input());
    // With 90, each ninetieth frame lasts 0.7 seconds instead of its usual length, as if the
    // program had stalled.
    const bool hitch = pace.hitchEvery > 0 && ++frames_ % pace.hitchEvery == 0;
    application.frame(hitch ? kHitch : pace.frame);
    // Still empty while the constructor waits for the scene, when there are no bounds to check
    // against.
    if (walls_.empty()) return;
    watchBalls();
    countScore();
  }

  void pressSomeButtons() {
    for (BlockUseItem* item : application.world().findAll<BlockUseItem>()) {
      if (engine::Random::shared().range(0, 4) == 0) item->OnButtonUseItem();
    }
  }

  ClientInScene application{"Block"};
  robot::Robot robot{application, ""};
  Pace pace{1 / 60.0f, 0};
  std::optional<robot::BallPlayer> player;
  // flights counts the single moves looked at, not volleys. It shows that the zeros expected of
  // the other two rest on something.
  int flights = 0, ballsOut = 0, ballsInBricks = 0;
  int points = 0;  // what the game must show

 private:
  void watchBalls() {
    constexpr float kRadius = BlockGameConst::BALL_RADIUS, kSlip = 0.01f, kFarthest = 0.5f;
    engine::Physics2D& physics = engine::Physics2D::of(application.world());
    std::map<const Ball*, engine::Vec2> places;
    for (const Ball* ball : application.world().findAll<Ball>()) {
      if (ball->GetSpeed() == 0) continue;  // a picture
      const engine::Vec2 place(ball->object().position());
      // Noted before the jump is skipped below, so that a ball back from the pool is measured from
      // its new place in the next frame.
      places[ball] = place;
      // Adds one if the centre is nearer to a wall than the radius, less a little slip, or lies
      // below the board's zero line.
      ballsOut += place.x < walls_[0].x + kRadius - kSlip || place.x > walls_[2].x - kRadius + kSlip ||
                  place.y > walls_[1].y - kRadius + kSlip || ball->object().localPosition().y < 0;
      const auto before = balls_.find(ball);
      // A ball that wasn't there in the last frame gets no way at all and is tested only where it
      // stands.
      const engine::Vec2 way = before == balls_.end() ? engine::Vec2(0) : place - before->second;
      if (glm::length(way) > kFarthest) continue;  // back from the pool
      std::array<engine::RayHit2D, 1> met;
      // Sweeps the whole way since the last frame, so a brick that was jumped over is noticed too.
      // Half the radius lets a ball touch a brick without being counted.
      ballsInBricks +=
          physics.sweepCircleAll(place - way, kRadius / 2, way, glm::length(way), met, BlockGameConst::kBricks) > 0;
      ++flights;
    }
    balls_ = std::move(places);
  }

  // Every brick that is gone since the last frame has brought its full strength, and an empty board as much again as
  // the round so far, once a turn.
  void countScore() {
    const State state = game().GetState();
    // True just in the first frame of a state, since the exchange gives back the one seen before.
    const bool begins = std::exchange(state_, state) != state;
    if (begins && state == State::Fire) round_ = 0;
    if (begins && (state == State::Control || state == State::XPower)) cleared_ = false;
    std::map<const Brick*, std::pair<int, int>> bricks;
    for (const Brick* brick : application.world().findAll<Brick>()) {
      bricks[brick] = {brick->GetLife(), brick->GetMaxHP()};
    }
    int broken = 0;
    for (const auto& [brick, known] : bricks_) {
      const auto now = bricks.find(brick);
      // The same pointer with another GetLife() counts as gone as well, which covers a brick
      // object that is in use again within one frame. The strength is taken from the last frame,
      // as the brick may no longer be there to ask.
      if (now == bricks.end() || now->second.first != known.first) broken += known.second;
    }
    bricks_ = std::move(bricks);
    // Comes after bricks_ is renewed, so what disappears during GameOver is forgotten and isn't
    // counted later.
    if (state == State::GameOver || broken == 0) return;
    points += broken;
    round_ += broken;
    // If the last bricks bring 8 and the round had 12 before, points grow by 8 and then by the
    // round's 20. cleared_ keeps a second clearing in the same turn from paying again.
    if (bricks_.empty() && !std::exchange(cleared_, true)) points += std::exchange(round_, 0);
  }

  std::vector<engine::Vec3> walls_;
  int frames_ = 0;
  std::map<const Ball*, engine::Vec2> balls_;
  std::map<const Brick*, std::pair<int, int>> bricks_;  // life and full strength
  State state_ = State::None;
  int round_ = 0;
  bool cleared_ = false;
};

class BlockGamePace : public BlockGamePlay, public testing::WithParamInterface<Pace> {};

// With every button pressed again and again, too.
TEST_P(BlockGamePace, BallsStayOnTheBoardAndEveryRoundEnds) {
  constexpr int kRounds = 60;
  constexpr float kLongestRound = 90;
  pace = GetParam();
  player.emplace(false);
  // Waits for one rise of the level at a time and reads it anew after each, so the points are
  // compared between rounds. A lost game ends the loop early.
  for (int level = game().GetLevel(); level < kRounds && !isIn(State::GameOver); level = game().GetLevel()) {
    ASSERT_TRUE(until([level] { return game().GetLevel() > level || isIn(State::GameOver); }, kLongestRound))
        << "round " << level;
    EXPECT_EQ(game().GetScore(), points) << "round " << level;
    pressSomeButtons();
  }
  EXPECT_GT(flights, 1000);
  EXPECT_EQ(ballsOut, 0);
  EXPECT_EQ(ballsInBricks, 0);
}

// A smooth pace, a slow one, and a smooth one that stalls about every one and a half seconds.
INSTANTIATE_TEST_SUITE_P(, BlockGamePace, testing::Values(Pace{1 / 60.0f, 0}, Pace{1 / 20.0f, 0}, Pace{1 / 60.0f, 90}));

// The ticket saves a lost game once. Bricks that it clears away bring nothing.
TEST_F(BlockGamePlay, ALostGameIsRevivedAndThenEnds) {
  constexpr float kLong = 3000;
  player.emplace(true);
  ASSERT_TRUE(until([] { return isIn(State::GameOver); }, kLong));
  // Read at the moment of defeat, so the comparisons below show what the revival has changed.
  const int balls = game().GetUserData()->GetTotalBallCount(), level = game().GetLevel();
  ASSERT_TRUE(until([] { return isIn(State::Control); }, 60));
  EXPECT_EQ(game().GetLevel(), level + 1);
  EXPECT_GT(game().GetUserData()->GetTotalBallCount(), balls);
  EXPECT_EQ(game().GetScore(), points);
  ASSERT_TRUE(until([] { return isIn(State::GameOver); }, kLong));
  EXPECT_EQ(robot.play("wait \"You did well!\"\ntap \"OK\"\nwait scene Lobby"), "");
}

// By the back key or in the settings. What still flies then brings no more points.
TEST_F(BlockGamePlay, ThePlayerCanEndItInAVolley) {
  for (const char* way : {"key Escape", "tap Buttons/Setting\ntap \"End game\""}) {
    ASSERT_TRUE(until([] { return BlockGameManager::Instance() && isIn(State::Control); }, 20));
    for (BlockUseItem* item : application.world().findAll<BlockUseItem>()) {
      // Many extra balls make a volley that should still be flying when the game is ended two
      // seconds later.
      for (int i = 0; i < 25 && item->GetItemType() == eBlockUseItemType::Ball; ++i) item->OnButtonUseItem();
    }
    ASSERT_EQ(robot.play("hold Board_Touch\nrun 0.2\nrelease Board_Touch\nrun 2"), "");
    ASSERT_EQ(robot.play(way), "");
    EXPECT_EQ(robot.play("tap \"Yes\"\nrun 0.3"), "");
    EXPECT_TRUE(isIn(State::GameOver));
    const int score = game().GetScore();
    EXPECT_EQ(robot.play("wait \"You did well!\"\nrun 3"), "");
    EXPECT_EQ(game().GetScore(), score) << way;
    // The second way needs a game that hasn't ended. The two frames let the load take place, so
    // that the next wait doesn't find the old manager.
    application.world().loadScene("Block");
    frame();
    frame();
  }
}

TEST_F(BlockGamePlay, OnlyTheFingerOnTheBoardAims) {
  // The button's finger goes up first: the item is used, which makes two balls, while the aim goes
  // on. Only letting go of the board fires.
  ASSERT_EQ(robot.play("hold Board_Touch Item_Ball\nrun 0.2\nrelease Item_Ball\nrun 0.2"), "");
  EXPECT_EQ(game().GetUserData()->GetTotalBallCount(), 2);
  EXPECT_TRUE(isIn(State::Control));
  EXPECT_EQ(robot.play("release Board_Touch\nrun 0.1"), "");
  EXPECT_TRUE(isIn(State::Fire));
}

// An aim that is interrupted by another program or screen must not shoot.
TEST_F(BlockGamePlay, AnInterruptedAimIsDropped) {
  ASSERT_EQ(robot.play("hold Board_Touch\nrun 0.2"), "");
  // Ends the touches without a release on the board, so the release in the script below finds no
  // aim to fire. The second aim is then interrupted by opening the settings.
  application.input().releaseAll();
  EXPECT_EQ(robot.play("run 0.2\nrelease Board_Touch\nhold Board_Touch\nrun 0.2\ntap Buttons/Setting\nrun 0.5"), "");
  // The game nearly stands still while the settings are open; closing them must bring the scale
  // back to 1 and leave the turn unplayed.
  EXPECT_LT(application.world().clock().timeScale(), 0.1f);
  EXPECT_EQ(robot.play("release Board_Touch\nrun 0.2\nkey Escape\nrun 0.5"), "");
  EXPECT_TRUE(isIn(State::Control));
  EXPECT_EQ(application.world().clock().timeScale(), 1);

  ASSERT_EQ(robot.play("tap Buttons/Setting\nrun 0.5"), "");
  // Leaves the scene with the settings still open, so the time scale must be put back without
  // anyone closing them.
  application.world().loadScene("Lobby");
  EXPECT_EQ(robot.play("wait scene Lobby"), "");
  EXPECT_EQ(application.world().clock().timeScale(), 1) << "after a login that ended meanwhile";
}

}  // namespace
}  // namespace client
