/*
 * Passes calls from the rest of the client on to the windows, menus, scenes, sounds and village
 * objects that do the work. The methods here use no fields of their own; what they set ends up in
 * static values or in the single instances they call. Many of those instances may be absent, so
 * they are looked up and tested at the call, and without one the call does nothing or returns
 * false. Data shown in the menus is read from RecvGlobalData, so callers must store new values
 * there before asking for a refresh.
 */
#include "app/app_front.h"

#include "avatar/portrait/mmo_portrait_capture.h"
#include "engine/device/game_account.h"
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/panel_mode_select.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/pad_root.h"
#include "lockstep/play/relay_manager.h"
#include "net/web/recv_global_data.h"
#include "options/account_glue.h"
#include "pets/windows/panel_pet_inventory.h"
#include "screens/common/bag_window.h"
#include "screens/mail/panel_cafe.h"
#include "screens/money/panel_shop.h"
#include "shell/entry_point.h"
#include "shell/scene_changer.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "ui/data_loading_popup.h"
#include "ui/top_menu.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/target_attach_camera.h"
#include "village/common/fishing_front.h"
#include "village/hud/hud_screen.h"
#include "village/hud/mmo_top_menu.h"

namespace client {

void AppFront::ShowLoadingIcon(bool bShow) { DataLoadingPopup::ShowLoadingIcon(bShow); }

bool AppFront::OpenDialogPopup(const std::string& strMessage, const std::string& strSubMessage,
                               const CommonCallBack& funcOk) {
  return WindowManager::OpenDialogPopup(ePopupType::Popup_OK, strMessage, strSubMessage, funcOk);
}

// Differs from OpenDialogPopup in the kind of popup and in having no second text.
bool AppFront::OpenRewardPopup(const std::string& strMessage, const CommonCallBack& funcOk) {
  return WindowManager::OpenDialogPopup(ePopupType::Popup_OK_2, strMessage, {}, funcOk);
}

void AppFront::OpenDialogPopup_SessionError() { WindowManager::OpenDialogPopup_SessionError(); }

void AppFront::OpenDialogPopup_Internet(const CommonCallBack& funcRetry) {
  WindowManager::OpenDialogPopup_Internet(funcRetry);
}

void AppFront::PlayUISound(eUISound eSound) { SoundManager::PlayUISound(eSound); }

bool AppFront::AddShootingEmitter(const std::string& strEffect) {
  return ShootingFXPlayer::Instance().AddFXOneShotEmitter(strEffect);
}

// Put together at each call, so a changed prefix counts at once.
std::string AppFront::GetVoiceBundle() { return StringManager::ms_strBundleVoiceStart + "voice"; }

void AppFront::ChangeScene(const std::string& strScene) { SceneChanger::ChangeScene(strScene); }
void AppFront::GotoLobbyScene() { SceneChanger::GotoLobbyScene(); }
void AppFront::LogOut() {
  // The scene isn't changed here but in the callback, once the logout calls it. The callback holds
  // this, so the object must live until then.
  AccountGlue::OnLogOut([this] { GotoFirstScene(); });
}
void AppFront::OpenUpdatePage() { EntryPoint::OpenUpdatePage(); }
bool AppFront::IsGameServiceUser() { return engine::GameAccount::current().signedIn(); }
void AppFront::SetPushOn(bool bOn) { AccountGlue::OnPushOnOffSuccess(bOn); }
std::string AppFront::GetPolicyURL() { return ServerInfo::ms_strPolicyURL2; }
std::int32_t AppFront::GetWorkbookActive() { return ServerInfo::ms_iWorkbookActive; }

// The relay connection and the static spawn position aren't tied to the scene shown, so both are
// dealt with before the change.
void AppFront::GotoFirstScene() {
  // Otherwise a friend in the same room would wait for a player who has gone.
  if (RelayManager* relay = RelayManager::Instance()) relay->DisConnectRelay();
  MMOActorManager::g_transSpawnPosition.reset();  // of one who was still to come
  SceneChanger::GotoFirstScene();
}

void AppFront::RefreshMoney(eMoneyDisplay eDisplay) {
  // The village menu is refreshed as a whole, whatever eDisplay says. Only the other top menu,
  // where there is one, is refreshed by parts.
  MMOTopMenu::RefreshAll();
  TopMenu* menu = TopMenu::Instance();
  if (menu == nullptr) return;
  switch (eDisplay) {
    case eMoneyDisplay::Coin:
      return menu->RefreshCoin();
    case eMoneyDisplay::Jewel:
      // The jewels are handed over as a number from RecvGlobalData, so a new balance must be
      // stored there first, or the menu shows the old one.
      return menu->SetJewel(RecvGlobalData::Instance().m_iJewel);
    case eMoneyDisplay::Mail:
      return menu->RefreshMailAlert();
    case eMoneyDisplay::All:
      return menu->RefreshAll();
  }
}

void AppFront::ReloadShownBag() {
  // The cast gives null both when there is no inventory window and when it is of another kind, so
  // in either case nothing is reloaded.
  if (auto* bag = dynamic_cast<BagWindow*>(WindowManager::GetInventory(false))) bag->UpdateInventory(false);
  // Asks whether the window is shown before fetching it, so a hidden pet inventory is left alone.
  auto* pets = WindowManager::IsShown(eWindow::PetInventory)
                   ? WindowManager::GetWindow(eWindow::PetInventory)->get<Panel_PetInventory>()
                   : nullptr;
  // Even a shown pet window is reloaded only when the pet data is marked as needing it.
  if (pets && RecvGlobalData::Instance().GetNeedRefresMMOPetData()) pets->UpdateInventory(false);
}

// Expects the new nickname to be in RecvGlobalData already.
void AppFront::RefreshOwnAvatar(std::int32_t iUsedItemID) {
  if (TopMenu* menu = TopMenu::Instance()) menu->SetName(RecvGlobalData::Instance().m_strNickname);
  MMOActorManager* village = MMOActorManager::Instance();
  // RefreshLocalPlayer does its work inside the condition, so it must stay there even if the
  // portrait request goes. Only when it returns true is a new portrait forced, and that has to
  // happen before the capture below starts.
  if (village && village->RefreshLocalPlayer(iUsedItemID)) RequestPortrait();
  // The picture in the village menu is updated from the callback, when the capture calls it, and
  // not right away.
  MMOPortraitCapture::CaptureOwnPortrait(true, [] { MMOTopMenu::UpdateUIPortrait(); });
}

void AppFront::TellPurchase(eShopCategory eGoodsType, std::int64_t lAmount) {
  Panel_Shop::OnBuySuccess(eGoodsType, lAmount);
}

// Takes no picture itself. It only raises a static flag for the portrait capture, so call it
// before the capture it is meant for.
void AppFront::RequestPortrait() { MMOPortraitCapture::ms_bForcePortraitCapture = true; }

bool AppFront::CapturePortrait(bool bHasPortrait, const CommonCallBack& funcFinish) {
  return MMOPortraitCapture::CaptureOwnPortrait(bHasPortrait, funcFinish);
}

// Only stores the tab and doesn't touch a shop that is already open; SwitchShop is for that.
void AppFront::SetShopTab(eShopCategory eTab) { Panel_Shop::g_eShopCategory = eTab; }

// Returns false when there is no shop panel, so the caller can tell that nothing was switched.
bool AppFront::SwitchShop(eShopCategory eTab) {
  if (!Panel_Shop::instance) return false;
  Panel_Shop::instance->OnButtonTabFunc(eTab, false);
  return true;
}

void AppFront::OpenCafeTab(int iTab) {
  if (Panel_Cafe::Instance) Panel_Cafe::Instance->OpenTab(iTab);
}

void AppFront::SetZoom(float fZoom) {
  if (TargetAttachCamera* camera = TargetAttachCamera::Instance()) camera->SetZoom(fZoom);
}

void AppFront::RestoreZoom() {
  if (TargetAttachCamera* camera = TargetAttachCamera::Instance()) camera->RestoreZoom();
}

// The meaning is turned round: enabling the stick takes the lock off, so true becomes
// SetLock(Shop, false).
void AppFront::SetStickEnable(bool bEnable) { MMOActorController::SetLock(eControlLock::Shop, !bEnable); }

bool AppFront::CancelFishing() { return FishingFront::current().CancelFishing(); }
bool AppFront::CloseOpenList() { return HudScreen::CloseOpenList(); }

// Without a village menu it returns false and funcClose is dropped, so a caller who waits for the
// shop to close must look at the result.
bool AppFront::OpenVillageShop(eShopCategory eCategory, const CommonCallBack& funcClose) {
  MMOTopMenu* menu = MMOTopMenu::Instance();
  return menu && menu->OpenShop(eCategory, funcClose);
}

// An empty text takes the player out of the slot instead of showing a blank name. The result says
// only that the panel was there, not what became of the slot.
bool AppFront::SetIPString(int iSlot, const std::string& strText) {
  Panel_ModeSelect* modes = Panel_ModeSelect::Instance.get();
  if (modes == nullptr) return false;
  strText.empty() ? modes->TakeLeft(iSlot) : modes->SetIPString(iSlot, strText);
  return true;
}

void AppFront::ReturnToGameList() {
  if (Lobby* lobby = Lobby::Instance()) lobby->GoGameList();
}

void AppFront::JoinPlayer(const std::string& strName) {
  if (Panel_ModeSelect::Instance) Panel_ModeSelect::Instance->SetNickName(strName);
}

// Decided by exclusion: whatever is neither the lobby nor a scene with a village actor manager
// counts as a mini-game.
bool AppFront::IsMiniGame() { return !IsLobby() && MMOActorManager::Instance() == nullptr; }
void AppFront::EndGame() { CommonGameManagerUtil::GameEnd(); }
// The flag is static and can outlast a game, so it counts only while there is a manager.
bool AppFront::IsSingleGame() { return LockStepManager::Instance && LockStepManager::ms_singleGame; }

// Needs a pad that exists now; without one the wish is lost and isn't made up for later.
void AppFront::SetEnablePad(bool bEnable) {
  if (PadRoot* pad = PadRoot::Instance()) pad->SetEnablePad(bEnable);
}

// Unlike SetEnablePad this goes to a static function, so it is passed on even when there is no
// pad.
void AppFront::SetUseAnalogStick(bool bUse) { PadRoot::SetUseAnalogStick(bUse); }

}  // namespace client
