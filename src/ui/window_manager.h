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
// because one is open already or there is no template, has no effect and gives false or none. Anyone gives orders by
// the class's name, as in WindowManager::OpenInventory(); once the client closes, they have no effect.
class WindowManager : public SingletonMonoDontDestroy<WindowManager>, public WindowOwner {
 public:
  // --- where windows stand; each scene tells at its start ---
  void SetUIRoot(engine::UiRoot* kUIRoot, engine::SceneObject* transContents, engine::UiCamera* kUICamera);
  engine::UiRoot* GetUIRoot() const { return m_kUIRoot.get(); }
  engine::UiCamera* GetUICamera() const { return m_kUICamera.get(); }
  engine::SceneObject* GetContentsRoot() const;
  engine::SceneObject* GetDataLoadingPopupResource() const { return FindTemplate(eWindow::DataLoading); }

  // --- back key ---
  static void SetEscapeFunc(CommonCallBack funcOnEscape);  // for one press
  static void DisableEscape();                             // counted: who disables it enables it again
  static void EnableEscape();
  static void ResetDisableEscape();
  void OnEscape();

  // --- any kind of window ---
  // Kinds with a method of their own below are opened by it: it does what only they need.
  static WindowBase* Open(eWindow eKind, WindowArguments kArguments = {});
  // The same for a class with an open operation of its own, which setUp calls.
  template <class T, class SetUp>
  static T* OpenAs(eWindow eKind, SetUp&& setUp, bool bPartOfOther = false);
  static bool CloseWindow(eWindow eKind, bool bPlaySound);
  static engine::SceneObject* GetWindow(eWindow eKind);  // none where it isn't open; a hidden one too
  static bool IsShown(eWindow eKind);

  // --- dialogs: one at a time ---
  static bool OpenDialogPopup(ePopupType eType, std::int64_t lMessage, DialoguePopupCallback funcYes = {},
                              DialoguePopupCallback funcNo = {}, std::int64_t lSubMessage = 0);
  static bool OpenDialogPopup(ePopupType eType, const std::string& strMessage, const std::string& strSubMessage,
                              DialoguePopupCallback funcYes = {}, DialoguePopupCallback funcNo = {});
  // A question whose "No" changes something, too: only its pressed buttons count, and else all stays as it was.
  static bool OpenChoice(std::int64_t lMessage, DialoguePopupCallback funcYes, DialoguePopupCallback funcNo);
  // An OK dialog that holds the only way on: it opens once no other one is open.
  static void OpenWaitingDialog(std::string strMessage, DialoguePopupCallback funcOk);
  // A question that waits the same way, for which the back key is "No". It goes with its scene, unanswered.
  static void OpenWaitingQuestion(std::int64_t lMessage, DialoguePopupCallback funcYes, DialoguePopupCallback funcNo);
  static void OpenDialogPopup_Internet(DialoguePopupCallback funcRetry);
  static void OpenDialogPopup_SessionError();
  static void OpenNeedBagExtend();
  static bool CloseDialoguePopup(bool bOnlyYesno);
  static void QuitApplication();
  static void NotEnoughCoin(OnCommonFunc funcOpenShop = {}, OnCommonFunc funcCloseShop = {});
  static void NotEnoughJewel(OnCommonFunc funcOpenShop = {}, OnCommonFunc funcCloseShop = {});

  static bool ClearAll();
  void ClearAllJustNull();
  static bool CloseForBack();

