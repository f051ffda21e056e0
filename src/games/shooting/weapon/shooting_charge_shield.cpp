/*
 * Follows its owner, soaks up hits with its HP and, when charged by a hero, spends what is left as
 * a shot. InitChargeShield or InitShield must set owner and HP before SpawnInit, which places the
 * shield by its owner. The states lead from Ready to Active and Dead, and a charge shield may go
 * back to Ready. HP ties it together: Simulate adds to it, hits take from it, the states watch it,
 * and DoFire turns it into damage. Simulate works in game frames, onFrame only refreshes the look
 * and the HUD.
 */
#include "games/shooting/weapon/shooting_charge_shield.h"

#include <algorithm>
#include <array>

#include "engine/core/clock.h"
#include "engine/graphics/material.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/track/track_motion.h"
#include "games/shooting/weapon/projectile_states.h"
#include "games/shooting/weapon/turret_group.h"
#include "games/shooting/weapon/turret_group_item.h"

namespace client {
namespace {

// The player's ID is added in PlaySFX, so IDs 0 and 1 use 14 and 15 for charging and 16 and 17 for
// shots and hits, without cutting each other off.
constexpr int kChargingChannel = 14, kShieldChannel = 16;  // and the player's number

// Until it is strong enough to count.
class ChargeShieldState_Ready : public ShootingActorState<ShootingChargeShield> {
 public:
  using ShootingActorState::ShootingActorState;
  bool OnProcess() override {
    // A shield that starts with at least 1 HP leaves here at once; Finish then tells this case
    // from a lost owner.
    if (m_kActor.GetHP() >= IFloat::iOne || !m_kActor.IsOwnerActive()) return false;
    // The first charge waits a tenth of a second. After a break the flag is still set, so growth
    // goes on without this wait.
    if (!m_kActor.IsCharging() && m_kTimer.GetElapsedTime() >= IFloat::ZeroDot1) m_kActor.SetCharging(true);
    return true;
  }

 protected:
  void Finish() override { m_kActor.ChangeState(m_kActor.IsOwnerActive() ? eActorState::Active : eActorState::Dead); }

 private:
  FrameTimer m_kTimer;
};

// A hero's that was shot to pieces grows anew.
class ChargeShieldState_Active : public ShootingActorState<ShootingChargeShield> {
 public:
  using ShootingActorState::ShootingActorState;
  // Needed for a shield that skipped the wait in Ready because it had HP from the start.
  // InitShield leaves the charge rate at zero, so there this brings the particles and the sound
  // but no HP.
  void OnStart() override {
    if (!m_kActor.IsCharging()) m_kActor.SetCharging(true);
  }
  bool OnProcess() override {
    return m_kActor.GetHP() > IFloat::Zero && m_kActor.IsOwnerActive() && m_kActor.CheckDuration();
  }

 protected:
  void Finish() override {
    // Returns without SetCharging(false), so that a broken charge shield keeps gaining HP in
    // Ready.
    if (m_kActor.IsChargeShield() && m_kActor.IsOwnerActive()) return m_kActor.ChangeState(eActorState::Ready);
    m_kActor.ChangeState(eActorState::Dead);
    // Ends the growth in Simulate, so the charge doesn't go on rising while the shield is dying
    // and its shot is still to come.
    m_kActor.SetCharging(false);
  }
};

class ChargeShieldState_Dead : public ProjectileState_Dead<ShootingChargeShield> {
 public:
  using ProjectileState_Dead::ProjectileState_Dead;

