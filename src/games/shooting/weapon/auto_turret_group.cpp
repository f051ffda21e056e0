/*
 * Runs a set of turrets on an actor in cycles: a wait, then a burst of volleys. StartAutoTurret
 * resets the state, and Simulate opens a cycle if none runs, steps the process at
 * m_kCurrProcessFire, turns the group and steps its turrets. That pointer moves from the wait to
 * the burst, whose end clears m_bFire, so the next Simulate opens another cycle or stops at the
 * limit. SetAutoTurret has to come first, as place and direction are reckoned from the owner.
 */
#include "games/shooting/weapon/auto_turret_group.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/weapon/auto_turret_group_item.h"

namespace client {

void AutoTurretGroup::describe(engine::Description& d) {
  using C = AutoTurretGroup;
  d.field("m_iValidDifficulty", &C::m_iValidDifficulty).field("m_iLimitLoopCount", &C::m_iLimitLoopCount);
  d.field("m_eRotationType", &C::m_eRotationType).field("m_fRotationValue", &C::m_fRotationValue);
  d.field("m_fRotationDuration", &C::m_fRotationDuration).field("m_fTurretStartDelay", &C::m_fTurretStartDelay);
  d.field("m_fTurretLoopDelay", &C::m_fTurretLoopDelay).field("m_iTurretFireCount", &C::m_iTurretFireCount);
  d.field("m_fTurretFireDelay", &C::m_fTurretFireDelay);
}

void AutoTurretGroup::onCreate() {
  m_fRotValue = IFloat::Create(m_fRotationValue);
  m_fRotDuration = IFloat::Create(m_fRotationDuration);
  m_fStartDelay = IFloat::Create(m_fTurretStartDelay);
  m_fLoopDelay = IFloat::Create(m_fTurretLoopDelay);
  m_vecOriginLocalPos = IVector3::Create(object().localPosition());
  m_fLocalRotY = m_fOriginLocalRotY = IFloat::Create(object().localEuler().y);
  for (const auto& child : object().children()) {
    if (auto* turret = child->get<TurretBase>()) m_listItem.emplace_back(turret);
  }
  m_kProcessDoFire.emplace(
      m_iTurretFireCount, IFloat::Create(m_fTurretFireDelay), [this] { FireAutoTurret(); },
      [this] { m_bFire = false; });
  // Reset has to come before OnStart: OnStart fires at once and may already end the burst, which a
  // later Reset would undo.
  const auto fire = [this] {
    m_kCurrProcessFire = &*m_kProcessDoFire;
    m_kProcessDoFire->Reset();
    m_kProcessDoFire->OnStart();
  };
  m_kProcessWaitStartDelay.emplace(IFloat::Zero, fire, true);
}

// --- its life ---

void AutoTurretGroup::SetAutoTurret(ShootingActorBase& kOwner) { m_kOwnerActor = &kOwner; }

bool AutoTurretGroup::StartAutoTurret(CommonCallBack funcOnStop) {
  m_bActive = false;
  if (!m_kOwnerActor) return false;
  if (m_iValidDifficulty > 0 && ShootingField::ms_iDeployDifficulty < m_iValidDifficulty) return false;
  m_iLoopCount = 0;
  m_bFire = m_bPause = false;
  m_fLocalRotY = m_fOriginLocalRotY;
  m_fElapsedTime = IFloat::Zero;
  m_kCurrProcessFire = nullptr;
  for (const auto& turret : m_listItem) {
    turret->FireReady();
    turret->ResetTurret();
  }
  m_bActive = true;
  m_funcOnStop = std::move(funcOnStop);
  UpdateRotation();
  return true;
}

void AutoTurretGroup::StopAutoTurret() {
  // Flag and callback are cleared before the call, so the callback may start the group again, and
  // a second stop does nothing.
  if (!std::exchange(m_bActive, false)) return;
  Call(std::exchange(m_funcOnStop, {}));
}

void AutoTurretGroup::StartCycle() {
  const bool first = m_iLoopCount++ == 0;
  m_bFire = true;
  for (const auto& turret : m_listItem) {
    if (first) turret->FireReady();
    turret->ResetTurret();
  }
  UpdateRotation();
  m_kCurrProcessFire = &*m_kProcessWaitStartDelay;
  // Only the first cycle waits the start delay; later ones wait the loop delay.
  m_kProcessWaitStartDelay->Restart(first ? m_fStartDelay : m_fLoopDelay);
}

void AutoTurretGroup::Simulate() {
  if (!m_bActive || !m_kOwnerActor) return;
  if (!m_bFire) {
    // Cycles are counted as they begin. With a limit of 2, the count is 2 once the second burst is
    // over, and this step stops the group.
    if (m_iLimitLoopCount > 0 && m_iLoopCount >= m_iLimitLoopCount) return StopAutoTurret();
    StartCycle();
  }
  if (m_kCurrProcessFire) m_kCurrProcessFire->Step();
  UpdateRotation();
  for (const auto& turret : m_listItem) turret->Simulate();
  m_fElapsedTime += FrameTimer::ms_fOneFrameTick;
}

void AutoTurretGroup::TransformRender() {
  if (!m_bActive) return;
  for (const auto& turret : m_listItem) turret->TransformRender();
}

// --- where it stands and points ---

IVector3 AutoTurretGroup::GetPosition() const {
  return m_kOwnerActor->GetPosition() + m_kOwnerActor->GetRotation() * m_vecOriginLocalPos;
}

void AutoTurretGroup::UpdateRotation() {
  switch (m_eRotationType) {
    case eTurretRotation::LookOtherTeam:
      if (const auto yaw = ShootingActorBase::GetYawToNearActor(GetPosition(), m_kOwnerActor->GetOtherTeam())) {
        // Kept relative to the owner, whose fire rotation is added again at the shot: a yaw of 200
        // on an owner at 180 is kept as 20.
        m_fLocalRotY = *yaw - m_kOwnerActor->GetRotationY();
      }
      return;
    case eTurretRotation::RotationY:
      // A value of 90 with a duration of 2 turns 45 degrees a second; a duration of 0 doesn't turn
      // at all.
      m_fLocalRotY += m_fRotValue * IFloat::DivideOrZero(FrameTimer::ms_fOneFrameTick, m_fRotDuration);
      return;
    case eTurretRotation::PingpongY:
      m_fLocalRotY = PingpongAngle(m_fOriginLocalRotY, m_fRotValue, m_fElapsedTime, m_fRotDuration);
      return;
    case eTurretRotation::Fixed:
      m_fLocalRotY = m_fRotValue;
      return;
    case eTurretRotation::None:
      return;
  }
}

// --- its volleys ---

// Opponents beside or right before the heroes hold their fire; bosses don't.
bool AutoTurretGroup::IsTooNear() const {
  constexpr IFloat kBossFightDistance = IFloat::iSix, kDistance = IFloat::Create(8), kWidth = IFloat::iSix;
  if (m_kOwnerActor->GetTeam() != eTeam::Enemy || m_kOwnerActor->IsBoss()) return false;
  const IVector3& place = m_kOwnerActor->GetCollisionPos();
  // Counted from the near limit of the players: an opponent 7 ahead of it fires in a boss fight,
  // but is held otherwise, where 8 is needed and X must lie within 6 to either side.
  const IFloat ahead = place.Z - ShootingLimits::GetPlayerLimit().m_fLimitNearZ;
  if (ShootingField::current().GetGameState() == eGameState::BossPlay) return ahead < kBossFightDistance;
  return ahead < kDistance || IFloat::Abs(place.X) > kWidth;
}

void AutoTurretGroup::FireAutoTurret() {
  // A volley held back here still counts in Process_Fire, so it is lost and not made up later.
  if (m_bPause || !m_kOwnerActor || IsTooNear()) return;
  // Turrets on a bullet shoot in the name of the body behind that bullet, or of the bullet itself
  // if there is none.
  ShootingActorBase* body =
      m_kOwnerActor->GetActorType() == eActorType::Bullet ? m_kOwnerActor->GetOwnerBody() : nullptr;
  const TurretShot shot{m_kOwnerActor->GetTeam(), GetPosition(), m_kOwnerActor->GetFireRotationY() + m_fLocalRotY,
                        body ? *body : *m_kOwnerActor};
  for (const auto& turret : m_listItem) turret->Fire(shot);
}

}  // namespace client
