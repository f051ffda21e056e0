// What an avatar uses in the scene: seats, buttons, boats and balls.
#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/core/clock.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"
#include "net/socket/client.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_actor_player.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"

namespace client {
namespace {

// Seats the avatar, gets it off again, presses buttons, carries it along on a boat and pushes
// balls. DoLocalPropPlay notes the wanted seat and either sits down at once or sets off;
// LocalPropProcess waits for the end of the walk, clears that target and reports the arrival.
// Sitting down runs through DoLocalPropPlayReal, or straight through DoRideLocalProp when prop and
// seat are given by number. The seat's prop and the boat are held apart, so one can be left
// without the other. RideNetPropProcess needs the matrix that OnRideNetProp stored at boarding.
constexpr float kSeatInReach = 2;  // to one farther away it walks first

// Leaves height out: from (0, 0, 0) to (3, 9, 4) it is 5, so a high seat counts as near from right
// below.
float LevelDistance(const engine::Vec3& a, const engine::Vec3& b) { return std::hypot(a.x - b.x, a.z - b.z); }

}  // namespace

// --- seats ---

void MMOActorPlayer::DoLocalPropPlay(MMOLocalProp& kProp, std::uint8_t bySeat, bool bCheckRange) {
  m_kTargetLocalProp = &kProp;
  m_iTargetLocalPropPlayPos = bySeat;
  const engine::SceneObject* seat = kProp.GetPlayPos(bySeat);
  // A missing seat gives 0 and so goes to DoLocalPropPlayReal, which drops the target; the lines
  // below can rely on a seat.
  const float distance = seat != nullptr ? LevelDistance(seat->position(), object().position()) : 0;
  if (!bCheckRange || distance <= LOCAL_PROP_CHECK_RANGE_MIN) return DoLocalPropPlayReal();
  if (WalkToSeat(seat->position(), distance > 1)) return;
  // Who stands right beside a chair has arrived already.
  if (glm::distance(seat->position(), object().position()) > kSeatInReach) return ClearTargetLocalProp();
  // The target is kept here. An older walk must end, since LocalPropProcess takes no seat while a
  // path is alive.
  StopFindPath();
  DoMoveStop();
}

// High ones have no way to them, but the ground below has.
bool MMOActorPlayer::WalkToSeat(const engine::Vec3& vSeat, bool bRun) {
  if (SetAgentTargetPos(vSeat, bRun)) return true;
  // Looks down from just above the seat. One at (4, 6, 2) over ground at height 0 makes it walk to
  // (4, 0, 2).
  const auto ground = engine::Physics::of(world()).raycast({vSeat + engine::kUp, -engine::kUp}, 1000,
                                                           CommonActorUnitValue::g_iGroundLayer);
  return ground && SetAgentTargetPos({vSeat.x, ground->point.y, vSeat.z}, bRun);
}

void MMOActorPlayer::ClearTargetLocalProp() {
  m_kTargetLocalProp.reset();
  m_iTargetLocalPropPlayPos = -1;
}

// It takes the chosen seat. Where that has turned away meanwhile, or no way leads to it, the nearest one does.
void MMOActorPlayer::LocalPropProcess() {
  if (!m_kTargetLocalProp || IsPathAlive() || m_bJump) return;
  MMOLocalProp& prop = *m_kTargetLocalProp;
  const engine::Vec3 position = object().position();
  const auto distance = [&](int iSeat) {
    const engine::SceneObject* const seat = prop.GetPlayPos(iSeat);
    // A missing seat counts as endlessly far, so the range checks below sort it out.
    return seat != nullptr ? glm::distance(seat->position(), position) : std::numeric_limits<float>::max();
  };
  int seat = m_iTargetLocalPropPlayPos;
  // Cleared before the arrival is reported, so that it is reported once and a target set during
  // that call survives.
  ClearTargetLocalProp();
  if (distance(seat) > kSeatInReach) seat = prop.GetNearPlayPos(position, this);
  if (distance(seat) > LOCAL_PROP_CHECK_RANGE_MAX) return;
  // The last argument tells that even the seat found is out of reach: false at 1.2, true at 2.5 if
  // the largest range allows that at all.
  OnArriveTargetLocalProp(prop, static_cast<std::uint8_t>(seat), distance(seat) > kSeatInReach);
}

void MMOActorPlayer::DoLocalPropPlayReal() {
  MMOLocalProp* const prop = m_kTargetLocalProp.get();
  const int chosen = m_iTargetLocalPropPlayPos;
  engine::SceneObject* const seat = prop != nullptr ? prop->GetPlayPos(chosen) : nullptr;
  ClearTargetLocalProp();
  if (prop == nullptr) return;
  if (seat != nullptr && m_kRidingLocalProp == prop && prop->GetSeatOf(*this) == seat) return;  // tapped twice
  // Comes before the check for a free place: who finds it taken stands still instead of walking
  // on.
  StopFindPath();
  DoMoveStop();
  // Of two who want the same place the first has it on all devices: orders come in the server's sequence.
  if (seat == nullptr || prop->GetFreePlayPos(chosen, *this) != chosen) return;
  SetPosImm(seat->position());
  const engine::Quat rotation = prop->usePlayPosRotation ? seat->rotation() : GetRotation();
  SetTargetRot(rotation);
  DoRideLocalProp(*prop, *seat);
  // Must be the last position synced, because getting off another prop in DoRideLocalProp syncs
  // the floor beside it.
  SyncTargetPos(seat->position(), rotation);
}

void MMOActorPlayer::DoRideLocalProp(MMOLocalProp& kProp, engine::SceneObject& transSeat) {
  // A change of seat on the same prop skips this and is left to AttachPlayer.
  if (m_kRidingLocalProp != &kProp) DoGetOffLocalProp();  // else its place there would stay taken
  m_kRidingLocalProp = &kProp;
  kProp.AttachPlayer(*this, transSeat);
  // A pet that can't ride along is told to follow instead.
  if (!TellPet(eMMOActorPetEvent::Ride)) TellPet(eMMOActorPetEvent::Follow);
}

bool MMOActorPlayer::DoRideLocalProp(std::int32_t iPropIdx, std::int32_t iSeat) {
  MMOLocalProp* const prop = MMOActorManager::GetMMOLocalProp(iPropIdx);
  engine::SceneObject* const seat = prop != nullptr ? prop->GetPlayPos(iSeat) : nullptr;
  // Nothing has changed yet when this fails. Whether the seat is free isn't asked here, unlike in
  // DoLocalPropPlayReal.
  if (seat == nullptr) return false;
  SetPosImm3(seat->position());  // which may have turned since the server heard of it
  DoRideLocalProp(*prop, *seat);
  return true;
}

void MMOActorPlayer::DoGetOffLocalProp() {
  if (!m_kRidingLocalProp) return;
  // Read now, as LeaveLocalProp lets go of the prop.
  const bool steps = m_kRidingLocalProp->getOffType == eGetOffType::Default;
  LeaveLocalProp(true);
  if (!steps) return;
  constexpr float kStepTime = 0.35f;
  // Searched for only after LeaveLocalProp has set the avatar to ground height, since the search
  // starts from where it is.
  const engine::Vec3 floor = GetFloorBeside();
  GlideTo(floor, kStepTime);
  // Has to follow GlideTo, which sets it to false.
  m_bGlidesOffSeat = true;
  SyncTargetPos(floor, GetRotation());
}

void MMOActorPlayer::LeaveLocalProp(bool bJump) {
  // Needs a prop being ridden; both callers check that first.
  MMOLocalProp& prop = *m_kRidingLocalProp;
  ChangeIdle(!bJump || prop.getOffType == eGetOffType::Default);
  SetHeight(m_fGroundHeight);
  prop.DetachPlayer(*this, bJump);
  m_kRidingLocalProp.reset();
  TellPet(eMMOActorPetEvent::Follow);
}

// Nobody can walk where a chair stands.
engine::Vec3 MMOActorPlayer::GetFloorBeside() const {
  constexpr float kBeside = 2.5f;
  // With no walkable place within that distance it stays where it is.
  return engine::Navigation::of(world()).nearest(m_vRenderPos, kBeside).value_or(m_vRenderPos);
}

void MMOActorPlayer::LeaveSeat() {
  if (!m_kRidingLocalProp) return;
  // Taken while it still sits, before leaving can change the way it faces.
  const engine::Vec3 ahead = GetForward();
  LeaveLocalProp(false);
  // Ends the jump first: SetPosImm3 clears the falling speed only when no jump is on.
  SetJumpClear();
  SetPosImm3(GetFloorBeside());
  SetRotImm3(engine::lookRotation(engine::flat(ahead)));  // a swing tilts who sits on it
}

void MMOActorPlayer::DoJumpLocalProp(eGetOffType eType, const engine::Vec3& vPropDir, float fPower,
                                     eMMOActorAnimationState eAnimation) {
  if (m_bJump) return;
  BeginJump();
  // Takes the props' layer out of the ground check until the landing, else the seat just left
  // could count as ground.
  m_bJumpLocalProp = true;
  const engine::Quat ahead = engine::lookRotation(vPropDir);
  SetPlayerRotate(engine::lookRotation(engine::flat(vPropDir)), false);  // a swing throws it off aslant
  const engine::SceneObject& view = GetViewTransform();
  if (eType == eGetOffType::Pole) {
    // The feet show where the swing goes; each part of it has a least size, so that one gets away from the pole.
    const engine::Vec3 body = glm::conjugate(ahead) * -view.up();
    // With power 10 and body.z at -0.3 the least size of 0.5 applies, which gives -5. A body.y of
    // 0.2 gives only 2 and is raised to 5.
    const float forward = std::copysign(std::max(std::abs(body.z), 0.5f), body.z) * fPower;
    const float up = std::copysign(std::max(std::abs(body.y * fPower), std::abs(forward)), body.y);
    // Backwards counts less than forwards: -5 becomes -2, while 5 would become 4. Upwards it is at
    // least 0.5, even with the feet pointing down.
    m_vJumpVelocity = ahead * engine::Vec3(body.x * fPower, std::max(up, 0.5f), forward * (forward < 0 ? 0.4f : 0.8f));
  } else {
    // Twice as much ahead as up, at the full power: 10 gives about 8.9 ahead and 4.5 up.
    m_vJumpVelocity = engine::normalizedOrZero(2.0f * view.forward() + view.up()) * fPower;
  }
  // Set last, since BeginJump has asked for the idle pose.
  ChangeAniState(eAnimation, true);
}

bool MMOActorPlayer::IsRidingLocalProp() const { return static_cast<bool>(m_kRidingLocalProp); }
MMOLocalProp* MMOActorPlayer::GetRidingLocalProp() const { return m_kRidingLocalProp.get(); }

// --- buttons ---

void MMOActorPlayer::SetPropButton(MMOPropButton* kButton) {
  if (m_kPropButton == kButton) return;
  const engine::Ref<MMOPropButton> last = std::exchange(m_kPropButton, engine::Ref(kButton));
  if (last) last->OnDeselect();
  // Asks again because OnDeselect may itself have chosen another button, which then has been told
  // already.
  if (m_kPropButton && m_kPropButton == kButton) m_kPropButton->OnSelect();
}

void MMOActorPlayer::ExcutePropButton() {
  // Keeps its own reference, as the next line clears the member. The choice is gone even if the
  // button turns out too far away.
  const engine::Ref<MMOPropButton> button = m_kPropButton;
  SetPropButton(nullptr);
  if (!button) return;
  const engine::Vec3 position = button->object().position();
  // Half as far again is allowed: a distance of 2 reaches to 3, measured on the level.
  if (LevelDistance(position, object().position()) > 1.5f * button->m_fExcuteDistance) return;
  if (!Client::m_RealTimeConnected) SetPlayerRotate(GetLevelDirection(position), false);
  button->Excute();
}

// --- boats and balls ---

bool MMOActorPlayer::OnRideNetProp(MMOActorNetProp* kProp) {
  // The ground check calls this again and again on the same deck; refusing then keeps the stored
  // matrix from being replaced.
  if (kProp == nullptr || m_kRidingNetProp || !kProp->IsVehicle()) return false;
  m_kRidingNetProp = kProp;
  m_mtxActorPropStart = kProp->object().matrix();
  return true;
}

bool MMOActorPlayer::OnUnrideNetProp() {
  if (!m_kRidingNetProp) return false;
  m_kRidingNetProp.reset();
  return true;
}

MMOActorNetProp* MMOActorPlayer::GetRidingNetProp() const { return m_kRidingNetProp.get(); }

// Moves with the deck as it has moved since the last frame.
void MMOActorPlayer::RideNetPropProcess() {
  const engine::Mat4 now = m_kRidingNetProp->object().matrix();
  if (now != m_mtxActorPropStart) {
    // Undoes the old place of the boat and applies the new one. If it went from x = 10 to 12
    // without turning, an avatar at 11 comes to 13; if it turned, the avatar swings round with it.
    const engine::Mat4 moved = now * glm::inverse(m_mtxActorPropStart);
    m_mtxActorPropStart = now;
    const engine::SceneObject& view = GetViewTransform();
    SetPosImm3(engine::transformPoint(moved, object().position()));
    SetRotImm3(engine::lookRotation(engine::transformDirection(moved, view.forward()),
                                    engine::transformDirection(moved, view.up())));
    // The corners of a walk on deck must move as well, or it would head for where the deck was.
    MoveWayWithDeck(moved);
  }
  const double time = engine::Clock::current().preciseRealTime();
  // At most twice a second, and also while the boat lies still, as the avatar may walk about on
  // it.
  if (time - m_fLastRidingNetPropSyncTime <= 0.5) return;
  m_fLastRidingNetPropSyncTime = time;
  SyncTargetPos(object().position(), GetRotation());
}

void MMOActorPlayer::DoNetPropShoot(std::int64_t lPropIdx, const engine::Vec3& vDir, bool bShoot) {
  MMOActorNetProp* const prop = MMOActorManager::GetMMOActorNetProp(lPropIdx);
  if (prop == nullptr) return;
  const engine::Vec3 given = engine::normalizedOrZero(vDir);
  // Without a usable direction the ball goes where the avatar looks.
  const engine::Vec3 direction = given != engine::Vec3(0) ? given : GetForward();
  if (bShoot) {
    // 30 degrees up turns a level direction into about 866 ahead and 500 up. The 5 below is an
    // impulse, force times time, so the two sizes can't be compared directly.
    prop->DoForce(1000.0f * TurnUp(direction, 30), engine::ForceMode::Force);
  } else {
    prop->DoForce(5.0f * TurnUp(direction, 20), engine::ForceMode::Impulse);
  }
}

}  // namespace client
