#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "fixed/delphi_random.h"
#include "foundation/one_routine.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "games/memory/memory_game_card.h"
#include "games/memory/memory_game_user_data.h"
#include "games/memory/memory_projectile_data.h"
#include "games/memory/memory_requests.h"
#include "games/memory/memory_skill_echoes.h"
#include "net/socket/memory_receiver.h"
#include "screens/common/server_talk.h"

namespace client {

class LoadingUI;
class MemoryGameCardFX;
class MemoryGameDummy;
class MemoryGameXenos;
class MMOCustomActor;
class Panel_MemoryHUD;
enum class eMinMaxState : std::int32_t;

enum class eMemoryGameState : std::int32_t {
  None,
  Matching,
  Start,
  TurnStart,
  TurnPlay,
  TurnEnd,
  Shuffle,
  Reset,
  GameOver,
  Result
};
inline constexpr const char* kMemoryGameStateNames[] = {"None",    "Matching", "Start", "TurnStart", "TurnPlay",
                                                        "TurnEnd", "Shuffle",  "Reset", "GameOver",  "Result"};

// A match of the card battle. Two users' devices play it side by side: both compute the same, from the same seed and in
// the order in which the server passes on what players choose. Against the device's own participant, and in the test
// start without an account, everything happens here.
class MemoryGameManager : public SingletonMono<MemoryGameManager>, public MemoryReceiver {
 public:
  static constexpr float ms_fDefaultTurnTime = 45;                  // in arena 0
  static constexpr float ms_fLevelTime = 5;                         // less in each further one
  static inline engine::Ref<MemoryGameDummy> ms_kDummyPlayerLogic;  // the device's own participant

  // --- states ---
  void ChangeState(eMemoryGameState eState, bool bForce = false);
  eMemoryGameState GetState() const { return m_eCurrState; }
  bool IsDummy() const { return static_cast<bool>(ms_kDummyPlayerLogic); }  // the opponent is played by this device
  bool HasWon() const { return m_kWinner && m_kWinner->IsMine(); }
  std::string GetWinnerName() const { return m_kWinner ? m_kWinner->GetName() : std::string(); }

  // --- turns ---
  std::int32_t GetTurnID() const { return m_iTurnID; }
  std::int32_t GetNextTurnID() const;
  std::int32_t GetTotalTurn() const { return m_iTotalTurn; }
  bool IsMyTurn() const { return IsPlayedHere(m_iTurnID); }
  MemoryGamePlayer* GetCurrTurnActor() const { return GetActor(m_iTurnID); }
  MemoryGamePlayer* GetNextTurnActor() const { return GetActor(GetNextTurnID()); }
  MemoryGameUserData* GetUserData(std::int32_t iPlayerID) const;
  MemoryGamePlayer* GetActor(std::int32_t iPlayerID) const;
  const std::vector<MemoryGameUserDataPtr>& GetUserList() const { return m_listUserData; }

  // --- the board ---
  std::int32_t GetArena() const { return m_iArena; }
  const std::vector<engine::Ref<MemoryGameCard>>& GetCardList() const { return m_listCards; }
  const std::vector<engine::Ref<MemoryGameCard>>& GetCloseCardList() const { return m_listCloseCards; }
  bool IsClosed(const MemoryGameCard& kCard) const;  // its pair was found
  bool ShowsAllFaces() const { return g_bShowCardImage; }
  bool IsEnableOpen() const;
  bool HasOpenCard() const { return static_cast<bool>(m_kFirstOpen); }
  bool IsTwoCardAllOpened() const { return m_kFirstOpen && m_kSecondOpen; }
  void TapCard(std::int32_t iIndex);     // by this device's player
  bool ChoiseCard(std::int32_t iIndex);  // opens it; false where it can't be opened
  void ShowCardFX(std::string_view strCardIconName, int iWidth, int iHeight, const engine::SceneObject& kCard);
  void HideCardFX();

