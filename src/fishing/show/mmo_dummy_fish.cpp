/*
 * Moves a fish below a bobber by a small state machine with a single timer. Initialize places it
 * and hands it the avatar and the bobber, and until then onFrame does nothing. Wait and Touch
 * follow each other by time alone, while TakeBait, Drag and Vanish are entered through ChangeState
 * from outside. Positions are computed anew in each frame from the avatar or the bobber, so the
 * fish goes along when they move.
 */
#include "fishing/show/mmo_dummy_fish.h"

#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"

namespace client {
namespace {

float Draw(float fMin, float fMax) { return engine::Random::shared().range(fMin, fMax); }

}  // namespace

void MMODummyFish::describe(engine::Description& d) {
  using C = MMODummyFish;
  d.field("initialPositionOffset", &C::initialPositionOffset).field("initialRotationOffset", &C::initialRotationOffset);
  d.field("touchPositionOffset", &C::touchPositionOffset);
  d.field("initialTouchDelayMin", &C::initialTouchDelayMin).field("initialTouchDelayMax", &C::initialTouchDelayMax);
  d.field("touchDelayMin", &C::touchDelayMin).field("touchDelayMax", &C::touchDelayMax);
  d.field("touchSpeed", &C::touchSpeed).field("touchPositionCurve", &C::touchPositionCurve);
  d.field("takeBaitPositionOffset", &C::takeBaitPositionOffset).field("takeBaitSpeed", &C::takeBaitSpeed);
  d.field("takeBaitPositionCurve", &C::takeBaitPositionCurve).field("dragPositionOffset", &C::dragPositionOffset);
  d.field("dragSpeed", &C::dragSpeed).field("dragAngularSpeed", &C::dragAngularSpeed);
}

void MMODummyFish::onCreate() { m_kAnimation = object().getBelow<engine::ClipPlayer>(); }

void MMODummyFish::Initialize(engine::SceneObject& kActor, const engine::Vec3& vTargetOffset,
                              engine::SceneObject& kTarget, float fWaterHeight, bool bIsTrash) {
  m_kActorTransform = &kActor;
  m_kTarget = &kTarget;
  m_fWaterHeight = fWaterHeight;
  m_bIsTrash = bIsTrash;
  // Measured from the avatar, so its height is negative when the avatar stands above the water: at
  // a height of 1 and water at 0.23 it is -0.77.
  const engine::Vec3 surface{vTargetOffset.x, fWaterHeight - kActor.position().y, vTargetOffset.z};
  m_vInitialOffset = surface + initialPositionOffset;
  m_vTargetOffset = surface + touchPositionOffset;
  const engine::Vec3 position = kActor.position() + m_vInitialOffset;
  const engine::Vec3 toBobber = engine::flat(kActor.position() + vTargetOffset - position);
  object().setPose(position, engine::lookRotation(toBobber) * engine::fromEuler(initialRotationOffset));
}

// Entering a state restarts the timer, even if it is the same state again, so the times in onFrame
// count from the last call.
void MMODummyFish::ChangeState(eState eNext) {
  m_eState = eNext;
  m_kStateTimer.Reset();
  switch (eNext) {
    case eState::Wait:
      PlayAnimation("Idle");
      // The first wait has its own range of delays. After one touch the shorter or longer later
      // range holds for good.
      m_fTouchDelay =
          m_bTouched ? Draw(touchDelayMin, touchDelayMax) : Draw(initialTouchDelayMin, initialTouchDelayMax);
      break;
    case eState::Touch:
      m_bTouched = true;
      break;
    case eState::TakeBait:
      // The bite starts from where the fish is now, perhaps halfway through a nibble, and not from
      // where it was placed.
      if (m_kActorTransform) m_vInitialOffset = object().position() - m_kActorTransform->position();
      if (!m_bIsTrash) PlayAnimation("Flop");
      break;
    case eState::Drag:
      PlayAnimation("Flop");
      break;
    case eState::Vanish:
      // The fish destroys its own object here, so the caller has to let go of it afterwards.
      object().destroy();
      break;
    default:
      break;
  }
}

void MMODummyFish::PlayAnimation(std::string_view strClip) {
  if (m_kAnimation) m_kAnimation->play(strClip);
}

void MMODummyFish::onFrame() {
  if (!m_kTarget || !m_kActorTransform) return;
  const float time = m_kStateTimer.GetElapsedTime();
  const engine::Vec3 actor = m_kActorTransform->position();
  switch (m_eState) {
    case eState::Wait:
      if (time >= m_fTouchDelay) ChangeState(eState::Touch);
      break;
    case eState::Touch: {
      // touchSpeed is the inverse of the duration: at 0.5 the nibble ends when the timer reads 2.
      // The curve decides where between the two offsets the fish is meanwhile.
      const float share = touchSpeed * time;
      object().setPosition(actor + engine::lerp(m_vInitialOffset, m_vTargetOffset, touchPositionCurve.evaluate(share)));
      if (share >= 1) ChangeState(eState::Wait);
      break;
    }
    case eState::TakeBait:
      // After the bite the fish follows the bobber at once, though the state stays TakeBait until
      // the pull begins. Trash does not turn until then.
      if (takeBaitSpeed * time >= 1) return Drag(!m_bIsTrash);
      object().setPosition(engine::lerp(actor + m_vInitialOffset, GetGoal(takeBaitPositionOffset),
                                        takeBaitPositionCurve.evaluate(takeBaitSpeed * time)));
      break;
    case eState::Drag:
      return Drag(true);
    default:
      break;
  }
}

engine::Vec3 MMODummyFish::GetGoal(const engine::Vec3& vOffset) const {
  const engine::Vec3 goal = m_kTarget->position() + m_kTarget->rotation() * vOffset;
  // The offset turns with the bobber, but its height counts from the water: -0.1 gives 0.13 at a
  // water height of 0.23, however the bobber moves up and down.
  return {goal.x, m_fWaterHeight + vOffset.y, goal.z};
}

void MMODummyFish::Drag(bool bTurn) {
  const float delta = world().clock().deltaTime();
  const engine::Vec3 position = object().position(), goal = GetGoal(dragPositionOffset);
  engine::Vec3 next = engine::moveTowards(engine::flat(position), engine::flat(goal), dragSpeed * delta);
  // The height is approached apart from the way across, at one unit a second whatever dragSpeed
  // is.
  next.y = engine::moveTowards(position.y, goal.y, delta);
  object().setPosition(next);
  const engine::Vec3 ahead = engine::flat(m_kTarget->forward());
  // A bobber that points straight up or down has no heading to turn to, so the fish keeps its
  // rotation.
  if (!bTurn || ahead == engine::Vec3(0)) return;
  object().setRotation(
      engine::rotateTowards(object().rotation(), engine::lookRotation(ahead), dragAngularSpeed * delta));
}

}  // namespace client
