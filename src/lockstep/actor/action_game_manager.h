#pragma once

#include <cstdint>
#include <vector>

#include "foundation/singleton.h"
#include "lockstep/actor/actor.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/player_base.h"

namespace client {

class ActionActorBase;

// The beginning of the action game, for which the game table keeps a place: it shows its actors, but doesn't step them.
class ActionGameManager : public SingletonMono<ActionGameManager>, public LockStepSimulator {
 public:
  // Both take effect at the end of the next game frame.
  void OnSpawnActor(ActionActorBase& kActor) { m_listReserveSpawnActor.emplace_back(&kActor); }
  void OnDespawnActor(ActionActorBase& kActor) { m_listReserveDespawnActor.emplace_back(&kActor); }
  const std::vector<engine::Ref<ActionActorBase>>& GetActors() const { return m_listSpawnActor; }

  void Simulate() override;
  void AddState(StateHash& kHash) const override;

 private:
  using Actors = std::vector<engine::Ref<ActionActorBase>>;

  Actors m_listSpawnActor;
  Actors m_listReserveSpawnActor;
  Actors m_listReserveDespawnActor;
};

class ActionActorBase : public Actor {
 public:
  void InitAnimationState(bool bInitState) override;
  virtual void OnSpawn();
  virtual void OnDespawn();
};

class ActionActorEnemy : public ActionActorBase {};
class ActionActorRanger : public ActionActorBase {};

// A player who will steer an actor.
class ActionActorPlayer : public engine::Tracked, public PlayerBase {
 public:
  void SetPlayerID(int iPlayerID) override { m_iPlayerID = iPlayerID; }
  int GetPlayerID() const { return m_iPlayerID; }
  void SetPlayTarget(ActionActorBase* kActor) { m_kPlayTarget = kActor; }
  void TransformRender();

 private:
  int m_iPlayerID = -1;
  engine::Ref<ActionActorBase> m_kPlayTarget;
};

}  // namespace client
