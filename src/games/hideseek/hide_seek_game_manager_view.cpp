/*
 * Moves the own player between areas and steers camera and zoom. SetArea picks the current area,
 * GetSpawnPose finds the own place in it, and ProcessPlayerAreaSpawnTransform takes the player
 * there and tells the server, so SetArea has to come first. The zoom has two sources, the player's
 * own m_bMaxZoom and the m_bForceZoom that routines set; GetZoomValue joins them and
 * ExecuteCameraZoom applies the outcome.
 */
#include <algorithm>
#include <cmath>

#include "engine/core/text.h"
#include "games/hideseek/hide_seek_area.h"
#include "games/hideseek/hide_seek_game_manager.h"
#include "games/hideseek/hide_seek_player.h"
#include "games/hideseek/hide_seek_remote_player.h"
#include "games/hideseek/hide_seek_ui_user_info.h"
#include "games/hideseek/panel_hide_seek_hud.h"
#include "games/hideseek/string_ids.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "net/socket/room_values.h"
#include "net/socket/tcp_packet_send.h"
#include "tables/string_manager.h"

// Where players of a match are, and what they see of it.
namespace client {
namespace {

constexpr float kFarZoom = 100;  // more than the camera allows: it takes its greatest distance

}  // namespace

// --- areas ---

void HideSeekGameManager::SetArea(eAreaType eArea, bool bCheckPositionLimit) {
  const auto place = static_cast<std::size_t>(eArea);
  // A place beyond the list gives an empty area: the old one is hidden, and the function set below
  // then leaves positions as they are.
  const engine::Ref<HideSeekArea> area = place < m_listArea.size() ? m_listArea[place] : engine::Ref<HideSeekArea>();
  if (m_kCurrArea && m_kCurrArea != area) m_kCurrArea->ShowArea(false);
  m_kCurrArea = area;
  if (area) area->ShowArea(true);
  HideSeekPlayer* player = GetHideSeekPlayer();
  if (!player) return;
  player->SetCheckPositionLimitFunc([area](engine::Vec3& vPosition) {
    if (area) area->GetClosetPoint(vPosition);
  });
  player->SetCheckPositionLimit(bCheckPositionLimit);
}

// Places on a circle are given in the order of the seats.
message::Pose HideSeekGameManager::GetSpawnPose(int iMaxCount) const {
  if (!m_kCurrArea) return {object().position(), object().rotation()};
  const auto actors = GetActors()->GetActorList();
  // With seats 0, 2 and 5 taken, the player on 5 has two before him and passes 2, so seats left
  // empty don't count in the order.
  const auto before = std::ranges::count_if(
      actors, [this](const VoxelWorldActorBase* kActor) { return kActor->GetUserIndex() < GetMyUserIndex(); });
  return m_kCurrArea->GetSpawnPos(GetMyUserIndex(), iMaxCount, static_cast<int>(before));
}

engine::Routine HideSeekGameManager::ProcessPlayerAreaSpawnTransform(bool bCheckPositionLimit, float fDelay) {
  // The pose is fixed before the wait, so what is sent afterwards is the place the player was
  // taken to, even if others come or go meanwhile.
  const message::Pose place = GetSpawnPose(GetActors()->GetValidActorCount());
  co_await ProcessPlayerTransform(place.position, place.rotation, bCheckPositionLimit, fDelay);
  if (!IsNetworkConnect()) co_return;
  TcpPacketSend::Send_MMOGAME_ACTION_REQ(static_cast<std::uint8_t>(eHideSeekActor_Action::Transform), place.position,
                                         place.rotation, place.rotation * engine::kForward, 0, 0, 0, 0, 0);
}

void HideSeekGameManager::OnButtonRespawn() {
  const HideSeekPlayer* player = GetHideSeekPlayer();
  if (!player || m_processReposition.Running()) return;
  if (glm::distance(player->object().position(), player->GetSpawnPosition()) < 1) return;
  m_processReposition.Start(*this, ProcessRespawnButton());
}

engine::Routine HideSeekGameManager::ProcessRespawnButton() {
  // The position check is off while the player is being moved and comes back only after he has had
  // a frame in the new place.
  m_bCheckCurPos = false;
  GetActors()->EnableControlExecute(false);
  co_await ProcessGround(GetHideSeekPlayer()->GetSpawnPosition());
  WatchOwnPlayer();
  GetHideSeekPlayer()->RespawnActor();
  co_await engine::nextFrame();
  // The state may have changed during the waits, so control returns only if it is now Seek or
  // Free.
  GetActors()->EnableControlExecute(m_eCurrState == eState::Seek || m_eCurrState == eState::Free);
  m_bCheckCurPos = true;
}

// --- the camera ---

float HideSeekGameManager::GetZoomValue() const { return m_bForceZoom || m_bMaxZoom ? kFarZoom : 0; }

void HideSeekGameManager::SetForceCameraZoom(bool bForce) {
  // m_bMaxZoom isn't touched, so letting go of the force brings back what the player had chosen.
  m_bForceZoom = bForce;
  ExecuteCameraZoom();
}

void HideSeekGameManager::ExecuteCameraZoom() const {
  VoxelWorldCamera* camera = VoxelWorldCamera::Instance();
  if (!GetOwnPlayer() || !camera) return;
  camera->SetZoom(GetZoomValue());
  GetHUD()->OnChangeCameraZoom(m_bMaxZoom);
}

void HideSeekGameManager::OnButtonCameraZoom() {
  if (m_bForceZoom) return;
  m_bMaxZoom = !m_bMaxZoom;
  ExecuteCameraZoom();
}

// Swings the camera around whom it watches.
engine::Routine HideSeekGameManager::ProcessCameraEvent(float fLocalYaw) {
  constexpr float kDuration = 1, kPitch = 20;
  const engine::Ref<VoxelWorldActorBase> target = GetActors()->GetCurrCameraTargetActor();
  if (!target) co_return;
  // Zoom and control stay taken when the swing ends; after a catch, ProcessCaught gives both back.
  SetForceCameraZoom(true);
  GetActors()->EnableControlExecute(false);
  const float startPitch = target->GetCameraRotatePitch(), startYaw = engine::wrapAngle(target->GetCameraRotateYaw());
  const float endYaw = engine::wrapAngle(target->GetRotationYaw() + fLocalYaw);
  for (float time = 0; target; co_await engine::nextFrame()) {
    time = std::min(time + world().clock().deltaTime(), kDuration);
    // The sine starts fast and eases out: after half a second the share is already 0.71, and at 1
    // second it is exactly the end pose.
    const float share = std::sin(time / kDuration * engine::kPi / 2);
    target->SetCameraRotatePitch(engine::lerp(startPitch, kPitch, share));
    // The qualified name calls the base class's method even where a subclass overrides it.
    target->VoxelWorldActorBase::SetCameraRotateYaw(engine::lerp(startYaw, endYaw, share));
    if (time == kDuration) break;
  }
}

void HideSeekGameManager::WatchOwnPlayer() {
  // An own player must exist if another is being watched, which is why OnDisconnect tests for him
  // before calling.
  if (GetActors()->IsWatchingOther()) GetActors()->AttachCamera(GetOwnPlayer()->GetIdx());
}

void HideSeekGameManager::OnChangeCameraTarget(std::int64_t lIdx) {
  GetHUD()->GetUserInfo().OnChangeCameraTarget(lIdx);
  if (m_bActiveActor) return;
  const std::string text = StringManager::GetString(string_id::Watching);
  // Back on the own player, the empty text takes the notice away.
  SetUINotice(IsOwn(lIdx) ? std::string() : engine::fill(text, {GetNameOf(lIdx)}));
}

void HideSeekGameManager::OnSpawnPlayer(VoxelWorldActorBase& kActor) {
  VoxelWorldGameManager::OnSpawnPlayer(kActor);
  // In Free the block inventory is shown whoever plays, in Seek to the seeker alone, and in other
  // states it is hidden.
  const bool builds = m_eCurrState == eState::Free || (m_eCurrState == eState::Seek && IamSeeker());
  GetHUD()->SetActiveBlockInventory(builds);
}

}  // namespace client
