/*
 * Moves, turns, animates and at last removes blocks, one small step a game frame. A process acts
 * on its block in OnProcess and answers true to be called again, false when it is over. Those
 * built on RunActorProcessDelayed share one course: Place sets the waiting look at the start,
 * Begin runs once when the delay is up, and Act does the steps from that frame on. Whatever a run
 * changes in its own working values is set anew by OnStart or Place, so the same process can start
 * again.
 */
#include "games/run/actor/run_actor_processes.h"

#include <utility>

#include "engine/scene/description.h"
#include "foundation/fixed_values.h"
#include "games/run/actor/run_actor_base.h"
#include "games/run/actor/run_field.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/collision/run_collider.h"
#include "games/run/data/run_timer.h"

namespace client {
namespace {

// The length of one game frame, which turns a speed into a step: at 2 units a second and a tick of
// 0.05 a block goes 0.1.
IFloat Tick() { return RunTimer::ms_fOneFrameTick(); }

}  // namespace

// --- its end ---

void RunActorProcessAutoDestroy::describe(engine::Description& d) {
  using C = RunActorProcessAutoDestroy;
  d.field("Delay", &C::Delay).field("DistanceFromCamera", &C::DistanceFromCamera);
}

// A block goes when it is older than Delay, farther behind than DistanceFromCamera, or more than
// MAX_DISTANCE from its runner on either side. The first two are off at 0, the last can't be
// turned off. With a DistanceFromCamera of 5 and no Delay, a runner at X 12 loses the block at X 6
// but still keeps the one at X 7.
bool RunActorProcessAutoDestroy::OnProcess() {
  constexpr IFloat MAX_DISTANCE = IFloat::i30;
  // Nothing is judged before the block is Active, and one that is already leaving isn't told to
  // despawn again.
  if (m_kActor->GetState() != eRunActorState::Active) return true;
  const IFloat behind = m_kPlayer->GetPosition().X - m_kActor->GetPosition().X;
  const bool old = Delay > IFloat::Zero && GetElapsedTime() > Delay;
  const bool left = DistanceFromCamera > IFloat::Zero && behind > DistanceFromCamera;
  if (!old && !left && IFloat::Abs(behind) <= MAX_DISTANCE) return true;
  m_kActor->ChangeState(eRunActorState::Despawn);
  return false;
}

// --- those that wait first ---

void RunActorProcessDelayed::describe(engine::Description& d) { d.field("Delay", &RunActorProcessDelayed::Delay); }

// Place runs now and not when the delay is up, so that the block has its starting look all through
// the wait.
void RunActorProcessDelayed::OnStart() {
  m_bWaiting = true;
  Place();
}

// Begin and the first Act fall in the same frame, the first whose elapsed time has reached Delay.
// With a Delay of 0 that is the very first call.
bool RunActorProcessDelayed::OnProcess() {
  if (m_bWaiting) {
    if (GetElapsedTime() < Delay) return true;
    m_bWaiting = false;
    Begin();
  }
  return Act();
}

// Act only ever answers true here, so the locomotion goes on until somebody ends the process.
void RunActorProcessDoAnimationState::Place() { m_kActor->DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_IDLE); }
void RunActorProcessDoAnimationState::Begin() {
  m_kActor->DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_LOCOMOTION);
}
void RunActorProcessDoAnimationState::OnEnd() { m_kActor->ClearCurrentAniState(true); }

// --- sliding ---

void RunActorProcessMove::describe(engine::Description& d) {
  // Delay is private to the base class, so without this call it would be missing from the
  // described fields.
  RunActorProcessDelayed::describe(d);
  using C = RunActorProcessMove;
  d.field("StartOffset", &C::StartOffset).field("MoveDuration", &C::MoveDuration).field("MoveType", &C::MoveType);
  d.field("StartSFX", &C::StartSFX).field("EndSFX", &C::EndSFX);
}

// Takes the present place as the target, so the block must have been put there before the process
// starts. A StartOffset of (3, 4, 0) with a MoveDuration of 2 gives a speed of 5 / 2 = 2.5.
// Without a duration the speed is 1, which also keeps the division from zero.
void RunActorProcessMove::Place() {
  m_fMoveSpeed = MoveDuration > IFloat::Zero ? StartOffset.Magnitude() / MoveDuration : IFloat::iOne;
  m_vTargetPosition = m_kActor->GetPosition();
  m_vStartPosition = m_vTargetPosition + StartOffset;
  // Only Endless uses this: it passes the target and keeps going the same way.
  m_vDirection = (m_vTargetPosition - m_vStartPosition).Normalized();
  m_kActor->SetPosition(m_vStartPosition);
  m_kActor->TransformRender();
}

