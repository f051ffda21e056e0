/*
 * Compares the fish's place with the player's own and answers with one finger on the pull button:
 * wantsToPull() decides, act() carries it out.
 */
#include "tests/robot/fish_player.h"

#include "fishing/play/mmo_fishing_manager.h"
#include "tests/robot/sight.h"

namespace robot {

using client::eMMOFishingState;
using client::MMOFishingManager;

void FishPlayer::act(const engine::World& world, engine::Input& input) {
  constexpr int kPause = 5;
  // A change of the finger sets pause_ to 5, so four calls do nothing and the fifth decides again.
  if (--pause_ > 0) return;
  const bool pulls = wantsToPull();
  if (pulls == finger_.isDown()) return;
  pause_ = kPause;
  finger_.put(input, pulls ? findPlace(world, "Button_Pull") : std::nullopt);
}

bool FishPlayer::wantsToPull() {
  constexpr float kForesight = 0.2f;  // seconds
  MMOFishingManager* const fishing = MMOFishingManager::Instance();
  if (fishing == nullptr || fishing->GetState() != eMMOFishingState::Play) {
    return fishing != nullptr && fishing->GetState() == eMMOFishingState::Hook;
  }
  const client::MMOFishingGame& game = fishing->GetFishingGame();
  // Looks 0.2 s ahead: with the fish at 0.50, the player at 0.40 and a speed of 0.6, 0.40 + 0.12 =
  // 0.52 is enough, and the finger stays up.
  return game.GetFishPosition() > game.GetMyPosition() + kForesight * game.GetPullVelocity();
}

}  // namespace robot
