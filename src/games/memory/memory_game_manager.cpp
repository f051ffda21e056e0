/*
 * Runs a card battle from loading to the result popup. Open prepares the scene and enters the
 * first state; ChangeState then starts the routine that belongs to a state, and the routines shown
 * here hand over by calling it at their end. Decide fixes the winner and bars the way back to
 * earlier states, after which ProcessGameOver plays the ending while the score is on its way.
 * m_bStartMemoryScene marks a test start without a session, where local values stand in for the
 * server's answer.
 */
#include "games/memory/memory_game_manager.h"

#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/input/input.h"
#include "engine/scene/description.h"
#include "fixed/frame_timer.h"
#include "foundation/awaited_call.h"
#include "foundation/callbacks.h"
#include "foundation/debug_log.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/sound/sound_manager.h"
#include "games/common/game_cover.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_game_dummy.h"
#include "games/memory/memory_game_player.h"
#include "games/memory/memory_game_xenos.h"
#include "games/memory/panel_memory_hud.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/loading_ui.h"
#include "lobby/mini_game.h"
#include "lobby/result_popup.h"
#include "lockstep/play/pad_root.h"
#include "net/socket/async_update.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/data_manager.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/top_menu.h"
#include "ui/window_manager.h"

namespace client {

namespace {

constexpr std::int64_t kTestIDX = -10;  // of whoever plays the test start

}  // namespace

void MemoryGameManager::describe(engine::Description& d) {
  using C = MemoryGameManager;
  d.field("g_bShowCardImage", &C::g_bShowCardImage).field("m_listCustomActor", &C::m_listCustomActor);
  d.field("LoadingObject", &C::LoadingObject).field("m_kCardTemplate", &C::m_kCardTemplate);
  d.field("m_kCardSkillReadyFXTemplate", &C::m_kCardSkillReadyFXTemplate).field("m_kHUD", &C::m_kHUD);
  d.field("m_kLoadingUI", &C::m_kLoadingUI).field("m_transTurnFX", &C::m_transTurnFX);
}

void MemoryGameManager::onCreate() {
  // When Init refuses, none of the values below are touched.
  if (!Init()) return;
  ms_bTryConnected = ms_bReturning = false;
  ms_iMatchState = -1;
  // This and the game index lie outside the manager and would otherwise keep what was set before
  // the match.
  PacketProcess::g_iPVPRoomID = -1;
  ChosenGame::ms_iGameIndex = static_cast<std::int32_t>(eGameDefine::Memory);
  // One general random number seeds the generator of the match. From then on the two run apart, so
  // draws by the dummy do not disturb this one.
  m_kRandom = DelphiRandom(static_cast<std::int32_t>(engine::Random::shared().next()));
  ShowObject(m_transTurnFX, false);
  RecvGlobalData& store = RecvGlobalData::Instance();
  m_bStartMemoryScene = store.m_lSession == 0;
  // The player's own id is kept in m_lOwnIDX while the test id takes its place; Terminate puts it
  // back.
  if (m_bStartMemoryScene) m_lOwnIDX = std::exchange(store.m_lIdx, kTestIDX);
}

void MemoryGameManager::Terminate() {
  ms_kDummyPlayerLogic.reset();
  GameFXPlayer::Instance().Clear();
  // Undoes what this kind of start has set up: a test gives the id back, a real match closes its
  // real-time connection.
  if (m_bStartMemoryScene) {
    RecvGlobalData::Instance().m_lIdx = m_lOwnIDX;
  } else {
    AsyncUpdate::DisableRealTimeNetwork(true);
  }
}

// --- states ---

void MemoryGameManager::ChangeState(eMemoryGameState eState, bool bForce) {
  // Entering the current state again would start its routine from the beginning, so that takes
  // bForce.
  if (eState == m_eCurrState && !bForce) return;
  // bForce does not get past this. The comparison needs GameOver and Result to stay behind the
  // other states in the enum.
  if (m_bDecided && eState < eMemoryGameState::GameOver) return;  // the match is over: late changes are ignored
  using C = MemoryGameManager;
  using Process = engine::Routine (C::*)();
  // The order must follow eMemoryGameState, and kMemoryGameStateNames is read by the same place.
  // The first state has no routine and must not be passed.
  static constexpr Process kProcess[] = {nullptr,
                                         &C::ProcessMatching,
                                         &C::ProcessStart,
                                         &C::ProcessTurnStart,
                                         &C::ProcessTurnPlay,
                                         &C::ProcessTurnEnd,
                                         &C::ProcessShuffle,
                                         &C::ProcessReset,
                                         &C::ProcessGameOver,
                                         &C::ProcessResult};
  const auto place = static_cast<std::size_t>(eState);
  DebugLog::Log(std::string("*** MemoryGameState : ") + kMemoryGameStateNames[place]);
  // Set before the routine is started, so that whatever it runs sees the new state.
  m_eCurrState = eState;
  m_kProcess.Start(*this, (this->*kProcess[place])());
}

// --- the start ---

void MemoryGameManager::OpenScreens() const {
  PanelChanger::CloseAll({}, true, false);
  PanelChanger::OpenPanel(0);
  PanelChanger::OpenPanel(1);
}

engine::Routine MemoryGameManager::Open() {
  // The later states use m_kHUD without asking, so the match does not begin without it.
  if (!m_kHUD) co_return engine::logError("The card battle's scene has no screen");
  FrameTimer::ResumeFrame();
  MMOResourceTableManager::Instance().Initialize();
  OpenScreens();
  SoundManager::PlayBGM("Battle", false, true);
  for (const auto& view : m_listCustomActor) {
    MemoryGamePlayer* actor = view ? view->object().get<MemoryGamePlayer>() : nullptr;
    // An empty entry is added too, so that a place in this list matches the one in
    // m_listCustomActor. Loops over the actors have to test for it.
    m_listActor.emplace_back(actor);
    if (actor == nullptr) continue;
    actor->SetManager(*this);
    actor->SetViewActor(view.get());
    actor->object().setActive(false);
  }
  GameCover cover;
  cover.Show(world(), LoadingObject.get());
  // The pools are made behind the cover, and matching begins only when they are ready.
  co_await GameCover::MakePools(MemoryGameDataManager::Instance().GetCacheList());
  cover.Hide(m_kLoadingUI.get());
  ChangeState(eMemoryGameState::Matching);
}

engine::Routine MemoryGameManager::ProcessStart() {
  OpenScreens();
  m_kHUD->SetWaitEmpty();
  for (const auto& actor : m_listActor) {
    if (actor) actor->PlayAnimation("Spawn", false);
  }
  co_await engine::waitSeconds(2);
  m_kHUD->SetHUD();
  m_kHUD->SetActiveGroupParamSkill(true);
  m_kHUD->SetActiveParamSkill(false, -1);
  for (const auto& actor : m_listActor) {
    if (actor) actor->PlayAnimation("Idle", false);
  }
  // The pad is enabled and the cards are dealt only after the start message has reported its end.
  const AwaitedCall told;
  m_kHUD->PlayGameStart(told);
  while (!told.Came()) co_await engine::nextFrame();
  if (PadRoot* pad = PadRoot::Instance()) pad->SetEnablePad(true);
  // A participant without user data counts as rating 0, so with 0 and 1500 the arena is chosen by
  // 1500.
  const auto rating = [this](std::int32_t iPlayerID) {
    const MemoryGameUserData* user = GetUserData(iPlayerID);
    return user ? user->GetRating() : 0;
  };
  CreateArena(MemoryGameDataManager::Instance().GetArena(rating(0), rating(1)));
  // The first card stands for the whole deal: the turn starts once it has left STATE_SPAWN. An
  // empty board is not waited for.
  while (!m_listCards.empty() && m_listCards.front()->GetLogicState() == eMemoryGameCardState::STATE_SPAWN) {
    co_await engine::nextFrame();
  }
  ChangeState(eMemoryGameState::TurnStart);
}

// --- the end ---

void MemoryGameManager::Decide(MemoryGameUserDataPtr kWinner) {
  m_bDecided = true;
  // Stored before the state changes, because ProcessGameOver reads the winner to find the loser.
  m_kWinner = std::move(kWinner);
  if (!m_bStartMemoryScene) AsyncUpdate::DisableRealTimeNetwork(true);  // the other one hears it from the server
  ChangeState(eMemoryGameState::GameOver);
}

engine::Routine MemoryGameManager::ProcessGameOver() {
  if (TopMenu* menu = TopMenu::Instance()) menu->SetDisableButton();
  OpenScreens();
  ShowObject(m_transTurnFX, false);
  // Sends the dummy to idle before the board is cleared, so that it does not go on with a turn it
  // had begun.
  if (ms_kDummyPlayerLogic) ms_kDummyPlayerLogic->ChangeState(eMemoryGameDummyState::STATE_IDLE);
  HideCardFX();
  TurnOpenCardsBack();
  m_kHUD->SetWaitEmpty();
  m_kHUD->SetActiveGroupParamSkill(false);
  const AwaitedCall hidden;
  SetActiveCard(false, hidden);
  while (!hidden.Came()) co_await engine::nextFrame();
  // Sent before the ending is played, so that the answer can arrive meanwhile. Whatever time is
  // still lacking is waited for at the end, through m_bScoreSent.
  SendScore();

  // Takes a participant who is not m_kWinner and looks anew at each call, since OnScoreSent may
  // change the winner while this routine waits.
  const auto findLoser = [this] {
    engine::Ref<MemoryGamePlayer> loser;
    for (const MemoryGameUserDataPtr& user : m_listUserData) {
      if (user != m_kWinner) loser = user->GetActor();
    }
    return loser;
  };
  engine::Ref<MemoryGamePlayer> loser = findLoser();
  // A loser whose HP is used up is left to die, and the routine waits for that. One who lost in
  // another way, with HP left, gets the Lose animation instead.
  const bool bFalls = loser && loser->object().active() && loser->GetHP() <= 0;
  if (bFalls) {
    while (!loser->IsDead()) co_await engine::nextFrame();
  } else {
    co_await engine::waitSeconds(1);
    loser = findLoser();  // the server may have told of another one
    if (loser) loser->PlayAnimation("Lose", false);
  }
  // The winner may be empty or have no actor; then there is no ceremony.
  if (const engine::Ref<MemoryGamePlayer> winner = m_kWinner ? m_kWinner->GetActor() : nullptr) winner->DoCeremony();
  co_await engine::waitSeconds(2);
  while (!m_bScoreSent) co_await engine::nextFrame();
  ChangeState(eMemoryGameState::Result);
}

void MemoryGameManager::SendScore() {
  if (m_bStartMemoryScene) return ShowTestResult();
  CommonGameManagerUtil::ReportGame(IfAlive(this, &MemoryGameManager::OnScoreSent));
}

// When both leave, each device has seen its own player leave first. The server knows better, and its rating tells.
void MemoryGameManager::OnScoreSent() {
  m_bScoreSent = true;
  const PlayResult result = PlayResult::Get();
  // A score above the former best means that the server counts the own player as the winner: 1200
  // before and 1220 now overrule a loss seen here. An equal or lower score, or a win already seen,
  // changes nothing.
  if (HasWon() || result.lScore <= result.lBestBefore) return;
  if (const auto mine = engine::findBy(m_listUserData, true, &MemoryGameUserData::IsMine)) m_kWinner = mine;
}

// No server tells what the play has brought.
void MemoryGameManager::ShowTestResult() {
  constexpr std::int64_t kPrize = 20;
  RecvGlobalData& store = RecvGlobalData::Instance();
  store.m_iRecvScore = store.m_iRecvAddCoin = 0;
  // A score of 500 becomes 520 after a win and stays 500 otherwise.
  store.m_iInstancePlayScore = store.GetNowGameScore() + (HasWon() ? kPrize : 0);
  // Set right here, as no answer will come and ProcessGameOver waits for it.
  m_bScoreSent = true;
}

engine::Routine MemoryGameManager::ProcessResult() {
  co_await engine::nextFrame();
  WindowManager::OpenResultPopup();
}

void MemoryGameManager::onFrame() {
  // Requests are repeated only for another device that can still be reached; a dummy answers none.
  if (!IsDummy() && !IsCutOff()) m_kRequests.SendLateAgain();
  if (m_bStartMemoryScene && m_eCurrState == eMemoryGameState::TurnPlay) ReadDeveloperKeys();
}

// For those who make the game.
void MemoryGameManager::ReadDeveloperKeys() {
  constexpr std::int32_t kFirstSkill = 13, kLastSkill = 17;
  const engine::Input& input = engine::Input::current();
  const auto giveNextSkill = [this](std::int32_t iPlayerID) {
    const MemoryGameCardData* held = GetActor(iPlayerID)->GetSkillData();
    // Each press gives the next id: 13 when nothing is held, 14 after 13, and 13 again after 17.
    const std::int32_t next = held && held->m_iID < kLastSkill ? held->m_iID + 1 : kFirstSkill;
    if (const MemoryGameCardData* card = MemoryGameDataManager::Instance().GetCardData(next)) {
      GetActor(iPlayerID)->AddCardData(*card);
    }
  };
  if (input.keyPressed("O")) giveNextSkill(0);
  if (input.keyPressed("P")) giveNextSkill(1);
  if (input.keyPressed("U") && !HasOpenCard()) run(ShowMonster());
  if (input.keyPressed("J")) ChangeState(eMemoryGameState::Reset, true);
}

engine::Routine MemoryGameManager::ShowMonster() {
  const engine::Ref<MemoryGameXenos> monster = GetXenos();
  // A monster that is already active is left alone, so its cards are not hidden and shown by two
  // routines at once.
  if (!monster || monster->IsActive()) co_return;
  SetActiveCard(false);
  monster->Spawn();
  while (monster && monster->IsActive()) co_await engine::nextFrame();
  SetActiveCard(true);
}

}  // namespace client
