#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/log.h"
#include "engine/scene/scene_object.h"
#include "foundation/client_front.h"
#include "foundation/singleton.h"
#include "ui/window_rows.h"
#include "ui/windows/dialogue_type.h"
#include "ui/windows/window_base.h"

namespace engine {
class UiCamera;
class UiRoot;
struct VideoClip;
}  // namespace engine

namespace client {

class CountPopup;
class InputPopup;
class Panel_PopupCustom;
struct CountPopupData;
struct PopupCustomButtonData;

// The one owner of every popup and window above the screens: at most one of a kind is open. An open that is refused,
// because one is open already or there is no template, has no effect and gives false or none.
class WindowManager : public SingletonMonoDontDestroy<WindowManager>, public WindowOwner {
 public:
  // --- where windows stand; each scene tells at its start ---
  void SetUIRoot(engine::UiRoot* kUIRoot, engine::SceneObject* transContents, engine::UiCamera* kUICamera);
  engine::UiRoot* GetUIRoot() const { return m_kUIRoot.get(); }
  engine::UiCamera* GetUICamera() const { return m_kUICamera.get(); }
  engine::SceneObject* GetContentsRoot() const;
  engine::SceneObject* GetDataLoadingPopupResource() const { return FindTemplate(eWindow::DataLoading); }

  // --- back key ---
  void SetEscapeFunc(CommonCallBack funcOnEscape) { m_funcOnEscape = std::move(funcOnEscape); }  // for one press
  void DisableEscape() { ++m_iDisableEscapeCount; }
  void EnableEscape() { m_iDisableEscapeCount = std::max(0, m_iDisableEscapeCount - 1); }
  void ResetDisableEscape() { m_iDisableEscapeCount = 0; }
  void OnEscape();

  // --- any kind of window ---
  // Kinds with a method of their own below are opened by it: it does what only they need.
  WindowBase* Open(eWindow eKind, WindowArguments kArguments = {});
  // The same for a class with an open operation of its own, which setUp calls.
  template <class T, class SetUp>
  T* OpenAs(eWindow eKind, SetUp&& setUp, bool bPartOfOther = false);
  bool CloseWindow(eWindow eKind, bool bPlaySound) override;
  engine::SceneObject* GetWindow(eWindow eKind) const override;  // none where it isn't open; a hidden one too
  bool IsShown(eWindow eKind) const;

  // --- dialogs: one at a time ---
  bool OpenDialogPopup(ePopupType eType, std::int64_t lMessage, DialoguePopupCallback funcYes = {},
                       DialoguePopupCallback funcNo = {}, std::int64_t lSubMessage = 0);
  bool OpenDialogPopup(ePopupType eType, const std::string& strMessage, const std::string& strSubMessage,
                       DialoguePopupCallback funcYes = {}, DialoguePopupCallback funcNo = {});
  // An OK dialog that holds the only way on: it opens once no other one is open.
  void OpenWaitingDialog(std::string strMessage, DialoguePopupCallback funcOk);
  static void OpenDialogPopup_Internet(DialoguePopupCallback funcRetry);
  static void OpenDialogPopup_SessionError();
  void OpenNeedBagExtend();
  bool CloseDialoguePopup(bool bOnlyYesno);
  void QuitApplication();
  void NotEnoughCoin(OnCommonFunc funcOpenShop = {}, OnCommonFunc funcCloseShop = {});
  void NotEnoughJewel(OnCommonFunc funcOpenShop = {}, OnCommonFunc funcCloseShop = {});

  bool ClearAll();
  void ClearAllJustNull();
  bool CloseForBack();

