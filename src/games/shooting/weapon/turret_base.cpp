/*
 * Times a turret's shots and keeps count of what it has on its way. Fire in the derived classes
 * asks TakeTurn first, then goes through EachWay, which passes over full ways and files what was
 * made under its way. Simulate takes out what is gone, and that frees places again. onCreate has
 * to run before all of this, since it sizes the lists by way and sets up the timer.
 */
#include "games/shooting/weapon/turret_base.h"

#include "engine/scene/description.h"
#include "foundation/time_helper.h"
#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/weapon/shooting_bullet.h"

namespace client {

void TurretBase::describe(engine::Description& d) {
  using C = TurretBase;
  d.field("m_iValidDifficulty", &C::m_iValidDifficulty);
  d.field("m_strBulletResourceName", &C::m_strBulletResourceName).field("m_strOnFireFXName", &C::m_strOnFireFXName);
  d.field("m_iTurretWay", &C::m_iTurretWay).field("m_fTurretWayAngle", &C::m_fTurretWayAngle);
  d.field("m_iBulletLimitCount", &C::m_iBulletLimitCount).field("m_iFireDelayMS", &C::m_iFireDelayMS);
}

void TurretBase::onCreate() {
  // EachWay spreads the ways evenly about the heading: 3 ways at an angle of 10 turn by -10, 0 and
  // 10, 2 ways by -5 and 5.
  m_fWayAngle = IFloat::Create(m_fTurretWayAngle);
  m_vecOriginLocalPos = IVector3::Create(object().localPosition());
  m_fOriginLocalRotY = IFloat::Create(object().localEuler().y);
  m_dicActiveBullet.resize(static_cast<std::size_t>(GetWays()));
  // Without a delay the timer stays empty, and TakeTurn then lets each call through. With 250 the
  // delay becomes 0.25 seconds.
  if (m_iFireDelayMS <= 0) return;
  m_fFireDelay = IFloat::Create(static_cast<float>(m_iFireDelayMS) / 1000);
  m_kFireTimer.emplace();
}

bool TurretBase::TakeTurn() {
  if (!ShootingField::current().IsPlaying()) return false;
  // A turret set to 3 stays quiet at 0 to 2 and shoots from 3 on; 0 or less sets no bound. The
  // timer is asked last, so a refusal here leaves it untouched.
  if (m_iValidDifficulty > 0 && ShootingField::ms_iDeployDifficulty < m_iValidDifficulty) return false;
  return !m_kFireTimer || Every(m_fFireDelay, *m_kFireTimer);
}

IVector3 TurretBase::GetPosition(const TurretShot& kShot) const {
  return kShot.vPos + Actor::GetRotation(kShot.fRotationY) * m_vecOriginLocalPos;
}

// --- what is on its way ---

void TurretBase::Simulate() {
  for (auto& way : m_dicActiveBullet) {
    std::erase_if(way, [](const engine::Ref<ShootingActorBase>& actor) {
      return !actor || actor->IsState(eActorState::Dead) || actor->IsState(eActorState::Despawn);
    });
  }
}

void TurretBase::ResetTurret() {
  // What was on its way is only forgotten, not despawned: it flies on but no longer counts toward
  // the limit.
  for (auto& way : m_dicActiveBullet) way.clear();
  if (m_kFireTimer) m_kFireTimer->Reset();
}

bool TurretBase::CheckBulletLimitCount(std::int32_t iWay) {
  return m_iBulletLimitCount <= 0 ||
         m_dicActiveBullet[static_cast<std::size_t>(iWay)].size() < static_cast<std::size_t>(m_iBulletLimitCount);
}

void TurretBase::AddActiveBullet(std::int32_t iWay, ShootingActorBase* kActor) {
  // Nothing is kept without a limit, as nobody would ask for the count. A null takes no place.
  if (kActor && m_iBulletLimitCount > 0) m_dicActiveBullet[static_cast<std::size_t>(iWay)].emplace_back(kActor);
}

// While a hero's skill runs, what opponents shoot pops at once.
ShootingActorBase* TurretBase::CreateBullet(const TurretShot& kShot, const BulletData& kData, const IVector3& vPos,
                                            IFloat fRotationY) const {
  // Outside the bullet limits only the firing effect shows. The null returned keeps the shot out
  // of the count.
  if (ShootingLimits::GetBulletLimit().IsOutScreen(vPos) != eLimitSide::None) {
    ShootingFXPlayer::Instance().PlayFX(m_strOnFireFXName, vPos, Actor::GetRotation(fRotationY));
    return nullptr;
  }
  ShootingBullet* bullet = ShootingField::current().SpawnBullet(m_strBulletResourceName, kData, kShot.m_eTeam, vPos,
                                                                fRotationY, m_strOnFireFXName, &kShot.kOwner);
  if (bullet == nullptr || kShot.m_eTeam != eTeam::Enemy || ShootingField::ms_iPlaySkill == 0) return bullet;
  // The bullet has to be spawned first, as its own hit effect is what is seen. Returning null
  // leaves its place in the limit free.
  bullet->ChangeState(eActorState::Despawn);
  bullet->PlayHitFX();
  return nullptr;
}

}  // namespace client
