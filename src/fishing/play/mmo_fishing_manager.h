#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "fishing/play/mmo_fishing_game.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "screens/common/server_talk.h"
#include "village/common/actor_values.h"
#include "village/common/fishing_front.h"

namespace client {

class MMOActorPlayer;
class MMOFishingArea;
struct Data_Item;

// The player's own fishing in a stage, from the throw to the catch. The server decides what bites, the tug at the line
// whether it is landed. Who shows it listens to FishingFront's onStateChanged, and so does the village.
class MMOFishingManager : public SingletonMono<MMOFishingManager> {
 public:
  static constexpr float AREA_CHECK_CYCLE = 0.3f;
  static constexpr float THROW_DELAY = 1;
  static void describe(engine::Description& d);

  void SetPlayer(MMOActorPlayer* kPlayer);
  void StartFishing();
  bool IsFishing() const {
    return m_eFishingState >= eMMOFishingState::Start && m_eFishingState < eMMOFishingState::End;
  }
  bool CancelFishing();
  void OnInputStartPulling();
  void OnInputEndPulling();

  eMMOFishingState GetState() const { return m_eFishingState; }
  MMOFishingGame& GetFishingGame() { return m_kFishingGame; }
  const MMOFishingGameSettings& GetSettings() const { return m_kGameSettings; }  // of the present catch
  static std::int32_t GetEquipBait();
  static std::int32_t GetEquipWeapon();
  // What rod, bait and fish make together, in that order; the rest as the stage has it.
  static MMOFishingGameSettings CreateGameSettings(const MMOFishingGameSettings& kDefault,
                                                   std::span<const std::int32_t> arrItemID);

  void onCreate() override;
  void onFrame() override;

 private:
  void ChangeState(eMMOFishingState eState);
  void EnterState(eMMOFishingState eState);
  bool CheckGear();
  void CastLine();
  void StartThrow();
  void StartGame();
  void ShowCatch();
  void End();
  bool CheckFishingAreaAndEquipment();
  void UpdateCurrentFishingArea();
  MMOFishingArea* FindFishingArea() const;
  bool IsStateOver(float fSeconds) const { return m_kStateTimer.GetElapsedTime() >= fSeconds; }
  void PlayAction(eMMOActorAction eAction, std::int32_t iParam);

  void OnRecvPacketFishingStart();
  void OnRecvPacketFishingStartFailed(int iResult);
  void OnRecvPacketFishingResult();
  void OnRecvPacketFishingResultFailed(int iResult);
  void OnFishingGameEnd(bool bSuccess);
  const Data_Item* GetRewardItem() const;

  MMOFishingGameSettings m_kDefaultGameSettings;  // set by the scene
  std::vector<engine::Ref<MMOFishingArea>> m_arrFishingArea;
  eMMOFishingState m_eFishingState = eMMOFishingState::None;
  engine::Ref<MMOActorPlayer> m_kPlayer;
  engine::Ref<MMOFishingArea> m_kCurrentFishingArea;
  TimeHelper m_kAreaCheckTimer{true}, m_kStateTimer{true};
  ServerTalk m_kServer;  // what it asks ends in each case, so that nobody stays locked
  MMOFishingGame m_kFishingGame;
  MMOFishingGameSettings m_kGameSettings;
  bool m_bTriggerGame = false;
  float m_fWaitingDuration = 0;
  std::int32_t m_iSkillID = 0;
  bool m_bSuccess = false;
  std::int32_t m_iRewardItemID = 0;  // what bites
};

}  // namespace client