void RunActorProcessMove::Begin() { RunUtil::PlaySFX(StartSFX, m_kPlayer); }

bool RunActorProcessMove::Act() {
  const IVector3& place = m_kActor->GetPosition();
  if (MoveType == eRunMoveType::Endless) {
    m_kActor->SetPosition(place + m_vDirection * m_fMoveSpeed * GetSpeedMultiplier() * Tick());
    return true;
  }
  // The arrival test below compares exactly, so it relies on MoveTowards ending on the target
  // itself and not stepping past it.
  m_kActor->SetPosition(IVector3::MoveTowards(place, m_vTargetPosition, m_fMoveSpeed * GetSpeedMultiplier() * Tick()));
  if (m_kActor->GetPosition() != m_vTargetPosition) return true;
  if (MoveType == eRunMoveType::Default) {
    RunUtil::PlaySFX(EndSFX, m_kPlayer);
    return false;
  }
  // PingPong only: the ends change places and the same step leads back. The way is as long as
  // before, so the speed still fits.
  std::swap(m_vStartPosition, m_vTargetPosition);
  RunUtil::PlaySFX(StartSFX, m_kPlayer);
  return true;
}

// --- turning ---

void RunActorProcessRotate::describe(engine::Description& d) {
  RunActorProcessDelayed::describe(d);
  using C = RunActorProcessRotate;
  d.field("StartRotation", &C::StartRotation).field("TargetRotation", &C::TargetRotation);
  d.field("RotateDuration", &C::RotateDuration).field("RotateType", &C::RotateType);
}

// Works on copies, because Act swaps the two ends while the described fields have to stay as they
// are for the next start. From 0 to 90 degrees in 2 seconds makes a speed of 45.
void RunActorProcessRotate::Place() {
  m_fFrom = StartRotation;
  m_fTo = TargetRotation;
  m_fRotateSpeed = RotateDuration > IFloat::Zero ? IFloat::Abs(m_fTo - m_fFrom) / RotateDuration : IFloat::iOne;
  m_kActor->SetRotationZ(m_fFrom);
  m_kActor->TransformRender();
}

bool RunActorProcessRotate::Act() {
  const IFloat turned = m_kActor->GetRotationZ();
  if (RotateType == eRunMoveType::Endless) {
    // The stored speed has no sign, since MoveTowards finds its own direction. An endless turn has
    // no end to go to and takes its direction from here: from 90 to 0 it turns backwards.
    const IFloat speed = IFloat::Sign(m_fTo - m_fFrom) * m_fRotateSpeed;
    m_kActor->SetRotationZ(turned + speed * GetSpeedMultiplier() * Tick());
    return true;
  }
  m_kActor->SetRotationZ(IFloat::MoveTowards(turned, m_fTo, m_fRotateSpeed * GetSpeedMultiplier() * Tick()));
  if (m_kActor->GetRotationZ() != m_fTo) return true;
  // Only PingPong goes on with the swapped ends; for Default the process is over, and Place sets
  // both again.
  std::swap(m_fFrom, m_fTo);
  return RotateType == eRunMoveType::PingPong;
}

// --- jumping ---

void RunActorProcessJump::describe(engine::Description& d) {
  RunActorProcessDelayed::describe(d);
  using C = RunActorProcessJump;
  d.field("Velocity", &C::Velocity).field("Gravity", &C::Gravity).field("GroundOffset", &C::GroundOffset);
  d.field("StartOffset", &C::StartOffset).field("Falling", &C::Falling).field("Repeat", &C::Repeat);
  d.field("JumpUpSFX", &C::JumpUpSFX).field("JumpDownSFX", &C::JumpDownSFX).field("Animation", &C::Animation);
  d.field("IdleAnimation", &C::IdleAnimation).field("JumpUpAnimation", &C::JumpUpAnimation);
  d.field("JumpLoopAnimation", &C::JumpLoopAnimation).field("JumpDownAnimation", &C::JumpDownAnimation);
  d.field("AnimationSpeed", &C::AnimationSpeed);
}

