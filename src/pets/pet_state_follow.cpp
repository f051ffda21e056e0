/*
 * Keeps the pet near its owner. CanStart decides whether to set off and Start chooses the first
 * way. Update then aims anew once per cycle, quickens the pet as it falls behind, lets it jump
 * when no way is usable and puts it beside the owner at FOLLOW_LIMIT. End gives it the owner's
 * speed again. The idle state has the same last resort for an owner who is suddenly far off.
 */
#include <cmath>

#include "engine/navigation/navigation.h"
#include "engine/scene/scene_object.h"
#include "pets/mmo_actor_pet_states.h"
#include "village/actors/mmo_local_prop.h"

namespace client {
namespace {

// Whether a way that ends elsewhere at least begins towards the target.
bool LeadsAhead(const std::vector<engine::Vec3>& listCorner, const engine::Vec3& vFrom, const engine::Vec3& vTarget) {
  // Compared with a product of two lengths and not with an angle: a corner 0.1 straight ahead and
  // a target 3 away give 0.3, which is too little.
  constexpr float kAhead = 0.5f;
  const auto isAhead = [&](const engine::Vec3& vCorner) {
    return glm::dot(engine::flat(vCorner - vFrom), engine::flat(vTarget - vFrom)) >= kAhead;
  };
  // The path needs at least two corners here.
  return isAhead(listCorner[1]) && isAhead(listCorner.back());
}

}  // namespace

MMOActorPetState_Follow::MMOActorPetState_Follow(MMOActorPet& kActor)
    : MMOActorPetState(kActor), m_kOwner(kActor.GetOwner()) {}

bool MMOActorPetState_Follow::CanStart() {
  if (!MMOActorPetState::CanStart() || !m_kOwner) return false;
  const MMOLocalProp* const prop = m_kActor->GetRidingLocalProp();
  // A ridden prop widens or narrows both ranges. With 2, the owner must be twice as far away
  // before the pet leaves it.
  const float factor = prop != nullptr ? prop->petGetOffDistance : 1;
  const float nearby = FOLLOW_START_RANGE_FROM_OWNER_POSITION * factor;
  const engine::Vec3 position = m_kActor->object().position();
  if (glm::length(engine::flat(m_kOwner->object().position() - position)) > nearby) return true;
  if (m_kOwner->IsJump()) return glm::length(engine::flat(m_kOwner->GetJumpVelocity())) >= nearby;
  if (!m_kOwner->IsPathAlive()) return true;
  const engine::Vec3 goal = m_kOwner->GetNowNavPath().corners.back();
  // A walking owner who is still near is judged by where the path ends, so a walk that ends close
  // to the pet doesn't set it off.
  return glm::length(engine::flat(goal - position)) > FOLLOW_START_RANGE_FROM_OWNER_DESTINATION * factor;
}

void MMOActorPetState_Follow::Start() { UpdateTargetPosition(GetTargetPosition(true)); }

void MMOActorPetState_Follow::End() {
  if (m_kActor && m_kOwner) m_kActor->SetMoveSpeed(m_kOwner->GetMoveSpeed());
}

engine::Vec3 MMOActorPetState_Follow::GetTargetPosition(bool bUseOffset) const {
  engine::Vec3 target = m_kOwner->object().position();
  if (m_kOwner->IsPathAlive()) {
    // One unit ahead of the owner on the line to its goal: from 0 towards 10 the target is 1.
    target += engine::normalizedOrZero(m_kOwner->GetNowNavPath().corners.back() - target);
  } else if (m_kOwner->IsJump()) {
    target += m_kOwner->GetForward();
  }
  if (bUseOffset) target += GetOffset();
  // A jumping owner is up in the air, where no walkable place may be near, so the pet keeps its
  // own height.
  if (m_kOwner->IsJump()) target.y = m_kActor->object().position().y;
  return target;
}

engine::Vec3 MMOActorPetState_Follow::GetOffset() const {
  const engine::Vec3 aside = 0.5f * m_kOwner->GetViewTransform().right();
  const engine::Vec3 owner = m_kOwner->object().position(), pet = m_kActor->object().position();
  // The side nearer to the pet, which spares it from crossing its owner's way. If both are equally
  // far, it is the right one.
  return glm::distance(pet, owner - aside) < glm::distance(pet, owner + aside) ? -aside : aside;
}

// Tells whether there is a way worth going. It is also false when the target is already within
// 0.2.
bool MMOActorPetState_Follow::UpdateTargetPosition(const engine::Vec3& vTarget) {
  constexpr float kThere = 0.2f, kSnap = 1, kRunFrom = 1, kWorthGoing = 0.5f, kLongWayRound = 5;
  const engine::Vec3 position = m_kActor->object().position();
  const float distance = glm::length(engine::flat(vTarget - position));
  if (distance <= kThere) return false;
  // Aboard with its owner the target is taken as it is; elsewhere it must have a navigable place
  // within 1.
  const auto place =
      m_kActor->IsAboardWithOwner() ? vTarget : engine::Navigation::of(m_kActor->world()).nearest(vTarget, kSnap);
  if (!place || !m_kActor->SetAgentTargetPos(*place, distance > kRunFrom)) return false;
  const engine::NavPath& path = m_kActor->GetNowNavPath();
  if (path.status == engine::NavPath::Status::Complete) return true;
  if (path.status == engine::NavPath::Status::Partial) {
    if (LeadsAhead(path.corners, position, vTarget)) return true;
    // A partial way that doesn't lead ahead is judged by its length: 3 is accepted, 0.3 isn't
    // worth going, and 8 is too long a way round and gets stopped below.
    if (path.length() <= kLongWayRound) return path.length() >= kWorthGoing;
  }
  // SetAgentTargetPos has already set the pet on this way, so refusing it means stopping it.
  m_kActor->DoMoveStopAndStopPathFind();
  return false;
}

bool MMOActorPetState_Follow::Update(float fDelta) {
  if (!m_kActor || !m_kOwner) return false;
  m_fLastDistanceCheckElapsedTime += fDelta;
  // The time isn't reset during a jump, so an overdue check follows at the first update after
  // landing.
  if (m_fLastDistanceCheckElapsedTime < TARGET_POSITION_UPDATE_CYCLE || m_kActor->IsJump()) return true;
  m_fLastDistanceCheckElapsedTime = 0;

  const engine::Vec3 position = m_kActor->object().position();
  engine::Vec3 target = GetTargetPosition(false);
  const float distance = glm::length(engine::flat(target - position));
  // Measured without the sideways offset. An owner without a path counts as reached from twice as
  // far.
  if (distance <= ARRIVAL_RANGE * (m_kOwner->IsPathAlive() ? 1 : 2)) return false;
  target += GetOffset();
  if (distance >= FOLLOW_LIMIT) {
    BringAlong(target);
    return true;
  }
  constexpr float kFastest = 5;
  // Below 1, as the limit was handled above. Halfway between the two distances it is 0.5, which
  // gives three times the owner's speed.
  const float behind = (distance - SPEED_UP_DISTANCE) / (FOLLOW_LIMIT - SPEED_UP_DISTANCE);
  m_kActor->SetMoveSpeed(m_kOwner->GetMoveSpeed() * engine::lerp(1, kFastest, behind));
  if (UpdateTargetPosition(target)) {
    m_iTryCount = 0;
    return true;
  }
  // Counts failures in a row, since a usable way sets it back to 0. With a MAX_TRY of 2 the pet
  // would jump twice and give up at the third failure.
  if (++m_iTryCount > MAX_TRY) return false;
  m_kActor->DoJump(engine::flatDirection(target - position) * m_kActor->GetJumpPower(), MMOActorPlayer::kJumpPitch);
  return true;
}

// --- brought along ---

// Puts the pet beside its owner and ends its old way, which would lead it off again.
void MMOActorPetState::BringAlong(const engine::Vec3& vTarget) {
  constexpr float kBeside = 2;
  // The owner must exist here; both callers have checked that.
  const MMOActorPlayer& owner = *m_kActor->GetOwner();
  m_kActor->DoMoveStopAndStopPathFind();
  m_kActor->SetPosImm3(owner.IsOnDeck() ? owner.GetPlaceOnDeck(vTarget, kBeside).value_or(vTarget) : vTarget);
  m_kActor->SetRotImm(owner.GetRotation());
}

// It may have found no way, or its owner has gone far at once.
bool MMOActorPetState_Idle::Update(float) {
  // Returns true in every case, so this state doesn't finish by itself and only an event leads out
  // of it.
  const MMOActorPlayer* const owner = m_kActor ? m_kActor->GetOwner() : nullptr;
  if (owner == nullptr) return true;
  const engine::Vec3 place = owner->object().position();
  if (glm::length(engine::flat(place - m_kActor->object().position())) >= FOLLOW_LIMIT) {
    BringAlong(place + 0.5f * owner->GetViewTransform().right());
  }
  return true;
}

}  // namespace client