  // --- skills and ready items ---
  // Both devices come here at the same step of a skill. What a hit does then, and the function, follow when the server
  // has passed on the acting device's damage.
  void Send_TCPPacket_Skill(MemoryProjectileDataPtr kProjectileData, std::int32_t iPlayerID1, std::int32_t iPlayerID2,
                            float fDamage, CommonCallBack funcOnRecvSkill = {});
  void OnUseParamSkill(std::int32_t iPlayerID, std::int32_t iParamID);  // ends the turn
  bool CanUseItem() const;                                              // in place of opening cards
  void SpendItem(std::int32_t iParamID, CommonCallBack funcFail);       // by this device's player
  std::string GetSkillTooltip(const MemoryGamePlayer& kPlayer, const MemoryGameCardData& kData) const;
  static MemoryProjectile* CreateProjectile(const std::string& strResource);  // none where the pool has none
  MemoryGameXenos* GetXenos();

  // --- the screen, for cards and combatants ---
  void SetActiveCard(bool bActive, CommonCallBack funcOnFinish = {});
  void UpdateUIUserParam(std::int32_t iPlayerID, float fCardDamage);
  void OnChangeSkill(std::int32_t iPlayerID, const MemoryGameCardData* kNewSkill);
  void OnActiveSkill(std::int32_t iPlayerID, bool bActive);
  void ShowUsedSkill(const MemoryGamePlayer& kPlayer, CommonCallBack funcOnFinish);  // the one that it holds
  void OnActorDamage(std::int32_t iPlayerID, eMinMaxState eState);
  engine::SceneObject* GetCurrTurnSkillIconPos() const;

  // --- what the server tells ---
  void SetReadyData(std::int32_t iPlayerID, const MemoryReadyData& kData) override;
  void InitRandom(std::int32_t iSeed) override { m_kRandom = DelphiRandom(iSeed); }
  void PlayGame() override;
  void OnRecvCard(std::int32_t iIndex) override;
  void OnRecvItem(std::int32_t iPlayerID, std::int32_t iParamID) override;
  void ChangeTurn(std::int32_t iTurnID) override;
  void Recv_TCPPacket_Skill(std::int32_t iPlayerID1, std::int32_t iPlayerID2, float fDamage) override;
  void OnOutPlayer(std::int64_t lOutUserIDX) override;
  void OnErrorMatching() override;
  void OnReturned() override;

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override { run(Open()); }
  void onFrame() override;
  void Terminate() override;

 private:
  // --- life: memory_game_manager.cpp ---
  engine::Routine Open();
  void OpenScreens() const;
  engine::Routine ProcessStart();
  engine::Routine ProcessGameOver();
  engine::Routine ProcessResult();
  void Decide(MemoryGameUserDataPtr kWinner);  // none: who was left alone wasn't there yet
  void SendScore();
  void OnScoreSent();
  void ShowTestResult();
  void ReadDeveloperKeys();
  engine::Routine ShowMonster();

  // --- matching: memory_game_matching.cpp ---
  engine::Routine ProcessMatching();
  engine::Routine AddTestPlayers();
  void AddUser(const MemoryGameUserDataPtr& kUserData);
  void DressUser(const MemoryGameUserDataPtr& kUserData);
  void FinishUser(MemoryGameUserData& kUserData, const MMOUserCustomData& kLook);
  bool AreUsersComplete() const;
  void AdjustDummy();

  // --- turns: memory_game_turns.cpp ---
  engine::Routine ProcessTurnStart();
  engine::Routine ProcessTurnPlay();
  engine::Routine ProcessPair();
  engine::Routine ProcessMiss();
  engine::Routine ProcessTurnEnd();
  void TakeNews(const MemoryMove& kMove);
  void TakeMove();
  bool IsTurnOver();
  static bool IsCutOff();
  void BeginTurn(std::int32_t iTurnID);
  void WaitForSkill();
  bool IsPlayedHere(std::int32_t iTurnID) const;
  bool MayLeaverWin() const;
  bool EndByLeaving();

