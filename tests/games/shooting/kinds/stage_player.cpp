/*
 * Plays the heroes through the same actions that a person's stick and buttons would set off. Each
 * act() decides once, for all heroes, between firing and holding, and then goes through the users
 * until there is none at the next number.
 */
#include "tests/games/shooting/kinds/stage_player.h"

#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_manager.h"

namespace client {

void StagePlayer::act() {
  constexpr int kPace = 5, kSkillPace = 1500;
  const bool fires = mayFire();
  for (std::int32_t player = 0; const ShootingUserData* user = game_.GetUserData(player); ++player) {
    ShootingPlayer* hero = user->GetPlayerUnit();
    if (hero == nullptr) continue;
    // Comes before the pace check, so health is full again after each call and not only in each
    // fifth frame.
    hero->SetHP(hero->GetMaxHP());
    if (FrameTimer::ms_iFrame % kPace != 0) continue;
    steer(*hero);
    if (fires) {
      // The other branch may have left the button pressed.
      hero->Action_AButtonRelease();
      hero->Action_AButton();
    } else {
      hero->Action_AButtonPress();
    }
    // Reached only in frames divisible by kPace, so kSkillPace has to be a multiple of it: 1500 =
    // 300 * 5.
    if (FrameTimer::ms_iFrame % kSkillPace == 0) hero->Action_BButton();
  }
}

void StagePlayer::steer(ShootingPlayer& hero) const {
  constexpr IFloat kNear = IFloat::iHalf, kRight = IFloat::Create(90), kLeft = IFloat::Create(270);
  const ShootingActorBase* foe = game_.FindNearActor(eActorType::Actor, hero.GetPosition(), eTeam::Enemy);
  const IFloat aside = foe ? foe->GetCollisionPos().X - hero.GetCollisionPos().X : IFloat::Zero;
  // Within half a unit the hero stops; otherwise he would swing to and fro below his foe. Without
  // a foe, aside is zero and he stops too.
  if (IFloat::Abs(aside) < kNear) return hero.Action_JoyStickStop();
  hero.Action_JoyStickAngle(aside > IFloat::Zero ? kRight : kLeft);
}

bool StagePlayer::mayFire() {
  constexpr IFloat kWatch = IFloat::iTwenty;
  constexpr int kTurn = 150;  // frames
  const auto* boss = static_cast<const ShootingBoss*>(game_.GetBoss());
  const std::int32_t phase = boss && game_.GetGameState() == eGameState::BossPlay ? boss->GetCurrPhase() : -1;
  // Leaving the boss fight counts as a change as well, since the phase is then -1.
  if (phase != bossPhase_) phaseTimer_.Reset();
  bossPhase_ = phase;
  if (phase >= 0 && phaseTimer_.GetElapsedTime() < kWatch) return false;
  // Frames 0 to 149 fire, 150 to 299 hold, and so on.
  return FrameTimer::ms_iFrame / kTurn % 2 == 0;
}

}  // namespace client
