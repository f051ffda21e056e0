/*
 * Runs a hero's combat in small steps over shared timers and flags. The button actions fire or
 * note a press; FireByItself, ChargeProcess and SkillResultProcess then read the timers and carry
 * on the shots, the shield and the skill's hits. The skill and DoDamage meet in
 * ShootingField::ms_iPlaySkill, where a player's bit keeps hits off while the skill animation
 * runs.
 */
#include <utility>

#include "engine/animation/head_look.h"
#include "engine/core/find.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/hero/player_ani_states.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/hero/shooting_weapon.h"
#include "games/shooting/weapon/shooting_charge_shield.h"
#include "games/shooting/weapon/turret_group.h"
#include "lockstep/actor/animation_controller.h"

// How heroes fire, guard themselves, cast their skill and die.
namespace client {
namespace {

constexpr IFloat ms_fAutoFireDelay = IFloat::ZeroDot1;
constexpr IFloat kChargeDelay = IFloat::Zero2;
constexpr IFloat kSkillDuration = IFloat::iTwo;

void ShakeCamera() { ShootingCamera::ShakeCamera(0.5f, 25, 1.5f); }

}  // namespace

// --- fire ---

void ShootingPlayer::SetAutoFire(bool bAutoFire) {
  m_bAutoFire = bAutoFire;
  // Starts the delay anew, so the first automatic shot comes 0.1 after switching on at the
  // earliest.
  if (bAutoFire) m_kAutoFireDelayTimer.Reset();
}

// Under auto fire the button gives no shot of its own; it puts the next automatic one off by the
// full delay.
void ShootingPlayer::Action_AButton() {
  if (!m_bAutoFire) return DoFire();
  m_kAutoFireDelayTimer.Reset();
}

// All weapons fire at once. The movement to it isn't cut off, only shown once more afterwards.
void ShootingPlayer::DoFire() {
  if (!CheckEnable(false)) return;
  for (const auto& weapon : m_listWeaponObject) weapon->Fire();
  // The weapons above have fired already, so a press during a running shot loses no bullets.
  // Several such presses leave just one repeat, as the reserve is a flag and not a count.
  if (IsProcessFire()) {
    m_bFireReserve = true;
    return;
  }
  if (aniProperty) aniProperty->_bAttackStart = true;
  m_kFireTimer.Reset();
}

void ShootingPlayer::FireByItself() {
  if (m_bAutoFire) {
    if (m_bChargePress || m_kAutoFireDelayTimer.GetElapsedTime() < ms_fAutoFireDelay) return;
    m_kAutoFireDelayTimer.Reset();
    return DoFire();
  }
  // exchange hands back the old m_bFire before the right side reads the new one, so this is true
  // only in the one call that finds the shot just ended. The repeat goes through DoFire as a
  // whole, weapons included.
  const bool ended = std::exchange(m_bFire, IsProcessFire()) && !m_bFire;
  if (ended && std::exchange(m_bFireReserve, false)) DoFire();
}

void ShootingPlayer::OnFireStart(const std::string& strClip) {
  const AnimationStateController* clip = m_animation ? m_animation->GetAnimationState(strClip) : nullptr;
  if (clip) m_fFireDuration = clip->GetLength();
}

void ShootingPlayer::FireTurretGroupFunc(std::int32_t iGroupID) const {
  if (TurretGroup* group = engine::findBy(m_listTurretGroup, iGroupID, &TurretGroup::GetID)) group->Fire();
}

// The body's yaw serves unless there is a target and an enabled head look; then it is the yaw from
// this hero's collision point to the target's. Weapons and the skill's hit area both aim by it.
IFloat ShootingPlayer::GetFireRotationY() const {
  if (!m_kFireTarget || !m_kHeadLook || !m_kHeadLook->enabled()) return m_fRotationY;
  return GetYaw(m_kFireTarget->GetCollisionPos() - GetCollisionPos());
}

// --- the shield ---

void ShootingPlayer::Action_AButtonPress() {
  // Further calls while the button is held leave the timer alone, so the charge time counts from
  // the first press.
  if (std::exchange(m_bChargePress, true)) return;
  m_kChargePressTimer.Reset();
}

void ShootingPlayer::Action_AButtonRelease() {
  if (std::exchange(m_bChargePress, false)) DropChargeShield();
}

void ShootingPlayer::ChargeProcess() {
  // An ended shield is forgotten before the checks below. If the button is still held, the press
  // time has long passed kChargeDelay and the same call can spawn the next shield.
  const bool ended =
      m_kChargeShield && (m_kChargeShield->GetOwner() != this || m_kChargeShield->IsState(eActorState::Dead) ||
                          m_kChargeShield->IsState(eActorState::Despawn));
  if (ended) m_kChargeShield.reset();
  if (m_kChargeShield || !m_bChargePress || !IsState(eActorState::Active)) return;
  if (m_kChargePressTimer.GetElapsedTime() < kChargeDelay) return;
  m_kChargeShield =
      static_cast<ShootingChargeShield*>(ShootingField::current().SpawnChargeShield(*this, m_iChargeShieldID));
}

void ShootingPlayer::DropChargeShield() {
  // The shield is told to die while the reference still holds it; the reference is let go only
  // afterwards.
  if (m_kChargeShield) m_kChargeShield->ChangeState(eActorState::Dead);
  m_kChargeShield.reset();
}

// --- the skill ---

void ShootingPlayer::DoSKill() {
  if (!CheckEnable(false)) return;
  if (ShootingUserData* user = GetUserData()) {
    if (user->GetSkill() == 0) return;
    // AddSkill ends in SetSkill, which ignores a hero that isn't Active. CheckEnable has ruled
    // that out, so the charge is really taken. A hero without user data casts without paying.
    user->AddSkill(-1);
  }
  GetPlayerAniProperty()->_fSkillDuration = kSkillDuration;
  if (ActorAniStateBase* running = GetCurAniState()) running->DoBlendStop();
  m_fDestRotationZ = IFloat::Zero;
  DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_SKILL);
}

