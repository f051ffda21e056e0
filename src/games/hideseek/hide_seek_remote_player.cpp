/*
 * Replays on this client what another player reports. DoAction puts him at a new place, checks and
 * books a catch, or leaves the action to the base class. The other methods extend the base
 * behaviour with sounds and, on spawning, with the choice of physics.
 */
#include "games/hideseek/hide_seek_remote_player.h"

#include "engine/scene/scene_object.h"
#include "games/hideseek/hide_seek_game_manager.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "net/socket/room_values.h"
#include "net/web/recv_global_data.h"

namespace client {

void HideSeekRemotePlayer::SpawnActor() {
  VoxelWorldGameRemotePlayer::SpawnActor();
  using enum HideSeekGameManager::eState;
  const HideSeekGameManager* match = HideSeekGameManager::instance();
  const bool plays = match && (match->GetState() == Hide || match->GetState() == Seek);
  // Physics is on for hidden players during Hide and Seek, and off for the seeker and in other
  // phases. Without a match, plays is false and match isn't touched.
  UsePhysics(plays && match->IsHiddenPlayer(GetIdx()));
}

void HideSeekRemotePlayer::DoAttack() {
  VoxelWorldGameRemotePlayer::DoAttack();
  Play3DAudio("HideSeek_Seek", kBlocks);
}

void HideSeekRemotePlayer::DoDie() {
  VoxelWorldGameRemotePlayer::DoDie();
  Play3DAudio("HideSeek_Out", kSurroundings);
}

void HideSeekRemotePlayer::DoAction(const message::RoomAction& kAction) {
  HideSeekGameManager* match = HideSeekGameManager::instance();
  switch (static_cast<eHideSeekActor_Action>(kAction.action)) {
    case eHideSeekActor_Action::Transform: {
      engine::Vec3 place = kAction.pose.position;
      if (match) match->GetSurfacePosition(place, 0);
      // Place and direction are set before SpawnActor, so that he appears there and not where he
      // last spawned.
      SetSpawnPosition(place);
      SetRotateYaw(engine::toEuler(kAction.pose.rotation).y);
      return SpawnActor();
    }
    case eHideSeekActor_Action::PickPlayer:
      break;
    default:
      return VoxelWorldGameRemotePlayer::DoAction(kAction);
  }
  // Nobody but the seeker catches anybody, and only while he seeks.
  if (!match || !match->IsSeeker(GetIdx()) || match->GetState() != HideSeekGameManager::eState::Seek) return;
  // He turns and attacks even if the victim can't be found or isn't hidden; just the booking below
  // is skipped then.
  SetTargetRotate(kAction.pose.rotation);
  DoAttack();
  VoxelWorldActorBase* caught = VoxelWorldActorManager::Instance()->GetActor(kAction.longParam);
  if (!caught || !match->IsHiddenPlayer(caught->GetIdx())) return;
  caught->SetDead(true);
  match->Catch(caught->GetIdx());
  // The own player also goes through DoDie here; another victim is just marked dead and counted.
  if (caught->GetIdx() == RecvGlobalData::Instance().m_lIdx) caught->DoDie();
}

}  // namespace client
