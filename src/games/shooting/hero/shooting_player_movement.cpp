/*
 * Turns the stick into velocity and tilt and moves the hero by them. The actions only set goals
 * such as m_vecVelocity, m_fDestRot and m_fDestRotationZ; UpdateTransform then brings position and
 * angles towards them by one tick. Dead and despawning heroes take the path through Fall instead,
 * which uses the same velocity for the drop.
 */
#include "engine/render/particle_system.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/hero/particle_changer.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_weapon.h"
#include "games/shooting/track/track_motion.h"

// How players steer their heroes.
namespace client {
namespace {

using Ani = eActorAnimationState;

// Leans to the side only when the way is mostly sideways. At 45 degrees Z is about 0.707, which
// reaches 0.7 and gives no tilt; X 0.87 with Z 0.5 gives -30, and X -0.87 gives 30.
IFloat BankOf(const IVector3& vDir) {
  if (IFloat::Abs(vDir.Z) >= IFloat::ZeroDot7 || vDir.X.IsZero()) return IFloat::Zero;
  return vDir.X < IFloat::Zero ? IFloat::i30 : -IFloat::i30;
}

}  // namespace

// --- the stick ---

void ShootingPlayer::Input_JoyStickAngle(IFloat) {
  if (m_kFXMove) m_kFXMove->play();
}
void ShootingPlayer::Input_JoyStickStop() {
  if (m_kFXMove) m_kFXMove->stop();
}

// Up on the stick is away from the camera.
void ShootingPlayer::Action_JoyStickAngle(IFloat iAngle) {
  IVector3 ahead = ShootingCamera::GetForward();
  // The camera looks down at an angle, so its height part is removed and the rest brought back to
  // length one; otherwise a steep view would shorten the direction.
  ahead.Y = IFloat::Zero;
  const IVector3 dir = GetRotation(iAngle) * ahead.Normalized();
  if (!m_bIsLanding) {
    const Ani running = GetCurAniStateEnum();
    // During these two animations the body is held level, and m_iMassPoint keeps its last value.
    const bool busy = running == Ani::ACTOR_ANISTATE_FLYLANDING || running == Ani::ACTOR_ANISTATE_SKILL;
    m_fDestRotationZ = busy ? IFloat::Zero : BankOf(dir);
    if (!busy) {
      m_iMassPoint = m_fDestRotationZ.IsZero()         ? MassPoint::Along
                     : m_fDestRotationZ > IFloat::Zero ? MassPoint::Left
                                                       : MassPoint::Right;
    }
    if (JetPackParticle) JetPackParticle->ChangeStart3DXYZSizeScale({2, 1.5f, 1});
  }
  MoveDir(dir);
  SetWeaponBank(BankOf(dir));
}

void ShootingPlayer::Action_JoyStickStop() {
  m_iMassPoint = MassPoint::None;
  m_fDestRotationZ = IFloat::Zero;
  StopMove();
  if (!m_bIsLanding && JetPackParticle) JetPackParticle->Restore3DSizeScale();
}

// Firing and the skill need a hero that is idle or in locomotion. Moving passes true and so goes
// on during the damage animation as well.
bool ShootingPlayer::CheckEnable(bool bHurtToo) const {
  if (!IsState(eActorState::Active) || !ShootingField::current().IsPlaying()) return false;
  const Ani running = GetCurAniStateEnum();
  if (running == Ani::ACTOR_ANISTATE_NONE) return true;
  return running == Ani::ACTOR_ANISTATE_LOCOMOTION || (bHurtToo && running == Ani::ACTOR_ANISTATE_DAMAGE);
}

void ShootingPlayer::MoveDir(IVector3 vDir) {
  if (!CheckEnable(true)) return StopMove();
  m_bMove = true;
  vDir.Normalize();
  m_vecVelocity = vDir * GetSpeed(true);
  // The body turns into its way only when landed under the boss limit; otherwise it goes back to
  // facing 0.
  m_fDestRot = ShootingLimits::m_bUseBossLimit && m_bIsLanding ? GetYaw(vDir) : IFloat::Zero;
}

void ShootingPlayer::StopMove() {
  m_bMove = false;
  // A dead hero keeps its velocity, because Fall builds the drop on it and a released stick must
  // not stop the body in the air.
  const bool falls = IsState(eActorState::Dead) || IsState(eActorState::Despawn);
  if (!falls) m_vecVelocity = IVector3::Zero;
  SetWeaponBank(IFloat::Zero);
}

void ShootingPlayer::SetWeaponBank(IFloat fRotationZ) const {
  for (const auto& weapon : m_listWeaponObject) weapon->SetDestRotZ(fRotationZ);
}

IFloat ShootingPlayer::GetSpeed(bool bIgnoreChunkSpeed) const {
  // With auto fire on, holding the button is enough to change to the charge speed; without it the
  // shield must really be there.
  const bool charges = m_bAutoFire ? m_bChargePress : static_cast<bool>(m_kChargeShield);
  const IFloat own = charges ? m_fChargeSpeed : m_fDefaultSpeed;
  return bIgnoreChunkSpeed ? own : own + TrackMotion::Now().m_fSpeed;
}

// --- its way ---

void ShootingPlayer::UpdateTransform() {
  if (IsState(eActorState::Dead) || IsState(eActorState::Despawn)) return Fall();
  UpdateBody();
}

// While a boss comes or a stage ends, nobody steers; a hero that stands too far ahead is only drawn back.
void ShootingPlayer::UpdateBody() {
  constexpr IFloat kBeforeBoss = IFloat::iTwo;
  const IFloat tick = FrameTimer::ms_fOneFrameTick;
  const ShootingField& field = ShootingField::current();
  IVector3 target = m_vPosition;
  if (field.IsPlaying()) {
    if (m_bMove) target += m_vecVelocity * tick;
    target = GetInnerPositionSmooth(target);
  } else if (field.GetGameState() == eGameState::BossReady && target.Z > kBeforeBoss) {
    // Moves a share of the remaining way each tick, so the hero slows down as it nears 2.
    target.Z = IFloat::Lerp(m_vPosition.Z, kBeforeBoss, tick * GetSpeed(true));
  }
  const IFloat turn = tick * IFloat::iTen;
  m_fCurrRot = LerpAngle(m_fCurrRot, m_fDestRot, turn);
  m_fRotationZ = LerpAngle(m_fRotationZ, m_fDestRotationZ, turn);
  m_vPosition = target;
  m_fRotationY = m_fCurrRot;
}

// A target beyond a limit is replaced by a step from the present place towards that limit. With a
// limit of 5, a hero at 4.8 and a share of 0.1, a target of 5.1 becomes 4.82. A hero already
// outside, say after the limits changed, is drawn back bit by bit instead of jumping.
IVector3 ShootingPlayer::GetInnerPositionSmooth(const IVector3& vTarget) const {
  const ShootingLimit& limit = ShootingLimits::GetPlayerLimit();
  const IFloat share = GetSpeed(true) * FrameTimer::ms_fOneFrameTick;
  IVector3 inner = vTarget;
  const auto pull = [share](IFloat& fTarget, IFloat fNow, IFloat fMin, IFloat fMax) {
    if (fTarget < fMin) fTarget = IFloat::Lerp(fNow, fMin, share);
    if (fTarget > fMax) fTarget = IFloat::Lerp(fNow, fMax, share);
  };
  pull(inner.X, m_vPosition.X, -limit.m_fLimitX, limit.m_fLimitX);
  pull(inner.Z, m_vPosition.Z, limit.m_fLimitNearZ, limit.m_fLimitFarZ);
  return inner;
}

// The body falls, bounces and is carried away by the track.
void ShootingPlayer::Fall() {
  m_fCurrRot = m_fRotationY = m_fDestRot;
  if (!m_bIsLanding) {
    // Only the first call of a fall sets the bounces and the push up and back; later calls must
    // not, or the body would never come down.
    if (!std::exchange(m_bDrop, true)) {
      m_iBoundCount = ms_iDropBoundCount;
      m_vecVelocity = {IFloat::Zero, m_vecVelocity.Y + IFloat::iTwo, -IFloat::iThree};
    }
    m_vecVelocity.Y += IFloat::Gravity * IFloat::iThree * FrameTimer::ms_fOneFrameTick;
    Integrate();
    if (!ComesToRest()) return;
  }
  // Reached at once by a hero that died landed, and by a falling one only when it has come to
  // rest.
  m_vecVelocity = IVector3::Zero;
  StayOnTrack();
}

}  // namespace client
