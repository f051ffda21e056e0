/*
 * Plays the run game by trying out the near future. On each act() the hero is moved ahead in
 * thought, once for running on and, if that ends badly soon, for jumping and sliding too; the way
 * that lasts longest becomes a press on a button. What a finger does reaches the game late, so the
 * trial keeps the present movement until then, and pause_ holds back the next choice until the
 * last one can show.
 */
#include "tests/robot/track_player.h"

#include <algorithm>

#include "games/run/data/run_data_manager.h"
#include "games/run/match/run_manager.h"
#include "lockstep/play/lockstep_manager.h"
#include "tests/robot/sight.h"

namespace robot {
namespace {

using client::eRunBlockType;
using client::RunBlock;
using client::RunManager;
using client::RunPlayer;

// Each act() takes this off pause_, so pauses are true seconds only if it is called thirty times a
// second.
constexpr float kFrame = 1.0f / 30;

enum class Way { On, Jump, Slide };

// How a runner fares who changes his way of moving in a moment.
class Prospect {
 public:
  Prospect(const RunManager& game, const RunPlayer& hero, float delay)
      : game_(game), hero_(hero), rules_(hero.GetGlobalData()), delay_(delay) {}

  // Seconds until he falls or hits something, as far as one sees.
  float secondsLeft(Way way) const {
    // Looks 80 steps ahead. A result of kSight means that nothing was met, not that he falls then.
    constexpr float kStep = 0.02f, kSight = 1.6f;
    // A hero who stands still is taken to run at 1, so the trial still gets ahead.
    const float speed = std::max(hero_.GetVelocityX().AsFloat(), 1.0f);
    const float gravity = (rules_.GRAVITY_DEFAULT * rules_.GRAVITY_MULTIPLIER).AsFloat();
    const float jump = rules_.VELOCITY_JUMP_DEFAULT.AsFloat();
    float x = hero_.GetPosition().X.AsFloat(), y = hero_.GetPosition().Y.AsFloat();
    float rise = hero_.IsFalling() ? hero_.GetVelocity().AsFloat() : 0;
    bool flies = hero_.IsFalling(), jumped = way != Way::Jump;
    for (float time = 0; time < kSight; time += kStep) {
      if (!jumped && time >= delay_) {
        jumped = flies = true;
        // A jump in the air adds half its strength but gives at least a whole one: with a jump of
        // 10, a rise of 8 becomes 13 and a fall of -8 becomes 10.
        rise = std::max(jump, rise + jump / 2);
      }
      x += speed * kStep;
      if (flies) rise += gravity * kStep;
      const float before = y;
      if (flies) y += rise * kStep;
      // Searched from the height before this step; from the new one, a fast fall could pass
      // through a floor unseen.
      const float floor = floorBelow(x, before);
      flies = y > floor + 0.01f;
      if (!flies) y = floor;
      if (!flies) rise = 0;
      const bool slides = time < delay_ ? hero_.IsSliding() : way == Way::Slide;
      if (y < kDeep || hits(x, y, slides)) return time;
    }
    return kSight;
  }

 private:
  static constexpr float kDeep = -0.4f;

  template <class Visit>
  void eachNear(float x, float reach, Visit visit) const {
    for (const RunBlock* block : game_.GetBlocks()) {
      const auto low = block->GetMinBound().AsVector2(), high = block->GetMaxBound().AsVector2();
      // Only the blocks of this hero's own track count, and of those the ones between x and reach
      // ahead of it.
      if (block->GetPlayer() == &hero_ && low.x <= x + reach && high.x >= x) visit(*block, low, high);
    }
  }

