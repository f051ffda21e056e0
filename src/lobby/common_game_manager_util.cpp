/*
 * Stands between the lobby and whichever minigame is chosen. Games enter a MiniGame, a record of
 * optional functions, under their eGameDefine; the calls about the running game look it up by
 * ChosenGame::ms_iGameIndex and give a neutral answer where a function is missing. LoadingEnd
 * clears the paid start and the score flag, so that a match begins afresh. GameEnd hands over to
 * ReportGame, which sends the score and goes on to the result, where needed without a reward.
 */
#include "lobby/common_game_manager_util.h"

#include <array>
#include <memory>
#include <utility>

#include "fixed/frame_timer.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "shell/scene_changer.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "ui/top_menu.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"

namespace client {
namespace {

// Takes the place of a missing game: its functions are empty, so callers test those and not a null
// pointer. HasNowGame knows it by its address.
constexpr MiniGame kNoGame;
std::array<const MiniGame*, static_cast<std::size_t>(eGameDefine::Count)> g_listGame{};

struct {
  std::int64_t lUser = 0;
  std::int32_t iGameNum = 0;  // 0: none
} g_kPaidStart;

// No server tells what the play has brought. A battle leaves the rating as it was.
void TakeNoReward() {
  RecvGlobalData& store = RecvGlobalData::Instance();
  const bool bBattle = CommonGameManagerUtil::GetNowGame().HasWon != nullptr;
  store.m_iInstancePlayScore = bBattle ? store.GetNowGameScore() : CommonGameManagerUtil::GetNowScore();
  store.m_iRecvScore = store.m_iRecvAddCoin = 0;
  store.m_bNewScore = false;
}

}  // namespace

// --- the games ---

void CommonGameManagerUtil::Enter(const MiniGame& kGame, std::initializer_list<eGameDefine> listGame) {
  // The address is kept, so the record must outlive its use here. One record may serve several
  // games, and a later entry replaces an earlier one.
  for (const eGameDefine eGame : listGame) g_listGame[static_cast<std::size_t>(eGame)] = &kGame;
}

const MiniGame& CommonGameManagerUtil::GetNowGame() {
  // A negative index becomes a huge one here and fails the range test below.
  const auto place = static_cast<std::size_t>(ChosenGame::ms_iGameIndex);
  return place < g_listGame.size() && g_listGame[place] ? *g_listGame[place] : kNoGame;
}

bool CommonGameManagerUtil::HasNowGame() { return &GetNowGame() != &kNoGame; }

std::string CommonGameManagerUtil::GetNowGameName() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  return game ? StringManager::GetString(game->m_iTitleID) : std::string();
}

std::string CommonGameManagerUtil::GetNowGameReadyItemDesc(std::int32_t iItemIndex, std::int32_t iUpgradeCount) {
  const auto describe = GetNowGame().GetReadyItemDesc;
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  const auto place = static_cast<std::size_t>(iItemIndex);
  if (!describe || game == nullptr || place >= game->m_listReadyItemInfo.size()) return {};
  const std::string text = StringManager::GetString(game->m_listReadyItemInfo[place].iDescID);
  // The count is passed on one higher: 0 becomes 1.
  return describe(text, iItemIndex, iUpgradeCount + 1);
}

// --- the way into a match ---

bool CommonGameManagerUtil::SetSingleMode(bool bSingle) {
  FrameTimer::SetFrameTick(bSingle);
  // Without a relay connection there is no match with others, and ms_singleGame stays as it was.
  if (!bSingle && !RelayManager::ms_bConnected) return false;
  if (bSingle) LockStepManager::ms_iMyPlayerID = 0;
  LockStepManager::ms_singleGame = bSingle;
  return true;
}

bool CommonGameManagerUtil::IsStartPaid() {
  // Game numbers count from 1, as 0 means none: index 4 matches number 5. The user is compared
  // too, so a payment doesn't pass to another account.
  return g_kPaidStart.iGameNum == ChosenGame::ms_iGameIndex + 1 &&
         g_kPaidStart.lUser == RecvGlobalData::Instance().m_lIdx;
}

void CommonGameManagerUtil::SetStartPaid(std::int32_t iGameNum) {
  g_kPaidStart = {RecvGlobalData::Instance().m_lIdx, iGameNum};
}

void CommonGameManagerUtil::ReserveUserData() {
  if (const auto reserve = GetNowGame().ReserveUserData) reserve(ms_dicPlayerSelect);
}

