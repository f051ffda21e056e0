/*
 * Moves a runner by one game frame and decides what he stands on, bumps into or bounces off.
 * UpdatePosition drives it: speed and way forward first, then gravity, then the wall, and at last
 * either a sweep through the air or a check of the floor under his feet. m_bIsFalling chooses
 * between these last two; DoJump sets it and Land clears it, so a jump or a landing takes effect
 * in the next frame. A false result means that he has dropped too deep, and the states that call
 * it act on that.
 */
#include <memory>

#include "engine/animation/clip_player.h"
#include "engine/core/recycled.h"
#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"
#include "fixed/frame_timer.h"
#include "games/run/actor/run_block.h"
#include "games/run/actor/run_fx.h"
#include "games/run/runner/run_hero.h"
#include "games/run/runner/run_player.h"
#include "games/run/track/run_camera.h"
#include "lockstep/process_base.h"

// How a runner gets on: along the track by himself, up by jumps, down by gravity, and never through what is solid.
namespace client {
namespace {

constexpr IFloat kNear = IFloat::iOneHalf;
constexpr IFloat kAnyHeight = -IFloat::MaxValue;

// Lets an effect send out particles for its time only, even if it is one that goes on for ever. Unlike a timed call it
// takes no memory.
class RunFXEnd : public ProcessBase, public engine::Recycled {
 public:
  explicit RunFXEnd(RunFX& kFX) : m_kFX(&kFX), m_fDuration(IFloat::Create(kFX.GetParticles()->settings().duration)) {}
  void OnStart() override { m_kTimer.Reset(); }
  bool OnProcess() override { return m_kTimer.GetElapsedTime() < m_fDuration; }
  void OnEnd() override {
    m_bEnd = true;
    // The effect may be gone before its time is up, so the reference is tested first.
    if (m_kFX) m_kFX->StopEmission();
  }

