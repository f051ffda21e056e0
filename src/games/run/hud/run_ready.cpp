/*
 * Supplies the run game's answers to the shared strip of ready items: the player's parameters, the
 * sound of use and whether use is free.
 */
#include "games/run/hud/run_ready.h"

#include "games/run/actor/run_field.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/data/run_user_data.h"
#include "lockstep/play/lockstep_manager.h"

namespace client {

std::int32_t RunReady::GetParam(std::int32_t iSlot) const {
  // Without user data for this player, each slot reads 0.
  const RunUserData* user = RunField::current().GetUserData(LockStepManager::ms_iMyPlayerID);
  return user ? user->GetParam(iSlot + 1) : 0;
}

void RunReady::PlayUseSound() const { RunUtil::PlaySFX(eRunSFXIndex::Use_ReadyItem, nullptr); }
bool RunReady::CostsNothing() const { return RunField::g_bTestPlay; }

}  // namespace client
