/*
 * Runs an ordinary enemy from spawn to its return to the pool: movement, weapons, hits and the HP
 * bar. SetUnitData gives it HP, speed and mode, SpawnInit clears what a former life left, and
 * Simulate then drives it each game frame. Two sets of weapons work side by side: one phase weapon
 * chosen by HP share, and attack weapons that are started by index and come in a ground and an air
 * version. Objects are reused, so both DoDead and OnDespawn stop the weapons and release the bar.
 */
#include "games/shooting/enemy/shooting_enemy.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "engine/scene/description.h"
#include "foundation/object_pooling_manager.h"
#include "games/shooting/actor/shooting_ani_states.h"
#include "games/shooting/actor/shooting_factors.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/actor/simple_material_control.h"
#include "games/shooting/data/shooting_data_manager.h"
#include "games/shooting/enemy/enemy_states.h"
#include "games/shooting/track/track_motion.h"
#include "lockstep/actor/animation_controller.h"

namespace client {

void EnemyAttackInfo::describe(engine::Description& d) {
  using C = EnemyAttackInfo;
  // Each attack pairs a ground and an air version; which one is used depends on m_bIsLanding at
  // the time of the call.
  d.field("difficulty", &C::m_iDifficulty);
  d.field("landingAttack", &C::m_eLandingAttack).field("landingWeapon", &C::m_kLandingAttackWeapon);
  d.field("flyingAttack", &C::m_eFlyingAttack).field("flyingWeapon", &C::m_kFlyingAttackWeapon);
}

void EnemyPhaseData::describe(engine::Description& d) {
  using C = EnemyPhaseData;
  d.field("weapon", &C::m_kPhaseWeapon).field("hpMin", &C::m_iHPMin).field("hpMax", &C::m_iHPMax);
}

void ShootingEnemy::describe(engine::Description& d) {
  ShootingActorBase::describe(d);
  using C = ShootingEnemy;
  d.field("m_iClearBulletRadius", &C::m_iClearBulletRadius).field("m_transLandingHPPos", &C::m_transLandingHPPos);
  d.field("m_transFlyingHPPos", &C::m_transFlyingHPPos).field("m_bOnlyFlyDead", &C::m_bOnlyFlyDead);
  d.field("m_listAttackInfo", &C::m_listAttackInfo).field("m_listPhaseData", &C::m_listPhaseData);
}

void ShootingEnemy::onCreate() {
  // Class and team are set before the weapons are set up with this actor.
  m_eClassType = eShootingActorClassType::Enemy;
  m_eTeam = eTeam::Enemy;
  for (const EnemyAttackInfo& attack : m_listAttackInfo) {
    attack.m_kLandingAttackWeapon.InitWeapon(*this);
    attack.m_kFlyingAttackWeapon.InitWeapon(*this);
  }
  // Sorted from the highest minimum down, so that minima of 0, 50 and 30 become 50, 30 and 0.
  // SetPhase takes the first phase that fits, so where ranges overlap the higher one wins.
  // m_iCurrPhaseIndex counts in this order, so the list mustn't be sorted again later.
  std::ranges::stable_sort(m_listPhaseData, std::greater(), &EnemyPhaseData::m_iHPMin);
  for (const EnemyPhaseData& phase : m_listPhaseData) phase.m_kPhaseWeapon.InitWeapon(*this);
  ShootingActorBase::onCreate();
}

std::unique_ptr<ProcessBase> ShootingEnemy::CreateState(eActorState eState) { return CreateEnemyState(eState, *this); }

// --- its life ---

void ShootingEnemy::SetUnitData(const UnitData& kData, const ShootingWaveData* kWaveData, IFloat fGroupSpeed,
                                OnShootingActorCommonFunc funcOnDespawn) {
  // Only the address is kept, and DoDead still reads it, so the data must outlive the enemy.
  m_kUnitData = &kData;
  m_kWave.Set(kWaveData);
  m_funcOnDespawn = std::move(funcOnDespawn);
  const EnemyData* row = ShootingDataManager::Instance().GetEnemyData(kData.m_iEnemyID);
  // An enemy without a row gets a base HP of 1 and no score.
  const IFloat hp = row ? row->m_fHP : IFloat::iOne;
  m_fDamageFactor = IFloat::Create(ShootingFactors::Damage());
  m_iMaxHP = m_iHP = ShootingFactors::HP(hp);
  m_iDamage = hp * m_fDamageFactor;
  m_iDeadScore = row ? ShootingFactors::Score(row->m_iScore) : 0;
  m_fSpeed = m_fDefaultMoveSpeed = kData.m_fMoveSpeed + fGroupSpeed;
  m_fDefaultAngleY = kData.m_fStartUnitAngle;
  m_eMoveType = kData.m_eMoveType;
  m_bIsLanding = kData.m_bLanding;
  m_bTransformRotate = kData.m_bTransformRotate;
  // Forgets the former phase, so SetPhase below chooses afresh and has no old weapon to stop.
  m_iCurrPhaseIndex = -1;
  SetPhase();
}

void ShootingEnemy::SpawnInit() {
  ShootingActorBase::SpawnInit();
  // A reused object still holds the values of its last life, and these would let it start in the
  // middle of a dash or a hover.
  m_fStartSpeed.reset();
  m_vecDashDir.reset();
  m_kFollowTarget.reset();
  m_fHoveringStartTick.reset();
  m_bHoveringEnd = false;
  m_vecSpawnPosition = m_vPosition;
  // Chosen again here, since the HP or the index may have changed since SetUnitData.
  SetPhase();
  if (ShootingAniStateProperty* property = GetShootingAniProperty()) property->_bOnlyFlyDead = m_bOnlyFlyDead;
}

void ShootingEnemy::OnSpawn() {
  ShootingActorBase::OnSpawn();
  SetFXListSmart();
  if (m_animation) m_animation->SetRendererCheck(true);
  if (SimpleMaterialControl* look = GetMatController()) look->Restore();
  m_fSpeedAccStartTime = GetSpawnElapsedTime();
  if (m_kWave) m_kWave.Start();
  PlayEffectAni("idle_01", 0);
}

void ShootingEnemy::OnDespawn() {
  ShootingActorBase::OnDespawn();
  ChangePhase(-1);
  // Needed besides ChangePhase, which leaves the attack weapons alone when no phase was running.
  StopAttackWeapon(-1);
  ReleaseGauge();
  m_kWave.Clear();
  ObjectPoolingManager::DeactiveObject(object(), ePool::ShootingEnemy);
}

void ShootingEnemy::DoDead() {
  ShootingActorBase::DoDead();
  // Ends the phase at once, so that Simulate can't start its weapon again while the death plays.
  ChangePhase(-1);
  StopAttackWeapon(-1);
  ReleaseGauge();
  if (m_kUnitData == nullptr) return;
  // An item drops only for a kill with a known attacker, whose hero type goes into the spawn.
  if (m_kUnitData->m_iDropItemID > 0 && GetLastAttacker()) {
    ShootingField::current().SpawnItem(m_kUnitData->m_iDropItemID, m_vPosition, GetLastAttacker()->GetHeroType(),
                                       false);
  }
  if (m_kUnitData->m_bEnableDeadPhase) PlayDeadPhase();
}

void ShootingEnemy::Simulate() {
  constexpr IFloat kTimeToComeIn = IFloat::iFive;
  ShootingActorBase::Simulate();
  // Taken before this frame's movement, so it tells where the enemy stood at the end of the last
  // one.
  const bool out = ShootingLimits::GetEnemyLimit().IsOutScreen(GetCollisionPos()) != eLimitSide::None;
  if (!m_bInScreen) {
    // Enemies may start outside the limits, so leaving counts only after they have come in. One
    // that hasn't come in after five seconds is treated as if it had, and despawns in the next
    // frame it is still outside.
    m_bInScreen = !out || GetSpawnElapsedTime() > kTimeToComeIn;
  } else if (out && !IsState(eActorState::Despawn)) {
    // Returns at once, so an enemy that is leaving neither moves nor fires in this frame.
    return ChangeState(eActorState::Despawn);
  }
  if (m_bIsLanding) {
    // The ground passes by under a landed enemy, so its spawn place has to travel with the track
    // for anything measured from it to stay right.
    m_vecSpawnPosition.Y = GetLandPosY();
    m_vecSpawnPosition.Z -= TrackMotion::Now().m_fMoveDelta;
  }
  UpdateTransform();
  if (aniProperty) aniProperty->_bFly = !m_bIsLanding;
  DoAnimationLocomotion(m_fSpeed > IFloat::Zero);
  DoAnimationLocomotionSpeed(m_fSpeed);
  if (m_bInScreen && IsState(eActorState::Active) && m_iCurrPhaseIndex >= 0) {
    EnemyWeapon& weapon = m_listPhaseData[static_cast<std::size_t>(m_iCurrPhaseIndex)].m_kPhaseWeapon;
    // Started here and not in ChangePhase, so the weapon waits until the enemy is on screen. It
    // also starts anew whenever it has run out during the phase.
    if (!weapon.IsActive()) weapon.StartWeapon();
    weapon.Simulate();
  }
  // Only the version for the present mode moves on; the other stands still until the enemy changes
  // mode.
  for (EnemyAttackInfo& attack : m_listAttackInfo) attack.GetWeapon(m_bIsLanding).Simulate();
}

void ShootingEnemy::TransformRender() {
  ShootingActorBase::TransformRender();
  if (!IsState(eActorState::Active)) return;
  // Goes through the weapons of all phases, not just the present one.
  for (const EnemyPhaseData& phase : m_listPhaseData) phase.m_kPhaseWeapon.TransformRender();
  for (EnemyAttackInfo& attack : m_listAttackInfo) attack.GetWeapon(m_bIsLanding).TransformRender();
}

// --- its weapons ---

void ShootingEnemy::ChangePhase(std::int32_t iPhase) {
  // The new index is stored first; the old one then tells which weapon to stop.
  const std::int32_t last = std::exchange(m_iCurrPhaseIndex, iPhase);
  // Without a former phase, or with the same one, nothing is stopped and a running weapon carries
  // on.
  if (last < 0 || last == iPhase) return;
  m_listPhaseData[static_cast<std::size_t>(last)].m_kPhaseWeapon.StopWeapon();
  StopAttackWeapon(-1);
}

void ShootingEnemy::SetPhase() {
  // 150 of 600 HP is a share of 0.25 and is checked as 25.
  const std::int32_t percent = (GetHPShare() * IFloat::iHundred).AsInt();
  const auto phase = std::ranges::find_if(m_listPhaseData, [percent](const auto& p) { return p.CheckPhase(percent); });
  // -1 stands for no phase, and Simulate then runs no phase weapon.
  ChangePhase(phase == m_listPhaseData.end() ? -1 : static_cast<std::int32_t>(phase - m_listPhaseData.begin()));
}

// Plays the attack's clip only; the weapon itself is started by StartAttackWeapon.
void ShootingEnemy::DoAttack(std::int32_t iIndex) {
  // A negative index becomes a huge unsigned number and is turned away by the size check.
  const auto index = static_cast<std::size_t>(iIndex);
  if (index >= m_listAttackInfo.size()) return;
  const EnemyAttackInfo& attack = m_listAttackInfo[index];
  const eActorAnimationDefine motion = m_bIsLanding ? attack.m_eLandingAttack : attack.m_eFlyingAttack;
  ActorAniStateBase* running = GetCurAniState();
  // An attack for difficulty 3 is left out at difficulty 2. Without a running animation state
  // there is nothing to play the clip on.
  if (ShootingField::ms_iDeployDifficulty < attack.m_iDifficulty || running == nullptr) return;
  if (motion != eActorAnimationDefine::ACTOR_ANI_NONE) running->DoAnimationLegacy(motion, IFloat::iOne, false);
}

void ShootingEnemy::StartAttackWeapon(std::int32_t iIndex) {
  const auto index = static_cast<std::size_t>(iIndex);
  if (index < m_listAttackInfo.size()) m_listAttackInfo[index].GetWeapon(m_bIsLanding).StartWeapon();
}

// Stops the ground and the air weapon, since it may have landed meanwhile.
void ShootingEnemy::StopAttackWeapon(std::int32_t iIndex) {
  for (std::size_t i = 0; i < m_listAttackInfo.size(); ++i) {
    // A negative index means all attacks, so -1 stops the whole list.
    if (iIndex >= 0 && static_cast<std::size_t>(iIndex) != i) continue;
    m_listAttackInfo[i].m_kLandingAttackWeapon.StopWeapon();
    m_listAttackInfo[i].m_kFlyingAttackWeapon.StopWeapon();
  }
}

IFloat ShootingEnemy::GetClearBulletRadius() const {
  // The radius is given in hundredths, so 150 becomes 1.5; negative values count as 0.
  return IFloat::Create(std::max(m_iClearBulletRadius, 0)) * IFloat::ZeroDot01;
}

// --- its hits ---

void ShootingEnemy::DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) {
  constexpr engine::Color kFlash{2, 0.8f, 0.8f, 1};
  // Comes first, so the HP read below is what the hit has left.
  ShootingActorBase::DoDamage(fDamage, kAttacker, fInvalidTime, bArmorBreak);
  // The bar appears with the first wound, not at full health, and a killing blow doesn't bring up
  // a new one.
  if (GetHP() > IFloat::Zero && GetHP() < GetMaxHP()) {
    if (m_kUIEnemyState) {
      m_kUIEnemyState->UpdateEnemyState();
    } else {
      // The bar comes from the HUD and is kept until ReleaseGauge gives it back.
      m_kUIEnemyState = ShootingField::current().GetHUD().GetEnemyStateItem(*this);
    }
  }
  SetColorChange(IFloat::Zero2, kFlash);
}