void ShootingPlayer::OnSkillAniStateStart() const {
  // One bit for each player: ID 2 sets the value 4. A negative ID must be kept out, since shifting
  // by it is undefined.
  if (m_iPlayerID >= 0) ShootingField::ms_iPlaySkill |= 1 << m_iPlayerID;
}

void ShootingPlayer::OnSkillAniStateEnd() {
  if (m_iPlayerID >= 0) ShootingField::ms_iPlaySkill &= ~(1 << m_iPlayerID);
  SetInvalid(IFloat::iOne, false);
}

void ShootingPlayer::OnSkillResult() {
  // A cycle of 0.5 gives 2 / 0.5 = 4 hits. A cycle of zero gives none instead of a division by
  // zero.
  m_iSkillHitRemains = IFloat::DivideOrZero(kSkillDuration, m_kSkillResultData.m_fSkillHitCycle).AsInt();
}

void ShootingPlayer::SkillResultProcess() {
  const SkillResultData& skill = m_kSkillResultData;
  if (m_iSkillHitRemains <= 0 || m_kSkillHitTimer.GetElapsedTime() < skill.m_fSkillHitCycle) return;
  const IFloat angle = GetFireRotationY();
  // Half the height ahead, so that the area begins at the hero: with a height of 10 the centre
  // lies 5 in front.
  const IVector3 ahead{IFloat::Zero, IFloat::Zero, skill.m_fSkillHeight * IFloat::iHalf};
  const IVector3 center = GetCollisionPos() + GetRotation(angle) * ahead;
  const ShootingField::Actors hit = ShootingField::current().FindActorsInRange(
      eActorType::Actor, center, angle, skill.m_fSkillWidth, skill.m_fSkillHeight, eTeam::Enemy);
  if (!hit.empty()) ShakeCamera();
  for (ShootingActorBase* actor : hit) {
    actor->DoDamage(skill.m_fSkillDamage, this, IFloat::ZeroDot1, IsArmorBreaker());
  }
  m_kSkillHitTimer.Reset();
  // A hit is used up even if nobody stood in the area, so the skill ends after its count of cycles
  // either way.
  --m_iSkillHitRemains;
}

// --- hits ---

void ShootingPlayer::DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) {
  if (m_iPlayerID >= 0 && (ShootingField::ms_iPlaySkill & 1 << m_iPlayerID) != 0) return;
  ShootingActorBase::DoDamage(fDamage, kAttacker, fInvalidTime, bArmorBreak);
  ShakeCamera();
  if (aniProperty) aniProperty->_bDamage = true;
}

void ShootingPlayer::SetHP(IFloat fHP) {
  // Rests below 0.1 count as nothing, so 0.05 or a negative value becomes 0 while 0.1 stays.
  // Otherwise a hero could live on with points too few to see.
  ShootingActorBase::SetHP(fHP < IFloat::ZeroDot1 ? IFloat::Zero : fHP);
  ShootingField::current().GetHUD().UpdateHP(m_iPlayerID);
}

bool ShootingPlayer::CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) {
  if (!ShootingActorBase::CheckCollision(kOther, bBaseCheck)) return false;
  const bool body = kOther.GetActorType() == eActorType::Actor;
  // Anything but an actor gets 1, a boss gets 0 and other actors get the hero's own damage. IsBoss
  // is asked of actors only.
  const IFloat given = !body ? IFloat::iOne : kOther.IsBoss() ? IFloat::Zero : GetDamage();
  Exchange(kOther, kOther.GetDamage(), body ? IFloat::iOne : IFloat::ZeroDot1, given, IFloat::Zero);
  return true;
}

// --- death ---

// Leaves items around the place, for the player's next hero to begin with.
void ShootingPlayer::DoDead() {
  struct Left {
    std::int32_t iAngle, iItemID;
  };
  // Five places 72 degrees apart on a circle around the hero: item 2 at 0, 72 and 288, item 3 at
  // 144 and 216. They are left only if the player can still continue.
  static constexpr Left kLeft[] = {{0, 2}, {72, 2}, {288, 2}, {144, 3}, {216, 3}};
  ShootingActorBase::DoDead();
  const ShootingUserData* user = GetUserData();
  if (user && user->EnableContinue()) {
    for (const Left& left : kLeft) {
      const IVector3 place = GetCollisionPos() + GetRotation(IFloat::Create(left.iAngle)) * IVector3::Forward;
      ShootingField::current().SpawnItem(left.iItemID, place, m_eHeroType, true);
    }
  }
  DropChargeShield();
  m_iLastPhaseLevelID = -1;
  SetPower(IFloat::Zero);
  SetHitPoint(false);
  PlayDeadPhase();
}

}  // namespace client