  // --- the board: memory_game_board.cpp ---
  engine::Routine ProcessShuffle();
  engine::Routine ProcessReset();
  void CreateArena(std::int32_t iArena);
  void ShufflePosition();
  std::int32_t DrawCardID(std::int32_t iIndex, std::int32_t iPartnerID);
  void CreateCard(std::int32_t iIndex, std::int32_t iCardID, engine::SceneObject& kParent, int iImageSize);
  void RefreshAll();
  void OpenCard(MemoryGameCard& kCard);
  void ClearOpenCard();
  void TurnOpenCardsBack();
  bool IsNearlyUsedUp() const { return m_listCloseCards.size() + 1 >= m_listCards.size(); }

  // --- skills: memory_game_skills.cpp ---
  void TakeSkillEcho();
  void ApplySkill(float fDamage);

  bool g_bShowCardImage = false;  // set by the scene, as the others up to the marker
  std::vector<engine::Ref<MMOCustomActor>> m_listCustomActor;
  engine::Ref<engine::SceneObject> LoadingObject, m_kCardTemplate, m_kCardSkillReadyFXTemplate;
  engine::Ref<Panel_MemoryHUD> m_kHUD;
  engine::Ref<LoadingUI> m_kLoadingUI;
  engine::Ref<engine::SceneObject> m_transTurnFX;  // under whose turn it is

  // --- the match ---
  bool m_bStartMemoryScene = false;  // the test start: nobody is logged in
  std::int64_t m_lOwnIDX = 0;        // before the test start gave another one
  eMemoryGameState m_eCurrState = eMemoryGameState::None;
  OneRoutine m_kProcess;
  TimeHelper m_kStateTimer{true};
  DelphiRandom m_kRandom{0};                          // only for what both devices must draw alike
  std::vector<MemoryGameUserDataPtr> m_listUserData;  // by player id
  std::vector<engine::Ref<MemoryGamePlayer>> m_listActor;
  ServerTalk m_kServer;
  bool m_bDecided = false;
  MemoryGameUserDataPtr m_kWinner;
  std::optional<std::int64_t> m_lOutUserIDX;  // who has left
  TimeHelper m_kOutTimer{true};
  bool m_bScoreSent = false;

  // --- the turn ---
  std::int32_t m_iTotalTurn = 0;
  std::int32_t m_iTurnID = 0;
  float m_fTurnTime = 0;
  int m_iShownSecond = 0;
  bool m_bUseParamSkill = false;  // an item is being shown
  bool m_bSpending = false;       // the web server is asked for one
  bool m_bTurnAnnounced = false;  // the next one; this device may not be that far yet
  MemoryRequests m_kRequests;
  // What the server has passed on of this turn and of the one that it has announced.
  struct TurnNews {
    MemoryTurnMoves kMoves;
    MemorySkillEchoes kSkillEchoes;
  };
  TurnNews m_kNews, m_kNextNews;
  TurnNews& News() { return m_bTurnAnnounced ? m_kNextNews : m_kNews; }  // of the turn of which the server speaks

  // --- the board ---
  std::int32_t m_iArena = 0;
  std::vector<engine::Ref<engine::SceneObject>> m_listDummy;  // places; a card stands at that of its own index
  std::vector<engine::Ref<MemoryGameCard>> m_listCards, m_listCloseCards;
  engine::Ref<MemoryGameCard> m_kFirstOpen, m_kSecondOpen;
  engine::Ref<MemoryGameCardFX> m_kCardFX;
  engine::Ref<MemoryGameXenos> m_kXenos;

  // --- the skill that waits for the server ---
  bool m_bReadySkill = false;
  MemoryProjectileDataPtr m_kReserveProjectileData;
  CommonCallBack m_funcOnRecvSkill;
  float m_fReserveDamage = -1;
  TimeHelper m_kSkillTimer{true};
};

}  // namespace client
