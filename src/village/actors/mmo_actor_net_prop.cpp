/*
 * Keeps shared balls and boats in place and drives boats from dock to dock. An object with a
 * non-kinematic body is left to physics and fetched back when it gets lost; the others go through
 * DriveProcess, which moves a target, and TransformUpdate, which lets the object follow it. Drive
 * starts the sequence Leaving, Moving, Entering, None, and DriveProcess takes the next step as
 * soon as the target is at the current goal. SetStation and a full ResetFromLocalTR end a running
 * drive before they put the object elsewhere.
 */
#include "village/actors/mmo_actor_net_prop.h"

#include <utility>

#include "engine/core/clock.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/sound/sound_object.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_player.h"

namespace client {
namespace {

constexpr float kReach = 300;           // from its place in the scene; what another client sends may lie anywhere
constexpr float kStrongestPush = 1000;  // that of a shot
constexpr float kLostHeight = -4;
constexpr engine::Vec3 kLostAndFound{1, 1, 0};

// Starts one step above the place, so that with kProbeLength the ray covers one unit over it and
// one below. A surface slightly above the feet is still found.
engine::Ray DownwardsFrom(engine::Vec3 vPos) { return {vPos + engine::kUp, -engine::kUp}; }
constexpr float kProbeLength = 2;

}  // namespace

void MMOActorNetProp::describe(engine::Description& d) {
  using P = MMOActorNetProp;
  d.field("Idx", &P::Idx).field("ePropType", &P::ePropType).field("radius", &P::radius);
  d.field("vehicleCollider", &P::vehicleCollider).field("dockOffset", &P::dockOffset).field("stations", &P::stations);
  d.field("onVehicleDriveStart", &P::onVehicleDriveStart).field("onVehicleDriveEnd", &P::onVehicleDriveEnd);
}

void MMOActorNetProp::InitUnit() {
  m_viewTransform = &object();
  m_kRigidbody = object().get<engine::RigidBody>();
  m_kSoundObj = object().get<SoundObject>();
  m_vRenderPos = m_vLocalInitPos = object().position();
  m_qRenderRot = m_qLocalInitRot = object().rotation();
}

void MMOActorNetProp::onFrame() {
  if (m_kRigidbody && !m_kRigidbody->kinematic()) return BringBackLostBall();
  const float delta = engine::Clock::current().deltaTime();
  DriveProcess(delta);
  TransformUpdate(delta);
  RenderUnit();
}

void MMOActorNetProp::BringBackLostBall() {
  const engine::Vec3 place = object().position();
  if (place.y >= kLostHeight && IsInReach(place)) return;
  // This has to come before PutAt, which wakes the body again; in the other order the ball would
  // stay asleep where it was put.
  m_kRigidbody->sleep();
  PutAt(kLostAndFound);
}

// Also false for what is no number.
bool MMOActorNetProp::IsInReach(const engine::Vec3& vPos) const {
  return glm::distance(vPos, m_vLocalInitPos) <= kReach;
}

void MMOActorNetProp::SetPosImm2(const engine::Vec3& vPos) {
  // Boats are moved by SetStation and Drive alone, so a place sent for one is ignored, as is one
  // out of reach.
  if (!IsVehicle() && IsInReach(vPos)) PutAt(vPos);
}

void MMOActorNetProp::PutAt(const engine::Vec3& vPos) {
  SetPosImm3(vPos);
  if (m_kRigidbody) m_kRigidbody->wakeUp();  // asleep it would hang in the air
}

void MMOActorNetProp::DoForce(const engine::Vec3& vForce, engine::ForceMode eMode) {
  const float strength = glm::length(vForce);
  // The negated comparison also turns away a strength that is not a number, which "strength <= 0"
  // would let through.
  if (!m_kRigidbody || !(strength > 0)) return;
  // A push that is too strong keeps its direction and is cut to the limit: a length of 4000 is
  // multiplied by 0.25.
  m_kRigidbody->addForce(strength > kStrongestPush ? vForce * (kStrongestPush / strength) : vForce, eMode);
}

void MMOActorNetProp::ResetFromLocalTR(bool bSameRoom) {
  // The server has forgotten who is aboard. The deck below one's feet tells it anew.
  MMOActorPlayer* player = MMOActorManager::ms_kLocalPlayer.get();
  if (player != nullptr && player->GetRidingNetProp() == this) player->OnUnrideNetProp();
  // After a broken line a boat is where all others see it, too: it has driven on.
  if (bSameRoom && IsVehicle()) return;
  // No byte equals -1, so the next SetStation takes effect even if it names the station from
  // before the reset.
  m_iTargetStationID = -1;
  StopDrive();
  if (m_kRigidbody) m_kRigidbody->sleep();  // it may have been rolling
  PutAt(m_vLocalInitPos);
  SetRotImm3(m_qLocalInitRot);
}

// --- between the stations ---

engine::SceneObject* MMOActorNetProp::GetStationPoint(int iStation) const {
  return iStation >= 0 && iStation < GetStationCount() ? stations[static_cast<std::size_t>(iStation)].get() : nullptr;
}

std::optional<message::Pose> MMOActorNetProp::GetStation(std::uint8_t byStation) const {
  const engine::SceneObject* station = GetStationPoint(byStation);
  if (station == nullptr) return std::nullopt;
  return message::Pose{station->position(), station->rotation()};
}

void MMOActorNetProp::SetStation(std::uint8_t byStation) {
  // A repeated message about the same station must not cut short the drive that is on its way
  // there.
  if (byStation == m_iTargetStationID) return;
  StopDrive();
  // The number is kept even when the scene has no such station, since UpdateReservedPassenger
  // hands it to Drive later.
  m_iTargetStationID = byStation;
  const auto station = GetStation(byStation);
  if (!station) return;
  SetPosImm3(station->position);
  SetRotImm3(station->rotation);
}

bool MMOActorNetProp::Drive(int iStation, bool bSkipLeaving) {
  // The same order given twice doesn't restart the drive. Another station is accepted midway and
  // the boat sets out from where it is.
  if (IsDriving() && iStation == m_iTargetStationID) return false;
  const engine::SceneObject* station = GetStationPoint(iStation);
  if (station == nullptr) {
    m_eDriveState = eDriveState::None;
    return false;
  }
  m_iTargetStationID = iStation;
  m_vTargetStationPos = station->position();
  m_qTargetStationRot = station->rotation();
  // DriveProcess advances the target and not the object, so the target must first be brought to
  // the object's own pose. ChangeDriveState already reckons from it, which is why it comes after
  // these two lines.
  SetTargetPos(object().position(), 0);
  SetTargetRot(object().rotation());
  ChangeDriveState(bSkipLeaving ? eDriveState::Moving : eDriveState::Leaving);
  onVehicleDriveStart.invoke(*this);
  return true;
}

// Ends a drive that still runs: the boat has been put somewhere else.
void MMOActorNetProp::StopDrive() {
  m_bTargetPosProcess = m_bRotationProcess = false;
  // The state is None before the event goes out, so its listeners find IsDriving() false. A boat
  // that wasn't driving sends no event and its sound isn't touched.
  if (std::exchange(m_eDriveState, eDriveState::None) == eDriveState::None) return;
  StopSound();
  onVehicleDriveEnd.invoke(*this);
}

void MMOActorNetProp::ChangeDriveState(eDriveState eState) {
  m_eDriveState = eState;
  switch (eState) {
    case eDriveState::Leaving:  // backwards out of the dock
      m_vDriveTargetPos = m_vTargetPos - object().forward() * dockOffset;
      m_qDriveTargetRot = m_qTargetRotation;
      return PlaySound(kCastOff, false);
    case eDriveState::Moving: {
      // The crossing ends dockOffset behind the station, measured along the direction in which the
      // boat will lie there. With an offset of 5 it stops 5 units short, and Entering covers the
      // rest straight ahead.
      m_vDriveTargetPos = m_vTargetStationPos - m_qTargetStationRot * engine::kForward * dockOffset;
      const engine::Vec3 way = m_vDriveTargetPos - m_vTargetPos;
      // Without any way to go there is no direction to look in, so the boat keeps its rotation.
      m_qDriveTargetRot = way == engine::Vec3(0) ? m_qTargetRotation : engine::lookRotation(way);
      return PlaySound(kCruise, true);
    }
    case eDriveState::Entering:
      m_vDriveTargetPos = m_vTargetStationPos;
      m_qDriveTargetRot = m_qTargetStationRot;
      return PlaySound(kLand, false);
    case eDriveState::None:
      return onVehicleDriveEnd.invoke(*this);
  }
}

void MMOActorNetProp::DriveProcess(float fDelta) {
  if (!IsDriving()) return;
  // At most one frame's share of the way: with a fDelta of 0.02 the target moves by MOVE_SPEED *
  // 0.02, and less if the goal is nearer.
  SetTargetPos(engine::moveTowards(m_vTargetPos, m_vDriveTargetPos, MOVE_SPEED * fDelta), 0);
  SetTargetRot(engine::rotateTowards(m_qTargetRotation, m_qDriveTargetRot, ROTATE_SPEED * fDelta));
  // The exact comparison relies on moveTowards ending on the goal itself. The rotation isn't
  // waited for: a turn that is unfinished goes on towards the next state's rotation.
  if (m_vTargetPos != m_vDriveTargetPos) return;
  ChangeDriveState(m_eDriveState == eDriveState::Leaving  ? eDriveState::Moving
                   : m_eDriveState == eDriveState::Moving ? eDriveState::Entering
                                                          : eDriveState::None);
}

// --- riders who were announced before they came ---

void MMOActorNetProp::UpdateReservedPassenger() {
  std::vector<MMOActorPlayer*> riders;
  engine::Vec3 middle(0);
  // The list is emptied as it is read, so each reservation counts for one call. Riders who are not
  // there or are out of reach are dropped, as a single wild position would spoil the average.
  for (const std::int64_t index : std::exchange(m_listReservedPassengerIdx, {})) {
    MMOActorPlayer* rider = MMOActorManager::GetMMOActorPlayer(index);
    if (rider == nullptr || !IsInReach(rider->GetRenderPos())) continue;
    riders.push_back(rider);
    middle += rider->GetRenderPos();
  }
  // Also keeps the division below from dividing by zero.
  if (riders.empty()) return;
  middle /= static_cast<float>(riders.size());

  constexpr float kOnBoard = 7.5f;
  // Riders this far from the boat are taken to be right about where it is, so the boat comes to
  // them. Nearer than that, the boat stays and the riders are moved instead.
  if (glm::distance(middle, object().position()) > kOnBoard) {
    const auto water =
        engine::Physics::of(world()).raycast(DownwardsFrom(middle), kProbeLength, CommonActorUnitValue::g_iWaterLayer);
    // Must happen before Drive, which starts from the object's current position. Where the ray
    // finds no water, the average height of the riders has to do.
    SetPosImm3(water ? water->point : middle);
    // Leaving is skipped because the boat is already out on its way. If it is driving to this
    // station anyway, the call changes nothing and the drive goes on from the new target.
    Drive(m_iTargetStationID, true);
    return;
  }
  const engine::Vec3 seat = GetDeckAt(object().position()).value_or(object().position());
  for (MMOActorPlayer* rider : riders) {
    if (GetDeckAt(rider->GetRenderPos())) continue;  // there all others see him
    rider->SetPosImm3(seat);
    rider->SetRotImm3(object().rotation());
  }
}

std::optional<engine::Vec3> MMOActorNetProp::GetDeckAt(const engine::Vec3& vPos) const {
  // An object without a vehicleCollider gives the same answer as a ray that misses, so callers
  // need just one check.
  const auto deck =
      vehicleCollider ? vehicleCollider->raycast(DownwardsFrom(vPos), kProbeLength) : std::optional<engine::RayHit>();
  return deck ? std::optional(deck->point) : std::nullopt;
}

// --- sound ---

void MMOActorNetProp::PlaySound(eSound eKind, bool bLoop) {
  if (m_kSoundObj) m_kSoundObj->Play3D(eKind, bLoop);
}

void MMOActorNetProp::StopSound() {
  if (m_kSoundObj) m_kSoundObj->Stop();
}

}  // namespace client