  // --- popups: gone when closed ---
  static bool OpenSettingWindow();
  static bool CloseSettingWindow() { return CloseWindow(eWindow::Setting, false); }
  static bool OpenBuyPopup(std::int32_t iBuyPopupType);
  static bool CloseBuyPopup() { return CloseWindow(eWindow::Buy, false); }
  static bool OpenItemBuyPopup(std::int32_t iItemID);
  static bool CloseItemBuyPopup() { return CloseWindow(eWindow::ItemBuy, false); }
  static Panel_PopupCustom* OpenCustomPopup(const std::string& strMessage, const std::string& strSubMessage,
                                            const std::vector<PopupCustomButtonData>& listButton,
                                            CommonCallBack funcOnDestroy = {});
  static bool CloseCustomPopup(bool bImmediate);
  static bool OpenPolicyPopup(CommonCallBack funcAgree);
  static bool ClosePolicyPopup() { return CloseWindow(eWindow::Policy, false); }
  static bool OpenNotificationPopup(DialoguePopupCallback funcClose);
  static bool CloseNotificationPopup() { return CloseWindow(eWindow::Notification, false); }
  static bool OpenEventPopup(const std::string& strURL, const CommonCallBack& funcClose);  // a refusal runs funcClose
  static bool CloseEventPopup() { return CloseWindow(eWindow::Event, false); }
  static bool OpenWaitingPopup();
  static bool CloseWaitingPopup() { return CloseWindow(eWindow::Waiting, false); }
  static bool OpenResultPopup();  // of the game that was played
  static bool CloseResultPopup();
  static bool OpenContinuePopup(std::int32_t iCount, DialoguePopupCallback funcContinue,
                                DialoguePopupCallback funcCancel);
  static bool CloseContinuePopup() { return CloseWindow(eWindow::Continue, false); }
  static bool OpenRankingPopup(bool bTopRanking);
  static bool CloseRankingPopup(bool bPlaySound) { return CloseWindow(eWindow::Ranking, bPlaySound); }
  static bool OpenVideoPopup(std::shared_ptr<const engine::VideoClip> kClip, const std::string& strURL,
                             CommonCallBack funcClose);
  static bool CloseVideoPopup() { return CloseWindow(eWindow::Video, false); }
  static InputPopup* OpenInputPopup();
  static bool CloseInputPopup(bool bPlaySound) { return CloseWindow(eWindow::Input, bPlaySound); }
  static CountPopup* OpenCountPopup(const CountPopupData& kData);
  static bool CloseCountPopup(bool bPlaySound) { return CloseWindow(eWindow::Count, bPlaySound); }
  static WindowBase* OpenBuyFashionPopup(std::vector<std::int64_t> listFashionID, engine::Component* kCustomActor,
                                         float fModelScale, CommonCallBack funcSuccess, CommonCallBack funcCancel);
  static bool CloseBuyFashionPopup(bool bPlaySound) { return CloseWindow(eWindow::BuyFashion, bPlaySound); }

  // --- windows of the village and the lobby: hidden when closed ---
  static WindowBase* OpenInventory(std::int32_t iCategory = -1, engine::SceneObject* transRoot = nullptr,
                                   CommonCallBack funcCancel = {});
  static bool CloseInventory(bool bPlaySound) { return CloseWindow(eWindow::Inventory, bPlaySound); }
  static void ToggleInventory();
  static WindowBase* GetInventory(bool bForce);  // unless forced, only while it shows
  static WindowBase* OpenPetInventory(engine::SceneObject* transRoot = nullptr, CommonCallBack funcCancel = {});
  static bool ClosePetInventory(bool bPlaySound) { return CloseWindow(eWindow::PetInventory, bPlaySound); }
  static void TogglePetInventory();
  static WindowBase* OpenItemShop(std::int32_t iItemShopType, CommonCallBack funcClose);
  static bool CloseItemShop(bool bPlaySound) { return CloseWindow(eWindow::ItemShop, bPlaySound); }
  static WindowBase* OpenPetShop(bool bOnlyBaby, CommonCallBack funcClose);
  static bool ClosePetShop(bool bPlaySound) { return CloseWindow(eWindow::PetShop, bPlaySound); }
  static WindowBase* OpenPetAction(engine::Component* kPet);
  static bool ClosePetAction(bool bPlaySound) { return CloseWindow(eWindow::PetAction, bPlaySound); }
  static void TogglePetAction(engine::Component* kPet);
  static WindowBase* OpenCustomItem(MMOItemObjectPtr kItem, CommonCallBack funcClose);
  static bool CloseCustomItem(bool bPlaySound) { return CloseWindow(eWindow::CustomItem, bPlaySound); }
  static WindowBase* OpenMMOFriend(CommonCallBack funcClose = {});
  static bool CloseMMOFriend(bool bPlaySound) { return CloseWindow(eWindow::Friend, bPlaySound); }
  static WindowBase* OpenMMOPost(CommonCallBack funcClose = {});
  static bool CloseMMOPost(bool bPlaySound) { return CloseWindow(eWindow::Post, bPlaySound); }
  static WindowBase* OpenMMOShop(eShopCategory eCategory, OnCommonFunc funcClose = {});
  static bool CloseMMOShop(bool bPlaySound) { return CloseWindow(eWindow::Shop, bPlaySound); }
  static WindowBase* OpenMMOFeed(std::int64_t lUserIDX = 0, CommonCallBack funcClose = {});  // 0: the own one
  static bool CloseMMOFeed(bool bPlaySound) { return CloseWindow(eWindow::Feed, bPlaySound); }
  static WindowBase* OpenProfile(std::int64_t lUserIDX, const std::string& strNickname, OnCommonFunc funcClose = {});
  static bool CloseProfile(bool bPlaySound) { return CloseWindow(eWindow::Profile, bPlaySound); }
  static WindowBase* OpenMMOOption(OnCommonFunc funcClose = {});
  static bool CloseMMOOption(bool bPlaySound) { return CloseWindow(eWindow::Option, bPlaySound); }
  static WindowBase* OpenChannel(OnCommonFunc funcClose = {});
  static bool CloseChannel(bool bPlaySound) { return CloseWindow(eWindow::Channel, bPlaySound); }
  static WindowBase* OpenMMOWorkbook(bool bInSchool, std::int32_t iGrade, OnCommonFunc funcClose = {});
  static bool CloseMMOWorkbook(bool bPlaySound) { return CloseWindow(eWindow::Workbook, bPlaySound); }

