/*
 * Moves one fish by a small state machine. Initialize places and sizes it and starts the first
 * Wander; from then on onFrame swims according to the state and picks the next one when time is up
 * or the target is reached, while Flee, Eat, SetSelected and GoForward cut in from outside. All
 * changes pass through ChangeState, which resets the timer before EnterState sets up the new
 * state. Growing runs beside the states on its own timer and begins once the item's ID differs
 * from the one the fish shows.
 */
#include "aquarium/mmo_water_tank_fish.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "aquarium/tank_picture.h"
#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/world.h"
#include "goods/mmo_fishing_utility.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

using engine::Vec3;

float Draw(float fMin, float fMax) { return engine::Random::shared().range(fMin, fMax); }
bool OneInThree() { return engine::Random::shared().range(0, 3) == 0; }

}  // namespace

// --- set-up ---

void MMOWaterTankFish::onCreate() {
  // The first child is taken as the model; without one there is no collider either.
  m_kModelTransform = object().child(0);
  m_kRenderer = object().getBelow<engine::SkinnedMeshRenderer>();
  if (!m_kModelTransform) return;
  m_kCollider = m_kModelTransform->get<engine::Collider>();
  // In a hand it lies still until it is told to move.
  auto* const clips = m_kModelTransform->get<engine::ClipPlayer>();
  if (clips != nullptr && !clips->playing()) clips->play();
  CenterModel();
}

// Moves the model so that the middle of its body, not its origin, is at the fish's place.
void MMOWaterTankFish::CenterModel() {
  if (!m_kRenderer || !m_kRenderer->sharedMesh()) return;
  // The mesh's bounds are in the renderer's space, so the middle goes through world space into
  // that of the model.
  const Vec3 middle = m_kRenderer->object().toWorld(m_kRenderer->sharedMesh()->bounds().center());
  const Vec3 local = m_kModelTransform->toLocal(middle);
  m_kModelTransform->setLocalPosition({0, -local.y, -local.z});
}

bool MMOWaterTankFish::Initialize(MMOWarehouseItemObjectPtr kItemObject, engine::BoxCollider& kBox,
                                  engine::BoxCollider& kBoxSelected, const engine::Curve& kScaleCurve,
                                  engine::Camera& kCamera) {
  const MMOItemData* const model =
      kItemObject != nullptr ? MMOFishingUtility::FindLook(kItemObject->m_iItemID) : nullptr;
  // Turned down before any field is written; the tank then destroys the body.
  if (model == nullptr || model->meshPath.empty()) return false;
  // Read before the move below, after which the parameter must not be used.
  m_iItemID = kItemObject->m_iItemID;
  m_kItemObject = std::move(kItemObject);
  m_kWaterTankBoundingBox = &kBox;
  m_kWaterTankBoundingBoxSelected = &kBoxSelected;
  m_kScaleCurve = kScaleCurve;
  m_kCamera = &kCamera;
  m_fMoveSpeed = model->moveSpeed;

  // Needs the boxes stored above, as DrawPosition picks from them.
  object().setPosition(DrawPosition());
  object().setLocalScale(Vec3(model->scale));
  const float side = engine::Random::shared().range(0, 2) == 0 ? -1.0f : 1.0f;
  // Starts out facing left or right with a slight slope, since it swims across the tank.
  object().setRotation(engine::lookRotation({side, Draw(-0.1f, 0.1f), 0}));
  if (m_kModelTransform) m_kModelTransform->setLocalEuler({0, 0, model->uiRotation.z != 0 ? -90.0f : 0.0f});
  UpdateRadius(model->scale);
  ChangeState(eState::Wander);
  return true;
}

// --- what it is told ---

bool MMOWaterTankFish::Flee(const Vec3& vDanger, float fSpeedFactor, float fDuration) {
  const Vec3 way = object().position() - vDanger;
  // Depth is left out, so a fish flees within its own plane and danger behind or before it counts
  // as near.
  const Vec3 flat{way.x, way.y, 0};
  if (glm::length(flat) > FLEE_RANGE) return false;
  m_vFleeDirection = engine::normalizedOrZero(flat);
  // Speed and duration must be set before the change of state: EnterState works out only the
  // target for Flee. A danger at the very same place gives a zero direction, and the target is
  // then where the fish is.
  m_fMoveSpeedFactor = fSpeedFactor;
  m_fStateDuration = fDuration;
  ChangeState(eState::Flee);
  return true;
}

