/*
 * Sets up a hero, runs its tick and turns its power into a weapon phase. InitHero mixes the hero's
 * row with the player's item levels and must run before the hero is simulated, as power and phase
 * rest on its values. Simulate first works out whether the ground came or went, then runs the base
 * tick, and after that target, charge, skill, movement, animation and weapons. TransformRender
 * only carries the result over to the scene. Changes of power pass through SetPower, which keeps
 * the phase and the weapons in step.
 */
#include "games/shooting/hero/shooting_player.h"

#include <algorithm>
#include <utility>

#include "engine/animation/head_look.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "games/shooting/actor/shooting_collider.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/hero/particle_changer.h"
#include "games/shooting/hero/player_ani_states.h"
#include "games/shooting/hero/player_states.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/hero/shooting_weapon.h"
#include "games/shooting/track/track_motion.h"
#include "games/shooting/weapon/turret_group.h"

namespace client {

void PlayerPhaseData::describe(engine::Description& d) {
  d.field("landingClip", &PlayerPhaseData::m_strLandingFireClipName);
  d.field("flyingClip", &PlayerPhaseData::m_strFlyingFireClipName).field("powerMin", &PlayerPhaseData::m_iPowerMin);
}

void ShootingPlayer::describe(engine::Description& d) {
  ShootingActorBase::describe(d);
  using C = ShootingPlayer;
  d.field("m_transHitPoint", &C::m_transHitPoint).field("m_kHeroCollider", &C::m_kHeroCollider);
  d.field("m_transLandingColliderPos", &C::m_transLandingColliderPos);
  d.field("m_transFlyingColliderPos", &C::m_transFlyingColliderPos).field("m_listPhaseData", &C::m_listPhaseData);
  d.field("JetPackRoot", &C::JetPackRoot).field("JetPackParticle", &C::JetPackParticle);
  d.field("m_kFXMove", &C::m_kFXMove).field("m_kHeadLook", &C::m_kHeadLook);
}

void ShootingPlayer::onCreate() {
  m_eClassType = eShootingActorClassType::Player;
  m_eTeam = eTeam::Player;
  // Takes inactive objects too, since a weapon or turret may be switched off when the hero is
  // created.
  const auto below = [this]<class T>(std::vector<engine::Ref<T>>& list) {
    for (T* found : object().allBelow<T>(engine::Include::Inactive)) list.emplace_back(found);
  };
  below(m_listTurretGroup);
  below(m_listWeaponObject);
  for (const auto& group : m_listTurretGroup) group->SetTurretGroup(*this);
  for (const auto& weapon : m_listWeaponObject) weapon->SetOwner(*this);
  // The scene's float positions are turned into fixed point once, here, and the simulation then
  // uses only these copies.
  if (m_transLandingColliderPos) m_vecLandingColPos = IVector3::Create(m_transLandingColliderPos->localPosition());
  if (m_transFlyingColliderPos) m_vecFlyingColPos = IVector3::Create(m_transFlyingColliderPos->localPosition());
  ShootingActorBase::onCreate();
}

ShootingUserData* ShootingPlayer::GetUserData() const { return ShootingField::current().GetUserData(m_iPlayerID); }

// --- its life ---

void ShootingPlayer::InitHero(std::int32_t iPlayerID, const HeroData& kData) {
  using Item = eShootingReadyItemIndex;
  const auto level = [iPlayerID](Item eItem) {
    return ShootingField::current().GetUserParam(iPlayerID, static_cast<std::int32_t>(eItem));
  };
  // Clears away what an earlier use of this object left; SetPhase at the end brings out the
  // weapons that fit the new values.
  for (const auto& weapon : m_listWeaponObject) weapon->DespawnWeapon();
  m_iPlayerID = iPlayerID;
  m_eHeroType = kData.m_eHeroDefine;
  // A row with 100 HP and a constant of 10 gives 130 at item level 3.
  m_iMaxHP = m_iHP = kData.m_iMaxHP + kData.m_fHPConst * level(Item::IncreaseMaxHP);
  m_fDefaultSpeed = m_fSpeed = kData.m_fSpeed;
  m_fChargeSpeed = kData.m_fChargeSpeed;
  m_fArmor = kData.m_fArmor;
  m_iChargeShieldID = kData.m_iChargeShieldID;
  m_iDamage = IFloat::iOne;
  m_iSkillHitRemains = 0;
  m_bFireReserve = m_bFire = m_bChargePress = m_bMove = false;
  m_kChargeShield.reset();
  m_kFireTarget.reset();
  // The row may allow more phases than the list holds. The smaller count wins, as SetPhase uses it
  // to index the list.
  m_iMaxPhaseLevel = std::min(static_cast<std::int32_t>(m_listPhaseData.size()), kData.m_iMaxPhaseLevel);
  // Must come out above zero, because SetPhase divides by it.
  m_fMaxPower = kData.m_iMaxPower + kData.m_fPowerConst * level(Item::IncreaseDamage);
  m_fPower = IFloat::Zero;
  // A maximum of 150 gives a factor of 1.5.
  m_fDamageFactor = m_fMaxPower / IFloat::iHundred;
  m_iMaxSkill = kData.m_iMaxSkill;
  // Even level 0 counts as one step: with a constant of 0.1, damage 50 becomes 55 at level 0 and
  // 65 at level 2.
  const IFloat stronger = kData.m_fSkillConst * (level(Item::IncreaseSkill) + 1);
  m_kSkillResultData = {kData.m_fSkillDamage + kData.m_fSkillDamage * stronger, kData.m_fSkillHitCycle,
                        kData.m_fSkillWidth, kData.m_fSkillHeight};
  // Taken from the track now, so that the first tick does not mistake the present ground for a
  // landing or a take-off.
  m_bIsLanding = TrackMotion::Now().IsOnGround();
  // Makes any level from 0 up count as new, so SetPhase does not stop early but goes through the
  // weapons.
  m_iLastPhaseLevelID = -1;
  SetPhase();
}

void ShootingPlayer::OnStartStage() {
  m_fDestRot = IFloat::Zero;
  // A hero in any other state is left in it.
  if (IsState(eActorState::NewSpawn)) ChangeState(eActorState::Active, false, true);
}

void ShootingPlayer::SpawnInit() {
  ShootingActorBase::SpawnInit();
  m_fCurrRot = m_fDestRot = m_fDestRotationZ = IFloat::Zero;
  m_iMassPoint = MassPoint::None;
  if (m_kFXMove) m_kFXMove->stopAndClear();
  // Relies on m_bIsLanding, so InitHero or a tick must have set it before.
  ShowJetPack(!m_bIsLanding);
}

void ShootingPlayer::OnSpawn() {
  ShootingActorBase::OnSpawn();
  StopMove();
  SetHitPoint(false);
}

void ShootingPlayer::OnDespawn() {
  ShootingActorBase::OnDespawn();
  for (const auto& weapon : m_listWeaponObject) weapon->DespawnWeapon();
  object().setActive(false);
  // No player owns the hero from here on. PlayerState_Despawn reads any ID below zero this way.
  m_iPlayerID = -1;
}

std::unique_ptr<ProcessBase> ShootingPlayer::CreateState(eActorState eState) {
  // The delay starts anew at each entry into Active, after a respawn as well as after a ceremony.
  if (eState == eActorState::Active && m_bAutoFire) m_kAutoFireDelayTimer.Reset();
  return CreatePlayerState(eState, *this);
}

void ShootingPlayer::Simulate() {
  const bool landing = TrackMotion::Now().IsOnGround();
  // Both flags compare the new ground with the last tick's, so they must be set before
  // m_bIsLanding is overwritten. Each holds for one tick: air then ground gives a landing start,
  // and ground again gives none.
  m_bLandingStart = landing && !m_bIsLanding;
  m_bFlyStart = !landing && m_bIsLanding;
  m_bIsLanding = landing;
  if (m_bLandingStart || m_bFlyStart) SetLandingCollider();
  ShootingActorBase::Simulate();
  ShootingActorBase* boss = ShootingField::current().GetBoss();
  const bool aims = ShootingLimits::m_bUseBossLimit && landing && boss;
  // Cleared in each tick without a boss fight on the ground, so the hero never keeps aiming at a
  // boss that has gone.
  m_kFireTarget = aims ? boss->FindNearestCollider(*this) : nullptr;
  ChargeProcess();
  SkillResultProcess();
  LookAtTarget();
  UpdateTransform();
  if (aniProperty) aniProperty->_bFly = !landing;
  // In other states the animation belongs to the state, such as death or ceremony, and locomotion
  // must not disturb it.
  if (IsState(eActorState::Active) && ShootingField::current().IsPlaying()) {
    // A hero that stands still goes on walking while the track runs below it.
    DoAnimationLocomotion(m_bMove || TrackMotion::Now().m_fSpeed > IFloat::Zero);
    DoAnimationLocomotionSpeed(GetSpeed(false));
    FireByItself();
  }
  // After UpdateTransform, so that the weapons follow the hero's place of this tick.
  for (const auto& weapon : m_listWeaponObject) weapon->Simulate();
}

// --- its look ---

void ShootingPlayer::TransformRender() {
  object().setPose(m_vPosition.AsVector3(), GetRotationYZ().AsQuaternion());
  for (const auto& weapon : m_listWeaponObject) weapon->TransformRender();
  if (!m_bHitPointActive || !m_transHitPoint) return;
  const IVector3& place = m_kHeroCollider ? m_kHeroCollider->GetCollisionPos() : GetCollisionPos();
  m_transHitPoint->setPosition(place.AsVector3());
}

void ShootingPlayer::ShowJetPack(bool bShow) const {
  if (JetPackRoot) JetPackRoot->setActive(bShow);
}

// Only while the hero fights: it may have died while it took off.
void ShootingPlayer::SetHitPoint(bool bShow) {
  m_bHitPointActive = bShow && IsState(eActorState::Active);
  if (m_transHitPoint) m_transHitPoint->setActive(m_bHitPointActive);
  // Simulate moves the collider only when the ground changes, so its place is set here for a hero
  // that has just become active.
  if (bShow) SetLandingCollider();
}

void ShootingPlayer::SetLandingCollider() const {
  if (m_kHeroCollider) m_kHeroCollider->SetLocalPos(m_bIsLanding ? m_vecLandingColPos : m_vecFlyingColPos);
}

void ShootingPlayer::LookAtTarget() {
  if (!m_kHeadLook) return;
  if (m_kHeadLook->enabled() != static_cast<bool>(m_kFireTarget))
    m_kHeadLook->setEnabled(static_cast<bool>(m_kFireTarget));
  if (!m_kFireTarget) return;
  m_kHeadLook->target = m_kFireTarget->object().position();
  m_kHeadLook->step();
}

void ShootingPlayer::InitAnimationState(bool bInitState) {
  // Must come before the base call: without the property GetAniStateBase has no state to give.
  PrepareAniProperty<ShootingPlayerAniStateProperty>();
  ShootingActorBase::InitAnimationState(bInitState);
}

ShootingPlayerAniStateProperty* ShootingPlayer::GetPlayerAniProperty() const {
  // The cast holds because InitAnimationState prepares the property with exactly this type.
  return static_cast<ShootingPlayerAniStateProperty*>(aniProperty.get());
}

std::unique_ptr<ActorAniStateBase> ShootingPlayer::GetAniStateBase(eActorAnimationState eState) {
  return aniProperty ? CreatePlayerAniState(eState, *GetPlayerAniProperty(), *this) : nullptr;
}

// --- power ---

void ShootingPlayer::SetPower(IFloat fPower) {
  m_fPower = IFloat::Clamp(fPower, IFloat::Zero, m_fMaxPower);
  SetPhase();
}

const PlayerPhaseData* ShootingPlayer::GetValidPhaseData() const {
  // Null while the power is below the first phase. Otherwise it points into the list, so it must
  // not outlive a change of that list.
  return m_iLastPhaseLevelID < 0 ? nullptr : &m_listPhaseData[static_cast<std::size_t>(m_iLastPhaseLevelID)];
}

void ShootingPlayer::SetPhase() {
  // Rounded to whole percent: 45 of 150 gives 30. With phases from 0, 30 and 60 percent the search
  // runs down from the last one and stops at level 1; if none fits, it ends at -1.
  const std::int32_t percent = IFloat::RoundToInt(m_fPower / m_fMaxPower * IFloat::iHundred);
  std::int32_t level = m_iMaxPhaseLevel - 1;
  while (level >= 0 && percent < m_listPhaseData[static_cast<std::size_t>(level)].m_iPowerMin) --level;
  // Stores the new level and compares it with the old one in one step, so weapons are touched only
  // when the phase really changes.
  if (level == std::exchange(m_iLastPhaseLevelID, level)) return;
  for (const auto& weapon : m_listWeaponObject) {
    // A weapon whose own level lies above the new one is dropped; the others are spawned at the
    // new level.
    level < weapon->GetValidPhaseLevel() ? weapon->DropWeapon() : weapon->SpawnWeapon(level);
  }
}

}  // namespace client
