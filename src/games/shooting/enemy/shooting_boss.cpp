/*
 * Carries a boss through its life: data is loaded, a phase is chosen from its HP, and that phase's
 * steps and the weapons run once a game frame until it dies or leaves. InitBossData has to come
 * before SetPhase, which reads the boss data and the phase list it fills. SetPhase ends the old
 * phase through ResetPhase and starts the new one through StartPhase, and Simulate then steps it
 * while IsFighting holds. A boss called by another keeps no HP of its own: it copies its
 * summoner's each frame and hands its damage on to it. A wave boss skips the choice by HP and
 * plays one phase built from its wave data.
 */
#include "games/shooting/enemy/shooting_boss.h"

#include <algorithm>
#include <utility>

#include "engine/scene/description.h"
#include "foundation/game_util.h"
#include "games/shooting/actor/shooting_factors.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/actor/simple_material_control.h"
#include "games/shooting/data/shooting_data_manager.h"
#include "games/shooting/enemy/boss_ani_states.h"
#include "games/shooting/enemy/boss_states.h"
#include "games/shooting/enemy/stage_music.h"
#include "games/shooting/track/chunk_item.h"
#include "games/shooting/track/track_motion.h"
#include "lockstep/actor/animation_controller.h"
#include "lockstep/process_invoke.h"