bool MMOWaterTankFish::Eat(const Vec3& vFood) {
  run(EatSoon(vFood));
  return true;
}

// Takes the place by value, because the caller's vector may be gone once the routine has waited.
engine::Routine MMOWaterTankFish::EatSoon(Vec3 vFood) {
  co_await engine::waitSeconds(Draw(0.3f, 0.5f));
  // Set before the change of state, since entering Eat does not choose a target.
  m_vTargetPosition = vFood + engine::Random::shared().inSphere(0.2f);
  ChangeState(eState::Eat);
}

void MMOWaterTankFish::SetSelected(bool bSelected) {
  // Must come first: entering Wander draws its target from the box that this flag selects.
  m_bSelected = bSelected;
  ChangeState(eState::Wander);
}

Vec3 MMOWaterTankFish::GetScreenPoint(const Vec3& vLocalOffset) const {
  if (!m_kCamera) return Vec3(0);
  return TankPicture::ToScreen(*m_kCamera, m_kCamera->worldToScreen(object().toWorld(vLocalOffset)));
}

// --- states ---

void MMOWaterTankFish::ChangeState(eState eState) {
  const auto last = std::exchange(m_eState, eState);
  // Reset before EnterState and the callbacks, so that listeners meet the new state with its
  // timer, target and duration in place. Entering the same state again is allowed and starts it
  // afresh.
  m_kStateTimer.Reset();
  EnterState(eState);
  onStageChanged.run(eState, last);
}

void MMOWaterTankFish::EnterState(eState eState) {
  const Vec3 place = object().position();
  switch (eState) {
    case eState::Idle:
      m_fStateDuration = Draw(0.5f, 1.5f);
      m_fMoveSpeedFactor = Draw(0.5f, 1.5f);
      break;
    case eState::Wander:
      // Faster fish choose anew sooner: at a speed of 2 it is 2 to 5 seconds. A speed of 0 counts
      // as 1 to avoid dividing by it.
      m_fStateDuration = Draw(4, 10) / (m_fMoveSpeed > 0 ? m_fMoveSpeed : 1);
      m_fMoveSpeedFactor = Draw(0.5f, 1.5f);
      m_vTargetPosition = DrawPosition();
      // Keeps the target within 2 units of the present height, so that the way is not too steep.
      m_vTargetPosition.y = std::clamp(m_vTargetPosition.y, place.y - 2, place.y + 2);
      break;
    case eState::Flee:
      // The direction has length 1 or 0, so the target is 2 * (1 - 0.3 / 1.5) = 1.6 units away, or
      // no distance at all.
      m_vTargetPosition = place + 2 * (1 - 0.3f * glm::length(m_vFleeDirection) / FLEE_RANGE) * m_vFleeDirection;
      break;
    case eState::Eat:
      m_fMoveSpeedFactor = Draw(2, 2.5f);
      m_fStateDuration = Draw(1.8f, 2.2f);
      break;
    case eState::Grow: {
      // Takes over the new ID, which makes HasGrown false again; otherwise the fish would grow
      // once more after this.
      m_iItemID = m_kItemObject->m_iItemID;
      const MMOItemData* const model = MMOFishingUtility::FindLook(m_iItemID);
      StartGrowing(model != nullptr ? model->scale : 1);
      break;
    }
    case eState::GoForward:
      if (m_kCamera) m_vTargetPosition = m_kCamera->object().position() + 3.0f * m_kCamera->object().forward();
      m_fMoveSpeedFactor = 4;
      break;
    case eState::None:
      break;
  }
}

// The news that it has grown may come after its meal, or somebody has chased it away from that.
void MMOWaterTankFish::SwimOn() {
  ChangeState(HasGrown() ? eState::Grow : OneInThree() ? eState::Idle : eState::Wander);
}