  // --- results in the village: gone when closed ---
  static WindowBase* OpenPetReward(MMOPetObjectPtr kPet, CommonCallBackInt funcClose);
  static bool ClosePetReward(bool bPlaySound) { return CloseWindow(eWindow::PetReward, bPlaySound); }
  static WindowBase* OpenTreasureBoxResult(std::int32_t iItemID, std::int32_t iCount, engine::Component* kBox,
                                           CommonCallBackInt funcClose);
  static bool CloseTreasureBoxResult(bool bPlaySound) { return CloseWindow(eWindow::TreasureBoxResult, bPlaySound); }
  static WindowBase* OpenFishingResult(std::int32_t iItemID, CommonCallBack funcClose);
  static bool CloseFishingResult(bool bPlaySound) { return CloseWindow(eWindow::FishingResult, bPlaySound); }
  static WindowBase* OpenFishingInfo(std::int32_t iArea, CommonCallBack funcClose);
  static bool CloseFishingInfo(bool bPlaySound) { return CloseWindow(eWindow::FishingInfo, bPlaySound); }
  static WindowBase* OpenWaterTank(std::int64_t lUserIDX, const std::string& strNickname, CommonCallBack funcClose);
  static bool CloseWaterTank(bool bPlaySound) { return CloseWindow(eWindow::WaterTank, bPlaySound); }

  void onFrame() override;

 private:
  struct WaitingDialog {
    ePopupType eType;
    std::string strMessage;
    DialoguePopupCallback funcYes, funcNo = {};
    engine::Ref<engine::UiRoot> kScene = {};  // of a question
  };

  engine::SceneObject* FindTemplate(eWindow eKind) const;
  static bool CanOpen(eWindow eKind);
  static engine::SceneObject* Place(eWindow eKind);
  // A screen that is kept, else a new window; none where it's refused or its template lacks the component.
  template <class T>
  static T* PlaceAs(eWindow eKind);
  static bool OpenPlain(eWindow eKind);  // whatever stands on it
  static WindowBase* ShowShop(eWindow eKind, const WindowArguments& kArguments);
  bool CloseOpen(const WindowBase& kWindow, eWindow eKind, bool bPlaySound) override;
  static void Remove(eWindow eKind, const WindowBase* kMain);
  static void Forget(eWindow eKind);
  static void AfterClose(eWindow eKind);
  static bool IsBackKeyBlocked();
  static bool CloseTopWindow();

  static engine::SceneObject* GetDialogue();
  static void AnswerOpenQuestions();  // with no
  void OpenNextDialog();
  static void NotEnough(std::int64_t lMessage, eShopCategory eCategory, OnCommonFunc funcOpenShop,
                        OnCommonFunc funcCloseShop);
  static bool IsWorkbookReady();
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
  if (!bSilent) ClientFront::current().PlayUISound(RowOf(eKind).eOpenSound);
  return main;
}

}  // namespace client
