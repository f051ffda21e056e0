/*
 * Holds the actors in play and has each one update its scene object once per Simulate. Spawns and
 * despawns wait in reserve lists until that is done, so the list doesn't change while it is being
 * shown. Actors report themselves from OnSpawn and OnDespawn if a manager exists.
 */
#include "lockstep/actor/action_game_manager.h"

#include <algorithm>

namespace client {

void ActionGameManager::Simulate() {
  for (const auto& actor : m_listSpawnActor) {
    if (actor) actor->TransformRender();
  }
  m_listSpawnActor.insert(m_listSpawnActor.end(), m_listReserveSpawnActor.begin(), m_listReserveSpawnActor.end());
  m_listReserveSpawnActor.clear();
  // Despawns come after spawns, so an actor that does both within one frame is added and taken out
  // again without being shown by the loop above.
  for (const auto& actor : m_listReserveDespawnActor) {
    const auto found = std::ranges::find(m_listSpawnActor, actor);
    if (found != m_listSpawnActor.end()) m_listSpawnActor.erase(found);
  }
  m_listReserveDespawnActor.clear();
}

void ActionGameManager::AddState(StateHash& kHash) const {
  for (const auto& actor : m_listSpawnActor) {
    if (actor) actor->AddState(kHash);
  }
}

void ActionActorBase::InitAnimationState(bool bInitState) {
  Actor::InitAnimationState(bInitState);
  // Has to come before the idle state, which GetAniStateBase doesn't make without the properties.
  PrepareAniProperty<ActorAniStateGlobalProperty>();
  if (bInitState) DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_IDLE);
}

void ActionActorBase::OnSpawn() {
  SpawnInit();
  if (ActionGameManager* game = ActionGameManager::Instance()) game->OnSpawnActor(*this);
}

void ActionActorBase::OnDespawn() {
  if (ActionGameManager* game = ActionGameManager::Instance()) game->OnDespawnActor(*this);
  InitAnimationState(true);
}

void ActionActorPlayer::TransformRender() {
  if (m_kPlayTarget) m_kPlayTarget->TransformRender();
}

}  // namespace client
