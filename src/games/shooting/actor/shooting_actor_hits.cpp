/*
 * Works out what a hit costs an actor and whether two actors touch. SetCollision projects the
 * position to the ground and scales the radius to match, and CheckCollision compares these stored
 * values, so they must be refreshed after a move. DoDamage applies the change from TakenFrom,
 * notes who is to blame and may start a time without damage. The distance functions use the real
 * positions, but the scaled radii.
 */
#include <algorithm>

#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_collider.h"

// How actors meet and hurt each other.
namespace client {

// --- hit points ---

void ShootingActorBase::SetHP(IFloat fHP) { m_iHP = IFloat::Max(IFloat::Min(fHP, m_iMaxHP), IFloat::Zero); }

// Peers count on these very bits: one product of three raw numbers, shifted once.
IFloat ShootingActorBase::TakenFrom(IFloat fDamage, bool bArmorBreak) const {
  // Capped at 100, as more would make the factor negative and let a hit heal.
  const IFloat armor = bArmorBreak ? IFloat::Zero : IFloat::Min(m_fArmor, IFloat::iHundred);
  const auto bits = [](IFloat f) { return static_cast<std::uint64_t>(f.Value); };
  // Unsigned, because overflow then wraps in a defined way. Armour 25 and damage 40 give 75 * 40 *
  // 0.01, a change of about -30.
  const std::uint64_t product = bits(IFloat::iHundred - armor) * bits(fDamage) * bits(IFloat::ZeroDot01);
  const IFloat change{-(static_cast<std::int64_t>(product) >> 32)};
  // Both are negative, so the larger is the milder: a limit of -20 turns -30 into -20.
  return m_fLimitDamage < IFloat::Zero ? IFloat::Max(change, m_fLimitDamage) : change;
}

void ShootingActorBase::DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) {
  // An actor in the Phase state can collide, by EnableCollision, yet loses nothing here.
  if (!IsState(eActorState::Active) || IsInvalid()) return;
  const IFloat change = TakenFrom(fDamage, bArmorBreak);
  if (change.IsZero()) return;
  AddHP(change);
  ShootingActorBase* body = kAttacker ? kAttacker->GetOwnerBody() : nullptr;
  // A bullet's hit is put down to the body behind it; an attacker without such an owner stands for
  // itself.
  m_kLastAttacker = body ? body : kAttacker;
  if (GetHP() > IFloat::Zero && fInvalidTime > IFloat::Zero) SetInvalid(fInvalidTime, true);
}

void ShootingActorBase::Exchange(ShootingActorBase& kOther, IFloat fTaken, IFloat fTakenInvalid, IFloat fGiven,
                                 IFloat fGivenInvalid) {
  DoDamage(fTaken, &kOther, fTakenInvalid, kOther.m_bArmorBreaker);
  // fGiven was fixed by the caller, so the first hit doesn't alter it, even if it was deadly.
  kOther.DoDamage(fGiven, this, fGivenInvalid, m_bArmorBreaker);
}

ShootingActorBase* ShootingActorBase::GetOwnerBody() const {
  ShootingActorBase* owner = m_kOwnerActor.get();
  while (owner && owner->m_eActorType != eActorType::Actor) owner = owner->m_kOwnerActor.get();
  return owner;
}

// --- touching ---

// The ratio of squared distances, not of distances: what is high above the ground is a little easier to hit.
void ShootingActorBase::SetCollision() {
  m_vecCollisionPos = ShootingCamera::GetPositionFromHeight(m_vPosition);
  const IVector3& camera = ShootingCamera::GetPosition();
  const IFloat here = IVector3::SqrtDistance(m_vPosition, camera);
  const IFloat ground = IVector3::SqrtDistance(m_vecCollisionPos, camera);
  // With the camera 10 from the actor and 12 from its ground position, the factor is 144 / 100 =
  // 1.44. At no distance the radius becomes 0.
  m_fRadius = IFloat::DivideOrZero(ground, here) * m_fCollisionRadius;
}

bool ShootingActorBase::EnableCollision() const {
  return (m_eState == eActorState::Active || m_eState == eActorState::Phase) && !IsInvalid() && !GetIsHpZero() &&
         HasCollision();
}

bool ShootingActorBase::CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) {
  if (!bBaseCheck) return true;
  if (kOther.m_eActorType == eActorType::Laser) {
    if (m_eActorType != eActorType::Laser) kOther.CheckCollision(*this, true);  // it hurts both by itself
    return false;
  }
  if (m_eTeam == kOther.m_eTeam) return false;
  const IVector3 way = kOther.m_vecCollisionPos - m_vecCollisionPos;
  const IFloat reach = m_fRadius + kOther.m_fRadius;
  // Squares on both sides save the root. Radii 1 and 2 touch up to a distance of exactly 3.
  if (way.SqrMagnitude() > reach * reach) return false;
  // Only what lies in front or level counts. If both are hemispheres, this one alone decides.
  if (m_eCollisionShape == eCollisionShape::Hemisphere) return IVector3::Dot(GetForward(), way) >= IFloat::Zero;
  if (kOther.m_eCollisionShape == eCollisionShape::Hemisphere) {
    return IVector3::Dot(kOther.GetForward(), -way) >= IFloat::Zero;
  }
  return true;
}

// --- distances ---

IFloat ShootingActorBase::GetSqrtDistance(const ShootingActorBase& kA, const ShootingActorBase& kB) {
  const IFloat reach = kA.m_fRadius + kB.m_fRadius;
  // Good for comparing, not a real gap: distance 5 and reach 3 give 25 - 9 = 16. Below 0 they
  // overlap.
  return IVector3::SqrtDistance(kA.m_vPosition, kB.m_vPosition) - reach * reach;
}

IFloat ShootingActorBase::GetSqrtDistance(const ShootingActorBase& kActor, const IVector3& vPos) {
  return IVector3::SqrtDistance(kActor.m_vPosition, vPos) - kActor.m_fRadius * kActor.m_fRadius;
}

ShootingActorBase* ShootingActorBase::FindNearestCollider(const ShootingActorBase& kActor) {
  const auto nearest = std::ranges::min_element(
      m_arrCollider, {}, [&kActor](const auto& collider) { return GetSqrtDistance(*collider, kActor); });
  // Without colliders the actor stands for itself, so the result is never null for an empty list.
  return nearest == m_arrCollider.end() ? this : nearest->get();
}

}  // namespace client
