/*
 * Downloads the bundles for the chosen mini-game and reports the outcome to a callback.
 * CheckBundle starts the chain: AskAboutSize tells the size once per game, StartPatchReal shows
 * the bar if the player was told, and the routine Patch loads the list and then the bundles, again
 * and again until it is no longer running. Panel changes stay disabled from CheckBundle until the
 * routine ends.
 */
#include "shell/lobby_patch_logic.h"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "foundation/game_util.h"
#include "foundation/kept.h"
#include "shell/common_bar.h"
#include "shell/string_ids.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "ui/data_loading_popup.h"
#include "ui/panel_changer.h"
#include "ui/window_manager.h"

namespace client {
namespace {

bool IsForThisGame(std::int32_t iGame) { return iGame < 0 || iGame == ChosenGame::ms_iGameIndex; }

}  // namespace

void LobbyPatchLogic::onCreate() {
  const auto child = [this](const char* strName) { return GameUtil::FindChildByName(strName, &object(), true); };
  if (engine::SceneObject* label = child("LoadingLabel")) m_labelLoading = label->get<engine::Label>();
  if (engine::SceneObject* bar = child("LoadingBar")) m_kPatchGauge = bar->get<CommonBar>();
  ShowGauge(false);
  object().setActive(false);
}

void LobbyPatchLogic::CheckBundle(CommonCallBackBool funcFinish) {
  m_funcOnFinish = std::move(funcFinish);
  PanelChanger::SetEnable(false);
  SetPatchDesc({});
  AskAboutSize();
}

void LobbyPatchLogic::AskAboutSize() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  const std::string index = std::to_string(ChosenGame::ms_iGameIndex);
  if (game == nullptr || kept::DownloadTold.Get(index) != 0) return StartPatchReal(false);
  // Noted before the popup opens; the next CheckBundle for this game goes straight to
  // StartPatchReal(false).
  kept::DownloadTold.Set(1, index);
  WindowManager::DisableEscape();
  const std::string size = std::to_string(game->m_iPatchSize);
  // Escape is enabled again even if this component is gone by then; only the patch needs it alive.
  const auto goOn = [self = engine::Ref(this)] {
    WindowManager::EnableEscape();
    if (self) self->StartPatchReal(true);
  };
  const std::string text = engine::fill(StringManager::GetString(string_id::GameDownload), {size});
  // If no popup opens, nobody can press OK, so goOn is called here; else Escape would stay
  // disabled and the patch would never start.
  if (!WindowManager::OpenDialogPopup(ePopupType::Popup_OK, text, {}, goOn)) goOn();
}

void LobbyPatchLogic::StartPatchReal(bool bShow) {
  if (bShow) {
    ShowGauge(true);
    SetPatchDesc(StringManager::GetString(string_id::CheckingDownloads));
  }
  run(Patch(bShow));
}

engine::Routine LobbyPatchLogic::Patch(bool bShow) {
  Begin();
  while (IsRunning()) {
    ShowBusy(true, !bShow);
    co_await CoLoadInfo();
    ShowBusy(false);
    if (!IsRunning()) break;
    if (bShow) SetPatchDesc(StringManager::GetString(string_id::GettingContent));
    ShowBusy(true);
    co_await CoLoadBundle();
    co_await engine::nextFrame();
    ShowBusy(false);
  }
  PanelChanger::SetEnable(true);
  // The member is emptied before the callback runs, so the callback may call CheckBundle again
  // without its new function being lost.
  Call(std::exchange(m_funcOnFinish, {}), GetIsDone());
}

void LobbyPatchLogic::ShowBusy(bool bBusy, bool bSign) {
  // Only a change reaches DataLoadingPopup, so a repeated call, such as the one from onDisable,
  // doesn't hide an icon twice.
  if (std::exchange(m_bBusy, bBusy) != bBusy) DataLoadingPopup::ShowLoadingIcon(bBusy, bSign);
}

bool LobbyPatchLogic::Wants(const BundleInfoEntry& kEntry) const {
  // An entry without a game is wanted for every game; otherwise its index must be negative or the
  // chosen one.
  return !kEntry.iGame || IsForThisGame(*kEntry.iGame);
}

// How many files the chosen game has. Bundles without a game are downloaded, too, so more than these may come.
int LobbyPatchLogic::CountFiles() const {
  return static_cast<int>(std::count_if(m_kInfo.begin(), m_kInfo.end(), [](const BundleInfoEntry& kEntry) {
    return kEntry.iGame && IsForThisGame(*kEntry.iGame);
  }));
}

}  // namespace client
