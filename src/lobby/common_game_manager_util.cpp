#include "lobby/common_game_manager_util.h"

#include <array>

#include "fixed/frame_timer.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/score_report.h"
#include "shell/scene_changer.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "ui/top_menu.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"

namespace client {
namespace {

constexpr MiniGame kNoGame;
std::array<const MiniGame*, static_cast<std::size_t>(eGameDefine::Count)> g_listGame{};

struct {
  std::int64_t lUser = 0;
  std::int32_t iGameNum = 0;  // 0: none
} g_kPaidStart;

}  // namespace

// --- the games ---

void CommonGameManagerUtil::Enter(const MiniGame& kGame, std::initializer_list<eGameDefine> listGame) {
  for (const eGameDefine eGame : listGame) g_listGame[static_cast<std::size_t>(eGame)] = &kGame;
}

const MiniGame& CommonGameManagerUtil::GetNowGame() {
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
  return describe(text, iItemIndex, iUpgradeCount + 1);
}

// --- the way into a match ---

bool CommonGameManagerUtil::SetSingleMode(bool bSingle) {
  FrameTimer::SetFrameTick(bSingle);
  if (!bSingle && !RelayManager::ms_bConnected) return false;
  if (bSingle) LockStepManager::ms_iMyPlayerID = 0;
  LockStepManager::ms_singleGame = bSingle;
  return true;
}

bool CommonGameManagerUtil::IsStartPaid() {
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
  g_kPaidStart = {};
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

std::string CommonGameManagerUtil::GetPingViewString() {
  const std::int32_t ping = LockStepManager::ms_iPing;
  const char* color = ping >= 110 ? "[ff0000]" : ping > 70 ? "[ffff00]" : "";
  return color + std::to_string(ping) + "ms";
}

// --- its end ---

void CommonGameManagerUtil::GameEnd() {
  ReportGame([] { WindowManager::OpenResultPopup(); });
}

void CommonGameManagerUtil::ReportGame(CommonCallBack funcReported) {
  if (CommonWebPacketProcess::g_bSendScore) return;
  RecvGlobalData& store = RecvGlobalData::Instance();
  if (store.m_lSession == 0) {  // played without an account
    store.m_iInstancePlayScore = GetNowScore();
    store.m_iRecvScore = store.m_iRecvAddCoin = 0;
    return Call(funcReported);
  }
  const auto again = [funcReported] {
    WindowManager::OpenDialogPopup_Internet([funcReported] { ReportGame(funcReported); });
  };
  ReportScore(GetNowScore(), GetNowHeroType(), funcReported, again);
}

}  // namespace client