 private:
  engine::Ref<RunFX> m_kFX;
  IFloat m_fDuration;
  FrameTimer m_kTimer;
};

}  // namespace

// --- his body ---

IFloat RunPlayer::GetBodyScale() const { return IsGiant() ? m_kGlobalData->GIANT_SCALE_MULTIPLIER : IFloat::iOne; }

// X is how far the check reaches in front of him, Y how high above his feet it begins. Only X
// grows with a giant, so the lower edge of the check stays where it was.
IVector2 RunPlayer::GetObstacleCollisionCheckOffset() const {
  const RunGlobalData& global = *m_kGlobalData;
  const bool fast = IsDashing() || IsFlying();
  IVector2 offset = fast ? global.OBSTACLE_COLLISION_CHECK_OFFSET_DASH : global.OBSTACLE_COLLISION_CHECK_OFFSET_DEFAULT;
  if (IsGiant()) offset.X *= global.GIANT_SCALE_MULTIPLIER;
  return offset;
}

// Against walls the whole front counts; the foot needn't clear an obstacle by all of its length.
RunPlayer::Corners RunPlayer::GetCollisionPoints(bool bCheckWall) const {
  const auto [offsetX, offsetY] = GetObstacleCollisionCheckOffset();
  const IFloat x = m_vPosition.X, low = m_vPosition.Y + offsetY, high = m_vPosition.Y + GetHeight();
  const IFloat foot = offsetX * (bCheckWall ? IFloat::iOne : IFloat::Zero2);
  // Low back, low front, high front, high back. Without the wall check the low front corner is
  // drawn back, which makes the front edge lean forward.
  return {{{x, low}, {x + foot, low}, {x + offsetX, high}, {x, high}}};
}

// --- speed ---

IFloat RunPlayer::GetVelocityX() const {
  // The limit holds for the scaled speed and only upwards: a negative speed after a hit passes
  // unlimited.
  return IFloat::Min(m_fVelocityX * m_fSpeedScale, m_kGlobalData->MAX_MOVE_SPEED);
}

// The factor multiplies what is there, so the inverse factor takes it back: times 2, then times
// 1/2. With bResetVelocity he has the full new speed at once; otherwise a slowdown that he is
// recovering from stays in proportion.
void RunPlayer::SetMoveSpeed(IFloat fFactor, bool bResetVelocity) {
  m_fMoveSpeed *= fFactor;
  m_fVelocityX = bResetVelocity ? m_fMoveSpeed : m_fVelocityX * fFactor;
}

// Also called while he doesn't run: then only a hit moves him, backwards.
void RunPlayer::MoveForward(IFloat fTick, bool bMoveForward) {
  const RunGlobalData& global = *m_kGlobalData;
  // The step is a share of his own target speed, so fast and slow runners recover in the same
  // time. With a target of 8 and a recover speed of 0.5 he regains 4 per unit of time.
  m_fVelocityX =
      IFloat::MoveTowards(m_fVelocityX, m_fMoveSpeed, m_fMoveSpeed * global.DAMAGE_VELOCITY_RECOVER_SPEED * fTick);
  // The velocity has been brought nearer to its target even so; it just mustn't carry him forward
  // while he doesn't run.
  if (!bMoveForward && m_fVelocityX >= IFloat::Zero) return;
  const IFloat way = GetVelocityX() * fTick;
  m_vPosition.X += way;
  if (!bMoveForward) return;
  ChargeSkill(eRunSkillChargeMethod::Distance, way);
  // Bonus time adds no distance, so the damage over time doesn't grow while it lasts.
  if (!m_bIsBonusTime) m_fDistanceForDamage += way;
  // For example, a distance of 100 with a first factor of 0.01 gives 1, a second factor of 2 with
  // a hero's multiplier of 1.5 gives 3, together 4.
  m_fDamagePerSecond = m_fDistanceForDamage * global.TIME_DAMAGE_FACTOR1 +
                       global.TIME_DAMAGE_FACTOR2 * m_kHeroData->timeDamageMultiplier;
}

// --- a game frame ---

bool RunPlayer::UpdatePosition(bool bCheckFloor, bool bCheckWall, bool bMoveForward) {
  const IFloat tick = RunTimer::ms_fOneFrameTick();
  // Taken before any move, because MoveInAir sweeps the whole way of this frame from here.
  const IVector2 before = m_vPosition.ToIVector2();
  MoveForward(tick, bMoveForward);
  if (m_bEnableGravity) m_fVelocityY += m_fGravity * tick;
  // A handler that returns true takes over the frame: wall and floor are left out, but the centre
  // and the listeners below are still served.
  if (!MoveHandler.Handle()) {
    // The wall comes first, as it may pull X back, and both floor checks look in another way for a
    // runner who was stopped.
    const bool stopped = bCheckWall && StopAtWall();
    if (m_bIsFalling) {
      if (!MoveInAir(before, tick, bCheckFloor, stopped)) return false;
    } else if (bCheckFloor) {
      FollowFloor(stopped);
    }
  }
  m_vCenter = {m_vPosition.X, m_vPosition.Y + GetHeight() * IFloat::iHalf};
  onMoved.run(m_vPosition, GetHeight());
  return true;
}

// Puts him back so that his front just touches the wall: with the wall's near side at 10 and an
// offset of 0.5 he ends at 9.5. His velocity is left alone, so he runs on as soon as nothing
// stands in his way.
bool RunPlayer::StopAtWall() {
  if (CanBreakObstacle()) return false;
  const RunBlock* wall = RunField::current().OverlapPolygon(GetCollisionPoints(true), eRunCollisionLayerMask::Wall,
                                                            this, kAnyHeight, m_vPosition, kNear, true);
  if (wall == nullptr) return false;
  m_vPosition.X = wall->GetMinBound().X - GetObstacleCollisionCheckOffset().X;
  return true;
}

// Between two heights, somewhat ahead of him.
RunBlock* RunPlayer::FindFloor(IVector2 vFrom, IVector2 vTo, eRunCollisionLayerMask eLayerMask) const {
  const IVector2 ahead{IFloat::iThree * GetHalfWidth(), IFloat::Zero};
  const Corners swept{vFrom, vFrom + ahead, vTo + ahead, vTo};
  return RunField::current().OverlapPolygon(swept, eLayerMask, this, kAnyHeight, m_vPosition, kNear, true);
}

// Returns false only for a runner who moves down, finds no floor on his way and is below DEATH_Y.
// Without bCheckFloor he just moves, whatever is there.
bool RunPlayer::MoveInAir(IVector2 vBefore, IFloat fTick, bool bCheckFloor, bool bStopped) {
  constexpr auto kFloor = eRunCollisionLayerMask::Floor;
  const RunField& field = RunField::current();
  m_vPosition.Y += m_fVelocityY * fTick;
  const IVector2 way = m_vPosition.ToIVector2() - vBefore;
  const IFloat length = way.Magnitude();
  if (!bCheckFloor || length.IsZero()) return true;
  const IVector2 direction = way.Normalize();
  RunRaycastHit hit;
  // On the way up only roofs count, so a floor doesn't stop him from below. The ray starts at his
  // head; a hit ends the rise, and gravity brings him down from the next frame on.
  if (m_fVelocityY >= IFloat::Zero) {
    const IVector2 head = vBefore + IVector2{GetHalfWidth(), GetVisibleHeight()};
    const RunBlock* roof = field.Raycast(head, direction, length, eRunCollisionLayerMask::Roof, hit, this, true);
    if (roof == nullptr) return true;
    m_vPosition.Y = roof->GetMinBound().Y - GetVisibleHeight();
    m_fVelocityY = IFloat::Zero;
    return true;
  }
  // Begins a little behind the old position, so that a floor he was just touching isn't missed.
  // The ray below is longer by the same amount and still ends at the new position.
  const IVector2 origin = vBefore - direction * IFloat::Zero3;
  // The wide sweep reaches three half widths ahead, which at a wall could find a floor beyond it.
  // A stopped runner therefore gets a single ray.
  RunBlock* floor = bStopped ? field.Raycast(origin + IVector2{GetHalfWidth(), IFloat::Zero}, direction,
                                             length + IFloat::Zero3, kFloor, hit, this, true)
                             : FindFloor(m_vPosition.ToIVector2(), origin, kFloor);
  if (floor == nullptr) return m_vPosition.Y >= m_kGlobalData->DEATH_Y;
  if (floor->GetBlockType() == eRunBlockType::Jump) {
    JumpFrom(*floor);
  } else {
    Land(*floor);
  }
  return true;
}

void RunPlayer::Land(const RunBlock& kFloor) {
  constexpr float FALLING_HIGHSPEED = -10;
  m_vPosition.Y = kFloor.GetMaxBound().Y;
  m_iJumpStep = 0;
  m_bIsFalling = false;
  // A dead runner needs the falling flag cleared too, since UpdateDead waits for that before it
  // looks at his animation. Dust, sound and shaking are for the living.
  if (IsDead()) return;
  if (const engine::Ref<RunFX> dust = RunUtil::PlayFX_Attach(m_kGlobalData->LANDING_FX, object())) {
    RunField::current().AddProcess(std::make_unique<RunFXEnd>(*dust));
  }
  // The speed of the fall is still in m_fVelocityY here: -12 counts as fast, -8 doesn't. For a
  // giant it makes no difference.
  const bool fast = m_fVelocityY.AsFloat() < FALLING_HIGHSPEED;
  PlaySFX(IsGiant() ? eRunSFXIndex::Landing_Giant : fast ? eRunSFXIndex::Landing_HighSpeed : eRunSFXIndex::Landing);
  RunCamera* camera = m_bIsMyPlayer && IsGiant() ? RunCamera::Instance() : nullptr;
  if (camera) {
    camera->ShakeCamera(m_kGlobalData->CAMERA_SHAKE_INTENSITY, m_kGlobalData->CAMERA_SHAKE_FREQUENCY,
                        m_kGlobalData->CAMERA_SHAKE_RECOVERY_SPEED);
  }
}

// Keeps the runner on the floor while its height changes.
void RunPlayer::FollowFloor(bool bStopped) {
  const IFloat reach = m_kGlobalData->COLLISION_CHECK_DISTANCE;
  const IVector2 feet = m_vPosition.ToIVector2(), up{IFloat::Zero, reach};
  // The ray starts above the feet and goes as far below them: with a reach of 0.3 and feet at 1 it
  // runs from 1.3 to 0.7. Steps within that are followed up and down.
  const auto below = [&](eRunCollisionLayerMask eLayerMask) {
    RunRaycastHit hit;
    return RunField::current().Raycast(feet + up, IVector2::Down, reach * IFloat::iTwo, eLayerMask, hit, this, true);
  };
  // Asked before the track, so that a spring lying on it throws him instead of being run over.
  if (RunBlock* spring = below(eRunCollisionLayerMask::Jump)) return JumpFrom(*spring);
  constexpr auto kTrack = eRunCollisionLayerMask::Track;
  const RunBlock* floor = bStopped ? below(kTrack) : FindFloor(feet - up, feet + up, kTrack);
  if (floor == nullptr) return DoFall();
  m_vPosition.Y = floor->GetMaxBound().Y;
}

// --- jumps ---

void RunPlayer::DoJump(std::int32_t iStep, IFloat fVelocity, bool bPlayAnimation) {
  // Set on the way up as well: m_bIsFalling means off the floor, not downwards. Gravity is
  // switched on in case he had been without it.
  m_iJumpStep = iStep;
  m_fVelocityY = fVelocity;
  m_bIsFalling = true;
  m_bEnableGravity = true;
  if (bPlayAnimation && m_kActor) m_kActor->DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_JUMP);
}

