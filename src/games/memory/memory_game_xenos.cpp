/*
 * Shows the monster and lets it strike every participant who has an actor, with a hit effect on
 * each.
 */
#include "games/memory/memory_game_xenos.h"

#include "engine/animation/animator.h"
#include "engine/scene/description.h"
#include "foundation/effects/game_fx_player.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_game_player.h"

namespace client {

void MemoryGameXenos::describe(engine::Description& d) { d.child("Model", &MemoryGameXenos::m_kAnimator); }

void MemoryGameXenos::Spawn() {
  object().setActive(true);
  if (m_kAnimator) m_kAnimator->play("XenosSpawn");
}

void MemoryGameXenos::DoDamage() {
  const MemoryGameManager* manager = MemoryGameManager::Instance();
  if (manager == nullptr) return;
  for (const MemoryGameUserDataPtr& user : manager->GetUserList()) {
    MemoryGamePlayer* actor = user->GetActor();
    if (actor == nullptr) continue;
    // Half of what is left, not of the maximum: 8 asks for 4, and 3 for 1.5. No projectile is
    // passed, no further hits are announced, and the defence effect is skipped.
    actor->DoDamage(actor->GetHP() / 2, 0, nullptr, true);
    // Dereferenced unchecked, so each actor needs a hit point.
    const engine::SceneObject& chest = *actor->GetHitPoint();
    GameFXPlayer::Instance().PlayFX("FX_XenosDamageHit", chest.position(), chest.rotation());
  }
}

}  // namespace client
