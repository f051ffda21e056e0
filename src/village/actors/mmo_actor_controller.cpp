#include "village/actors/mmo_actor_controller.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>
#include <vector>

#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/ui/panel.h"
#include "net/socket/async_update.h"
#include "net/socket/client.h"
#include "net/socket/tcp_packet_send.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_analog_move_handler.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"
#include "village/actors/target_attach_camera.h"
#include "village/common/fishing_front.h"

namespace client {
namespace {

using Unit = CommonActorUnitValue;
using engine::Vec3;

constexpr float kDoubleTap = 0.2f;      // seconds
constexpr float kSteerInterval = 0.1f;  // between two targets of the stick
constexpr float kRayLength = 1000;
constexpr float kRunDistance = 1;  // shorter ways to a button are walked
constexpr float kTapSnap = 1, kSteerSnap = 1.5f;
constexpr float kSteerNear = 1;  // to the stick's target, unless the line is slow
constexpr float kAskAgain = 1;   // seconds after which a wish to get off counts as lost
constexpr float kShootReach = 0.5f, kNudgeReach = 0.1f;

bool IsOnline() { return Client::m_RealTimeConnected; }

}  // namespace

void MMOActorController::describe(engine::Description& d) {
  d.field("templateTargetPosFX", &MMOActorController::templateTargetPosFX);
}

void MMOActorController::onStart() {
  m_kNameUIPanel = object().get<engine::Panel>();
  if (!templateTargetPosFX) return;
  m_kTargetPosFX = world().clone(*templateTargetPosFX);
  m_kTargetPosFX->setActive(false);
}

void MMOActorController::Terminate() {
  ms_kTargetPlayer.reset();
  ms_kCamera.reset();
}

void MMOActorController::SetPlayer(MMOActorPlayer* kPlayer) {
  ms_kTargetPlayer = kPlayer;
  if (ms_kCamera) ms_kCamera->SetTarget(kPlayer);
}

void MMOActorController::onLate() {
  if (!FishingFront::current().DriveCamera() && ms_kCamera) ms_kCamera->CameraProcess();
  if (!ms_bTouchMoveMode || !GetEnable() || !ms_kTargetPlayer || !m_kTargetPosFX) return;
  const bool walks = ms_kTargetPlayer->IsPathAlive();
  if (m_kTargetPosFX->activeSelf() != walks) m_kTargetPosFX->setActive(walks);
}

void MMOActorController::NameUIPanelAlpha(float fAlpha) {
  if (m_kNameUIPanel) m_kNameUIPanel->setAlpha(fAlpha);
}

// --- locks ---

void MMOActorController::SetLock(eControlLock eLock, bool bLocked) {
  if (MMOActorController* self = Instance()) self->m_kLocks.set(static_cast<std::size_t>(eLock), bLocked);
}

// A shop covers the world and takes only the stick.
bool MMOActorController::GetEnable() const {
  auto locks = m_kLocks;
  return locks.reset(static_cast<std::size_t>(eControlLock::Shop)).none();
}

void MMOActorController::SetFreezing(bool bFreezing) {
  SetLock(eControlLock::Freeze, bFreezing);
  m_kFreezingTimer.Reset();
  if (!bFreezing && ms_kTargetPlayer) RequestAction(MMO_ACTOR_ACTION_FREEZE_END, 0, Vec3(0));
}

// --- walking ---

// One wish at a time: the next one waits for the server's echo.
bool MMOActorController::IsReadyToMove() const {
  return ms_kTargetPlayer && !ms_kTargetPlayer->GetIsFreeze() && !AsyncUpdate::ms_bCheckActionTime;
}

Vec3 MMOActorController::OnNavMesh(const Vec3& vPos, float fRadius) const {
  return engine::Navigation::of(world()).nearest(vPos, fRadius).value_or(vPos);
}

void MMOActorController::ShowTarget(const Vec3& vPos) {
  if (!ms_bTouchMoveMode || !m_kTargetPosFX) return;
  m_kTargetPosFX->setPosition(vPos);
  m_kTargetPosFX->setActive(true);
}

Vec3 MMOActorController::BeginTarget(const Vec3& vPos) {
  ShowTarget(vPos);
  ms_kTargetPlayer->SetPropButton(nullptr);
  return engine::flatDirection(vPos - ms_kTargetPlayer->GetRenderPos());
}

void MMOActorController::TargetPos(const Vec3& vPos, bool bRun, bool bCheckNav) {
  if (!IsReadyToMove() || ms_kTargetPlayer->IsJump()) return;
  const Vec3 target = bCheckNav ? OnNavMesh(vPos, kTapSnap) : vPos;
  const Vec3 dir = BeginTarget(target);
  if (ms_bTouchMoveMode && !bRun && DoubleTapJump(dir)) return;
  DymamicPropPush(false, dir);
  RequestMove(target, bRun);
}

// With the stick a tap on the ground only jumps, at the second time.
void MMOActorController::TargetPosJustJump(const Vec3& vPos) {
  if (!IsReadyToMove() || ms_kTargetPlayer->IsJump()) return;
  const Vec3 dir = BeginTarget(vPos);
  if (!DoubleTapJump(dir)) DymamicPropPush(false, dir);
}

bool MMOActorController::DoubleTapJump(const Vec3& vDir) {
  if (!m_kJumpTimer) {
    m_kJumpTimer.emplace(true);
    return false;
  }
  if (m_kJumpTimer->GetElapsedTime() >= kDoubleTap) return false;
  m_fJumpPower = m_fLastPressingTime > 0 ? std::exchange(m_fLastPressingTime, -1) * 0.5f : 0;
  Jump(vDir);
  return true;
}

void MMOActorController::RequestMove(const Vec3& vPos, bool bRun) {
  if (IsOnline()) return TcpPacketSend::Send_CLIENT_MOVE_POS_REQ(vPos, bRun);
  ms_kTargetPlayer->ClearTargetLocalProp();
  ms_kTargetPlayer->SetAgentTargetPos(vPos, bRun);
}

void MMOActorController::MoveStop() {
  m_vKeepDir = Vec3(0);
  m_bAwaitsEcho = false;
  if (IsOnline()) {
    TcpPacketSend::Send_CLIENT_TARGETMOVE_STOP_REQ();
  } else if (ms_kTargetPlayer) {
    ms_kTargetPlayer->DoMoveStopAndStopPathFind();
  }
}

// The avatar is still on its way when the next echo comes.
float MMOActorController::GetSteerDistance(bool bRun) const {
  constexpr float kSlowestEcho = 0.5f, kSpare = 0.1f;
  const float speed = ms_kTargetPlayer->GetMoveSpeed() * (bRun ? 2.0f : 1.0f);
  return std::max(kSteerNear, speed * (2 * std::min(m_fEchoTime, kSlowestEcho) + kSteerInterval + kSpare));
}

std::optional<Vec3> MMOActorController::GetPlaceAhead(float fDistance) const {
  const MMOActorPlayer& player = *ms_kTargetPlayer;
  std::uint32_t layers = Unit::g_iNetPropLayer | Unit::g_iLocalPropLayer | Unit::g_iGroundLayer;
  if (player.IsOnWater()) layers |= Unit::g_iWaterLayer;
  const engine::Ray down{player.GetRenderPos() + MMOActorPlayer::ms_vPlayerOffset + m_vKeepDir * fDistance,
                         -engine::kUp};
  const auto hit = engine::Physics::of(world()).raycast(down, kRayLength, layers);
  if (!hit) return {};
  const Vec3 place = OnNavMesh(hit->point, kSteerSnap);
  if (fDistance <= kSteerNear) return place;
  // Around a house the avatar would run the other way.
  const std::vector<Vec3> way = engine::Navigation::of(world()).findPath(player.GetRenderPos(), place).corners;
  float length = 0;
  for (std::size_t i = 1; i < way.size(); ++i) length += glm::distance(way[i - 1], way[i]);
  return length > 0 && length < fDistance * 1.3f ? std::optional(place) : std::nullopt;
}

void MMOActorController::MeasureEcho() {
  if (!m_bAwaitsEcho || AsyncUpdate::ms_bCheckActionTime) return;
  m_bAwaitsEcho = false;
  m_fEchoTime = std::max(m_kEchoTimer.GetElapsedTime(), 0.9f * m_fEchoTime);
}

// Also in the air: the walk goes on at the landing.
void MMOActorController::MoveDir_UseTargetPos(float fAngle, bool bRun) {
  MMOActorPlayer* player = ms_kTargetPlayer.get();
  const engine::Camera* camera = GetCamera();
  if (!GetEnable() || !player || !camera || !player->GetIsEnableMove()) return;
  MeasureEcho();
  if (!Every(kSteerInterval, m_kRunDelayTimer)) return;
  if (!GetOffForMove()) return;
  m_vKeepDir = engine::angleAxis(fAngle, engine::kUp) * engine::flatDirection(camera->object().forward());
  if (!IsReadyToMove()) return;
  auto target = GetPlaceAhead(GetSteerDistance(bRun));
  if (!target) target = GetPlaceAhead(kSteerNear);
  if (!target) return;
  const Vec3 dir = BeginTarget(*target);
  if (!player->IsJump()) DymamicPropPush(false, dir);
  RequestMove(*target, bRun);
  m_kEchoTimer.Reset();
  m_bAwaitsEcho = true;
}

// --- jumps and actions ---

void MMOActorController::Jump(Vec3 vDir) {
  MMOActorPlayer* player = ms_kTargetPlayer.get();
  if (!GetEnable() || !IsStickEnabled() || !player || player->IsJump()) return;
  const MMOLocalProp* seat = player->GetRidingLocalProp();
  if (seat && seat->canGetOffWithJump && !GetOffForMove()) return;
  if (vDir == Vec3(0)) vDir = m_vKeepDir;
  DymamicPropPush(true, vDir);
  vDir *= m_fJumpPower + player->GetJumpPower();
  if (IsOnline()) {
    RequestAction(MMO_ACTOR_ACTION_JUMP, 0, vDir);
  } else {
    player->DoJump(vDir, MMOActorPlayer::kJumpPitch);
  }
}

void MMOActorController::RequestAction(eMMOActorAction eAction, std::int32_t iParam, const Vec3& vDir) {
  MMOActorPlayer& player = *ms_kTargetPlayer;
  if (IsOnline()) {
    TcpPacketSend::Send_CLIENT_ACTION_REQ(eAction, player.GetRenderPos(), player.GetRotation(), vDir, iParam);
  } else {
    player.PlayAction(eAction, vDir, iParam);
  }
}

void MMOActorController::JustAction(eMMOActorAction eAction, std::int32_t iParam) {
  MMOActorPlayer* player = ms_kTargetPlayer.get();
  if (!player || m_kLocks.test(static_cast<std::size_t>(eControlLock::Freeze))) return;
  if (player->IsPathAlive()) MoveStop();
  const eMMOActorAnimationState state = player->GetCurAniState();
  const bool lies = state == MMO_ACTOR_ANISTATE_ACTION_LIE || state == MMO_ACTOR_ANISTATE_ACTION_LIE_LOOP;
  const bool sits = state == MMO_ACTOR_ANISTATE_ACTION_SIT || state == MMO_ACTOR_ANISTATE_ACTION_SIT_LOOP;
  if (eAction == MMO_ACTOR_ACTION_FREEZE) SetFreezing(true);
  if ((eAction == MMO_ACTOR_ACTION_LIE && lies) || (eAction == MMO_ACTOR_ACTION_SIT && sits)) {
    eAction = MMO_ACTOR_ACTION_STANDUP;
  }
  RequestAction(eAction, iParam, Vec3(0));
}

// --- things of the scene ---

void MMOActorController::TargetPropButton(MMOPropButton* kButton) {
  MMOActorPlayer* player = ms_kTargetPlayer.get();
  if (!player) return;
  player->SetPropButton(kButton);
  if (!kButton) return;
  const engine::SceneObject* spot = kButton->m_transActorPos.get();
  const Vec3 button = kButton->object().position();
  const Vec3 way = button - player->GetRenderPos();
  const float distance = glm::length(engine::flat(way));
  if ((!spot || !kButton->m_bOnlyOnActorPos) && distance <= kButton->m_fExcuteDistance) {
    return player->ExcutePropButton();
  }
  const Vec3 beside = button - engine::flatDirection(way) * kButton->m_fExcuteDistance;
  const Vec3 goal = OnNavMesh(spot ? spot->position() : beside, kTapSnap);
  ShowTarget(goal);
  RequestMove(goal, distance > kRunDistance);
}

void MMOActorController::ClickLocalProp(MMOLocalProp& kProp, std::uint8_t byPlayPos) {
  MMOActorPlayer* player = ms_kTargetPlayer.get();
  if (!player) return;
  player->SetPropButton(nullptr);
  kProp.OnSelect();
  if (IsOnline()) {
    TcpPacketSend::Send_CLIENT_CLICK_PROP_REQ(kProp.Idx, byPlayPos, player->GetRenderPos(), true);
  } else {
    player->DoLocalPropPlay(kProp, byPlayPos, true);
  }
}

bool MMOActorController::LocalPropForActionButton(bool bClick) {
  const MMOActorPlayer* player = ms_kTargetPlayer.get();
  if (!player) return false;
  const engine::Ray down{player->GetRenderPos() + MMOActorPlayer::ms_vPlayerOffset, -engine::kUp};
  const auto hit = engine::Physics::of(world()).raycast(down, kRayLength, Unit::g_iLocalPropLayer);
  auto* prop = hit ? hit->collider->object().getAbove<MMOLocalProp>() : nullptr;
  const int seat = prop ? prop->GetNearPlayPos(hit->point, player) : -1;
  if (seat >= 0 && bClick) ClickLocalProp(*prop, static_cast<std::uint8_t>(seat));
  return seat >= 0;
}

void MMOActorController::GetOffLocalProp() {
  MMOActorPlayer* player = ms_kTargetPlayer.get();
  if (!player) return;
  if (IsOnline()) {
    if (m_kGetOffTimer && m_kGetOffTimer->GetElapsedTime() < kAskAgain) return;
    m_kGetOffTimer.emplace(true);
    RequestAction(MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP, 0, player->GetForward());
  } else {
    player->DoGetOffLocalProp();
  }
}

bool MMOActorController::GetOffForMove() {
  const MMOLocalProp* seat = ms_kTargetPlayer->GetRidingLocalProp();
  if (!seat) return true;
  const bool plain = seat->getOffType == eGetOffType::Default;
  GetOffLocalProp();
  return plain;
}

void MMOActorController::DymamicPropPush(bool bShoot, Vec3 vDir) {
  MMOActorPlayer& player = *ms_kTargetPlayer;
  if (vDir == Vec3(0)) vDir = player.GetForward();
  const MMOActorNetProp* ball = MMOActorManager::GetNearNetProp(player, bShoot ? kShootReach : kNudgeReach);
  if (!ball || ball->IsVehicle()) return;
  if (IsOnline()) {
    TcpPacketSend::Send_CLIENT_CATCH_PROP_REQ(ball->Idx, ball->object().position(), vDir, bShoot);
  } else {
    player.DoNetPropShoot(ball->Idx, vDir, bShoot);
  }
}

}  // namespace client
