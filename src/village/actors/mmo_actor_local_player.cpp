/*
 * Carries out what the player's own avatar does and reports it through TcpPacketSend. Seats go two
 * ways: with a connection, arriving at a prop only sends a request, and DoLocalPropPlay does the
 * sitting down; without one, arriving calls it directly. Both check again for a free seat, because
 * it may be taken in between. A pushed ball is remembered and reported from onFrame once its rest
 * time is over. Stops are reported with position, rotation and animation state.
 */
#include "village/actors/mmo_actor_local_player.h"

#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/random.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"
#include "net/socket/client.h"
#include "net/socket/tcp_packet_send.h"
#include "shell/scene_changer.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_local_prop.h"
#include "village/common/village_fade.h"

namespace client {
namespace {

constexpr float kShotRest = 1.5f, kPushRest = 0.5f;  // seconds until a ball lies still
constexpr float kShortestTrip = 10;
constexpr int kStationTries = 10;

bool IsOnline() { return Client::m_RealTimeConnected; }

// Without a server a boat chooses its way by itself.
void DriveSomewhere(MMOActorNetProp& kVehicle) {
  if (kVehicle.IsDriving()) return;
  // Stations without a point or nearer than 10 are passed over. After ten failed draws the boat
  // stays where it is, so a place with only near stations can't hold up the frame.
  for (int i = 0; i < kStationTries; ++i) {
    const int station = engine::Random::shared().range(0, kVehicle.GetStationCount());
    const engine::SceneObject* point = kVehicle.GetStationPoint(station);
    if (!point || glm::distance(point->position(), kVehicle.object().position()) < kShortestTrip) continue;
    kVehicle.Drive(station, false);
    return;
  }
}

}  // namespace

void MMOActorLocalPlayer::InitPlayer() {
  MMOActorPlayer::InitPlayer();
  // Kinematic, so the avatar is placed by the movement code and not by forces or gravity.
  object().getOrAdd<engine::RigidBody>()->setKinematic(true);
}

void MMOActorLocalPlayer::onFrame() {
  // A frozen avatar also holds back the report of a pushed ball, which then goes out in the first
  // frame after the freeze if its time is over.
  if (m_bFreeze) return;
  MoveProcess(engine::Clock::current().deltaTime());
  ReportControlledProp();
  UpdateFootStep();
}

// --- where it stands ---

eMMOActorAnimationState MMOActorLocalPlayer::GetIdleState() const {
  if (m_bOnWater) return MMO_ACTOR_ANISTATE_SWIM_IDLE;
  return m_bHungry ? MMO_ACTOR_ANISTATE_IDLE_HUNGRY : MMO_ACTOR_ANISTATE_IDLE;
}

void MMOActorLocalPlayer::SyncNowPos() {
  TcpPacketSend::Send_CLIENT_MOVE_STOP_REQ(object().position(), GetRotation(), GetIdleState());
}

void MMOActorLocalPlayer::SyncTargetPos(const engine::Vec3& vPos, const engine::Quat& qRot) {
  const eMMOActorAnimationState state = GetCurAniState();
  // A jump isn't sent as the state to stop in. The idle state takes its place: swimming on water,
  // otherwise hungry or plain.
  TcpPacketSend::Send_CLIENT_MOVE_STOP_REQ(vPos, qRot, state == MMO_ACTOR_ANISTATE_JUMP ? GetIdleState() : state);
}

void MMOActorLocalPlayer::OnNavAgentStop() {
  MMOActorPlayer::OnNavAgentStop();
  // The stop goes out before the button is carried out, so whatever that sends follows the place
  // where the avatar stands.
  SyncNowPos();
  ExcutePropButton();
}

// --- seats, boats and balls ---

// A friend may have been faster, also while the server's echo was on its way. Then the nearest free place does.
void MMOActorLocalPlayer::DoLocalPropPlay(MMOLocalProp& kProp, std::uint8_t bySeat, bool bCheckRange) {
  const int seat = kProp.GetFreePlayPos(bySeat, *this);
  if (seat < 0) return StayBeside(kProp, bySeat);
  // Asked for seat 1 with only 2 free, it arrives anew for 2. Offline that leads straight back
  // here, where 2 now matches and the base class seats it.
  if (seat != bySeat) return OnArriveTargetLocalProp(kProp, static_cast<std::uint8_t>(seat), true);
  MMOActorPlayer::DoLocalPropPlay(kProp, bySeat, bCheckRange);
  // The base class may not have seated it, so the time that TellSeat reads starts only when it
  // really rides.
  if (IsRidingLocalProp()) m_kSeatTimer.Reset();
}

void MMOActorLocalPlayer::OnArriveTargetLocalProp(MMOLocalProp& kProp, std::uint8_t bySeat, bool bCheckRange) {
  if (!IsOnline()) return DoLocalPropPlay(kProp, bySeat, bCheckRange);
  const int seat = kProp.GetFreePlayPos(bySeat, *this);
  if (seat < 0) return StayBeside(kProp, bySeat);
  // A seat other than the one it walked to always asks for the range check: wanted 1, got 2, sends
  // true even if bCheckRange was false.
  TcpPacketSend::Send_CLIENT_CLICK_PROP_REQ(kProp.Idx, static_cast<std::uint8_t>(seat), object().position(),
                                            bCheckRange || seat != bySeat);
}

// The server and the others believe that it sits, or will. Its way may have ended on the seat itself, or where a swing
// passes: back from there, not all to the same place.
void MMOActorLocalPlayer::StayBeside(const MMOLocalProp& kProp, int iSeat) {
  constexpr float kArrived = 1.2f, kBack = 1.2f, kTurn = 60;
  if (!IsOnline() || IsRidingLocalProp()) return;
  const engine::Vec3 position = object().position();
  TcpPacketSend::Send_CLIENT_ACTION_REQ(MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP, position, GetRotation(), engine::Vec3(0),
                                        0);
  const engine::SceneObject* const seat = kProp.GetPlayPos(iSeat);
  // If the seat has no point or is more than 1.2 away on the level, the avatar isn't in its way
  // and only tells where it stands.
  if (seat == nullptr || glm::length(engine::flat(seat->position() - position)) > kArrived) return SyncNowPos();
  // Steps 1.2 back from where it faces, turned by up to 60 degrees to either side. With no turn,
  // facing along z at z = 5, it asks for z = 3.8.
  const engine::Quat turn = engine::angleAxis(engine::Random::shared().range(-kTurn, kTurn), engine::kUp);
  TcpPacketSend::Send_CLIENT_MOVE_POS_REQ(position - turn * engine::flatDirection(GetForward()) * kBack, false);
}

// Whoever came while it was sitting down has heard from the server that it stands there.
void MMOActorLocalPlayer::TellSeat() {
  constexpr float kHeard = 1;
  const MMOLocalProp* const prop = GetRidingLocalProp();
  const int seat = prop != nullptr ? prop->GetPlayPosOf(*this) : -1;
  if (seat < 0 || m_kSeatTimer.GetElapsedTime() > kHeard) return;
  TcpPacketSend::Send_CLIENT_CLICK_PROP_REQ(prop->Idx, static_cast<std::uint8_t>(seat), object().position(), false);
}

bool MMOActorLocalPlayer::OnRideNetProp(MMOActorNetProp* kProp) {
  if (!MMOActorPlayer::OnRideNetProp(kProp)) return false;
  if (IsOnline()) {
    TcpPacketSend::Send_CLIENT_PROP_ADDUSER_REQ(static_cast<std::int32_t>(kProp->Idx), kProp->object().position());
  } else {
    DriveSomewhere(*kProp);
  }
  return true;
}

bool MMOActorLocalPlayer::OnUnrideNetProp() {
  // Read before the base call, which may forget the ride, since the request below needs its index.
  const MMOActorNetProp* vehicle = GetRidingNetProp();
  if (!MMOActorPlayer::OnUnrideNetProp()) return false;
  if (vehicle) TcpPacketSend::Send_CLIENT_PROP_DELUSER_REQ(static_cast<std::int32_t>(vehicle->Idx));
  return true;
}

void MMOActorLocalPlayer::DoNetPropShoot(std::int64_t lPropIdx, const engine::Vec3& vDir, bool bShoot) {
  MMOActorPlayer::DoNetPropShoot(lPropIdx, vDir, bShoot);
  // Each push starts the wait again: a ball pushed every 0.3 seconds is reported once, half a
  // second after the last push.
  m_kPropSyncSendTimer.Reset();
  m_lControlProp = lPropIdx;
  m_fSyncTargetTime = bShoot ? kShotRest : kPushRest;
}

void MMOActorLocalPlayer::ReportControlledProp() {
  if (m_lControlProp == 0 || m_kPropSyncSendTimer.GetElapsedTime() <= m_fSyncTargetTime) return;
  // Cleared before the lookup, so one push gives at most one report, and a ball that is gone by
  // then isn't looked for again. 0 stands for no ball.
  const std::int64_t prop = std::exchange(m_lControlProp, 0);
  if (const MMOActorNetProp* ball = MMOActorManager::GetMMOActorNetProp(prop)) {
    TcpPacketSend::Send_CLIENT_PROP_POS_REQ(prop, ball->object().position());
  }
}

// --- to another scene ---

void MMOActorLocalPlayer::ChangeScene(const std::string& strScene, float fDelay) {
  run(ProcessChangeScene(strScene, fDelay));
}

// The name is taken by value because the routine goes on after the caller's string may be gone.
engine::Routine MMOActorLocalPlayer::ProcessChangeScene(std::string strScene, float fDelay) {
  constexpr float kDarkening = 0.5f;
  co_await engine::waitSeconds(fDelay);
  VillageFade::Out();
  co_await engine::waitSeconds(kDarkening);
  // With a delay of 2 seconds the fade starts at 2 and the scene changes at 2.5.
  SceneChanger::ChangeScene(strScene);
}

}  // namespace client