void RunActorProcessJump::Play(const std::string& strClip) const {
  if (Animation) Animation->play(strClip);
}

void RunActorProcessJump::Rise() const {
  RunUtil::PlaySFX(JumpUpSFX, m_kPlayer);
  Play(JumpUpAnimation);
}

void RunActorProcessJump::Sink() const {
  RunUtil::PlaySFX(JumpDownSFX, m_kPlayer);
  Play(JumpDownAnimation);
}

// StartOffset is added before the ground is worked out, so one that falls counts GroundOffset from
// the raised place: at Y 1 with a StartOffset of 6 and a GroundOffset of -6 it lands at 1. For one
// that jumps, GroundOffset is the landing height itself.
void RunActorProcessJump::Place() {
  IVector3 place = m_kActor->GetPosition();
  place.Y += StartOffset;
  m_kActor->SetPosition(place);
  m_fVelocity = Falling ? IFloat::Zero : Velocity;
  m_fGroundHeight = Falling ? place.Y + GroundOffset : GroundOffset;
  if (!Animation) return;
  for (const std::string* clip : {&IdleAnimation, &JumpUpAnimation, &JumpLoopAnimation, &JumpDownAnimation}) {
    if (engine::ClipState* state = Animation->state(*clip)) state->speed = AnimationSpeed;
  }
  Play(Falling ? JumpLoopAnimation : IdleAnimation);
}

void RunActorProcessJump::Begin() { Falling ? Sink() : Rise(); }

// The velocity changes first and the height follows with the new value. With a velocity of 10, a
// Gravity of -40, a multiplier of 1 and a tick of 0.05, the velocity becomes 8 and the block rises
// by 0.4. Gravity must be negative for it to come down.
bool RunActorProcessJump::Act() {
  const IFloat before = m_fVelocity;
  m_fVelocity += Gravity * GetGravityMultiplier() * Tick();
  if (before > IFloat::Zero && m_fVelocity < IFloat::Zero) Sink();
  IVector3 place = m_kActor->GetPosition();
  place.Y += m_fVelocity * Tick();
  // The velocity is asked as well, or a block that starts below its ground height would count as
  // landed while it still rises.
  const bool landed = place.Y <= m_fGroundHeight && m_fVelocity < IFloat::Zero;
  if (landed) place.Y = m_fGroundHeight;
  m_kActor->SetPosition(place);
  if (!landed || !Repeat) return !landed;
  // Also one that fell at first leaves the ground with Velocity from now on.
  m_fVelocity = Velocity;
  Rise();
  return true;
}

// --- a clip of its own ---

void RunActorProcessPlayAnimation::describe(engine::Description& d) {
  RunActorProcessDelayed::describe(d);
  using C = RunActorProcessPlayAnimation;
  d.field("Animation", &C::Animation).field("AnimationName", &C::AnimationName);
  d.field("AnimationSpeed", &C::AnimationSpeed).field("StartSFX", &C::StartSFX).field("EndSFX", &C::EndSFX);
}

void RunActorProcessPlayAnimation::onCreate() {
  if (!Animation) Animation = object().get<engine::ClipPlayer>();
}

void RunActorProcessPlayAnimation::Place() {
  if (Animation && Animation->play()) Animation->sample();
}

void RunActorProcessPlayAnimation::Begin() {
  if (!Animation) return;
  Animation->play(AnimationName);
  RunUtil::PlaySFX(StartSFX, m_kPlayer);
}

// Looping clips keep their own speed; others follow the runner's and the game's.
bool RunActorProcessPlayAnimation::Act() {
  // A clip that has run out no longer plays, and that is how this process finds its end. The line
  // below takes the clip's state without a test of its own, so it must stay behind this one.
  if (!Animation || !Animation->playing(AnimationName)) return false;
  engine::ClipState& clip = *Animation->state(AnimationName);
  const bool round = clip.wrap == engine::WrapMode::Loop || clip.wrap == engine::WrapMode::PingPong;
  // Set every frame, as the runner's pace may change while the clip plays. With an AnimationSpeed
  // of 1.5, a multiplier of 2 and a game speed of 1, a single clip plays at 3 and a looping one at
  // 1.5.
  clip.speed = AnimationSpeed * (round ? 1 : GetSpeedMultiplier().AsFloat() * RunTimer::ms_fGameSpeed.AsFloat());
  return true;
}

