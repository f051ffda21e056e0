/*
 * Moves a ball by sweeping a circle along its path once a frame and tells its owner what it
 * touched. Move lets TouchItems report the items first, then either bounces at the nearest
 * obstacle or goes the full length, and last looks for the floor. The callbacks may turn the ball
 * or take it away, so Move looks at the object's active state again after they have run. Each
 * sweep starts at oldPosition, which has to follow the object after every step.
 */
#include "games/block/ball.h"

#include <array>
#include <cmath>
#include <utility>

#include "engine/core/find.h"
#include "engine/physics2d/collider2d.h"
#include "engine/physics2d/physics2d.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/sound/sound_manager.h"
#include "games/block/brick.h"
#include "games/block/item.h"

namespace client {

namespace {

constexpr std::size_t kMostItems = 8;  // that a ball passes in one frame

engine::Vec2 Flat(const engine::Vec3& v) { return {v.x, v.y}; }

}  // namespace

// The obstacle that a sweep met. vPoint lies on the obstacle's surface, not at the ball's centre,
// and kCollider must not be null.
struct BallContact {
  engine::Vec2 vPoint, vNormal;
  engine::Collider2D* kCollider;
};

void Ball::describe(engine::Description& d) { d.field("m_listBall", &Ball::m_listBall); }

void Ball::onCreate() {
  // Both lists trade places in every frame, so both get their room here.
  collidingItems.reserve(kMostItems);
  m_listNowColliding.reserve(kMostItems);
}

// The object must be placed and turned before this call, since the start and the direction are
// read from it. A ball from the pool still carries its last flight, so the spin, the bounce count
// and the touched items are cleared.
void Ball::Initialize(const BallStart& kStart, BallCalls kCalls) {
  ballType = kStart.eType;
  isClone = kStart.bIsClone;
  speed = kStart.fSpeed;
  m_bMoving = speed > 0;
  attackPoint = kStart.iCustomAttackPoint > 0 ? kStart.iCustomAttackPoint : AttackPointOf(ballType);
  m_strBounceResourceName = kStart.strBounceFX;
  m_kCalls = std::move(kCalls);
  oldPosition = object().position();
  direction = object().up();
  m_fRotateSpeed = 0;
  m_iObstacleCount = 0;
  collidingItems.clear();
  for (std::size_t i = 0; i < m_listBall.size(); ++i) {
    if (!m_listBall[i]) continue;
    // Normal is 1 and shows entry 0, Power is 2 and shows entry 1. None matches no entry.
    const bool shown = i + 1 == static_cast<std::size_t>(ballType);
    m_listBall[i]->object().setActive(shown);
    if (shown) m_listBall[i]->play();
  }
}

void Ball::Destroy() {
  object().setParent(nullptr);
  object().setActive(false);
}

// A hitch in the frame rate doesn't make it jump.
void Ball::onFrame() {
  const float seconds = engine::Clock::current().smoothDeltaTime();
  if (m_bMoving) Move(seconds);
  if (m_fRotateSpeed != 0) {
    object().setLocalRotation(object().localRotation() * engine::angleAxis(m_fRotateSpeed * seconds, engine::kForward));
  }
}

void Ball::Move(float fSeconds) {
  constexpr float kAcceleration = 0.2f;
  const float length = speed * fSeconds;
  // Before the obstacles, because an item may turn the ball: the sweep below then already follows
  // the new direction.
  TouchItems(length);
  if (!object().active()) return;  // somebody has taken it away
  const auto hit = engine::Physics2D::of(world()).sweepCircle(Flat(oldPosition), BlockGameConst::BALL_RADIUS,
                                                              Flat(direction), length, BlockGameConst::kObstacles);
  if (hit) {
    Bounce({hit->point, hit->normal, hit->collider});
    if (!object().active()) return;
  } else {
    object().setPosition(object().position() + direction * length);
  }
  // After a bounce the rest of this frame's length is dropped, and the next sweep starts at the
  // point of contact.
  oldPosition = object().position();
  // From 2 to the limit of 5 takes 15 seconds. The last step may end slightly above it.
  if (speed < BlockGameConst::BALL_MAX_SPEED) speed += kAcceleration * fSeconds;
  const engine::Vec3 place = object().localPosition();
  if (place.y >= 0) return;
  object().setLocalPosition(engine::flat(place));
  m_bMoving = false;
  m_fRotateSpeed = 0;
  // The callback is taken out before it runs, so it comes once and may even initialize this ball
  // anew.
  if (const auto ground = std::exchange(m_kCalls.onTouchGround, {})) ground(*this);
}

// Reports an item only in the frame in which the ball enters it, by comparing this sweep with the
// last one. An item that was left and is met again counts as new.
void Ball::TouchItems(float fLength) {
  std::array<engine::RayHit2D, kMostItems> hits;
  const std::size_t count = engine::Physics2D::of(world()).sweepCircleAll(
      Flat(oldPosition), BlockGameConst::BALL_RADIUS, Flat(direction), fLength, hits, BlockGameConst::kItems);
  m_listNowColliding.clear();
  for (std::size_t i = 0; i < count; ++i) {
    if (Item* item = hits[i].collider->object().getAbove<Item>()) m_listNowColliding.emplace_back(item);
  }
  std::swap(collidingItems, m_listNowColliding);  // now those of the last frame
  for (std::size_t i = 0; i < collidingItems.size(); ++i) {
    // By index and with a reference of its own, since a callback that initializes this ball clears
    // the list during the loop.
    const engine::Ref<Item> item = collidingItems[i];
    const bool known = engine::contains(m_listNowColliding, item);
    if (!known && item && item->object().active() && m_kCalls.onTouchItem) m_kCalls.onTouchItem(*this, *item);
  }
}

void Ball::Bounce(const BallContact& kContact) {
  constexpr float kSpin = 1000, kStraightBack = 170;
  const engine::Vec3 normal(kContact.vNormal, 0);
  const engine::Vec3 place(kContact.vPoint + kContact.vNormal * BlockGameConst::BALL_RADIUS, 0);
  object().setPosition(place);
  const engine::Vec3 before = direction;
  // Mirrors the direction at the surface: (0.6, 0.8) against a wall with the normal (-1, 0)
  // becomes (-0.6, 0.8). Place and direction are set before the callbacks, which may read or
  // change them.
  direction = SteerAway(before - 2 * glm::dot(before, normal) * normal);
  const float turn = engine::signedAngle(before, direction, engine::kForward);
  if (turn != 0) m_fRotateSpeed = turn < 0 ? kSpin : -kSpin;
  if (Brick* brick = kContact.kCollider->object().get<Brick>()) {
    --m_iObstacleCount;
    brick->Damage(attackPoint, engine::Vec3(kContact.vPoint, 0), normal, true);
    if (m_kCalls.onTouchBrick) m_kCalls.onTouchBrick(*this, *brick);
  } else {
    // Ten such bounces from zero make 20, and the eleventh is steered. Bricks count downwards, and
    // flatter turns at a wall change nothing.
    if (std::abs(turn) > kStraightBack) m_iObstacleCount += 2;
    SoundManager::PlaySFX("Impact01", 3);
    if (m_kCalls.onTouchWall) m_kCalls.onTouchWall(*this);
  }
  if (!m_strBounceResourceName.empty()) {
    GameFXPlayer::Instance().PlayFX(m_strBounceResourceName, place + BlockGameConst::FX_POSITION_OFFSET,
                                    engine::kNoRotation);
  }
}

// A ball that only goes to and fro between the walls gets a little steeper.
engine::Vec3 Ball::SteerAway(const engine::Vec3& vReflected) {
  constexpr int kMostObstacles = 20;
  constexpr float kAngle = 3;
  if (m_iObstacleCount < kMostObstacles) return vReflected;
  m_iObstacleCount = 0;
  if (vReflected.x == 0) return vReflected;
  // The sign turns the ball away from the horizontal in each quarter. Exactly level flight is
  // tilted downwards, to the floor.
  const bool counterClockwise = (vReflected.x > 0) == (vReflected.y > 0);
  return engine::angleAxis(counterClockwise ? kAngle : -kAngle, engine::kForward) * vReflected;
}

}  // namespace client
