#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/scene/component.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "net/socket/voxel_receiver.h"

namespace client {

class Panel_VoxelWorldHUD;
class VoxelWorldActorManager;
class VoxelWorldGamePlayer;
class VoxelWorldLoadingUI;

// A game in a land of blocks. It finds a room, makes the land and the player, and keeps the land around him; what the
// others in the room do arrives here.
class VoxelWorldGameManager : public engine::Component, public VoxelReceiver, public VoxelGame {
 public:
  static void describe(engine::Description& d);

  void OnButtonExit();
  void OnButtonExitOK();

  // --- for the actors ---
  BlockVoxelWorld* GetWorld() const override { return m_kWorld.get(); }
  bool IsNetworkConnect() const override { return m_bNetworkConnect; }
  void OnSpawnPlayer(VoxelWorldActorBase& kActor) override;
  void OnChangePlayerPosition(int x, int z) override;
  void OnFinishActorDie(std::int64_t lIdx) override;
  float GetZoomValue() const override;
  bool GetSurfacePosition(engine::Vec3& vPosition, float fOffset) const override;
  engine::Routine ProcessPlayerTransform(engine::Vec3 vPosition, engine::Quat qRotation, bool bCheckPositionLimit,
                                         float fDelay) override;
  void BlockChange(IVec3 vCell, BlockVoxel_BlockType eType, VoxelWorldActorBase* kActor) override;
  void AddOwnBlockCount(VoxelWorldActorBase& kActor, BlockVoxel_BlockType eType, int iCount) override;
  void SelectCreateBlock(BlockVoxel_BlockType eType) override;
  void ShowBlockSelection(const IVec3* vCell) override;
  void OnStartPlayerAction(IVec3 vCell) override;
  void OnProcessPlayerAction(float fProgress) override;
  void OnEndPlayerAction() override;
  std::shared_ptr<engine::Material> GetSelectPlayerMaterial() override;

  // --- for the game socket ---
  VoxelActor* GetPlayer() override;
  VoxelActor* GetActor(std::int64_t lIdx) override;
  VoxelActor* CreateRemoteActor(const message::RoomUser& kUser) override;
  void DeleteAllActor() override;
  void SetMyUserIndex(std::int32_t iIndex) override;
  void OnRecvConnectionCheck(std::int32_t iServerState, std::int64_t lParam) override;
  void OnRecvConnectionCheckFail() override;
  void OnLoginPlayer(VoxelActor& kActor) override;
  void OnLogoutPlayer(std::int64_t lIdx) override;
  void OnDisconnect() override;

  void onCreate() override;
  void onStart() override { run(ProcessStart()); }
  void onDestroy() override;

 protected:
  virtual VoxelWorldDataManager::Tables GetTables() const = 0;
  virtual void OnTablesLoaded() = 0;  // the screen can be filled
  virtual void CreatePlayer() = 0;
  virtual void OnLoadingComplete();
  virtual bool CanStayOffline() const { return m_bLoaded; }  // else a broken line leads out after a while

  static VoxelWorldActorManager* GetActors();
  static VoxelWorldGamePlayer* GetOwnPlayer();  // none until it is made
  static bool IsOwn(std::int64_t lIdx);
  bool IsLoaded() const { return m_bLoaded; }
  std::int32_t GetMyUserIndex() const { return m_iMyUserIndex; }
  engine::Routine ProcessGround(engine::Vec3 vPosition);  // until it is drawn there

  engine::Ref<Panel_VoxelWorldHUD> m_kHUD;
  bool m_bCheckCurPos = true;  // the land follows the player

 private:
  engine::Routine ProcessStart();
  engine::Routine ProcessPools();
  engine::Routine ProcessLogin();
  engine::Routine ProcessWorld();
  engine::Routine ProcessOnDisconnect();
  engine::Routine CheckIfShouldLoadNextPosition();
  engine::Routine ProcessRespawnPlayer();
  bool HasLeftChunk(engine::Vec3 vPosition) const;

  // Set by the scene.
  bool m_bNetworkConnect = false;  // without an account, too
  std::int32_t m_iMapID = 0;
  std::int32_t m_iRandomSeed = 0;
  float m_fGravity = 9.81f;
  float m_fWorldUpdateTime = 0.5f;
  std::string m_strBGM;
  engine::Ref<VoxelWorldLoadingUI> m_kLoadingUI;
  engine::Ref<engine::SceneObject> m_transBlockSelect;
  engine::Ref<BlockVoxelWorld> m_kWorld;

  bool m_bLoaded = false;
  std::int32_t m_iMyUserIndex = 0;
  std::int32_t m_iActorManagerReturnPortalTargetIndex = 0;
  engine::Vec3 m_vecCurChunkCenter{0};  // where the land was made last; the height is its chunk's lower end
  bool m_bRespawns = false;
  engine::RoutineHandle m_processOnDisconnect;
  std::shared_ptr<engine::Material> m_matSelectPlayer;
};

}  // namespace client