bool ShootingEnemy::CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) {
  if (!ShootingActorBase::CheckCollision(kOther, bBaseCheck)) return false;
  if (kOther.GetActorType() == eActorType::Actor) {
    // A hero's touch passes 1 in place of the other's damage, and a tenth of this enemy's own
    // damage as the last value: 4 for a damage of 40.
    Exchange(kOther, IFloat::iOne, IFloat::Zero, GetDamage(), IFloat::ZeroDot1 * GetDamage());
  } else {
    Exchange(kOther, kOther.GetDamage(), IFloat::Zero, GetDamage(), IFloat::Zero);
  }
  return true;
}

// --- its bar ---

void ShootingEnemy::ReleaseGauge() {
  // The pointer is cleared before the release, so the second call, from OnDespawn after DoDead,
  // finds null and does nothing.
  if (ShootingGauge* gauge = std::exchange(m_kUIEnemyState, nullptr)) gauge->Release();
}

void ShootingEnemy::onFrame() {
  // The position follows with each drawn frame, while the amount shown changes only with a hit.
  if (m_kUIEnemyState) m_kUIEnemyState->UpdateEnemyStatePosition();
}

engine::Vec3 ShootingEnemy::GetHPLocalPosition() const {
  // Chosen at each call, so the bar shifts to the other anchor when the enemy lands or takes off.
  const auto& anchor = m_bIsLanding ? m_transLandingHPPos : m_transFlyingHPPos;
  if (!anchor) return engine::Vec3(0);
  const engine::Vec3 place = anchor->localPosition();
  // Z changes its sign, so callers mustn't flip it again; without an anchor the result is zero.
  return {place.x, place.y, -place.z};
}

}  // namespace client
