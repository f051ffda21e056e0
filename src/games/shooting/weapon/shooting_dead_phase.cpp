/*
 * Runs the turret groups that go off where an actor died, then puts itself away. SetDeadPhaseData
 * takes team, owner and damage factor from the dead one and calls SpawnInit, which starts the
 * groups and counts them. Simulate drives them until their callbacks have brought the count back
 * to zero.
 */
#include "games/shooting/weapon/shooting_dead_phase.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/weapon/auto_turret_group.h"
#include "games/shooting/weapon/shooting_bullet.h"

namespace client {

void ShootingDeadPhase::describe(engine::Description& d) {
  ShootingActorBase::describe(d);
  using C = ShootingDeadPhase;
  d.field("m_bBulletMagnet", &C::m_bBulletMagnet).field("m_bReverseTeam", &C::m_bReverseTeam);
  d.field("m_listTurret", &C::m_listTurret);
}

void ShootingDeadPhase::onCreate() {
  m_eClassType = eShootingActorClassType::DeadPhase;
  m_bExistAnimation = false;
  for (const auto& group : m_listTurret) group->SetAutoTurret(*this);
  ShootingActorBase::onCreate();
}

void ShootingDeadPhase::SetDeadPhaseData(ShootingActorBase& kDead) {
  // The last attacker may be null, so what is read from the owner below is guarded; the team
  // doesn't depend on it.
  ShootingActorBase* owner = m_bReverseTeam ? kDead.GetLastAttacker() : &kDead;
  m_eTeam = m_bReverseTeam ? kDead.GetOtherTeam() : kDead.GetTeam();
  SetOwner(owner);
  m_fSpeed = m_iDamage = IFloat::Zero;
  m_iMaxHP = m_iHP = IFloat::iMinusOne;
  m_fDamageFactor = IFloat::iOne;
  if (owner) {
    m_bIsLanding = owner->IsLanding();
    // If the owner is no body itself, the factor comes from the body that owns it, and stays 1 if
    // there is none.
    const ShootingActorBase* body = owner->GetActorType() == eActorType::Actor ? owner : owner->GetOwnerBody();
    if (body) m_fDamageFactor = body->GetDamageFactorValue();
  }
  SpawnInit();  // again when it appears: only that tells the bullets how near this magnet is
}

void ShootingDeadPhase::SpawnInit() {
  ShootingActorBase::SpawnInit();
  // Starts from zero because SpawnInit runs more than once per use.
  m_iTurretCount = 0;
  m_bActive = true;
  if (m_bBulletMagnet) {
    const ShootingLimit& limit = ShootingLimits::GetPlayerLimit();
    for (ShootingBullet* bullet : ShootingField::current().GetSpawnBullet(m_eTeam)) {
      const IVector3& place = bullet->GetCollisionPos();
      // Bullets too far to the side or behind the near limit are not pulled.
      if (IFloat::Abs(place.X) <= limit.m_fLimitX && place.Z >= limit.m_fLimitNearZ)
        bullet->SetForceFollowTarget(*this);
    }
  }
  for (const auto& group : m_listTurret) {
    // Only groups that really started are counted, since only those are waited for.
    if (group->StartAutoTurret([this] { --m_iTurretCount; })) ++m_iTurretCount;
  }
  SetStateValue(eActorState::Active);
}

void ShootingDeadPhase::Simulate() {
  ShootingActorBase::Simulate();
  if (!m_bActive) return;
  for (const auto& group : m_listTurret) group->Simulate();
  // A magnet stays for at least half a second, even with no turret firing.
  if (m_iTurretCount > 0 || (m_bBulletMagnet && GetSpawnElapsedTime() < IFloat::iHalf)) return;
  // Cleared first, so later calls of Simulate stop early.
  m_bActive = false;
  OnDespawn();
}

void ShootingDeadPhase::TransformRender() {
  ShootingActorBase::TransformRender();
  for (const auto& group : m_listTurret) group->TransformRender();
}

void ShootingDeadPhase::OnDespawn() {
  ShootingActorBase::OnDespawn();
  for (const auto& group : m_listTurret) group->StopAutoTurret();
  SetStateValue(eActorState::Despawn);
  object().setActive(false);
}

}  // namespace client
