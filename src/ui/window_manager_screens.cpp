/*
 * Opens the screens and result windows of the village and the lobby. The Open functions pack their
 * parameters into window arguments and pass them with the window's kind to Open, directly or
 * through ShowShop, and hand its result back to the caller. Some do more around that call: the two
 * inventories close each other, the shops change the zoom and the stick, and the workbook first
 * checks whether it may open. The workbook's check, dialog and reminder all rest on the same
 * stored solving time.
 */
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/world.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "services/local_notification.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/string_ids.h"

// The windows of the village and the lobby.
namespace client {
namespace {

constexpr float kShopZoom = 4;
// Scheduling and cancelling must use the same id, or opening the workbook would leave its reminder
// pending.
constexpr int kWorkbookNotice = 1001;

// Adds the clock's offset in seconds: 12:00 with an offset of 32400 becomes 21:00. The result is
// for dialogs and notices; IsQuizLocked compares the times without this shift.
engine::DateTime ToLocal(engine::DateTime dateUTC) {
  return dateUTC.addSeconds(engine::World::current().clock().utcOffsetSeconds());
}

// The comparison is strict, so at exactly the stored time the quiz is already open.
bool IsQuizLocked() {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  return data.GetNowTime() < data.m_dateWorkbookSolvingTime;
}

}  // namespace

WindowBase* WindowManager::OpenInventory(std::int32_t iCategory, engine::SceneObject* transRoot,
                                         CommonCallBack funcCancel) {
  // Closes the other inventory first, so that the two don't show together; OpenPetInventory does
  // the same the other way round.
  ClosePetInventory(true);
  return Open(eWindow::Inventory, {.iType = iCategory, .transRoot = transRoot, .funcClose = std::move(funcCancel)});
}

void WindowManager::ToggleInventory() {
  if (IsShown(eWindow::Inventory)) {
    CloseInventory(true);
  } else {
    OpenInventory();
  }
}

WindowBase* WindowManager::GetInventory(bool bForce) {
  // A closed inventory is hidden and not destroyed, so it can exist without being shown. With
  // bForce it is returned even then; without it, a hidden one gives null.
  const engine::SceneObject* window = bForce || IsShown(eWindow::Inventory) ? GetWindow(eWindow::Inventory) : nullptr;
  return window ? window->get<WindowBase>() : nullptr;
}

WindowBase* WindowManager::OpenPetInventory(engine::SceneObject* transRoot, CommonCallBack funcCancel) {
  CloseInventory(true);
  return Open(eWindow::PetInventory, {.transRoot = transRoot, .funcClose = std::move(funcCancel)});
}

void WindowManager::TogglePetInventory() {
  if (IsShown(eWindow::PetInventory)) {
    ClosePetInventory(true);
  } else {
    OpenPetInventory();
  }
}

WindowBase* WindowManager::ShowShop(eWindow eKind, const WindowArguments& kArguments) {
  const engine::SceneObject* window = GetWindow(eKind);
  // Must be read before Open, since afterwards a shop that was just opened can't be told from one
  // that was showing already.
  const bool bNew = !window || !window->activeSelf();
  WindowBase* shop = Open(eKind, kArguments);
  if (shop == nullptr) return nullptr;
  // A shop that was already showing keeps the present zoom, while the stick is disabled each time.
  // When Open gives null, neither is touched.
  if (bNew) ClientFront::current().SetZoom(kShopZoom);
  ClientFront::current().SetStickEnable(false);
  return shop;
}

WindowBase* WindowManager::OpenItemShop(std::int32_t iItemShopType, CommonCallBack funcClose) {
  return ShowShop(eWindow::ItemShop, {.iType = iItemShopType, .funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenPetShop(bool bOnlyBaby, CommonCallBack funcClose) {
  return ShowShop(eWindow::PetShop, {.bFlag = bOnlyBaby, .funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenPetAction(engine::Component* kPet) {
  return Open(eWindow::PetAction, {.kSubject = kPet});
}

void WindowManager::TogglePetAction(engine::Component* kPet) {
  const engine::SceneObject* window = GetWindow(eWindow::PetAction);
  // The window outlives its closing, so the active flag has to be asked too, not just whether it
  // exists.
  if (window && window->activeSelf()) {
    ClosePetAction(true);
  } else {
    OpenPetAction(kPet);
  }
}

WindowBase* WindowManager::OpenCustomItem(MMOItemObjectPtr kItem, CommonCallBack funcClose) {
  return Open(eWindow::CustomItem, {.kItem = std::move(kItem), .funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenMMOFriend(CommonCallBack funcClose) {
  return Open(eWindow::Friend, {.funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenMMOPost(CommonCallBack funcClose) {
  return Open(eWindow::Post, {.funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenMMOShop(eShopCategory eCategory, OnCommonFunc funcClose) {
  // The category travels as a plain number in iType, which holds a grade or a fishing area for
  // other windows; its meaning depends on the kind.
  return Open(eWindow::Shop, {.iType = static_cast<std::int32_t>(eCategory), .funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenMMOFeed(std::int64_t lUserIDX, CommonCallBack funcClose) {
  return Open(eWindow::Feed, {.lID = lUserIDX, .funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenProfile(std::int64_t lUserIDX, const std::string& strNickname, OnCommonFunc funcClose) {
  return Open(eWindow::Profile, {.lID = lUserIDX, .strText = strNickname, .funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenMMOOption(OnCommonFunc funcClose) {
  return Open(eWindow::Option, {.funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenChannel(OnCommonFunc funcClose) {
  return Open(eWindow::Channel, {.funcClose = std::move(funcClose)});
}

// --- workbook ---

WindowBase* WindowManager::OpenMMOWorkbook(bool bInSchool, std::int32_t iGrade, OnCommonFunc funcClose) {
  // The check may open a dialog of its own, so a null result can mean that the player has already
  // been told when to come back.
  if (!IsWorkbookReady()) return nullptr;
  WindowBase* workbook =
      Open(eWindow::Workbook, {.iType = iGrade, .bFlag = bInSchool, .funcClose = std::move(funcClose)});
  // Only a workbook that did open takes the reminder away; after a refusal it stays scheduled.
  if (workbook) LocalNotification::CancelNotification(kWorkbookNotice);
  return workbook;
}

// With -1 the answer is false and no dialog opens. With 0 the time decides, and a locked quiz
// opens the dialog and gives false. With another value, such as 1, the answer is true even while
// the time is still ahead.
bool WindowManager::IsWorkbookReady() {
  const std::int32_t iActive = ClientFront::current().GetWorkbookActive();
  if (iActive != 0 || !IsQuizLocked()) return iActive != -1;
  const std::string time = ToLocal(RecvGlobalData::Instance().m_dateWorkbookSolvingTime).format("yyyy.MM.dd HH:mm");
  OpenDialogPopup(ePopupType::Popup_OK, engine::fill(StringManager::GetString(string_id::NextQuizAt), {time}), {});
  return false;
}

void WindowManager::SendWorkbookReminder() {
  const bool bAllowed = kept::Notification.Get() != 0;
  // Once the quiz is open there is nothing left to wait for, so no notice is scheduled.
  if (!bAllowed || !IsQuizLocked()) return;
  constexpr double kLater = 60;
  // The notice comes a minute after the quiz opens: for a local time of 21:00:00 it is set to
  // 21:01:00.
  LocalNotification::SendNotification(
      StringManager::GetString(string_id::SolveQuiz), StringManager::GetString(string_id::QuizReady),
      ToLocal(RecvGlobalData::Instance().m_dateWorkbookSolvingTime).addSeconds(kLater), kWorkbookNotice);
}

// --- results ---

WindowBase* WindowManager::OpenPetReward(MMOPetObjectPtr kPet, CommonCallBackInt funcClose) {
  return Open(eWindow::PetReward, {.kPet = std::move(kPet), .funcCloseResult = std::move(funcClose)});
}

WindowBase* WindowManager::OpenTreasureBoxResult(std::int32_t iItemID, std::int32_t iCount, engine::Component* kBox,
                                                 CommonCallBackInt funcClose) {
  // The item's id goes into lID, the field that carries a user's id for the feed and the profile.
  return Open(eWindow::TreasureBoxResult,
              {.lID = iItemID, .iCount = iCount, .kSubject = kBox, .funcCloseResult = std::move(funcClose)});
}

WindowBase* WindowManager::OpenFishingResult(std::int32_t iItemID, CommonCallBack funcClose) {
  return Open(eWindow::FishingResult, {.lID = iItemID, .funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenFishingInfo(std::int32_t iArea, CommonCallBack funcClose) {
  return Open(eWindow::FishingInfo, {.iType = iArea, .funcClose = std::move(funcClose)});
}

WindowBase* WindowManager::OpenWaterTank(std::int64_t lUserIDX, const std::string& strNickname,
                                         CommonCallBack funcClose) {
  return Open(eWindow::WaterTank, {.lID = lUserIDX, .strText = strNickname, .funcClose = std::move(funcClose)});
}

}  // namespace client