namespace client {

// The template's body stands here and not in the header, so it can only be used from this source
// file.
template <class Call>
void ShootingBoss::EachWeapon(Call call) {
  // The list holds pointers, so the call reaches the boss's own weapons and not copies of the
  // vectors. std::ranges::for_each invokes member function pointers too, which is why
  // &EnemyWeapon::Simulate can be passed as it is.
  for (auto* weapons : {&m_listMainWeapon, &m_listPatternWeapon, &m_listPhaseWeapon}) {
    std::ranges::for_each(*weapons, call);
  }
}

void ShootingBoss::describe(engine::Description& d) {
  // Covers what is laid out on the object beforehand. State that changes in play, such as
  // m_bWeaponSwitched, stays out and is put back by SpawnInit.
  ShootingActorBase::describe(d);
  using C = ShootingBoss;
  d.field("m_fDropGravityScale", &C::m_fDropGravityScale);
  d.field("LeftHand", &C::LeftHand).field("RightHand", &C::RightHand);
  d.field("LeftFoot", &C::LeftFoot).field("RightFoot", &C::RightFoot);
  d.field("FXTarget5", &C::FXTarget5).field("FXTarget6", &C::FXTarget6);
  d.field("WeaponPos1", &C::WeaponPos1).field("WeaponPos2", &C::WeaponPos2).field("WeaponObj", &C::WeaponObj);
  d.field("LimitDeadTime", &C::LimitDeadTime).field("m_listMainWeapon", &C::m_listMainWeapon);
  d.field("m_listPatternWeapon", &C::m_listPatternWeapon).field("m_listPhaseWeapon", &C::m_listPhaseWeapon);
}

void ShootingBoss::onCreate() {
  // Class, team and the boss mark are set first, so they already hold when the weapons and the
  // base class are set up with this actor.
  m_eClassType = eShootingActorClassType::Boss;
  m_eTeam = eTeam::Enemy;
  m_bIsBoss = true;
  EachWeapon([this](const EnemyWeapon& weapon) { weapon.InitWeapon(*this); });
  const auto findBone = [this](engine::Ref<engine::SceneObject>& bone, const char* strName) {
    // A bone that was already assigned is kept; the search by name only fills the empty ones.
    if (!bone) bone = GameUtil::FindChildByName(strName, &object(), true);
  };
  findBone(LeftHand, "Bip001 L Hand");
  findBone(RightHand, "Bip001 R Hand");
  findBone(LeftFoot, "Bip001 L Foot");
  findBone(RightFoot, "Bip001 R Foot");
  ShootingActorBase::onCreate();
}

std::unique_ptr<ProcessBase> ShootingBoss::CreateState(eActorState eState) { return CreateBossState(eState, *this); }

std::unique_ptr<ActorAniStateBase> ShootingBoss::GetAniStateBase(eActorAnimationState eState) {
  // The property is dereferenced for the new state, so without aniProperty there is no state and
  // the caller gets null.
  return aniProperty ? CreateBossAniState(eState, *GetShootingAniProperty(), *this) : nullptr;
}

// Compares identity with the field's one boss, so a called boss or a wave boss doesn't count
// unless the field itself holds it.
bool ShootingBoss::IsStageBoss() const { return ShootingField::current().GetBoss() == this; }

// --- its life ---

void ShootingBoss::LogicInit(const IVector3& vCreatePos, IFloat fCreateRotY) {
  ShootingActorBase::LogicInit(vCreatePos, fCreateRotY);
  // Drops what an earlier use left behind. SetWaveBossData must therefore come after this call, or
  // its mark and its reserved data are lost.
  m_kSummoner.reset();
  m_bWaveBoss = false;
  m_kReserveWaveBossData = nullptr;
}

void ShootingBoss::InitBossData(const BossData& kData, ShootingBoss* kSummoner) {
  // Only the address is kept, so the data has to outlive the boss's use of it.
  m_kBossData = &kData;
  m_kSummoner = kSummoner;
  const EnemyData* row = ShootingDataManager::Instance().GetEnemyData(kData.m_iEnemyID);
  // A called boss takes over its summoner's maximum and present HP. Any other scales the HP of its
  // enemy row, or of 1 where the row is missing.
  m_iMaxHP = kSummoner ? kSummoner->m_iMaxHPValue : ShootingFactors::HP(row ? row->m_fHP : IFloat::iOne);
  m_iHP = m_fStartHP = kSummoner ? kSummoner->GetHP() : m_iMaxHP;
  // A called boss is worth no score, so bosses that share one pool of HP don't pay out for it
  // several times.
  m_iDeadScore = row && !kSummoner ? ShootingFactors::Score(row->m_iScore) : 0;
  m_fDamageFactor = IFloat::Create(ShootingFactors::Damage());
  m_iDamage = m_fDamageFactor * kData.m_fDamage;
  m_fSpeed = kData.m_fSpeed;
  m_bIsLanding = !kData.m_bFly;
  // Has to come before the list is replaced: m_kCurrPhase and the running steps refer to entries
  // of the old list, which the assignment may free or overwrite.
  ResetPhase();
  m_listPhaseInfo = kData.m_listPhaseInfo;
  // Works on the boss's own copy, since Init fits each phase to this boss's maximum HP and the
  // shared data must stay as it is.
  for (BossPhaseInfo& phase : m_listPhaseInfo) phase.Init(m_iMaxHP);
  m_dicMoveData.clear();
  for (const ShootingBossMove* move : object().allBelow<ShootingBossMove>(engine::Include::Inactive)) {
    // Inactive moves are read as well. Where two share an ID, try_emplace keeps the first one
    // found.
    m_dicMoveData.try_emplace(move->GetID(), move->CreateMoveData(kData.m_fDefaultAngle));
  }
}

void ShootingBoss::SpawnInit() {
  ShootingActorBase::SpawnInit();
  const auto has = [this](eActorAnimationDefine eMotion) {
    return m_animation && m_animation->GetAnimationState(GetRealMotionString(eMotion));
  };
  m_bEscape = m_bForceEscape = m_bTargetingPos = m_bPhaseLanding = false;
  m_bFire = true;
  // A swap left from an earlier life is undone by swapping once more, which also clears the flag.
  if (m_bWeaponSwitched) SwitchWeaponPos();
  m_bExistFlyDead = has(eActorAnimationDefine::ACTOR_ANI_FLY_DEAD);
  m_bExistSpawn = has(eActorAnimationDefine::ACTOR_ANI_SPAWN);
  m_processLanding.reset();
}

void ShootingBoss::OnSpawn() {
  ShootingActorBase::OnSpawn();
  if (SimpleMaterialControl* look = GetMatController()) look->Restore();
  SetFXOnActive(false);
}

void ShootingBoss::OnDespawn() {
  ShootingActorBase::OnDespawn();
  // Ends the steps and stops the weapons; after a death this has happened already, and the IsEnd
  // check in ResetPhase keeps the steps from being ended twice.
  ResetPhase();
  object().setActive(false);
}

void ShootingBoss::DoDead() {
  ShootingActorBase::DoDead();
  ResetPhase();
  // The field decides what follows the death of its own boss; another boss just plays its dead
  // phase.
  IsStageBoss() ? ShootingField::current().OnBossDead() : PlayDeadPhase();
}

bool ShootingBoss::IsFighting() const {
  // A wave boss fights whatever the game state is, others only in BossPlay. Both need the Active
  // state and a present phase, so clearing m_kCurrPhase is enough to halt steps and weapons.
  return (ShootingField::current().GetGameState() == eGameState::BossPlay || m_bWaveBoss) &&
         IsState(eActorState::Active) && m_kCurrPhase;
}

void ShootingBoss::Simulate() {
  ShootingActorBase::Simulate();
  // Written straight to m_iHP, past the limits SetHP would apply, so that it matches the summoner
  // exactly before anything below reads it.
  if (m_kSummoner) m_iHP = m_kSummoner->GetHP();
  if (IsFighting()) {
    // Steps run before the weapons and the movement, so a velocity or a weapon they set takes
    // effect in this same frame.
    if (m_processPhase) m_processPhase->Step();
    EachWeapon(&EnemyWeapon::Simulate);
  }
  UpdateTransform();
  if (aniProperty) aniProperty->_bFly = !m_bIsLanding;
  DoAnimationLocomotion(!m_fSpeed.IsZero());
  DoAnimationLocomotionSpeed(m_fSpeed);
  if (!m_processLanding) return;
  // Runs after UpdateTransform, so a vertical velocity it writes here moves the boss from the next
  // frame on.
  if (m_processLanding->IsEnd() || !m_processLanding->OnProcess()) m_processLanding->OnEnd();
}

void ShootingBoss::TransformRender() {
  ShootingActorBase::TransformRender();
  if (IsFighting()) EachWeapon(&EnemyWeapon::TransformRender);
}

// --- phases ---

void ShootingBoss::ResetPhase() {
  m_vecVelocity = IVector3::Zero;
  m_kCurrPhase = nullptr;
  m_iCurrPhaseIndex = -1;
  // The process object stays in place after its end; it isn't stepped again, because m_kCurrPhase
  // is null until StartPhase builds a new one.
  if (m_processPhase && !m_processPhase->IsEnd()) m_processPhase->OnEnd();
  EachWeapon(&EnemyWeapon::StopWeapon);
}

void ShootingBoss::StartPhase(const BossPhaseInfo& kPhase, bool bOneShot) {
  // The steps keep a reference to the phase, so it must live in m_listPhaseInfo or m_kWavePhase
  // and not in a temporary.
  m_kCurrPhase = &kPhase;
  m_processPhase.emplace(*this, kPhase, bOneShot);
  m_processPhase->OnStart();
}

bool ShootingBoss::SetPhase() {
  // The exchange empties the reserve, so the wave phase starts once. It returns false, since no
  // phase chosen by HP has begun.
  if (const WaveBossData* wave = std::exchange(m_kReserveWaveBossData, nullptr)) {
    SetWaveBoss(*wave);
    return false;
  }
  // A wave boss plays its single phase to the end, whatever its HP.
  if (m_bWaveBoss) return false;
  if (GetHP() <= IFloat::Zero || m_listPhaseInfo.empty()) {
    m_kCurrPhase = nullptr;
    return false;
  }
  auto phase = std::ranges::find_if(m_listPhaseInfo, [this](const auto& p) { return p.ValidPhase(GetHP()); });
  // HP that fits no phase falls back to the first one.
  if (phase == m_listPhaseInfo.end()) phase = m_listPhaseInfo.begin();
  // Without this a repeated call would restart the running phase, with its summons and its music.
  if (&*phase == m_kCurrPhase) return false;
  ResetPhase();
  m_fRotationY = m_kBossData->m_fDefaultAngle;
  m_kCurrPhase = &*phase;
  // Set after ResetPhase, which puts it to -1, and before SummonBosses, which looks up start
  // places with it.
  m_iCurrPhaseIndex = static_cast<std::int32_t>(phase - m_listPhaseInfo.begin());
  SummonBosses(*phase);
  m_fArmor = phase->m_fArmor;
  // The boss can't be hurt while it waits for its first pattern and for a while after: a delay of
  // 2 and an invalid time of 1 give 3.
  const IFloat safe = phase->m_fPatternStartDelay + phase->m_fInvalidTime;
  if (!safe.IsZero()) SetInvalid(safe, false);
  if (const ChunkItem* arena = ShootingField::current().GetBossChunk()) {
    m_vecBossStartPos = arena->GetBossStartPos(m_kBossData->m_iID, m_iCurrPhaseIndex, false);
  }
  PlayPhaseMusic(*phase);
  ShootingField::current().GetHUD().UpdateBossHP();
  StartPhase(*phase, false);
  return true;
}

void ShootingBoss::SummonBosses(const BossPhaseInfo& kPhase) {
  ShootingField& field = ShootingField::current();
  const ChunkItem* arena = field.GetBossChunk();
  for (const std::int32_t id : kPhase.m_listSummonBossID) {
    const bool travels = field.GetGameState() == eGameState::Play;
    IVector3 place = arena ? arena->GetBossStartPos(id, m_iCurrPhaseIndex, travels) : IVector3::Zero;
    // X and Y come from the arena, or are zero without one. Z is replaced in both cases: an offset
    // of 3 and a far limit of 20 give 13.
    place.Z = m_kBossData->m_fOffsetZ + ShootingLimits::kBoss.m_fLimitFarZ * IFloat::iOneHalf;
    // Passing this boss as the summoner is what ties the new one to its HP.
    field.SpawnBoss(id, place, this);
  }
}

void ShootingBoss::PlayPhaseMusic(const BossPhaseInfo& kPhase) {
  if (kPhase.m_strBGM.empty()) return;
  if (kPhase.m_fBGMDelay <= IFloat::Zero) return PlayStageMusic(kPhase.m_strBGM);
  // The name is copied into the call, because the phase may be gone by the time the delay is over.
  ShootingField::current().AddProcess(
      std::make_unique<ProcessInvoke>(kPhase.m_fBGMDelay, [music = kPhase.m_strBGM] { PlayStageMusic(music); }));
}

// What it does waits for its entrance. But it is one from the start, so that the track doesn't carry it along.
void ShootingBoss::SetWaveBossData(const WaveBossData& kWaveBossData) {
  m_bWaveBoss = true;
  m_kReserveWaveBossData = &kWaveBossData;
}

// One that passes through shrugs off all but what breaks armour, and leaves when its steps are done.
void ShootingBoss::SetWaveBoss(const WaveBossData& kData) {
  // Ends any steps that still refer to m_kWavePhase before it is overwritten below.
  ResetPhase();
  m_fRotationY = m_kBossData->m_fDefaultAngle;
  m_kWavePhase = {};
  m_kWavePhase.m_iMaxHPPer = m_kWavePhase.m_fArmor = m_fArmor = IFloat::iHundred;
  m_kWavePhase.m_dicPatternData = ShootingDataManager::Instance().GetPatternGroup(kData.m_iPatternGroupID);
  m_kWavePhase.m_bFly = !m_bIsLanding;
  m_kWavePhase.m_listPatternID = kData.m_iPatternIDs;
  // Overrides the HP that InitBossData worked out, so InitBossData has to run earlier.
  m_iMaxHP = m_iHP = m_iMaxHPValue = IFloat::MaxValue;
  m_iDamage = IFloat::iOne;
  m_vecBossStartPos = kData.m_vecStartLocalPos;
  m_bFire = kData.m_bFire;
  StartPhase(m_kWavePhase, true);
}

// --- weapons ---

EnemyWeapon* ShootingBoss::GetWeapon(Weapons eWeapons, std::int32_t iID) {
  // The order must match the enum Weapons, whose value is used as the index without a check.
  const std::array lists{&m_listMainWeapon, &m_listPatternWeapon, &m_listPhaseWeapon};
  std::vector<EnemyWeapon>& list = *lists[eWeapons];
  const auto place = static_cast<std::size_t>(iID);
  // A negative ID turns into a huge unsigned number and fails the size check, so it gives null
  // like an ID past the end.
  return m_bFire && place < list.size() ? &list[place] : nullptr;
}

void ShootingBoss::SwitchWeaponPos() {
  if (!WeaponObj) return;
  const auto& mount = WeaponObj->parent() == WeaponPos1.get() ? WeaponPos2 : WeaponPos1;
  if (!mount) return;
  // Flipped only once both the weapon and the other mount are known to exist, so the flag tells
  // truly whether the weapon is off its first place.
  m_bWeaponSwitched = !m_bWeaponSwitched;
  WeaponObj->setParent(mount.get(), engine::Keep::Local);
  WeaponObj->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
}

engine::SceneObject* ShootingBoss::GetFXAnchor(std::int32_t iAnchor) const {
  const std::array anchors{&LeftHand, &RightHand, &LeftFoot, &RightFoot, &FXTarget5, &FXTarget6};
  // Anchors count from 1. For 0 the subtraction gives -1, which as an unsigned number is out of
  // range and yields null, as 7 does.
  const auto place = static_cast<std::size_t>(iAnchor - 1);
  return place < anchors.size() ? anchors[place]->get() : nullptr;
}

// --- hits ---

// Every phase is played: what a hit takes beyond the present one is lost.
void ShootingBoss::SetHP(IFloat fHP) {
  // In a phase from 5000 down to 3000, a hit that would leave 500 leaves 3000. Without a present
  // phase the HP isn't changed at all.
  if (m_kCurrPhase) m_iHP = IFloat::Max(IFloat::Min(fHP, m_kCurrPhase->m_fMaxHP), m_kCurrPhase->m_fMinHP);
}

void ShootingBoss::Flash() {
  constexpr engine::Color kFlash{1.5f, 1, 1, 1};
  if (!m_bWaveBoss) SetColorChange(IFloat::ZeroDot05, kFlash);
}

void ShootingBoss::DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) {
  if (!IsState(eActorState::Active)) return;
  // The flash belongs to the boss that was struck. The damage may go on to its summoner, which
  // doesn't flash for it.
  Flash();
  DoBossDamage(fDamage, kAttacker, fInvalidTime, bArmorBreak);
}

void ShootingBoss::DoBossDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime, bool bArmorBreak) {
  // Passes up until a boss without a summoner is reached, so the shared HP is changed in one place
  // only.
  if (m_kSummoner) return m_kSummoner->DoBossDamage(fDamage, kAttacker, fInvalidTime, bArmorBreak);
  ShootingActorBase::DoDamage(fDamage, kAttacker, fInvalidTime, bArmorBreak);
  if (IsStageBoss()) ShootingField::current().GetHUD().UpdateBossHP();
}

bool ShootingBoss::CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) {
  if (!ShootingActorBase::CheckCollision(kOther, bBaseCheck)) return false;
  const bool hero = kOther.GetActorType() == eActorType::Actor;
  // A hero's touch passes zero where another actor would pass its own damage, so ramming a boss
  // doesn't wear it down by the hero's damage.
  Exchange(kOther, hero ? IFloat::Zero : kOther.GetDamage(), IFloat::Zero, GetDamage(),
           hero ? IFloat::iOne : IFloat::Zero);
  return true;
}

}  // namespace client
