/*
 * Supplies the field's check for running play and its empty bullet list.
 */
#include "games/shooting/actor/shooting_field.h"

namespace client {

bool ShootingField::IsPlaying() const {
  const eGameState state = GetGameState();
  return state != eGameState::Start && state != eGameState::StartEvent && state != eGameState::BossReady &&
         state != eGameState::End;
}

const std::vector<ShootingBullet*>& ShootingField::GetSpawnBullet(eTeam) const {
  // Static because the caller gets a reference that must outlive the call.
  static const std::vector<ShootingBullet*> none;
  return none;
}

}  // namespace client
