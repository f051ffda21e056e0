#pragma once

#include <cstdint>
#include <vector>

#include "foundation/singleton.h"
#include "games/voxel/actors/voxel_world_actor_base.h"

namespace client {

class VoxelWorldActorController;

// Everybody in the scene by their user numbers, and who of them is steered and watched.
class VoxelWorldActorManager : public SingletonMono<VoxelWorldActorManager> {
 public:
  static void describe(engine::Description& d);

  VoxelWorldActorBase* GetPlayer() const { return m_kPlayer.get(); }
  VoxelWorldActorBase* GetActor(std::int64_t lIdx) const;
  std::vector<VoxelWorldActorBase*> GetActorList() const;  // in the order in which they came
  int GetActorCount() const { return static_cast<int>(m_listActor.size()); }
  int GetValidActorCount() const;  // those who can be seen
  bool IsActorActive(std::int64_t lIdx) const;

  void CreatePlayerActor(engine::Vec3 vecPosition, float fRotate, std::int32_t iUserIndex);
  // Who has been here before comes back as the same actor. A new one is unseen until it spawns.
  VoxelWorldActorBase* CreateRemoteActor(const message::RoomUser& kUser);
  void DeleteActor(std::int64_t lIdx);
  void DeleteAllActor();  // but for the player

  void EnableControlExecute(bool bExecute);
  void ReleaseControllerInput();
  void AttachCamera(std::int64_t lIdx);  // steers and watches that one
  VoxelWorldActorBase* GetCurrCameraTargetActor() const { return m_kLastCameraTarget.get(); }
  bool IsWatchingOther() const { return m_kLastCameraTarget && m_kLastCameraTarget != m_kPlayer; }

  void onCreate() override;
  void Terminate() override;

 private:
  VoxelWorldActorBase* ProvideRemoteActor(std::int64_t lIdx);
  void ClearUnusedResources();

  engine::Ref<VoxelWorldActorController> m_kController;
  engine::Ref<engine::SceneObject> m_objPlayerActorResource, m_objRemoteActorResource;
  std::vector<engine::Ref<VoxelWorldActorBase>> m_listActor;
  engine::Ref<VoxelWorldActorBase> m_kPlayer;
  engine::Ref<VoxelWorldActorBase> m_kLastCameraTarget;
  int m_iLoadedPlayerCount = 0;  // since the last clean-up
  double m_dLastResourceClearTime = 0;
};

}  // namespace client
