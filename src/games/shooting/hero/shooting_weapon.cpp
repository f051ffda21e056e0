/*
 * Moves, aims and fires a weapon from its spawn to its fall. Simulate advances the state by one
 * tick and TransformRender later writes it to the scene object. Mounted weapons, those with move
 * type None, hang below their original parent and get their world place from the owner; the others
 * are detached and keep a world position of their own. SetOwner has to come before SpawnWeapon, as
 * nothing is shown or simulated without an owner.
 */
#include "games/shooting/hero/shooting_weapon.h"

#include <utility>

#include "engine/core/random.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/track/track_motion.h"
#include "games/shooting/weapon/turret_base.h"

namespace client {

void ShootingWeapon::WeaponPhaseData::describe(engine::Description& d) {
  d.field("turrets", &WeaponPhaseData::m_kTurrets);
}

void ShootingWeapon::describe(engine::Description& d) {
  using C = ShootingWeapon;
  d.field("m_kFollowTarget", &C::m_kFollowTarget).field("m_kWeaponPhaseData", &C::m_kWeaponPhaseData);
  d.field("m_eMoveType", &C::m_eMoveType).field("m_eRotateType", &C::m_eRotateType);
  d.field("m_iValidPhaseLevel", &C::m_iValidPhaseLevel).field("m_iLandingHeightOffet", &C::m_iLandingHeightOffet);
}

void ShootingWeapon::SetOwner(ShootingPlayer& kOwner) { m_kOwnerActor = &kOwner; }

void ShootingWeapon::onCreate() {
  m_transOriginParent = object().parent();
  m_vecOriginLocalPos_Flying = m_vecOriginLocalPos_Landing = IVector3::Create(object().localPosition());
  // The landed place differs from the flying one in height alone: an offset of 150 becomes 1.5.
  m_vecOriginLocalPos_Landing.Y = IFloat::Create(m_iLandingHeightOffet) * IFloat::ZeroDot01;
  m_vecCurrLocalPos = m_vecOriginLocalPos_Flying;
  m_fOriginLocalRotY = IFloat::Create(object().localEuler().y);
  // Without phase data this one list serves at every level, and SetTurrets leaves it untouched.
  // Inactive turrets are included.
  if (m_kWeaponPhaseData.empty()) {
    for (TurretBase* turret : object().allBelow<TurretBase>(engine::Include::Inactive)) {
      m_kCurrLevelTurretItems.emplace_back(turret);
    }
  }
  // Hides the weapon until it is spawned. As m_bActive is still false, no explosion is played.
  DespawnWeapon();
}

// --- its life ---

void ShootingWeapon::SetTurrets(std::int32_t iLevel) {
  if (m_kWeaponPhaseData.empty()) return;
  // A negative level becomes a huge number here and, like one past the end, leaves the weapon
  // without turrets.
  const auto level = static_cast<std::size_t>(iLevel);
  m_kCurrLevelTurretItems.clear();
  if (level < m_kWeaponPhaseData.size()) m_kCurrLevelTurretItems = m_kWeaponPhaseData[level].m_kTurrets;
}

// One that is there already only changes its turrets.
void ShootingWeapon::SpawnWeapon(std::int32_t iLevel) {
  // Remembered because a falling weapon is still shown, yet must be put back in its place like a
  // hidden one.
  const bool fell = std::exchange(m_bDrop, false);
  m_bActive = true;
  SetTurrets(iLevel);
  if ((!fell && object().activeSelf()) || !m_kOwnerActor) return;
  m_vecPosition = m_kOwnerActor->GetPosition();
  object().setParent(m_transOriginParent.get(), engine::Keep::Local);
  object().setLocalEuler({0, m_fOriginLocalRotY.AsFloat(), 0});
  m_fRotationZ = m_fDestRotZ = IFloat::Zero;
  // The opposite of the owner's state makes the next Simulate see a change and pick the local
  // place.
  m_bIsLanding = !m_kOwnerActor->IsLanding();  // so that its place is chosen anew
  m_bTransformRender = true;
  // Places the object before it is shown. It takes effect only because m_bActive is set and
  // m_bDrop cleared above.
  TransformRender();
  // Followers get world poses, so a parent would only drag them along.
  if (m_eMoveType != eShootingWeaponMoveType::None) object().setParent(nullptr);
  object().setActive(true);
}

void ShootingWeapon::DropWeapon() {
  constexpr int kMostDegrees = 719;
  if (!m_bActive || m_bDrop || !m_kOwnerActor) return;
  m_bDrop = true;
  m_iBoundCount = 1;
  // A mounted weapon keeps no world position while it hangs, so the fall has to take it from
  // GetPlace first.
  m_vecPosition = GetPlace();
  // Flung outward from the owner: a weapon 0.4 to the right starts with 2 to the right, on top of
  // the owner's own velocity.
  m_vecDropVelocity = (m_vecPosition - m_kOwnerActor->GetPosition()) * IFloat::iFive + m_kOwnerActor->GetVelocity();
  const auto turn = [] {
    const auto degrees = static_cast<float>(engine::Random::shared().range(0, kMostDegrees + 1));
    // From degrees per second to degrees per tick: 500 at a tick of 0.02 turns by 10 each time.
    return degrees * FrameTimer::ms_fOneFrameTick.AsFloat();
  };
  const engine::Vec3 tumble{turn(), turn(), turn()};
  m_quatDropRotationTick = engine::fromEuler(tumble);
  m_quatDropRotation = engine::fromEuler({0, m_fRotationY.AsFloat(), 0});
  object().setParent(nullptr);
}

void ShootingWeapon::DespawnWeapon() {
  if (object().activeSelf()) {
    for (const auto& turret : m_kCurrLevelTurretItems) turret->ResetTurret();
    object().setParent(m_transOriginParent.get(), engine::Keep::Local);
    if (m_bActive) {
      // A fallen weapon is where Fall has brought it; GetPlace would put a mounted one back at its
      // owner.
      const IVector3 place = m_bDrop ? m_vecPosition : GetPlace();
      ShootingFXPlayer::Instance().PlayFX("FX_Explosion01", place, IQuaternion::Identity);
    }
    object().setActive(false);
  }
  m_bActive = m_bDrop = false;
}

// --- its way ---

IVector3 ShootingWeapon::GetPlace() const {
  if (m_eMoveType != eShootingWeaponMoveType::None || !m_kOwnerActor) return m_vecPosition;
  return m_kOwnerActor->GetPosition() + m_kOwnerActor->GetRotationYZ() * m_vecCurrLocalPos;
}

void ShootingWeapon::Simulate() {
  if (!m_bActive || !m_kOwnerActor) return;
  if (m_bDrop) return Fall();
  // Has to come before Follow, which already uses the new local place.
  if (m_bIsLanding != m_kOwnerActor->IsLanding()) {
    m_bIsLanding = m_kOwnerActor->IsLanding();
    m_vecCurrLocalPos = m_bIsLanding ? m_vecOriginLocalPos_Landing : m_vecOriginLocalPos_Flying;
    m_bTransformRender = true;
  }
  if (m_eMoveType != eShootingWeaponMoveType::None) Follow();
  for (const auto& turret : m_kCurrLevelTurretItems) turret->Simulate();
}

// Bounces once and explodes at the next touch.
void ShootingWeapon::Fall() {
  const IFloat tick = FrameTimer::ms_fOneFrameTick;
  m_vecDropVelocity.Y += IFloat::Gravity * IFloat::iFive * tick;
  m_vecPosition += m_vecDropVelocity * tick;
  m_quatDropRotation = m_quatDropRotation * m_quatDropRotationTick;
  const IFloat ground = TrackMotion::Now().GetPositionY();
  if (m_vecPosition.Y > ground) return;
  if (m_iBoundCount <= 0) return DespawnWeapon();
  // Touching the ground at -8 sends it up again at 4. DropWeapon allows one bounce, so the second
  // touch ends in DespawnWeapon.
  --m_iBoundCount;
  m_vecPosition.Y = ground;
  m_vecDropVelocity.Y = m_vecDropVelocity.Y * -IFloat::iHalf;
}

void ShootingWeapon::Follow() {
  const IFloat tick = FrameTimer::ms_fOneFrameTick, facing = m_kOwnerActor->GetFireRotationY();
  m_bTransformRender = true;
  if (m_eMoveType == eShootingWeaponMoveType::Follow) {
    // Goes after the other weapon or, without one, to a point in front of the owner. The height is
    // taken from the local place as it is, not added to the owner's.
    IVector3 goal = m_kFollowTarget ? m_kFollowTarget->m_vecPosition
                                    : m_kOwnerActor->GetPosition() + Actor::GetRotation(facing) * IVector3::Forward;
    goal.Y = m_vecCurrLocalPos.Y;
    m_vecPosition = IVector3::Lerp(m_vecPosition, goal, tick * IFloat::iFive);
    m_fRotationZ = ShootingActorBase::LerpAngle(m_fRotationZ, m_fDestRotZ, tick * IFloat::iFive);
  } else {
    // Circles the owner with its aim: the local place is turned by the facing and the weapon's own
    // angle. The larger shares let it keep closer than the Follow type.
    const IVector3 goal =
        m_kOwnerActor->GetPosition() + Actor::GetRotation(facing + m_fOriginLocalRotY) * m_vecCurrLocalPos;
    m_vecPosition = IVector3::Lerp(m_vecPosition, goal, tick * IFloat::iTen);
    m_fRotationZ = ShootingActorBase::LerpAngle(m_fRotationZ, m_fDestRotZ, tick * IFloat::iTwenty);
  }
  m_fRotationY = facing + m_fOriginLocalRotY;
  if (m_eRotateType != eShootingWeaponRotateType::NearEnemy) return;
  // Needs the yaw set above, which stays when no actor is near.
  m_fRotationY =
      ShootingActorBase::GetYawToNearActor(m_vecPosition, m_kOwnerActor->GetOtherTeam()).value_or(m_fRotationY);
}

void ShootingWeapon::Fire() const {
  if (!m_bActive || !m_kOwnerActor) return;
  const bool mounted = m_eMoveType == eShootingWeaponMoveType::None;
  const TurretShot shot{m_kOwnerActor->GetTeam(), GetPlace(),
                        mounted ? m_kOwnerActor->GetFireRotationY() + m_fOriginLocalRotY : m_fRotationY,
                        *m_kOwnerActor};
  for (const auto& turret : m_kCurrLevelTurretItems) turret->Fire(shot);
}

void ShootingWeapon::TransformRender() {
  if (!m_bActive) return;
  // A falling weapon changes with every tick and is written each time, without asking the flag.
  if (m_bDrop) return object().setPose(m_vecPosition.AsVector3(), m_quatDropRotation);
  if (std::exchange(m_bTransformRender, false)) {
    if (m_eMoveType == eShootingWeaponMoveType::None) {
      // The parent already carries turn and tilt, so only the local place is written, and only
      // after a change.
      object().setLocalPosition(m_vecCurrLocalPos.AsVector3());
    } else {
      object().setPose(m_vecPosition.AsVector3(),
                       IQuaternion::Euler(IFloat::Zero, m_fRotationY, m_fRotationZ).AsQuaternion());
    }
  }
  for (const auto& turret : m_kCurrLevelTurretItems) turret->TransformRender();
}

}  // namespace client
