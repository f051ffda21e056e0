/*
 * Lets an actor be hit in more than one place. In each Simulate a collider derives its pose from
 * the owner's and the offset it was given in the scene; damage, HP and state pass straight through
 * to the owner. InitColliderData has to set that owner first: without one the body stays put,
 * collides with nothing and reports zero HP.
 */
#include "games/shooting/actor/shooting_collider.h"

#include "engine/scene/scene_object.h"

namespace client {

void ShootingCollider::onCreate() {
  m_vecOriginLocalPos = IVector3::Create(object().localPosition());
  m_fOriginLocalRotY = IFloat::Create(object().localEuler().y);
  m_eClassType = eShootingActorClassType::Collider;
  m_bExistAnimation = false;
  // Comes last so that the base finds the class type and m_bExistAnimation already set.
  ShootingActorBase::onCreate();
}

void ShootingCollider::InitColliderData(ShootingActorBase& kOwner) {
  SetOwner(&kOwner);
  // These are copies of this moment. HP, damage and state are instead asked of the owner at each
  // call.
  m_eTeam = kOwner.GetTeam();
  m_bIsBoss = kOwner.IsBoss();
  m_iMaxHP = m_iMaxHPValue = kOwner.GetSpawnMaxHP();
  m_bArmorBreaker = kOwner.IsArmorBreaker();
}

void ShootingCollider::Simulate() {
  if (const ShootingActorBase* owner = GetOwner()) {
    m_bIsLanding = owner->IsLanding();
    // The offset turns with the owner: at (10, 0, 0), turned by 180 degrees, an offset of (0, 0,
    // 2) puts the body at (10, 0, -2). This precedes the base's Simulate, which thus works with
    // the new pose.
    m_vPosition = owner->GetPosition() + owner->GetRotation() * m_vecOriginLocalPos;
    m_fRotationY = owner->GetRotationY() + m_fOriginLocalRotY;
  }
  ShootingActorBase::Simulate();
}

// The own body is tested first; the owner then has the last word, with bBaseCheck false.
bool ShootingCollider::CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) {
  if (!ShootingActorBase::CheckCollision(kOther, bBaseCheck)) return false;
  ShootingActorBase* owner = GetOwner();
  return owner && owner->CheckCollision(kOther, false);
}

// Just stores the value and ignores both flags; GetState reports the owner's state regardless.
void ShootingCollider::ChangeState(eActorState eState, bool, bool) { SetStateValue(eState); }

// --- in its owner's place ---

void ShootingCollider::DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) {
  if (ShootingActorBase* owner = GetOwner()) owner->DoDamage(fDamage, kAttacker, fInvalidTime, bArmorBreak);
}
void ShootingCollider::AddHP(IFloat fAdd) {
  if (ShootingActorBase* owner = GetOwner()) owner->AddHP(fAdd);
}
void ShootingCollider::SetHP(IFloat fHP) {
  if (ShootingActorBase* owner = GetOwner()) owner->SetHP(fHP);
}
IFloat ShootingCollider::GetHP() const { return GetOwner() ? GetOwner()->GetHP() : IFloat::Zero; }
IFloat ShootingCollider::GetMaxHP() const { return GetOwner() ? GetOwner()->GetMaxHP() : IFloat::Zero; }
IFloat ShootingCollider::GetDamage() const { return GetOwner() ? GetOwner()->GetDamage() : IFloat::Zero; }
bool ShootingCollider::IsInvalid() const { return GetOwner() && GetOwner()->IsInvalid(); }
// True without an owner, where the other queries fall back to zero, false or None.
bool ShootingCollider::HeightCollision() const { return !GetOwner() || GetOwner()->HeightCollision(); }
eActorState ShootingCollider::GetState() const { return GetOwner() ? GetOwner()->GetState() : eActorState::None; }

}  // namespace client
