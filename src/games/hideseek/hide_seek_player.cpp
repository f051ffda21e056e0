/*
 * Decides what the player may do in the current phase and role, and carries out a catch.
 * UpdateTarget chooses between the person set through SetNearAttackTarget and the block he looks
 * at, and GetAction then filters the base class's action by phase. DoAttack turns him to his
 * victim, reports the catch and books it with the match manager. It also switches the controls
 * off, and OnFinishAttack gives them back.
 */
#include "games/hideseek/hide_seek_player.h"

#include <cstdint>
#include <optional>

#include "engine/scene/scene_object.h"
#include "games/hideseek/hide_seek_game_manager.h"
#include "games/hideseek/hide_seek_remote_player.h"
#include "games/hideseek/panel_hide_seek_hud.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "net/socket/room_values.h"
#include "net/socket/tcp_packet_send.h"

namespace client {
namespace {

using Phase = HideSeekGameManager::eState;

constexpr std::uint32_t kGround = engine::layerMask(VoxelWorldGameConst::ms_iGroundLayer);
constexpr float kSeekCooltime = 2;

// A hider digs while he looks for a place, the seeker while he looks for hiders.
bool MayDig() {
  const HideSeekGameManager* match = HideSeekGameManager::instance();
  if (!match) return false;
  const Phase state = match->GetState();
  // In Hide a hider compares with Hide and may dig, while the seeker compares with Seek and may
  // not. In Seek it is the other way round.
  return state == Phase::Free || state == (match->IamSeeker() ? Phase::Seek : Phase::Hide);
}

bool MayCatch() {
  const HideSeekGameManager* match = HideSeekGameManager::instance();
  return match && (match->GetState() == Phase::Free || (match->GetState() == Phase::Seek && match->IamSeeker()));
}

}  // namespace

void HideSeekPlayer::RespawnActor() {
  SpawnActor();
  // The person marked before is unlikely to be near the new place, so the mark goes too.
  SetNearAttackTarget(nullptr);
  GlideCamera();
}

void HideSeekPlayer::GlideCamera() {
  if (VoxelWorldCamera* camera = VoxelWorldCamera::Instance()) camera->SetFollow(1);
}

void HideSeekPlayer::DoDieFunc() {
  Play3DAudio("HideSeek_Out", kSurroundings);
  if (HideSeekGameManager* match = HideSeekGameManager::instance()) match->OnActorDie(GetIdx());
}

// --- what he looks at ---

void HideSeekPlayer::SetNearAttackTarget(VoxelWorldActorBase* kActor) {
  // Leaving early for the same person keeps his selection from being switched off and on again.
  if (m_kAttackTargetPlayer == kActor) return;
  if (m_kAttackTargetPlayer) m_kAttackTargetPlayer->SetSelection(false);
  m_kAttackTargetPlayer = kActor;
  if (kActor) kActor->SetSelection(true);
}

bool HideSeekPlayer::IsInView(const VoxelWorldActorBase& kActor) const {
  const engine::Vec3 eye = GetSight().origin;
  // The line starts at the eye but runs parallel to the way between both positions, so it ends at
  // eye height above the other. It tests the ground layer alone: other players don't block the
  // view.
  return !engine::Physics::of(world()).lineHits(eye, eye + kActor.object().position() - object().position(), kGround);
}

void HideSeekPlayer::UpdateTarget() {
  if (!MayDig()) {
    SetNearAttackTarget(nullptr);
    return SetTargetType(eTargetType::None);
  }
  // A person in view goes before any block. One behind a wall stays remembered and becomes the
  // target again once the line is clear.
  if (m_kAttackTargetPlayer && IsInView(*m_kAttackTargetPlayer)) return SetTargetType(eTargetType::Player);
  const std::optional<engine::RayHit> hit = Pick(GetTotalRange(), kGround);
  SetTargetType(hit && TakeBlockTarget(*hit) ? eTargetType::Block : eTargetType::None);
}

VoxelWorldGamePlayer::ePlayerPickType HideSeekPlayer::GetAction() const {
  const ePlayerPickType action = VoxelWorldGamePlayer::GetAction();
  // Attack has its own, narrower rule. A hider in Seek gets None for everything.
  const bool allowed = action == ePlayerPickType::Attack ? MayCatch() : MayDig();
  return allowed ? action : ePlayerPickType::None;
}

BlockVoxel_BlockType HideSeekPlayer::SetSelectBlockType(BlockVoxel_BlockType eType) {
  const BlockVoxel_BlockType selected = VoxelWorldGamePlayer::SetSelectBlockType(eType);
  // The icon depends on the chosen block as well as on the target, so a new choice must redraw it
  // too.
  RefreshActionIcon();
  return selected;
}

void HideSeekPlayer::RefreshActionIcon() {
  const HideSeekGameManager* match = HideSeekGameManager::instance();
  if (match && match->GetHUD()) match->GetHUD()->SetActionButtonIcon(GetTargetType(), GetSelectBlockType());
}

// --- catching ---

void HideSeekPlayer::StartAction_Attack() {
  // The cooldown sits here and not in DoAttack, so a direct call of DoAttack isn't held back by
  // it.
  if (!Every(kSeekCooltime, m_kSeekTimer)) return;
  DoAttack();
}

void HideSeekPlayer::DoAttack() {
  // An own reference, so that every step below means the same person even if the target changes on
  // the way.
  const engine::Ref<VoxelWorldActorBase> caught = m_kAttackTargetPlayer;
  if (!MayCatch() || !caught) return;
  VoxelWorldGamePlayer::DoAttack();
  VoxelWorldActorManager::Instance()->EnableControlExecute(false);
  Play3DAudio("HideSeek_Seek", kBlocks);
  const engine::Vec3 way = caught->object().position() - object().position();
  // The height difference is dropped: a victim above or below turns him about the up axis without
  // tilting him.
  const float yaw = engine::signedAngle(engine::kForward, engine::flat(way), engine::kUp);
  GlideCamera();
  SetCameraRotateYaw(yaw);
  object().setRotation(engine::angleAxis(yaw, engine::kUp));
  SendAction(eHideSeekActor_Action::PickPlayer, IVec3(0), 0, caught->GetIdx());
  // Without a connection the catch is still booked locally by the line below.
  if (VoxelGame::current().IsNetworkConnect()) TcpPacketSend::Send_MMOGAME_KILL_REQ(caught->GetIdx());
  HideSeekGameManager::instance()->Catch(caught->GetIdx());
}

void HideSeekPlayer::OnFinishAttack() {
  VoxelWorldGamePlayer::OnFinishAttack();
  const HideSeekGameManager* match = HideSeekGameManager::instance();
  // If the phase has moved on during the attack, the controls stay as they are.
  if (match && match->GetState() == Phase::Seek) VoxelWorldActorManager::Instance()->EnableControlExecute(true);
}

}  // namespace client