  // --- popups: gone when closed ---
  bool OpenSettingWindow();
  bool CloseSettingWindow() { return CloseWindow(eWindow::Setting, false); }
  bool OpenBuyPopup(std::int32_t iBuyPopupType);
  bool CloseBuyPopup() { return CloseWindow(eWindow::Buy, false); }
  bool OpenItemBuyPopup(std::int32_t iItemID);
  bool CloseItemBuyPopup() { return CloseWindow(eWindow::ItemBuy, false); }
  Panel_PopupCustom* OpenCustomPopup(const std::string& strMessage, const std::string& strSubMessage,
                                     const std::vector<PopupCustomButtonData>& listButton,
                                     CommonCallBack funcOnDestroy = {});
  bool CloseCustomPopup(bool bImmediate);
  bool OpenPolicyPopup(CommonCallBack funcAgree);
  bool ClosePolicyPopup() { return CloseWindow(eWindow::Policy, false); }
  bool OpenNotificationPopup(DialoguePopupCallback funcClose);
  bool CloseNotificationPopup() { return CloseWindow(eWindow::Notification, false); }
  bool OpenEventPopup(const std::string& strURL, const CommonCallBack& funcClose);  // a refusal runs funcClose
  bool CloseEventPopup() { return CloseWindow(eWindow::Event, false); }
  bool OpenWaitingPopup();
  bool CloseWaitingPopup() { return CloseWindow(eWindow::Waiting, false); }
  bool OpenResultPopup();  // of the game that was played
  bool CloseResultPopup();
  bool OpenContinuePopup(std::int32_t iCount, DialoguePopupCallback funcContinue, DialoguePopupCallback funcCancel);
  bool CloseContinuePopup() { return CloseWindow(eWindow::Continue, false); }
  bool OpenRankingPopup(bool bTopRanking);
  bool CloseRankingPopup(bool bPlaySound) { return CloseWindow(eWindow::Ranking, bPlaySound); }
  bool OpenVideoPopup(std::shared_ptr<const engine::VideoClip> kClip, const std::string& strURL,
                      CommonCallBack funcClose);
  bool CloseVideoPopup() { return CloseWindow(eWindow::Video, false); }
  InputPopup* OpenInputPopup();
  bool CloseInputPopup(bool bPlaySound) { return CloseWindow(eWindow::Input, bPlaySound); }
  CountPopup* OpenCountPopup(const CountPopupData& kData);
  bool CloseCountPopup(bool bPlaySound) { return CloseWindow(eWindow::Count, bPlaySound); }
  WindowBase* OpenBuyFashionPopup(std::vector<std::int64_t> listFashionID, engine::Component* kCustomActor,
                                  float fModelScale, CommonCallBack funcSuccess, CommonCallBack funcCancel);
  bool CloseBuyFashionPopup(bool bPlaySound) { return CloseWindow(eWindow::BuyFashion, bPlaySound); }

  // --- windows of the village and the lobby: hidden when closed ---
  WindowBase* OpenInventory(std::int32_t iCategory = -1, engine::SceneObject* transRoot = nullptr,
                            CommonCallBack funcCancel = {});
  bool CloseInventory(bool bPlaySound) { return CloseWindow(eWindow::Inventory, bPlaySound); }
  void ToggleInventory();
  WindowBase* GetInventory(bool bForce) const;  // unless forced, only while it shows
  WindowBase* OpenPetInventory(engine::SceneObject* transRoot = nullptr, CommonCallBack funcCancel = {});
  bool ClosePetInventory(bool bPlaySound) { return CloseWindow(eWindow::PetInventory, bPlaySound); }
  void TogglePetInventory();
  WindowBase* OpenItemShop(std::int32_t iItemShopType, CommonCallBack funcClose);
  bool CloseItemShop(bool bPlaySound) { return CloseWindow(eWindow::ItemShop, bPlaySound); }
  WindowBase* OpenPetShop(bool bOnlyBaby, CommonCallBack funcClose);
  bool ClosePetShop(bool bPlaySound) { return CloseWindow(eWindow::PetShop, bPlaySound); }
  WindowBase* OpenPetAction(engine::Component* kPet);
  bool ClosePetAction(bool bPlaySound) { return CloseWindow(eWindow::PetAction, bPlaySound); }
  void TogglePetAction(engine::Component* kPet);
  WindowBase* OpenCustomItem(MMOItemObjectPtr kItem, CommonCallBack funcClose);
  bool CloseCustomItem(bool bPlaySound) { return CloseWindow(eWindow::CustomItem, bPlaySound); }
  WindowBase* OpenMMOFriend(CommonCallBack funcClose = {});
  bool CloseMMOFriend(bool bPlaySound) { return CloseWindow(eWindow::Friend, bPlaySound); }
  WindowBase* OpenMMOPost(CommonCallBack funcClose = {});
  bool CloseMMOPost(bool bPlaySound) { return CloseWindow(eWindow::Post, bPlaySound); }
  WindowBase* OpenMMOShop(eShopCategory eCategory, OnCommonFunc funcClose = {});
  bool CloseMMOShop(bool bPlaySound) { return CloseWindow(eWindow::Shop, bPlaySound); }
  WindowBase* OpenMMOFeed(std::int64_t lUserIDX = 0, CommonCallBack funcClose = {});  // 0: the own one
  bool CloseMMOFeed(bool bPlaySound) { return CloseWindow(eWindow::Feed, bPlaySound); }
  WindowBase* OpenProfile(std::int64_t lUserIDX, const std::string& strNickname, OnCommonFunc funcClose = {});
  bool CloseProfile(bool bPlaySound) { return CloseWindow(eWindow::Profile, bPlaySound); }
  WindowBase* OpenMMOOption(OnCommonFunc funcClose = {});
  bool CloseMMOOption(bool bPlaySound) { return CloseWindow(eWindow::Option, bPlaySound); }
  WindowBase* OpenChannel(OnCommonFunc funcClose = {});
  bool CloseChannel(bool bPlaySound) { return CloseWindow(eWindow::Channel, bPlaySound); }
  WindowBase* OpenMMOWorkbook(bool bInSchool, std::int32_t iGrade, OnCommonFunc funcClose = {});
  bool CloseMMOWorkbook(bool bPlaySound) { return CloseWindow(eWindow::Workbook, bPlaySound); }