// One that still rises fast gets more out of the next jump.
IFloat RunPlayer::GetJumpVelocity() const {
  const IFloat usual = IsTransforming() ? m_kGlobalData->VELOCITY_JUMP_TRANSFORM : m_kGlobalData->VELOCITY_JUMP_DEFAULT;
  // With a usual velocity of 10, a runner rising at 8 gets 8 + 5 = 13, while one who rises at 4,
  // stands or falls gets 10. The bonus begins above half the usual velocity.
  return IFloat::Max(usual, m_fVelocityY + usual * IFloat::iHalf);
}

bool RunPlayer::DoJumpByInput() {
  constexpr IFloat MAX_THRID_JUMP_START_POSITION_Y = IFloat::Create(3.5f);
  const bool thrown = m_iJumpStep == JUMP_STEP_BLOCK;
  if (m_eState != ePlayerState::Active || m_iJumpStep == GetMaxJumpStep()) return false;
  // Whoever was thrown up by a block must wait until he no longer rises; then he may jump again.
  if (thrown && m_fVelocityY >= IFloat::Zero) return false;
  if (!thrown && m_iJumpStep >= 3 && m_vPosition.Y >= MAX_THRID_JUMP_START_POSITION_Y) return false;
  // The maximum itself was refused above, so the other case is a step beyond it: such a runner
  // goes on with 2, as if he had made his first jump already.
  const std::int32_t step = m_iJumpStep < GetMaxJumpStep() ? m_iJumpStep + 1 : 2;
  DoJump(step, GetJumpVelocity(), true);
  if (step >= 2) {
    RunUtil::PlayFX_Attach(m_kGlobalData->SECOND_JUMP_FX, object());
    PlaySFX(eRunSFXIndex::Jump_Last);
    const auto first = static_cast<std::int32_t>(eRunSFXIndex::Voice_Jump_Hero1_1);
    // The counter only goes up, and its remainder takes the two voices in turn.
    Say(static_cast<eRunSFXIndex>(first + m_iJumpVoiceIndex++ % 2), 3);
    ChargeSkill(eRunSkillChargeMethod::Jump2, IFloat::iOne);
  } else {
    PlaySFX(eRunSFXIndex::Jump);
  }
  ChargeSkill(eRunSkillChargeMethod::Jump, IFloat::iOne);
  return true;
}

