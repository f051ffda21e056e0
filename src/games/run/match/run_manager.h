#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "foundation/singleton.h"
#include "games/common/live_list.h"
#include "games/run/actor/run_block.h"
#include "games/run/actor/run_field.h"
#include "games/run/data/run_user_data.h"
#include "games/run/runner/run_player.h"
#include "lobby/match_start.h"
#include "lobby/mini_game.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/process_list.h"

namespace client {

class Panel_RunHUD;

// The match: one runner or two, each on a track of his own. Who falls behind is helped. It has no common end: each
// device ends its own player's game.
class RunManager : public SingletonMono<RunManager>, public RunField, public LockStepSimulator, private MatchStart {
 public:
  // --- the lobby, or who tries the game without it ---
  static void ReserveUserData(const HeroMap& dicHero);
  static void SetReadyData(const ReadyData& kData);
  std::int32_t GetMyPlayerScore() const;
  eHeroDefine GetMyHeroType() const;

  static inline std::int32_t g_iStageID = 1;  // with which runners begin
  static inline IVector3 g_vPlayerStartOffset;
  static inline bool g_bApplyInitialDistance = false;  // as if they had come so far by themselves
  static inline bool g_bAutoPlay = false;              // the own runner plays by the stages' scripts
  static inline std::function<bool(const RunGameResult& kResult)> onGameOver;  // true: no score is reported

  // --- the game frames: run_manager.cpp ---
  void Simulate() override;
  void AddState(StateHash& kHash) const override;
  bool HasStarted() const override { return m_bStartComplete; }
  const RunUserData* GetUserData(std::int32_t iPlayerID) const override;
  void AddProcess(std::unique_ptr<ProcessBase> kProcess) override { m_listManagerProcess.Start(std::move(kProcess)); }
  void OnSpawnActor(RunActorBase& kActor) override;
  void OnDespawnActor(RunActorBase& kActor) override;
  RunPlayer* GetPlayer(std::int32_t iPlayerID) const;
  RunPlayer* GetMyPlayer() const { return m_kMyPlayer; }
  const std::vector<RunBlock*>& GetBlocks() const { return m_listBlock.Get(); }

  // --- what touches whom: run_block_queries.cpp ---
  RunBlock* Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance, eRunCollisionLayerMask eLayerMask,
                    RunRaycastHit& kHitInfo, const RunnerBase* kPlayer, bool bIgnoreLeft) const override;
  RunBlock* OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask, const RunnerBase* kPlayer,
                           IFloat fMinY, const IVector3& vBase, IFloat fMaxRange, bool bIgnoreLeft) const override;
  void FindBlocksInRange(eRunBlockType eType, IVector2 vCenter, IFloat fRange, bool bIgnoreLeft,
                         const RunnerBase* kPlayer, bool bOnlyCheckX, Blocks& listFound) const override;

  // --- the players and their ends: run_match_end.cpp ---
  void UseReadyItem(int iPlayerID, int iItemIndex, bool bSuccess) override;
  void GameOverContinue(int iPlayerID) override;
  void DeletePlayer(int iPlayerID) override;

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;
  void Terminate() override;

 private:
  std::vector<CacheData> LoadMatch() override;
  void AddPlayers() override;
  void AddUser(const RunUserData& kUser, std::int32_t iDifficulty);
  void SetUpMyPlayer(RunPlayer& kPlayer);
  engine::Routine PlayMatch();
  void KeepTogether() const;

  void OnPlayerDead(const RunPlayer& kPlayer) const;
  void ShowNotice(std::int64_t lStringID, const RunPlayer& kPlayer) const;
  bool ShowGameOverPopup();
  bool ShowGameResultPopup();
  void OnGameOverPopupContinue();

  static inline std::vector<RunUserData> g_listReserveUserData;

  engine::Ref<engine::SceneObject> LoadingObject;
  engine::Ref<Panel_RunHUD> m_kHUD;
  std::vector<RunPlayer*> m_listPlayer;  // in the order of the reservation
  RunPlayer* m_kMyPlayer = nullptr;
  LiveList<RunActorBase> m_listActor;
  LiveList<RunBlock> m_listBlock;  // those of them that are blocks
  ProcessList m_listManagerProcess;
  bool m_bStartComplete = false;
  std::int32_t m_iRemainContinue = 0;
};

}  // namespace client