void MMOWaterTankFish::onFrame() {
  // Runs in whatever state the fish is in, so being chased halfway does not leave it half grown.
  UpdateGrowing();
  const float time = m_kStateTimer.GetElapsedTime();
  switch (m_eState) {
    case eState::Idle:
      // Without turning it glides on the way it faces, towards the speed that its old target asks
      // for.
      MoveToTargetPosition({DEFAULT_SPEED_VELOCITY, 10, false, true});
      if (time > m_fStateDuration) ChangeState(HasGrown() ? eState::Grow : eState::Wander);
      break;
    case eState::Wander:
      // The swimming step stands first because it must be done even in the frame in which time
      // runs out.
      if (!MoveToTargetPosition({DEFAULT_SPEED_VELOCITY, 10, true, true}) || time > m_fStateDuration) SwimOn();
      break;
    case eState::Flee:
      MoveToTargetPosition({FLEE_SPEED_VELOCITY, 10});
      if (time > m_fStateDuration) ChangeState(eState::Idle);
      break;
    case eState::Eat:
      MoveToTargetPosition({EAT_SPEED_VELOCITY, 40});
      if (time > m_fStateDuration) SwimOn();
      break;
    case eState::Grow:
      if (time >= GROW_SCALE_DURATION) ChangeState(eState::Wander);
      break;
    case eState::GoForward:
      // The last fifth of a second of the way is left to SlideToGlass: at speed 5, the last unit.
      if (glm::distance(object().position(), m_vTargetPosition) > m_fLastMoveSpeed * 0.2f) {
        MoveToTargetPosition({EAT_SPEED_VELOCITY, 0});
      } else {
        SlideToGlass();
      }
      break;
    // Until Initialize has run there is no item, so nothing here may ask HasGrown.
    case eState::None:
      break;
  }
}

// --- swimming ---

// Always across the tank, to one of its sides. The boxes are one unit wide in their own space.
Vec3 MMOWaterTankFish::DrawPosition() const {
  const engine::BoxCollider* const box =
      m_bSelected ? m_kWaterTankBoundingBoxSelected.get() : m_kWaterTankBoundingBox.get();
  if (box == nullptr) return object().position();
  constexpr float kLeftEnd = -0.5f, kRightEnd = 0.5f, kLeastWay = 0.2f;
  const Vec3 center = box->center(), half = box->size() * 0.5f;
  const float from = box->object().toLocal(object().position()).x;
  // Close to an end the draw falls beyond it, which marks that side as having no room. From -0.4,
  // left lies between -0.6 and -0.5, so the fish goes right.
  const float left = Draw(kLeftEnd, from - kLeastWay);
  const float right = Draw(from + kLeastWay * box->size().x, kRightEnd);
  const bool goesRight = left < kLeftEnd || (right <= kRightEnd && engine::Random::shared().range(0, 2) == 0);
  return box->object().toWorld({goesRight ? right : left, Draw(center.y - half.y, center.y + half.y),
                                Draw(center.z - half.z, center.z + half.z)});
}

bool MMOWaterTankFish::MoveToTargetPosition(const Swim& kSwim) {
  const float delta = world().clock().deltaTime();
  const float before = glm::distance(object().position(), m_vTargetPosition);
  // Slows down on approach: the factor is 2 at 10 units, 1.15 at 5 and nears 0.3 at the target.
  const float wanted = m_fMoveSpeed * m_fMoveSpeedFactor * engine::lerp(0.3f, 2, before / 10);
  m_fLastMoveSpeed = engine::moveTowards(m_fLastMoveSpeed, wanted, kSwim.fSpeedVelocity * delta);
  if (kSwim.bRotate) TurnToTarget(kSwim.fAngleClamp);
  // Moves along its nose and not straight at the target, so it swims in curves. Turning comes
  // first so that this step follows the new heading.
  object().setPosition(object().position() + object().forward() * (m_fLastMoveSpeed * delta));
  if (!kSwim.bCheckArrival) return true;
  const float after = glm::distance(object().position(), m_vTargetPosition);
  // Arrived means less than 0.15 seconds away and still getting nearer.
  return after > m_fLastMoveSpeed * 0.15f || after >= before;
}