void RunActorProcessPlayAnimation::OnEnd() {
  if (Animation) Animation->stop();
  RunUtil::PlaySFX(EndSFX, m_kPlayer);
}

// --- with the runner ---

void RunActorProcessFollow::describe(engine::Description& d) {
  using C = RunActorProcessFollow;
  d.field("FollowDistance", &C::FollowDistance).field("StartSFX", &C::StartSFX).field("EndSFX", &C::EndSFX);
}

void RunActorProcessFollow::OnStart() {
  m_bWaiting = true;
  m_fStartPosition = m_kActor->GetPosition().X;
}

// Waits while the block is ahead, then gives it the runner's X each frame and leaves its height
// alone. The distance counts from where the block stood at the start: from X 10 with a
// FollowDistance of 5 it is let go in the first frame that has the runner at 15 or beyond.
bool RunActorProcessFollow::OnProcess() {
  IVector3 place = m_kActor->GetPosition();
  const IFloat runner = m_kPlayer->GetPosition().X;
  if (m_bWaiting) {
    if (place.X > runner) return true;
    m_bWaiting = false;
    RunUtil::PlaySFX(StartSFX, m_kPlayer);
  }
  place.X = runner;
  m_kActor->SetPosition(place);
  if (runner - m_fStartPosition < FollowDistance) return true;
  RunUtil::PlaySFX(EndSFX, m_kPlayer);
  return false;
}

// --- thrown ---

void RunActorProcessGravity::describe(engine::Description& d) {
  using C = RunActorProcessGravity;
  d.field("VelocityXMin", &C::VelocityXMin).field("VelocityXMax", &C::VelocityXMax);
  d.field("VelocityYMin", &C::VelocityYMin).field("VelocityYMax", &C::VelocityYMax).field("Gravity", &C::Gravity);
  d.field("CheckGround", &C::CheckGround).field("Radius", &C::Radius);
}

void RunActorProcessGravity::OnStart() {
  constexpr IFloat kReach = IFloat::iTen;
  m_fVelocityX = m_kPlayer->RandomInRange(VelocityXMin, VelocityXMax);
  m_fVelocityY = m_kPlayer->RandomInRange(VelocityYMin, VelocityYMax);
  // The lowest height there is: where the ray finds no ground, the fall doesn't end by itself.
  m_fGroundHeight = -IFloat::MaxValue;
  if (!CheckGround) return;
  RunRaycastHit hit;
  const RunBlock* ground = RunField::current().Raycast(m_kActor->GetPosition().ToIVector2(), IVector2::Down, kReach,
                                                       eRunCollisionLayerMask::Track, hit, m_kPlayer, true);
  // Radius keeps the block's middle above the ground: a hit at Y 2 with a Radius of 0.5 ends the
  // fall at 2.5.
  if (ground) m_fGroundHeight = hit.vPoint.Y + Radius;
}

bool RunActorProcessGravity::OnProcess() {
  m_fVelocityY += Gravity * GetGravityMultiplier() * Tick();
  IVector3 place = m_kActor->GetPosition();
  place.X += m_fVelocityX * GetSpeedMultiplier() * Tick();
  place.Y += m_fVelocityY * Tick();
  m_kActor->SetPosition(place);
  // A block that still rises goes on even from below the ground height, so a throw may begin
  // there.
  return !CheckGround || place.Y > m_fGroundHeight || m_fVelocityY > IFloat::Zero;
}

// --- drawn ---

void RunActorProcessMagnet::describe(engine::Description& d) {
  using C = RunActorProcessMagnet;
  d.field("Range", &C::Range).field("FollowSpeed", &C::FollowSpeed).field("Duration", &C::Duration);
}

// Out of range it does nothing and tries again in the next frame. Duration runs meanwhile, as it
// counts from the start of the process and not from the first pull.
bool RunActorProcessMagnet::OnProcess() {
  if (Duration > IFloat::Zero && GetElapsedTime() >= Duration) return false;
  const IVector3 target = m_kPlayer->GetCenter().ToIVector3(), place = m_kActor->GetPosition();
  if (IVector3::Distance(place, target) > Range) return true;
  m_kActor->SetPosition(IVector3::MoveTowards(place, target, m_kPlayer->GetMagnetStep(FollowSpeed, place.X)));
  return true;
}

}  // namespace client