 protected:
  void Finish() override {
    // Fires before the base ends this state, and from the HP left at that moment. A shield from
    // InitShield passes through here too, but DoFire drops out as its multiplier is zero.
    m_kActor.DoFire();
    ProjectileState_Dead::Finish();
  }
};

}  // namespace

void ShootingChargeShield::describe(engine::Description& d) {
  ShootingActorBase::describe(d);
  using C = ShootingChargeShield;
  d.field("m_kShieldRenderer", &C::m_kShieldRenderer).field("m_kChargeParticle", &C::m_kChargeParticle);
  d.field("m_kHitWaveSizeBase", &C::m_kHitWaveSizeBase).field("m_kHitWaveSizeCurve", &C::m_kHitWaveSizeCurve);
  d.field("ChargingSFX", &C::ChargingSFX).field("FireSFX", &C::FireSFX).field("HitSFX", &C::HitSFX);
}

void ShootingChargeShield::onCreate() {
  m_eClassType = eShootingActorClassType::ChargeShield;
  m_eActorType = eActorType::ChargeShield;
  m_bExistAnimation = false;
  if (m_kShieldRenderer) {
    // The order in the renderer counts: the shield's own material comes first, that of the hit
    // wave second.
    m_kShieldMaterial = m_kShieldRenderer->material(0);
    m_kShieldHitMaterial = m_kShieldRenderer->material(1);
  }
  if (m_kChargeParticle) m_kChargeParticle->stopAndClear();
  // Inactive groups are collected too. Their order here is the order of strength that DoFire
  // relies on.
  for (TurretGroup* group : object().allBelow<TurretGroup>(engine::Include::Inactive)) {
    group->SetTurretGroup(*this);
    m_arrTurretGroups.emplace_back(group);
  }
  ShootingActorBase::onCreate();
}

std::unique_ptr<ProcessBase> ShootingChargeShield::CreateState(eActorState eState) {
  switch (eState) {
    case eActorState::Spawn:
      // The second template argument names the state that follows the spawn.
      return std::make_unique<ProjectileState_Spawn<ShootingChargeShield, eActorState::Ready>>(*this);
    case eActorState::Ready:
      return std::make_unique<ChargeShieldState_Ready>(*this);
    case eActorState::Active:
      return std::make_unique<ChargeShieldState_Active>(*this);
    case eActorState::Dead:
      return std::make_unique<ChargeShieldState_Dead>(*this);
    case eActorState::Despawn:
      return std::make_unique<ProjectileState_Despawn<ShootingChargeShield>>(*this);
    default:
      return nullptr;
  }
}

// --- its life ---

void ShootingChargeShield::Init(ShootingActorBase& kOwner, IFloat fMaxHP, IFloat fHP) {
  SetOwner(&kOwner);
  m_eTeam = kOwner.GetTeam();
  m_eHeroType = kOwner.GetHeroType();
  m_iMaxHP = fMaxHP;
  // Damage starts equal to HP, and DoDamage keeps it so after each hit.
  m_iHP = m_iDamage = fHP;
  // The shown HP starts at the real one, so a reused shield doesn't glide there from its former
  // value.
  m_fTempHP = fHP.AsFloat();
  m_bIsCharging = false;
  m_kHit = {};
  // Zero seconds move nothing, but the new share reaches the material and the particles at once.
  // The maximum must be set by then.
  RefreshMaterial(0);
}

void ShootingChargeShield::InitChargeShield(ShootingActorBase& kOwner, const ChargeShieldData& kData) {
  constexpr std::int32_t kParam = static_cast<std::int32_t>(eShootingReadyItemIndex::IncreaseXPower);
  const std::int32_t level = ShootingField::current().GetUserParam(kOwner.GetPlayerID(), kParam);
  m_bIsChargeShield = true;
  // A duration of zero means no time limit in CheckDuration.
  m_fOffsetRotY = m_fDuration = IFloat::Zero;
  m_vLandingOffset = {IFloat::Zero, kData.m_fLandingOffsetY, kData.m_fOffsetZ};
  m_vFlyingOffset = {IFloat::Zero, IFloat::Zero, kData.m_fOffsetZ};
  // The data holds the radius in hundredths: 50 becomes 0.5.
  SetCollisionRadius(kData.m_fCollisionRadius * IFloat::ZeroDot01);
  Init(kOwner, kData.m_fMaxHP + kData.m_fHPConst * level, IFloat::Zero);
  m_fBulletDamageMultiplier = kData.m_fBulletDamageMultiplier;
  // Must come after Init, which sets the maximum. With 10 HP, 2 more per level, level 3 and a
  // charge time of 4, the maximum is 16 and the rate 4 per second.
  m_fChargeAmountPerSec = m_iMaxHP / kData.m_fChargeTime;
  m_fHitCycle = kData.m_fHitCycle;
  ShootingField::current().GetHUD().SetUIChargeState(kOwner.GetPlayerID(), this);
}

void ShootingChargeShield::InitShield(ShootingActorBase& kOwner, IFloat fHP, const IVector3& vOffset,
                                      IFloat fOffsetRotY, IFloat fDuration) {
  m_bIsChargeShield = false;
  m_vLandingOffset = m_vFlyingOffset = vOffset;
  m_fOffsetRotY = fOffsetRotY;
  m_fDuration = fDuration;
  // With both at zero this kind never grows by charging and never fires.
  m_fBulletDamageMultiplier = m_fChargeAmountPerSec = IFloat::Zero;
  Init(kOwner, fHP, fHP);
}

void ShootingChargeShield::SpawnInit() {
  // Takes the owner's place first, so the base already starts from the right position.
  FollowOwner();
  ShootingActorBase::SpawnInit();
  // Drops the hit material of an earlier life; the first hit of this one puts it back.
  if (m_kShieldRenderer && m_kShieldMaterial) m_kShieldRenderer->setMaterials({m_kShieldMaterial});
}

void ShootingChargeShield::DoDead() {
  ShootingActorBase::DoDead();
  PlayDeadPhase();
}

void ShootingChargeShield::OnDespawn() {
  ShootingActorBase::OnDespawn();
  // Only a charge shield signed on with the HUD, so only that one signs off.
  if (m_bIsChargeShield && GetOwner()) {
    ShootingField::current().GetHUD().SetUIChargeState(GetOwner()->GetPlayerID(), nullptr);
  }
  SetCharging(false);
  object().setActive(false);
}

void ShootingChargeShield::SetCharging(bool bCharging) {
  // Set before the particle check, so that a shield without particles charges as well.
  m_bIsCharging = bCharging;
  if (!m_kChargeParticle) return;
  bCharging ? m_kChargeParticle->play() : m_kChargeParticle->stop();
}

void ShootingChargeShield::FollowOwner() {
  const ShootingActorBase* owner = GetOwner();
  if (owner == nullptr) return;
  // The offset is added along the world's axes and does not turn with the owner; only the rotation
  // below follows it.
  m_vPosition = owner->GetPosition() + (TrackMotion::Now().IsOnGround() ? m_vLandingOffset : m_vFlyingOffset);
  m_fRotationY = owner->GetRotationY() + m_fOffsetRotY;
}

void ShootingChargeShield::Simulate() {
  ShootingActorBase::Simulate();
  FollowOwner();
  if (!m_bIsCharging) return;
  // Grows by a fixed step per game frame, independent of how often the picture is drawn.
  AddHP(m_fChargeAmountPerSec * FrameTimer::ms_fOneFrameTick);
  if (m_kChargingSFXTimer.GetElapsedTime() <= IFloat::Zero2) return;
  m_kChargingSFXTimer.Reset();
  PlaySFX(ChargingSFX, kChargingChannel, true);
}

IFloat ShootingChargeShield::GetFireRotationY() const {
  // Shots go where the owner aims, without the shield's own turn offset.
  return GetOwner() ? GetOwner()->GetFireRotationY() : m_fRotationY;
}

void ShootingChargeShield::SetHP(IFloat fHP) {
  ShootingActorBase::SetHP(fHP);
  if (m_bIsChargeShield && GetOwner()) ShootingField::current().GetHUD().UpdateChargeHP(GetOwner()->GetPlayerID());
}

// --- its shot ---

// Which one follows from the share of the charge: a third of it gives the second of three.
void ShootingChargeShield::DoFire() {
  const IFloat damage = GetHP() * m_fBulletDamageMultiplier;
  // Also guards the lines below: damage above zero needs HP, and an empty list would leave clamp
  // with an upper bound of -1.
  if (damage <= IFloat::Zero || m_arrTurretGroups.empty()) return;
  const auto count = static_cast<std::int32_t>(m_arrTurretGroups.size());
  // With three groups and a maximum of 16, 8 HP give 1, the middle group. A full charge gives 3,
  // which the clamp brings back to 2, the last index.
  const std::int32_t strength = (GetHP() * count / m_iMaxHP).AsInt();
  const TurretGroup& group = *m_arrTurretGroups[static_cast<std::size_t>(std::clamp(strength, 0, count - 1))];
  for (const auto& turret : group.GetTurrets()) {
    turret->SetBaseDamage(damage);
    if (auto* item = dynamic_cast<TurretGroupItem*>(turret.get())) {
      // The bullet gets as much HP as it deals damage. This and the hit cycle must be set before
      // Fire.
      item->GetBulletData().m_iHP = damage;
      item->GetBulletData().m_fHitCycle = m_fHitCycle;
    }
  }
  group.Fire();
  ShootingCamera::ShakeCamera(0.5f, 25, 1.5f);
  PlaySFX(FireSFX, kShieldChannel);
}

// --- its hits ---

bool ShootingChargeShield::CheckCollision(ShootingActorBase& kOther, bool bBaseCheck) {
  if (!ShootingActorBase::CheckCollision(kOther, bBaseCheck)) return false;
  // The shield takes its hit first, so the HP read below is what remained after it.
  DoDamage(kOther.GetDamage(), &kOther, IFloat::Zero, kOther.IsArmorBreaker());
  const bool body = kOther.GetActorType() == eActorType::Actor;
  // Anything that isn't a body, such as a bullet, is dealt the remaining HP; a boss takes nothing,
  // other bodies the shield's damage.
  const IFloat given = !body ? GetHP() : kOther.IsBoss() ? IFloat::Zero : GetDamage();
  kOther.DoDamage(given, this, IFloat::Zero, IsArmorBreaker());
  return true;
}

void ShootingChargeShield::DoDamage(IFloat fDamage, ShootingActorBase* kAttacker, IFloat fInvalidTime,
                                    bool bArmorBreak) {
  constexpr double kSameHit = 0.2;
  ShootingActorBase::DoDamage(fDamage, kAttacker, fInvalidTime, bArmorBreak);
  m_iDamage = GetHP();
  // Only a life's first hit has to add the second material. It must be checked before the hit is
  // noted below, which makes the time valid.
  if (m_kShieldRenderer && m_kShieldHitMaterial && m_kHit.dTime < 0) {
    m_kShieldRenderer->setMaterials({m_kShieldMaterial, m_kShieldHitMaterial});
  }
  const double now = engine::Clock::current().preciseRealTime();
  // Lasting contact doesn't restart the wave each frame: hits by one attacker at 0, 0.1 and 0.25
  // seconds start it at 0 and 0.25. Another attacker starts it at once.
  if (kAttacker && (m_kHit.kActor != kAttacker || now - m_kHit.dTime > kSameHit)) {
    m_kHit = {kAttacker, kAttacker->GetCollisionPos().AsVector3(), now};
  }
  PlaySFX(HitSFX, kShieldChannel);
}

void ShootingChargeShield::PlaySFX(const std::string& strSound, int iChannel, bool bCheckPlaying) const {
  SoundManager::PlaySFX(strSound, iChannel + GetPlayerChannel(), bCheckPlaying);
}

// --- its look ---

void ShootingChargeShield::onFrame() {
  RefreshMaterial(engine::Clock::current().deltaTime());
  if (m_bIsChargeShield && GetOwner())
    ShootingField::current().GetHUD().UpdateChargePosition(GetOwner()->GetPlayerID());
}

void ShootingChargeShield::RefreshMaterial(float fSeconds) {
  constexpr float kHPPerSecond = 10;
  // The shown HP trails the real one by 10 per second, so a drop from 20 to 15 takes half a second
  // to show.
  m_fTempHP = engine::moveTowards(m_fTempHP, GetHP().AsFloat(), kHPPerSecond * fSeconds);
  const float share = m_iMaxHP > IFloat::Zero ? m_fTempHP / m_iMaxHP.AsFloat() : 0;
  if (m_kShieldMaterial) m_kShieldMaterial->setFloat("_Amount", share);
  if (m_kChargeParticle) m_kChargeParticle->object().setLocalScale(engine::Vec3(share));
  if (!m_kShieldHitMaterial || m_kHit.dTime < 0) return;
  const double age = engine::Clock::current().preciseRealTime() - m_kHit.dTime;
  // Only the latest hit is drawn, hence arrays of one.
  const std::array places{engine::Vec4(m_kHit.vPlace, 0)};
  // The curve is read at the hit's age in real seconds. With the default base and curve the wave
  // measures 4 after half a second.
  const std::array sizes{m_kHitWaveSizeBase * m_kHitWaveSizeCurve.evaluate(static_cast<float>(age))};
  m_kShieldHitMaterial->setVectors("_HitPositions", places);
  m_kShieldHitMaterial->setFloats("_HitSizes", sizes);
}

}  // namespace client
