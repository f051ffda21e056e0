#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "foundation/one_routine.h"
#include "foundation/time_helper.h"
#include "games/hideseek/hide_seek_types.h"
#include "games/voxel/match/voxel_world_game_manager.h"

namespace engine {
class ParticleSystem;
}

namespace client {

class FXOneShotEmitter;
class HideSeekArea;
class HideSeekPlayer;
class Panel_HideSeekHUD;

// A match of hide-and-seek. The server names the seeker, leads from phase to phase and pays; each device runs the
// phases and tells what it has seen.
class HideSeekGameManager : public VoxelWorldGameManager {
 public:
  enum class eState : std::uint8_t { None, PlayerWait, SelectSeeker, Hide, Seek, GameOver, Free, Count };
  enum class eAreaType : std::uint8_t { WaitPlayer, SelectSeeker, Play, SeekerArea, Free, Count };
  static void describe(engine::Description& d);
  static HideSeekGameManager* instance() { return ms_kInst.get(); }

  // --- for the players of the match ---
  eState GetState() const { return m_eCurrState; }
  bool IsSeeker(std::int64_t lIdx) const { return lIdx == m_lSeekerIDX; }
  bool IamSeeker() const;
  bool IsHiddenPlayer(std::int64_t lIdx) const;
  void Catch(std::int64_t lIdx) { ActorOut(lIdx, false); }
  void OnActorDie(std::int64_t lIdx);
  Panel_HideSeekHUD* GetHUD() const;

  void OnButtonCameraZoom();
  void OnButtonRespawn();

  // --- for the actors ---
  void OnSpawnPlayer(VoxelWorldActorBase& kActor) override;
  void OnFinishActorDie(std::int64_t lIdx) override;
  void OnChangeCameraTarget(std::int64_t lIdx) override;
  float GetZoomValue() const override;

  // --- for the game socket ---
  void DeleteAllActor() override;
  void SetMyUserIndex(std::int32_t iIndex) override;
  void OnRecvConnectionCheck(std::int32_t iServerState, std::int64_t lParam) override;
  void OnRecvReady(std::int64_t lSeekerIdx) override;
  void OnRecvPhase(std::uint8_t byPhase) override;
  void OnRecvResult(std::uint8_t byResult, const std::map<std::int64_t, std::int64_t>& dicRewards) override;
  void OnLoginPlayer(VoxelActor& kActor) override;
  void OnLoginPlayerFinish() override;
  void OnLogoutPlayer(std::int64_t lIdx) override;
  void OnDisconnect() override;

  void onCreate() override;
  void onFrame() override;
  void onPause(bool bPause) override;

 protected:
  VoxelWorldDataManager::Tables GetTables() const override {
    return {"HideSeekBlockInfo", {"VoxelWorldCache", "HideSeekCache"}};
  }
  void OnTablesLoaded() override;
  void CreatePlayer() override;
  void OnLoadingComplete() override;
  bool CanStayOffline() const override { return false; }  // the others don't wait for longer

 private:
  // --- phases: hide_seek_game_manager.cpp ---
  void ChangeState(eState eNext);
  engine::Routine ProcessNone();
  engine::Routine ProcessPlayerWait();
  engine::Routine ProcessHide();
  engine::Routine ProcessSeek();
  engine::Routine ProcessFree();
  void AskForPhase(std::uint8_t byPhase);
  void SetUINotice(const std::string& strNotice, float fSeconds = 0);
  void HideOthersFromSeeker(bool bHide);
  void GiveHidersBodies();

  // --- the end: hide_seek_game_manager_result.cpp ---
  engine::Routine ProcessGameOver();
  void CheckAllCaught();
  void CheckLogout(std::int64_t lIdx);
  void CheckResult();
  bool IsReporter() const;
  void OpenResult(eHideSeekResult eType, const std::string& strResult);

  // --- roles and catching: hide_seek_game_manager_roles.cpp ---
  engine::Routine ProcessSelectSeeker();
  engine::Routine ProcessReConnectionSeekerSelect();
  void EnterPlayers();
  engine::Routine TurnRoulette();
  void ShowMarkerAt(const VoxelWorldActorBase* kActor) const;
  void TellSeeker();
  void SettleRoles();
  engine::Routine ProcessCostumes();
  void SetActorCostume(VoxelWorldActorBase& kActor);
  void FollowSeeker();
  void UpdateStateSeek();
  void LookForHiders();
  engine::Routine ProcessCaught();

  // --- places and looks: hide_seek_game_manager_view.cpp ---
  void SetArea(eAreaType eArea, bool bCheckPositionLimit);
  message::Pose GetSpawnPose(int iMaxCount) const;
  engine::Routine ProcessPlayerAreaSpawnTransform(bool bCheckPositionLimit, float fDelay);
  engine::Routine ProcessRespawnButton();
  void SetForceCameraZoom(bool bForce);
  void ExecuteCameraZoom() const;
  engine::Routine ProcessCameraEvent(float fLocalYaw);
  void WatchOwnPlayer();

  // --- who is there: hide_seek_game_manager_players.cpp ---
  void ActorOut(std::int64_t lIdx, bool bLogout);
  void WaitForReturn(std::int64_t lIdx);
  engine::Routine ProcessTimeOut(std::int64_t lIdx);
  engine::Routine ProcessOnLoginPlayerFinish(std::vector<std::int64_t> listIdx);
  void GiveRoleAgain(VoxelWorldActorBase& kActor);
  engine::Routine ProcessOnReConnect(std::int32_t iServerState);

  static HideSeekPlayer* GetHideSeekPlayer();
  VoxelWorldActorBase* GetSeeker() const;
  std::string GetNameOf(std::int64_t lIdx) const;

  static inline engine::Ref<HideSeekGameManager> ms_kInst;

  // Set by the scene.
  std::vector<engine::Ref<HideSeekArea>> m_listArea;        // by eAreaType
  engine::Ref<engine::SceneObject> m_transSelectionMarker;  // jumps from one to the next until it stands at the seeker
  engine::Ref<FXOneShotEmitter> m_kFixSeeker;               // when somebody puts his costume on
  engine::Ref<engine::ParticleSystem> m_kFXSeeker;          // follows the seeker, for all others

  eState m_eCurrState = eState::None;
  OneRoutine m_kProcess;
  engine::Ref<HideSeekArea> m_kCurrArea;
  std::int64_t m_lSeekerIDX = -1;
  bool m_bOnReady = false;                         // the seeker was named
  bool m_bSeekerFix = false;                       // and everybody knows him
  bool m_bActiveActor = true;                      // the own player hasn't been caught
  std::map<std::int64_t, bool> m_dicHiddenPlayer;  // who takes part, and whether he is still hidden
  std::uint8_t m_byPhase = 0;
  double m_dMatchTime = 0;  // when the seeker was named

  eHideSeekResult m_eResult = eHideSeekResult::None;
  bool m_bResult = false;  // it was told or heard
  std::map<std::int64_t, std::int64_t> m_dicRewards;

  bool m_bMaxZoom = true;     // the player's choice: from behind, not out of the eyes
  bool m_bForceZoom = false;  // from behind in any case
  OneRoutine m_processCameraEvent, m_processReposition, m_processCostumes, m_processCaught, m_processReConnect;

  TimeHelperReal m_kSeekTimer{true};  // since hiders were looked for

  std::map<std::int64_t, engine::RoutineHandle> m_dicTimeout;  // players who may come back
  std::vector<std::int64_t> m_listLoginIdx;                    // who came with the present message
};

}  // namespace client
