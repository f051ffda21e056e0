/*
 * Declares the cast of a match and the small list of heroes it collides with items. The cast
 * stores pointers to actors that register through OnSpawnActor and OnDespawnActor, and bullets and
 * items through their own lists.
 */
#pragma once

#include <array>
#include <cstddef>

#include "games/common/live_list.h"
#include "games/shooting/actor/shooting_field.h"
#include "lockstep/lockstep_players.h"

namespace client {

class ShootingPlayer;
class StateHash;

// The players' heroes, in the order of their players.
class HeroList {
 public:
  // There is no check for room: at most kMostLockStepPlayers heroes may be added.
  void Add(ShootingPlayer& kHero) { m_listHero[m_uCount++] = &kHero; }
  bool IsEmpty() const { return m_uCount == 0; }
  // begin and end span just the filled part, so a loop over the list meets no null entry.
  ShootingPlayer* const* begin() const { return m_listHero.data(); }
  ShootingPlayer* const* end() const { return m_listHero.data() + m_uCount; }

 private:
  std::array<ShootingPlayer*, kMostLockStepPlayers> m_listHero{};
  std::size_t m_uCount = 0;
};

// Everybody and everything on the field: who moves in which order, who touches whom, and who stands where.
class ShootingCast {
 public:
  using Actors = ShootingField::Actors;

  void OnSpawnActor(ShootingActorBase& kActor);
  void OnDespawnActor(ShootingActorBase& kActor);
  // The team's value is the index, so it has to be 0 or 1.
  LiveList<ShootingBullet>& Bullets(eTeam eTeam) { return m_listBullet[static_cast<std::size_t>(eTeam)]; }
  const LiveList<ShootingBullet>& Bullets(eTeam eTeam) const { return m_listBullet[static_cast<std::size_t>(eTeam)]; }
  LiveList<ShootingItem>& Items() { return m_listItem; }

  // Here const holds for the lists, not for the actors in them, which do change.
  void Simulate() const;
  void TransformRender() const;
  void CheckCollision(const HeroList& listHero) const;
  void ApplyReserves();
  // Adds actors and then items in list order, the same order in which Simulate runs them.
  void AddState(StateHash& kHash) const;

  Actors FindActorsInRange(eActorType eType, const IVector3& vCenter, IFloat fRotationY, IFloat fWidth, IFloat fHeight,
                           eTeam eTeam) const;
  // Null when no active actor of that type can be touched.
  ShootingActorBase* FindNearActor(eActorType eType, const IVector3& vPos, eTeam eTeam) const;
  void ClearBullet(eTeam eTeam, bool bHitFX) const;
  void ClearBullet(const IVector3& vCenter, IFloat fRadius, bool bHitFX, eTeam eTeam) const;
  void ClearEnemy() const;

 private:
  LiveList<ShootingActorBase>* GetTeam(const ShootingActorBase& kActor);
  // Runs one actor against a whole list and may stop early once the actor can't collide any more.
  static void Meet(ShootingActorBase& kActor, const Actors& listOther);

  // Every actor, including enemies that no team list holds.
  LiveList<ShootingActorBase> m_listActor;
  std::array<LiveList<ShootingActorBase>, 2> m_listTeam;  // of the enemies only those that can be touched
  // Indexed by team, like m_listTeam.
  std::array<LiveList<ShootingBullet>, 2> m_listBullet;
  LiveList<ShootingItem> m_listItem;
};

}  // namespace client
