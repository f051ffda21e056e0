/*
 * Gives a ReadyStrip its shooting part: the local player's item parameters, read from the field,
 * and the sound of using an item.
 */
#include "games/shooting/hud/shooting_ready.h"

#include "engine/scene/description.h"
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_field.h"
#include "lockstep/play/lockstep_manager.h"

namespace client {

void ShootingReady::describe(engine::Description& d) { d.field("m_strUseItemSFX", &ShootingReady::m_strUseItemSFX); }

std::int32_t ShootingReady::GetParam(std::int32_t iSlot) const {
  // Shifted by one: slot 0 reads parameter 1.
  return ShootingField::current().GetUserParam(LockStepManager::ms_iMyPlayerID, iSlot + 1);
}

void ShootingReady::PlayUseSound() const {
  constexpr int kChannel = 21;
  // Without a sound name nothing is played.
  if (!m_strUseItemSFX.empty()) SoundManager::PlaySFX(m_strUseItemSFX, kChannel, false, 1.5f);
}

}  // namespace client
