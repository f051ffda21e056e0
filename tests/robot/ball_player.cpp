/*
 * Plays the block game by touch, in turns of aiming and letting go. It is called again and again,
 * and acts on every eighth call, so a full shot takes two such turns. Board, avatar and camera are
 * looked up anew each time.
 */
#include "tests/robot/ball_player.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/render/camera.h"
#include "games/block/block_game_manager.h"
#include "games/block/block_game_player.h"
#include "tests/robot/sight.h"

namespace robot {

using client::BlockGameManager;

void BallPlayer::act(const engine::World& world, engine::Input& input) {
  constexpr int kPause = 8;
  constexpr float kAside = 200, kLow = -100, kHigh = 250;  // around the middle of the board
  const BlockGameManager* game = BlockGameManager::Instance();
  if (--pause_ > 0) return;
  pause_ = kPause;
  // Lifting comes before the checks of the game, so that the finger doesn't stay down when the
  // game ends or leaves its control state in the meantime.
  if (finger_.isDown()) return finger_.put(input, {});
  if (game == nullptr || game->GetState() != BlockGameManager::State::Control) return;
  const auto board = findPlace(world, "Board_Touch");
  const auto* avatar = world.findFirst<client::BlockGamePlayer>();
  const auto cameras = world.findAll<engine::Camera>();
  const auto camera = std::find_if(cameras.begin(), cameras.end(),
                                   [](const auto* each) { return each->object().name() == "ControlCamera"; });
  if (!board || avatar == nullptr || camera == cameras.end()) return;
  engine::Random& random = engine::Random::shared();
  // The avatar's x on the screen with the board's y gives a point straight above the avatar. A
  // good player's point lies up to 200 to either side of the board's middle.
  const float above = (*camera)->worldToScreen(avatar->object().position()).x;
  finger_.put(input, isBad_ ? engine::Vec2(above, board->y)
                            : *board + engine::Vec2(random.range(-kAside, kAside), random.range(kLow, kHigh)));
}

}  // namespace robot