void MMOWaterTankFish::TurnToTarget(float fAngleClamp) {
  const Vec3 way = m_vTargetPosition - object().position();
  if (way == Vec3(0)) return;
  const float behind = engine::angleBetween(object().forward(), way) / 180;
  // The further the target lies behind, the faster the turn. At speed 2 and 90 degrees off, it is
  // 2 * 10 * 5.5 = 110 degrees a second, and three times that about the upright axis.
  const float step = m_fLastMoveSpeed * 10 * world().clock().deltaTime() * engine::lerp(1, 10, behind);
  const Vec3 goal = engine::toEuler(engine::lookRotation(way));
  Vec3 turn = object().euler();
  turn.x = engine::moveTowardsAngle(turn.x, goal.x, step);
  turn.y = engine::moveTowardsAngle(turn.y, goal.y, 3 * step);
  turn.z = engine::moveTowardsAngle(turn.z, goal.z, step);
  // Wrapped before clamping: 355 degrees taken as it is would be cut to 10 instead of counting as
  // -5.
  if (fAngleClamp > 0) turn = {std::clamp(engine::wrapAngle(turn.x), -fAngleClamp, fAngleClamp), turn.y, 0};
  object().setRotation(engine::fromEuler(turn));
}

// Swims the last bit to the glass and turns its side to the camera.
void MMOWaterTankFish::SlideToGlass() {
  const float way = m_fLastMoveSpeed * world().clock().deltaTime();
  // Goes straight to the target whatever way it faces, so it cannot circle around it. The last
  // speed is kept, which lets the turn below go on after arrival.
  object().setPosition(engine::moveTowards(object().position(), m_vTargetPosition, way));
  if (!m_kCamera) return;
  const engine::Quat aside = engine::lookRotation(-m_kCamera->object().right());
  object().setRotation(engine::rotateTowards(object().rotation(), aside, way * engine::kRadToDeg));
}

// --- size ---

void MMOWaterTankFish::StartGrowing(float fScale) {
  // Starts from the scale shown now, so growing again halfway causes no jump.
  m_fScaleFrom = object().localScale().x;
  m_fScaleTo = fScale;
  m_kScaleTimer.Reset();
  m_bGrowing = true;
  UpdateRadius(fScale);
}

void MMOWaterTankFish::UpdateGrowing() {
  if (!m_bGrowing) return;
  // Held at 1, so the last step lands on the end of the curve before growing stops.
  const float time = std::min(m_kScaleTimer.GetElapsedTime() / GROW_SCALE_DURATION, 1.0f);
  m_bGrowing = time < 1;
  const float share = m_kScaleCurve.empty() ? time : m_kScaleCurve.evaluate(time);
  object().setLocalScale(Vec3(m_fScaleFrom + (m_fScaleTo - m_fScaleFrom) * share));
}

void MMOWaterTankFish::UpdateRadius(float fScale) {
  const engine::Mesh* const mesh = m_kRenderer ? m_kRenderer->sharedMesh().get() : nullptr;
  const Vec3 size = mesh != nullptr ? mesh->bounds().size() : Vec3(0);
  const float fTankScale = object().parent() != nullptr ? object().parent()->worldScale().y : 1;
  // Width 2, height 1 and scale 1.5 in an unscaled tank give 3 * 0.2 * 1.5 = 0.9. Without a mesh
  // it is 0.
  m_fRadius = (size.x + size.y) * 0.2f * fScale * fTankScale;

  // Brings a point of the collider into the fish's space by the model's own offset and turn. Used
  // only with a collider, which onCreate finds on the model, so the model is there.
  const auto onModel = [this](const Vec3& vPoint) {
    const engine::SceneObject& model = *m_kModelTransform;
    return engine::transformPoint(
        engine::composeMatrix(model.localPosition(), model.localRotation(), model.localScale()), vPoint);
  };
  if (const auto* capsule = dynamic_cast<const engine::CapsuleCollider*>(m_kCollider.get())) {
    m_vNameCardOffset = onModel(capsule->center() + engine::kUp * (capsule->radius() * 1.5f));
  } else if (const auto* box = dynamic_cast<const engine::BoxCollider*>(m_kCollider.get())) {
    // Three quarters of the height above the middle: for a box 2 high that is 1.5, half a unit
    // over its top.
    m_vNameCardOffset = onModel(box->center() + engine::kUp * (box->size().y * 0.75f));
  } else {
    m_vNameCardOffset = engine::kUp * (size.y * 0.5f * fScale);
  }
}

}  // namespace client