  float floorBelow(float x, float y) const {
    constexpr float kFoot = 0.3f, kStep = 0.3f;
    // Where nothing carries him the floor is far below kDeep, so a gap ends the trial by a fall.
    // Edges up to kStep above the feet still count as floor, so he climbs them.
    float floor = -100;
    eachNear(x, kFoot, [&](const RunBlock& block, engine::Vec2, engine::Vec2 high) {
      const eRunBlockType type = block.GetBlockType();
      const bool carries = type == eRunBlockType::Ground || type == eRunBlockType::Bridge;
      if (carries && high.y <= y + kStep) floor = std::max(floor, high.y);
    });
    return floor;
  }

  bool hits(float x, float y, bool slides) const {
    constexpr float kFront = 0.35f, kMargin = 0.1f;
    // Sliding halves the height. The margin widens the body above and below, so a near miss counts
    // as a hit.
    const float height = rules_.HEIGHT_DEFAULT.AsFloat() * (slides ? 0.5f : 1) + kMargin;
    bool found = false;
    eachNear(x, kFront, [&](const RunBlock& block, engine::Vec2 low, engine::Vec2 high) {
      found |= block.GetBlockType() == eRunBlockType::Obstacle && low.y < y + height && high.y > y - kMargin;
    });
    return found;
  }

  const RunManager& game_;
  const RunPlayer& hero_;
  const client::RunGlobalData& rules_;
  float delay_;
};

// How long what a finger does takes to reach the game.
float delay() {
  // One and a half turns: with 4 frames a turn that is 6 frame ticks. Without a match a turn is
  // one frame.
  constexpr float kTurns = 1.5f;
  const client::LockStepManager* match = client::LockStepManager::Instance.get();
  const float turn = match ? static_cast<float>(match->GetGameFramesPerTurn()) : 1;
  return kTurns * turn * client::FrameTimer::ms_fOneFrameTick.AsFloat();
}

Way choose(const RunManager& game, const RunPlayer& hero) {
  constexpr float kSoon = 0.2f;
  const float late = delay();
  const Prospect prospect(game, hero, late);
  const float on = prospect.secondsLeft(Way::On);
  // Nothing is done until the trouble is near: with a delay of 0.1 he acts once 0.3 seconds or
  // less are left.
  if (on > late + kSoon) return Way::On;
  // What he can't do now counts as 0 seconds, so it can't win: a jump when all are used up, a
  // slide in the air.
  const float jump = hero.GetJumpStep() < hero.GetMaxJumpStep() ? prospect.secondsLeft(Way::Jump) : 0;
  const float slide = hero.IsFalling() ? 0 : prospect.secondsLeft(Way::Slide);
  // A change must be better than running on, not just as good. Between equals the slide wins.
  return std::max(jump, slide) <= on ? Way::On : slide >= jump ? Way::Slide : Way::Jump;
}

}  // namespace

void TrackPlayer::act(const engine::World& world, engine::Input& input) {
  const RunManager* game = RunManager::Instance();
  const RunPlayer* hero = game ? game->GetMyPlayer() : nullptr;
  const bool runs = hero && hero->GetState() == RunPlayer::ePlayerState::Active;
  pause_ -= kFrame;
  if (taps_.isDown()) {
    taps_.put(input, {});
  } else if (isTireless_ && hero && !runs) {
    taps_.put(input, findPlace(world, "Button_Continue_By_Jewel"));
  } else if (runs && !hero->IsFalling()) {
    taps_.put(input, findPlace(world, "C/Sprite_Enabled"));
  }
  // Stands before the pause check, since a jump sets pause_ too; after it, the finger would stay
  // down until the pause is over.
  if (jumps_.isDown()) return jumps_.put(input, {});
  if (pause_ > 0) return;
  const Way way = runs && !hero->CanBreakObstacle() ? choose(*game, *hero) : Way::On;
  // Put anew at each choice, so a slide is held while it remains the best way and ends with the
  // first other choice.
  slides_.put(input, way == Way::Slide ? findPlace(world, "Buttons/B") : std::nullopt);
  if (way == Way::Jump) jumps_.put(input, findPlace(world, "Buttons/A"));
  if (way != Way::On) pause_ = delay() + 2 * kFrame;
}

}  // namespace robot