  // --- results in the village: gone when closed ---
  WindowBase* OpenPetReward(MMOPetObjectPtr kPet, CommonCallBackInt funcClose);
  bool ClosePetReward(bool bPlaySound) { return CloseWindow(eWindow::PetReward, bPlaySound); }
  WindowBase* OpenTreasureBoxResult(std::int32_t iItemID, std::int32_t iCount, engine::Component* kBox,
                                    CommonCallBackInt funcClose);
  bool CloseTreasureBoxResult(bool bPlaySound) { return CloseWindow(eWindow::TreasureBoxResult, bPlaySound); }
  WindowBase* OpenFishingResult(std::int32_t iItemID, CommonCallBack funcClose);
  bool CloseFishingResult(bool bPlaySound) { return CloseWindow(eWindow::FishingResult, bPlaySound); }
  WindowBase* OpenFishingInfo(std::int32_t iArea, CommonCallBack funcClose);
  bool CloseFishingInfo(bool bPlaySound) { return CloseWindow(eWindow::FishingInfo, bPlaySound); }
  WindowBase* OpenWaterTank(std::int64_t lUserIDX, const std::string& strNickname, CommonCallBack funcClose);
  bool CloseWaterTank(bool bPlaySound) { return CloseWindow(eWindow::WaterTank, bPlaySound); }

  void onFrame() override;

 private:
  struct WaitingDialog {
    std::string strMessage;
    DialoguePopupCallback funcOk;
  };

  engine::SceneObject* FindTemplate(eWindow eKind) const;
  bool CanOpen(eWindow eKind) const;
  engine::SceneObject* Place(eWindow eKind);
  // A screen that is kept, else a new window; none where it's refused or its template lacks the component.
  template <class T>
  T* PlaceAs(eWindow eKind);
  bool OpenPlain(eWindow eKind);  // whatever stands on it
  WindowBase* ShowShop(eWindow eKind, const WindowArguments& kArguments);
  void Forget(eWindow eKind) { m_kWindows[static_cast<std::size_t>(eKind)].reset(); }
  void Remove(eWindow eKind, const WindowBase* kMain);
  void AfterClose(eWindow eKind);
  bool IsBackKeyBlocked() const;
  bool CloseTopWindow();

  engine::SceneObject* GetDialogue() const;
  void AnswerOpenQuestions();  // with no
  void OpenNextDialog();
  void NotEnough(std::int64_t lMessage, eShopCategory eCategory, OnCommonFunc funcOpenShop, OnCommonFunc funcCloseShop);
  bool IsWorkbookReady();
  static void SendWorkbookReminder();

  std::array<engine::Ref<engine::SceneObject>, kWindowCount> m_kWindows;
  engine::Ref<engine::UiRoot> m_kUIRoot;
  engine::Ref<engine::SceneObject> m_transContents;
  engine::Ref<engine::UiCamera> m_kUICamera;
  std::vector<WaitingDialog> m_listWaitingDialog;
  CommonCallBack m_funcOnEscape;
  std::int32_t m_iDisableEscapeCount = 0;
};

template <class T>
T* WindowManager::PlaceAs(eWindow eKind) {
  engine::SceneObject* window = RowOf(eKind).eStyle == eWindowStyle::Screen ? GetWindow(eKind) : nullptr;
  if (window == nullptr) window = Place(eKind);
  T* main = window ? window->get<T>() : nullptr;
  if (window == nullptr || main) return main;
  engine::logWarning("The window " + window->name() + " lacks its component");
  window->destroy();
  Forget(eKind);
  return nullptr;
}

template <class T, class SetUp>
T* WindowManager::OpenAs(eWindow eKind, SetUp&& setUp, bool bPartOfOther) {
  const engine::SceneObject* kept = GetWindow(eKind);
  const bool bSilent = RowOf(eKind).Has(kHeardIfNew) && (bPartOfOther || (kept && kept->activeSelf()));
  T* main = PlaceAs<T>(eKind);
  if (main == nullptr) return nullptr;
  main->object().setActive(true);
  setUp(*main);
  if (!bSilent) ClientFront::current().PlayUISound(RowOf(eKind).iOpenSound);
  return main;
}

}  // namespace client
