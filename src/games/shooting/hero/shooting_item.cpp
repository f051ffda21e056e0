/*
 * Moves a pick-up from its spawn until a hero takes it or it leaves. LogicInit sets its place and
 * first direction, Simulate moves it and removes it when its time is up, and CheckCollision tells
 * when OnPlayerContact may reward the hero. An item circles, falls onto the track or flies between
 * the edges, and a caught one heads for its hero instead. Motion and edges use m_vecPos, while
 * hits use m_vecCollisionPos, which the camera derives from it after each move.
 */
#include "games/shooting/hero/shooting_item.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/track/track_motion.h"
#include "lockstep/state_hash.h"

namespace client {
namespace {

constexpr IFloat ms_fMagnetRange = IFloat::iOne;

// Value 3 gives 8, so heroes 0 and 3 together make 9. The values must stay from 0 to 31 to fit.
std::int32_t BitOf(eHeroDefine eHero) { return 1 << static_cast<std::int32_t>(eHero); }

IFloat GetLowest() { return TrackMotion::Now().GetPositionY() + IFloat::iHalf; }

}  // namespace

void ShootingItem::describe(engine::Description& d) {
  using C = ShootingItem;
  d.field("m_ePrivateHero", &C::m_ePrivateHero).field("m_iCollisionRadius", &C::m_iCollisionRadius);
  d.field("m_iDuration", &C::m_iDuration).field("m_iSpeed", &C::m_iSpeed);
  d.field("m_strHitFXName", &C::m_strHitFXName).field("m_strHitSFXName", &C::m_strHitSFXName);
  d.field("SFXVolume", &C::SFXVolume);
}

void ShootingItem::onCreate() {
  // An empty list leaves the mask at 0, which IsFor reads as open to everybody.
  for (const eHeroDefine hero : m_ePrivateHero) m_iPrivateHeroBit |= BitOf(hero);
  // 150 becomes 1.5; speed and duration are taken as they stand.
  m_fCollisionRadius = IFloat::Create(m_iCollisionRadius) * IFloat::ZeroDot01;
  m_fSpeed = IFloat::Create(m_iSpeed);
  m_fDuration = IFloat::Create(m_iDuration);
}

// --- its life ---

void ShootingItem::LogicInit(const ShootingItemData& kData, const IVector3& vPos, bool bHovering) {
  m_kItemData = kData;
  m_vecPos = vPos;
  m_kTargetActor.reset();
  m_bIsLanding = m_bBounced = false;
  // An item may start beyond the edge. Counting it as outside already keeps LeaveLimit from
  // turning it before it has once been inside.
  m_bIsScreenOut = true;
  // A landing item has no time to wait out: from its first tick it is held against kItem and
  // removed at that edge, not turned back.
  m_bTimeOver = kData.m_bLanding;
  m_bHovering = bHovering;
  m_bMagnet = bHovering || kData.m_bMagnet;
  m_vecVelocity = IVector3::Zero;
  if (!kData.m_bLanding) {
    // Must come before AimAtHero, which takes its direction from m_vecPos.
    m_vecPos = ShootingCamera::GetPositionFromHeight(vPos);
    if (!AimAtHero()) m_vecVelocity = IVector3::Forward * m_fSpeed;
  }
  m_vecCollisionPos = ShootingCamera::GetPositionFromHeight(m_vecPos);
  TransformRender();
}

void ShootingItem::OnSpawn() {
  object().setActive(true);
  // Age, duration and the speed-up of a caught item are all measured from here.
  m_kSpawnTimer.Reset();
  ShootingField::current().OnSpawnItem(*this);
}

void ShootingItem::OnDespawn() {
  object().setActive(false);
  ShootingField::current().OnDespawnItem(*this);
}

void ShootingItem::AddState(StateHash& kHash) const {
  kHash.Add(m_vecPos);
  kHash.Add(static_cast<std::int64_t>(m_kItemData.m_iID));
}

void ShootingItem::TransformRender() { object().setPosition(m_vecPos.AsVector3()); }

// --- its way ---

bool ShootingItem::AimAtHero() {
  const ShootingActorBase* hero = ShootingField::current().FindNearUserActor(m_vecPos, m_iPrivateHeroBit);
  // The velocity stays untouched, so LeaveLimit can still mirror it.
  if (hero == nullptr) return false;
  const IVector3 place{m_vecPos.X, IFloat::Zero, m_vecPos.Z};
  m_vecVelocity = (hero->GetCollisionPos() - place).Normalized() * m_fSpeed;
  return true;
}

// At top and bottom Z turns round, at the other sides X: a velocity of (2, 0, 3) leaves the top as
// (2, 0, -3).
void ShootingItem::Bounce(eLimitSide eSide) {
  const bool along = eSide == eLimitSide::Top || eSide == eLimitSide::Bottom;
  IFloat& speed = along ? m_vecVelocity.Z : m_vecVelocity.X;
  speed = -speed;
}

void ShootingItem::LeaveLimit(eLimitSide eSide) {
  // Only the first tick outside counts. Otherwise an item that needs several ticks to get back in
  // would be turned at each of them.
  if (std::exchange(m_bIsScreenOut, true)) return;
  m_bBounced = !m_bBounced;
  // Edges alternate: the first mirrors the way, the second aims at a hero, the third mirrors
  // again. Without a hero to aim at, each one mirrors.
  if (m_bBounced || !AimAtHero()) Bounce(eSide);
}

void ShootingItem::Simulate() {
  const IFloat age = m_kSpawnTimer.GetElapsedTime();
  if (age > m_fDuration) m_bTimeOver = true;
  // Once the time is over the item is no longer turned at the players' limit, but may fly on until
  // it leaves kItem.
  const ShootingLimit& limit = m_bTimeOver ? ShootingLimits::kItem : ShootingLimits::GetPlayerLimit();
  const eLimitSide side = limit.IsOutScreen(m_vecPos);
  if (m_bTimeOver) {
    // A hovering item would never reach an edge, so it goes at once, even while it is drawn.
    if (m_bHovering || side != eLimitSide::None) return OnDespawn();
  } else if (m_bHovering) {
    // The direction follows from the age alone, so the item circles. If it has been caught,
    // UpdateTransform overwrites this.
    m_vecVelocity = Actor::GetRotation(age * IFloat::HalfMaxDeg) * IVector3::Forward;
  } else if (side != eLimitSide::None) {
    LeaveLimit(side);
  } else {
    m_bIsScreenOut = false;
  }
  UpdateTransform();
  m_vecCollisionPos = ShootingCamera::GetPositionFromHeight(m_vecPos);
}

void ShootingItem::UpdateTransform() {
  const IFloat tick = FrameTimer::ms_fOneFrameTick;
  if (m_kTargetActor) {
    // The hero can no longer take it: the item rests for this tick, then flies on with its last
    // velocity and mirrors at the next edge.
    if (!m_kTargetActor->IsState(eActorState::Active)) {
      m_kTargetActor.reset();
      m_bBounced = false;
      return;
    }
    // The pull grows with time: caught at 4 and now at 6, the item flies at 1 + 6 - 4 = 3 times
    // its speed.
    const IFloat faster = IFloat::iOne + m_kSpawnTimer.GetElapsedTime() - m_fMagnetTime;
    m_vecVelocity = (m_kTargetActor->GetCollisionPos() - m_vecCollisionPos).Normalized() * (m_fSpeed * faster);
  } else if (m_kItemData.m_bLanding) {
    if (m_bIsLanding) {
      m_vecVelocity = TrackMotion::kDirection * TrackMotion::Now().m_fSpeed;
    } else {
      m_vecVelocity.Y += IFloat::Gravity * IFloat::iFive * tick;
      // Looks one step ahead. With the lowest height at 0.5, an item at 0.6 that falls 0.2 in this
      // tick has landed, and from the next tick on it moves with the track.
      m_bIsLanding = m_vecPos.Y + m_vecVelocity.Y * tick < GetLowest();
    }
  }
  m_vecPos += m_vecVelocity * tick;
  // Holds for items of every kind, so rising ground lifts them too.
  m_vecPos.Y = IFloat::Max(m_vecPos.Y, GetLowest());
}

// --- who takes it ---

bool ShootingItem::IsFor(const ShootingPlayer& kPlayer) const {
  return m_iPrivateHeroBit == 0 || (m_iPrivateHeroBit & BitOf(kPlayer.GetHeroType())) != 0;
}

// One that can be drawn is first caught, and taken when it arrives.
bool ShootingItem::CheckCollision(ShootingPlayer& kPlayer) {
  const bool there = object().activeSelf();  // nobody else has taken it in this game frame
  if (!there || !IsFor(kPlayer)) return false;
  // Despite its name the value is compared with a squared reach: for a reach of 1.5 the bound is
  // 2.25.
  const IFloat distance = IVector3::SqrtDistance(m_vecCollisionPos, kPlayer.GetCollisionPos());
  IFloat reach = m_fCollisionRadius + kPlayer.GetRadius();
  // Once caught, the item goes to whichever permitted hero touches it first, not only to the one
  // that draws it.
  if (m_kTargetActor || !m_bMagnet) return distance <= reach * reach;
  reach += ms_fMagnetRange;
  if (distance < reach * reach) {
    m_kTargetActor = &kPlayer;
    m_fMagnetTime = m_kSpawnTimer.GetElapsedTime();
  }
  // Catching is not taking: even an item that already touches the hero is taken at the next check
  // at the earliest.
  return false;
}

void ShootingItem::Give(ShootingPlayer& kPlayer) const {
  ShootingUserData* user = kPlayer.GetUserData();
  switch (m_kItemData.m_eItemType) {
    case eShootingItemType::HP:
      return kPlayer.AddHP(m_kItemData.m_iValue);
    case eShootingItemType::Power:
      // The factor is a hundredth of the hero's maximum power, so an item is worth the same share
      // to each hero. With a maximum of 150 a value of 10 adds 15, again 10 percent.
      return kPlayer.AddPower(m_kItemData.m_iValue * kPlayer.GetDamageFactorValue());
    case eShootingItemType::Skill:
      if (user) user->AddSkill(m_kItemData.m_iValue.AsInt());
      return;
    case eShootingItemType::Score:
      if (user) user->AddScore(m_kItemData.m_iValue.AsInt());
      return;
    default:
      return;
  }
}

void ShootingItem::OnPlayerContact(ShootingPlayer& kPlayer) {
  constexpr int kChannel = 21;
  ShootingFXPlayer::Instance().PlayFX(m_strHitFXName, m_vecPos, IQuaternion::Identity);
  SoundManager::PlaySFX(m_strHitSFXName, kChannel, false, SFXVolume);
  Give(kPlayer);
  // Switches the object off, and CheckCollision then refuses any further hero.
  OnDespawn();
}

}  // namespace client
