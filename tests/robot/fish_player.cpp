#include "tests/robot/fish_player.h"

#include "engine/input/input.h"
#include "fishing/play/mmo_fishing_manager.h"
#include "tests/robot/sight.h"

namespace robot {

using client::eMMOFishingState;
using client::MMOFishingManager;
using engine::InputEvent;

void FishPlayer::act(const engine::World& world, engine::Input& input) {
  constexpr int kFinger = 8;  // other steps may use theirs
  constexpr int kPause = 5;
  if (--pause_ > 0) return;
  const bool pulls = wantsToPull();
  if (pulls == finger_.has_value()) return;
  pause_ = kPause;
  if (!pulls) {
    input.add({.type = InputEvent::Type::FingerUp, .id = kFinger, .position = *finger_});
    finger_.reset();
  } else if ((finger_ = findPlace(world, "Button_Pull"))) {
    input.add({.type = InputEvent::Type::FingerDown, .id = kFinger, .position = *finger_});
  }
}

bool FishPlayer::wantsToPull() {
  constexpr float kForesight = 0.2f;  // seconds
  MMOFishingManager* const fishing = MMOFishingManager::Instance();
  if (fishing == nullptr || fishing->GetState() != eMMOFishingState::Play) {
    return fishing != nullptr && fishing->GetState() == eMMOFishingState::Hook;
  }
  const client::MMOFishingGame& game = fishing->GetFishingGame();
  return game.GetFishPosition() > game.GetMyPosition() + kForesight * game.GetPullVelocity();
}

}  // namespace robot
