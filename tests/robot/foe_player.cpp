/*
 * Steers two fingers from the state of the match, one for buttons and one for the direction pad.
 * Every fifth call of act() is a turn; the others only count.
 */
#include "tests/robot/foe_player.h"

#include <cmath>

#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_manager.h"
#include "lockstep/play/lockstep_manager.h"
#include "tests/robot/sight.h"

namespace robot {

using client::ShootingManager;

void FoePlayer::act(const engine::World& world, engine::Input& input) {
  constexpr int kPace = 5;
  constexpr float kNear = 0.4f;
  const ShootingManager* game = ShootingManager::Instance();
  const client::ShootingUserData* me = game ? game->GetUserData(client::LockStepManager::ms_iMyPlayerID) : nullptr;
  const client::ShootingPlayer* hero = me ? me->GetPlayerUnit() : nullptr;
  if (++frame_ % kPace != 0) return;
  if (fires_.isDown()) {
    // Down in one turn, up in the next: put() sends nothing for an unchanged place, so without
    // leaving there would be no second tap.
    fires_.put(input, {});
  } else if (hero) {
    const bool casts = me->GetSkill() > 0 && frame_ % (kPace * 120) == 0;
    fires_.put(input, findPlace(world, casts ? "Buttons/B" : "Buttons/A"));
  } else if (isTireless_) {
    fires_.put(input, findPlace(world, "Button_Continue_By_Jewel"));
  }
  const client::ShootingActorBase* foe =
      hero ? game->FindNearActor(client::eActorType::Actor, hero->GetPosition(), client::eTeam::Enemy) : nullptr;
  // Without a hero or foe this is 0, which lifts the steering finger below.
  const float aside = foe ? (foe->GetCollisionPos() - hero->GetCollisionPos()).X.AsFloat() : 0;
  const char* way = aside > 0 ? "DigitalPad/Group_Toggle/Right" : "DigitalPad/Group_Toggle/Left";
  // Within 0.4 the finger leaves, so the hero doesn't swing to and fro; at -1 it stays on Left.
  steers_.put(input, std::abs(aside) > kNear ? findPlace(world, way) : std::nullopt);
}

}  // namespace robot