void RunPlayer::JumpFrom(RunBlock& kBlock) {
  DoJumpByBlock();
  kBlock.DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_JUMP);
}

void RunPlayer::DoJumpByBlock() {
  DoJump(JUMP_STEP_BLOCK, m_kGlobalData->VELOCITY_JUMP_BLOCK, true);
  PlaySFX(eRunSFXIndex::Jump_Block);
}

void RunPlayer::DoJumpEscape(bool bRevival) {
  DoJump(JUMP_STEP_ESCAPE, bRevival ? m_kGlobalData->VELOCITY_JUMP_REVIVAL : m_kGlobalData->VELOCITY_JUMP_ESCAPE, true);
  PlaySFX(eRunSFXIndex::Jump_Escape);
  if (bRevival) {
    Say(eRunSFXIndex::Voice_Revival_Step1_Hero1, 2);
  } else {
    Say(eRunSFXIndex::Voice_Escape_Hero1);
  }
}

// --- sliding and growing ---

void RunPlayer::UpdateSlidingAndScale() {
  // The held button is looked at, not the moment of pressing: who presses in the air begins to
  // slide after he lands.
  if (m_bIsSlidePressing && !m_bIsFalling) {
    if (IsFlying() && IsSliding()) StopCommonSkill(eRunCommonSkillID::Slide);
    if (!IsFlying() && !IsSliding() && !IsDead()) StartCommonSkill(eRunCommonSkillID::Slide);
  } else if (IsSliding()) {
    StopCommonSkill(eRunCommonSkillID::Slide);
  }
  if (!m_kLocalAnimation) return;
  // The clip itself tells which size is shown, so clip and sound start only when that differs from
  // IsGiant.
  const bool isLarge = m_kLocalAnimation->playing("scale_up");
  if (IsGiant() == isLarge) return;
  m_kLocalAnimation->play(isLarge ? "scale_down" : "scale_up");
  PlaySFX(isLarge ? eRunSFXIndex::Scale_Down : eRunSFXIndex::Scale_Up);
}

}  // namespace client
