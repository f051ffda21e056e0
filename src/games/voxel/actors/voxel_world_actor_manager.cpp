/*
 * Keeps the list of actors in the scene and decides which one the controller and the camera serve.
 * The player's own actor is cloned once, filled in, spawned and attached in one go; remote ones
 * are found by number or cloned, filled in and returned without being spawned. AttachCamera is the
 * one place that changes the watched actor, and DeleteActor uses it to bring the view back to the
 * player. Along the way arrivals are counted, so that unused assets are dropped now and then.
 */
#include "games/voxel/actors/voxel_world_actor_manager.h"

#include <algorithm>

#include "engine/core/find.h"
#include "engine/render/assets.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sound_object_manager.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_actor_controller.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_custom_utility.h"

namespace client {
namespace {

constexpr int kPlayersBeforeCleanUp = 100;
constexpr double kSecondsBeforeCleanUp = 600;

}  // namespace

void VoxelWorldActorManager::describe(engine::Description& d) {
  using C = VoxelWorldActorManager;
  d.field("m_kController", &C::m_kController).field("m_objPlayerActorResource", &C::m_objPlayerActorResource);
  d.field("m_objRemoteActorResource", &C::m_objRemoteActorResource);
}

void VoxelWorldActorManager::onCreate() {
  // The clean-up also sets the time from which the next 600 seconds are measured.
  if (Init()) ClearUnusedResources();
}

void VoxelWorldActorManager::Terminate() {
  SoundObjectManager::Instance().ClearObject();
  engine::dropUnusedAssets();
}

void VoxelWorldActorManager::ClearUnusedResources() {
  engine::dropUnusedAssets();
  m_iLoadedPlayerCount = 0;
  m_dLastResourceClearTime = world().clock().preciseTime();
}

// --- who is there ---

VoxelWorldActorBase* VoxelWorldActorManager::GetActor(std::int64_t lIdx) const {
  return engine::findWhere(m_listActor, [lIdx](const auto& actor) { return actor && actor->GetIdx() == lIdx; });
}

// Gives plain pointers in a list of its own, so that a caller may delete actors while walking
// through it, as DeleteAllActor does.
std::vector<VoxelWorldActorBase*> VoxelWorldActorManager::GetActorList() const {
  std::vector<VoxelWorldActorBase*> actors;
  for (const engine::Ref<VoxelWorldActorBase>& actor : m_listActor) {
    if (actor) actors.push_back(actor.get());
  }
  return actors;
}

int VoxelWorldActorManager::GetValidActorCount() const {
  return static_cast<int>(
      std::ranges::count_if(m_listActor, [](const auto& actor) { return actor && actor->object().activeSelf(); }));
}

bool VoxelWorldActorManager::IsActorActive(std::int64_t lIdx) const {
  const VoxelWorldActorBase* actor = GetActor(lIdx);
  return actor && actor->object().active();
}

// --- coming and going ---

void VoxelWorldActorManager::CreatePlayerActor(engine::Vec3 vecPosition, float fRotate, std::int32_t iUserIndex) {
  // A later call takes the same actor again and sets its data, place and seat anew.
  if (!m_kPlayer && m_objPlayerActorResource) {
    m_kPlayer = world().clone(*m_objPlayerActorResource, &object())->get<VoxelWorldActorBase>();
    m_listActor.push_back(m_kPlayer);
  }
  if (!m_kPlayer) return;
  const RecvGlobalData& data = RecvGlobalData::Instance();
  VoxelGame::current().GetSurfacePosition(vecPosition, VoxelWorldGameConst::ms_fSpawnHeight);
  // The number must be set before AttachCamera, which finds the actor by it and whose controller
  // tells the player's own actor by it.
  m_kPlayer->SetIdx(data.m_lIdx);
  m_kPlayer->SetName(data.m_strNickname);
  m_kPlayer->SetUserIndex(iUserIndex);
  m_kPlayer->SetCustomData(data.m_kUserCustomData.value_or(MMOCustomUtility::GetDefaultUserCustomData()), true);
  m_kPlayer->SetSpawnPosition(vecPosition);
  m_kPlayer->SetCameraRotateYaw(fRotate);
  SoundManager::AudioListenerChange(m_kPlayer->object());
  m_kPlayer->SpawnActor();
  AttachCamera(m_kPlayer->GetIdx());
}

VoxelWorldActorBase* VoxelWorldActorManager::ProvideRemoteActor(std::int64_t lIdx) {
  if (VoxelWorldActorBase* known = GetActor(lIdx)) {
    // A message about the player itself yields nothing, or its actor would be overwritten with the
    // data of a remote one.
    if (m_kPlayer == known) return nullptr;
    known->SetActiveObject(true);
    return known;
  }
  if (!m_objRemoteActorResource) return nullptr;
  engine::SceneObject* made = world().clone(*m_objRemoteActorResource, &object());
  made->setActive(false);
  return m_listActor.emplace_back(made->get<VoxelWorldActorBase>()).get();
}

VoxelWorldActorBase* VoxelWorldActorManager::CreateRemoteActor(const message::RoomUser& kUser) {
  VoxelWorldActorBase* actor = ProvideRemoteActor(kUser.idx);
  if (actor == nullptr) return nullptr;
  actor->SetPose(kUser.pose);
  // A new actor holds -1 until here, so GetActor cannot find it by its number earlier.
  actor->SetIdx(kUser.idx);
  actor->SetName(std::string(kUser.name));
  actor->SetUserIndex(kUser.seat);
  actor->SetCustomData(*kUser.look.record, true);
  actor->SetSpawnPosition(kUser.pose.position);
  const double since = world().clock().preciseTime() - m_dLastResourceClearTime;
  // Returning actors count as well. The 101st since the last clean-up sets off the next one, or
  // else the first to come after more than 600 seconds.
  if (++m_iLoadedPlayerCount > kPlayersBeforeCleanUp || since > kSecondsBeforeCleanUp) ClearUnusedResources();
  return actor;
}

void VoxelWorldActorManager::DeleteActor(std::int64_t lIdx) {
  VoxelWorldActorBase* actor = GetActor(lIdx);
  if (actor == nullptr || actor == m_kPlayer.get()) return;
  // Done while the actor still exists, since AttachCamera calls CameraOnEye on the one it leaves.
  if (m_kLastCameraTarget == actor && m_kPlayer) AttachCamera(m_kPlayer->GetIdx());
  std::erase(m_listActor, actor);
  actor->object().setActive(false);
  actor->object().destroy();
}

void VoxelWorldActorManager::DeleteAllActor() {
  for (const VoxelWorldActorBase* actor : GetActorList()) DeleteActor(actor->GetIdx());
}

// --- who is steered and watched ---

void VoxelWorldActorManager::EnableControlExecute(bool bExecute) {
  if (m_kController) m_kController->EnableControlExecute(bExecute);
}

void VoxelWorldActorManager::ReleaseControllerInput() {
  if (m_kController) m_kController->ReleaseControllerInput();
}

void VoxelWorldActorManager::AttachCamera(std::int64_t lIdx) {
  VoxelWorldActorBase* actor = GetActor(lIdx);
  if (actor == nullptr) return;
  // Replaced before the others are told, so that GetCurrCameraTargetActor already gives the new
  // actor when OnChangeCameraTarget runs.
  const engine::Ref<VoxelWorldActorBase> last = std::exchange(m_kLastCameraTarget, actor);
  if (m_kController) m_kController->SetPlayer(actor);
  if (VoxelWorldCamera* camera = VoxelWorldCamera::Instance()) {
    if (last && last != actor) last->CameraOnEye(false);
    // Attaching the same actor again, as when the watched player respawns, does not set the camera
    // up anew.
    if (last != actor) camera->InitCamera(*actor, VoxelGame::current().GetZoomValue());
    camera->SetGroundPicking(m_kPlayer == actor);
  }
  VoxelGame::current().OnChangeCameraTarget(lIdx);
}

}  // namespace client