void CommonGameManagerUtil::SetReadyData(const ReadyData& kData) {
  if (const auto take = GetNowGame().SetReadyData) take(kData);
}

void CommonGameManagerUtil::GoGameReal() {
  const std::string scene = GetNowGame().strScene;
  if (!scene.empty()) SceneChanger::ChangeScene(scene);
}

void CommonGameManagerUtil::LoadingStart() {
  if (TopMenu* menu = TopMenu::Instance()) menu->SetGameMode(true);
  TopMenu::SetActive(false);
  TopTitle::ShowGameOver(true);
  TopTitle::ShowGameName(false);
  TopTitle::SetActive(false);
}

void CommonGameManagerUtil::LoadingEnd() {
  // A payment covers one start, so it is used up once the match has loaded.
  g_kPaidStart = {};
  CommonWebPacketProcess::g_bSendScore = false;  // also for a scene that was started by itself
  TopMenu::SetActive(true);
  WindowManager::ResetDisableEscape();
}

// --- the running game ---

std::int64_t CommonGameManagerUtil::GetNowScore() {
  const auto score = GetNowGame().GetScore;
  return score ? score() : 0;
}

eHeroDefine CommonGameManagerUtil::GetNowHeroType() {
  const auto hero = GetNowGame().GetHeroType;
  return hero ? hero() : eHeroDefine::None;
}

std::string CommonGameManagerUtil::GetWinnerName() {
  const auto winner = GetNowGame().GetWinnerName;
  return winner ? winner() : std::string();
}

bool CommonGameManagerUtil::HasWon() {
  const auto won = GetNowGame().HasWon;
  return won && won();
}

std::string CommonGameManagerUtil::GetPingViewString() {
  const std::int32_t ping = LockStepManager::ms_iPing;
  // A ping of 70 stays plain, 71 to 109 are yellow, and from 110 on it is red.
  const char* color = ping >= 110 ? "[ff0000]" : ping > 70 ? "[ffff00]" : "";
  return color + std::to_string(ping) + "ms";
}

// --- its end ---

void CommonGameManagerUtil::GameEnd() {
  ReportGame([] { WindowManager::OpenResultPopup(); });
}

void CommonGameManagerUtil::ReportGame(CommonCallBack funcReported) {
  // Tests and marks in one step: while the flag is set, a further call returns without calling
  // funcReported.
  if (std::exchange(CommonWebPacketProcess::g_bSendScore, true)) return;  // nobody plays on from here
  const CommonCallBack goOn = [funcReported] {
    TakeNoReward();
    Call(funcReported);
  };
  if (RecvGlobalData::Instance().m_lSession == 0) return goOn();  // played without an account
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  if (web == nullptr) return;

  // One of these runs, once, whatever the server answers: a player must find out of the game.
  const auto once = [bEnded = std::make_shared<bool>(false)](CommonCallBack func) -> CommonCallBack {
    // The wrappers share one bEnded, also through copies, so whichever of success, fail and
    // unheard comes first shuts out the others.
    return [bEnded, func = std::move(func)] {
      if (!std::exchange(*bEnded, true)) Call(func);
    };
  };
  const auto again = [funcReported] {
    // With the flag still set, the new call would return at its first line. It makes a bEnded of
    // its own, so the retry can end in its own way.
    CommonWebPacketProcess::g_bSendScore = false;
    ReportGame(funcReported);
  };
  const CommonCallBack success = once(funcReported);
  const CommonCallBack fail = once([goOn, again] {
    CommonWebPacketProcess::g_bSendScore = true;  // also while the question stands
    WindowManager::OpenWaitingQuestion(string_id::AskNoReward, goOn, again);
  });
  const CommonCallBack unheard = once([goOn] {
    if (!RecvGlobalData::Instance().m_bSessionOver) goOn();  // else that dialog leads out
  });
  // A game without a winner sends -1, others 0 or 1.
  const std::int32_t iWin = GetNowGame().HasWon ? HasWon() : -1;
  // Score and hero are read now and not when the request goes out, so a wait in WhenFree doesn't
  // alter them.
  const auto send = [web, success, fail, iWin, lScore = GetNowScore(), eHero = GetNowHeroType()] {
    CommonWebPacketProcess::g_bSendScore = false;
    web->Send_Packet_Score(lScore, eHero, success, fail, iWin);
  };
  web->WhenFree(send, unheard);
}

}  // namespace client
