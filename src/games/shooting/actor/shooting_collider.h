/*
 * Declares an additional hit body whose overrides mostly answer with its owner's values, so that
 * code dealing with actors can treat it like any other.
 */
#pragma once

#include "games/shooting/actor/shooting_actor_base.h"

namespace client {

// A further body of a large actor. It follows its owner, for whom it takes every hit.
class ShootingCollider : public ShootingActorBase {
 public:
  void InitColliderData(ShootingActorBase& kOwner);
  // Overwrites what onCreate read from the scene, so it has to be called after onCreate to last.
  void SetLocalPos(const IVector3& vPos) { m_vecOriginLocalPos = vPos; }
  void Simulate() override;
  void DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) override;
  bool CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) override;
  void AddHP(IFloat fAdd) override;
  void SetHP(IFloat fHP) override;
  IFloat GetHP() const override;
  IFloat GetMaxHP() const override;
  IFloat GetDamage() const override;
  bool IsInvalid() const override;
  bool HeightCollision() const override;
  eActorState GetState() const override;
  void ChangeState(eActorState eState, bool bForce = false, bool bPrevCallEnd = false) override;

  static void describe(engine::Description& d) { ShootingActorBase::describe(d); }
  void onCreate() override;

 private:
  // Measured in the owner's frame; Simulate rotates it before adding it.
  IVector3 m_vecOriginLocalPos;
  // Only the turn about Y is kept, and it is added to the owner's.
  IFloat m_fOriginLocalRotY;
};

}  // namespace client
