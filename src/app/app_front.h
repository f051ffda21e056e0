/*
 * Declares the object that carries requests from the lower libraries up to the windows, scenes and
 * games. Libraries call the virtual methods of ClientFront, which this class overrides, so they
 * need not include the code they set in motion. The class declares no fields of its own: what a
 * call changes lives elsewhere. Application keeps one AppFront among its parts, made after the
 * world and destroyed before it.
 */
#pragma once

#include "foundation/client_front.h"

namespace client {

// Leads what libraries ask to windows, scenes, services and games.
class AppFront : public ClientFront {
 public:
  // Marked override, here and below, so that the compiler refuses a method whose signature no
  // longer matches ClientFront.
  void ShowLoadingIcon(bool bShow) override;
  // The callback comes by const reference, so it has to be copied if it is still needed after this
  // call has returned.
  bool OpenDialogPopup(const std::string& strMessage, const std::string& strSubMessage,
                       const CommonCallBack& funcOk) override;
  bool OpenRewardPopup(const std::string& strMessage, const CommonCallBack& funcOk) override;
  void OpenDialogPopup_SessionError() override;
  void OpenDialogPopup_Internet(const CommonCallBack& funcRetry) override;
  void PlayUISound(eUISound eSound) override;
  bool AddShootingEmitter(const std::string& strEffect) override;
  std::string GetVoiceBundle() override;

  void ChangeScene(const std::string& strScene) override;
  void GotoFirstScene() override;
  void GotoLobbyScene() override;
  void LogOut() override;
  void OpenUpdatePage() override;
  bool IsGameServiceUser() override;
  void SetPushOn(bool bOn) override;
  std::string GetPolicyURL() override;
  std::int32_t GetWorkbookActive() override;

  void RefreshMoney(eMoneyDisplay eDisplay) override;
  void ReloadShownBag() override;
  void RefreshOwnAvatar(std::int32_t iUsedItemID) override;
  void TellPurchase(eShopCategory eGoodsType, std::int64_t lAmount) override;
  void RequestPortrait() override;
  bool CapturePortrait(bool bHasPortrait, const CommonCallBack& funcFinish) override;

  void SetShopTab(eShopCategory eTab) override;
  bool SwitchShop(eShopCategory eTab) override;
  void OpenCafeTab(int iTab) override;

  void SetZoom(float fZoom) override;
  void RestoreZoom() override;
  void SetStickEnable(bool bEnable) override;
  bool CancelFishing() override;
  bool CloseOpenList() override;
  bool OpenVillageShop(eShopCategory eCategory, const CommonCallBack& funcClose) override;

  bool SetIPString(int iSlot, const std::string& strText) override;
  void ReturnToGameList() override;
  void JoinPlayer(const std::string& strName) override;

  bool IsMiniGame() override;
  void EndGame() override;
  bool IsSingleGame() override;
  void SetEnablePad(bool bEnable) override;
  void SetUseAnalogStick(bool bUse) override;
};

}  // namespace client
