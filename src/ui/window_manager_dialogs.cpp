/*
 * Shows dialogs to the player one at a time and closes popups in groups. A direct opening is
 * refused while a dialog is open; a waiting one goes to the end of a list, from which
 * OpenNextDialog takes the oldest entry, one at a call. That runs after each addition and on each
 * frame, so the list moves on once the open dialog has gone. Both ways end in OpenDialogPopup,
 * which sets the texts and callbacks.
 */
#include <utility>

#include "engine/scene/world.h"
#include "engine/ui/ui_root.h"
#include "foundation/client_front.h"
#include "tables/string_manager.h"
#include "ui/top_menu.h"
#include "ui/window_manager.h"
#include "ui/windows/dialogue_popup.h"
#include "ui/windows/panel_popup_custom.h"
#include "ui/windows/string_ids.h"

// Messages to the player, and what is closed together.
namespace client {
namespace {

constexpr eWindow kDialogues[] = {eWindow::DialogueOK, eWindow::DialogueOK2, eWindow::DialogueYesno};

eWindow KindOf(ePopupType eType) {
  switch (eType) {
    case ePopupType::Popup_OK:
      return eWindow::DialogueOK;
    case ePopupType::Popup_Yesno:
      return eWindow::DialogueYesno;
    case ePopupType::Popup_OK_2:
      return eWindow::DialogueOK2;
    // There is no dialog for such a type, and OpenDialogPopup refuses End.
    default:
      return eWindow::End;
  }
}

}  // namespace

bool WindowManager::OpenDialogPopup(ePopupType eType, std::int64_t lMessage, DialoguePopupCallback funcYes,
                                    DialoguePopupCallback funcNo, std::int64_t lSubMessage) {
  return OpenDialogPopup(eType, StringManager::GetString(lMessage), StringManager::GetString(lSubMessage),
                         std::move(funcYes), std::move(funcNo));
}

bool WindowManager::OpenDialogPopup(ePopupType eType, const std::string& strMessage, const std::string& strSubMessage,
                                    DialoguePopupCallback funcYes, DialoguePopupCallback funcNo) {
  CloseBuyPopup();
  const eWindow eKind = KindOf(eType);
  // Any of the three kinds blocks the others, so an open OK dialog refuses a question, too.
  if (GetDialogue() || eKind == eWindow::End) return false;
  const bool bYesno = eType == ePopupType::Popup_Yesno;
  return OpenAs<DialoguePopup>(eKind, [&](DialoguePopup& dialogue) {
    dialogue.SetButtonString(bYesno);
    // Without a choice both answers run funcYes; a funcNo given for such a dialog is dropped.
    dialogue.SetCallback(funcYes, bYesno ? funcNo : funcYes);
    dialogue.SetMainDesc(strMessage);
    dialogue.SetSubDesc(strSubMessage);
  });
}

bool WindowManager::OpenChoice(std::int64_t lMessage, DialoguePopupCallback funcYes, DialoguePopupCallback funcNo) {
  if (!OpenDialogPopup(ePopupType::Popup_Yesno, lMessage, std::move(funcYes), std::move(funcNo))) return false;
  // The dialog just opened is the only one, so GetDialogue finds it, and OpenAs has already
  // checked that it has its component.
  GetDialogue()->get<DialoguePopup>()->SetNo(eNo::OnlyItsButton);
  return true;
}

void WindowManager::OpenWaitingDialog(std::string strMessage, DialoguePopupCallback funcOk) {
  WindowManager* self = Instance();
  if (self == nullptr) return;
  self->m_listWaitingDialog.push_back({ePopupType::Popup_OK, std::move(strMessage), std::move(funcOk)});
  self->OpenNextDialog();
}

void WindowManager::OpenWaitingQuestion(std::int64_t lMessage, DialoguePopupCallback funcYes,
                                        DialoguePopupCallback funcNo) {
  WindowManager* self = Instance();
  if (self == nullptr) return;
  // Keeps the present root, by which OpenNextDialog tells whether the question still belongs to
  // the scene.
  self->m_listWaitingDialog.push_back({ePopupType::Popup_Yesno, StringManager::GetString(lMessage), std::move(funcYes),
                                       std::move(funcNo), self->m_kUIRoot});
  self->OpenNextDialog();
}

void WindowManager::OpenNextDialog() {
  if (m_listWaitingDialog.empty() || GetDialogue() || !m_kUIRoot) return;
  // Leaves the list before it opens, so a dropped or refused entry doesn't hold up those behind
  // it.
  const WaitingDialog next = std::move(m_listWaitingDialog.front());
  m_listWaitingDialog.erase(m_listWaitingDialog.begin());
  const bool bQuestion = next.eType == ePopupType::Popup_Yesno;
  // A question from an earlier scene is dropped without an answer. OK dialogs have no such tie and
  // wait on across a change of scene.
  if (bQuestion && next.kScene != m_kUIRoot) return;
  if (!OpenDialogPopup(next.eType, next.strMessage, {}, next.funcYes, next.funcNo)) return;
  if (bQuestion) GetDialogue()->get<DialoguePopup>()->SetNo(eNo::BackKey);
}

void WindowManager::OpenDialogPopup_Internet(DialoguePopupCallback funcRetry) {
  OpenWaitingDialog(StringManager::GetString(string_id::CheckNetwork), std::move(funcRetry));
}

void WindowManager::OpenDialogPopup_SessionError() {
  OpenWaitingDialog(StringManager::GetString(string_id::SessionEnded), [] { ClientFront::current().GotoFirstScene(); });
}

void WindowManager::OpenNeedBagExtend() { OpenDialogPopup(ePopupType::Popup_OK, string_id::BagFull); }

engine::SceneObject* WindowManager::GetDialogue() {
  for (const eWindow eKind : kDialogues) {
    if (engine::SceneObject* dialogue = GetWindow(eKind)) return dialogue;
  }
  return nullptr;
}

bool WindowManager::CloseDialoguePopup(bool bOnlyYesno) {
  // An OK dialog stays open but gives true, so CloseForBack counts it as something in the way.
  if (bOnlyYesno && (GetWindow(eWindow::DialogueOK) || GetWindow(eWindow::DialogueOK2))) return true;
  // Stopping at the first success is enough, as only one dialog is open at a time.
  return std::any_of(std::begin(kDialogues), std::end(kDialogues),
                     [](eWindow eKind) { return CloseWindow(eKind, false); });
}

void WindowManager::AnswerOpenQuestions() {
  if (engine::SceneObject* dialogue = GetDialogue()) dialogue->get<DialoguePopup>()->OnButtonClose();
  if (engine::SceneObject* custom = GetWindow(eWindow::Custom)) custom->get<Panel_PopupCustom>()->OnBackClose();
}

void WindowManager::QuitApplication() {
  OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskQuit, [] { engine::World::current().quit(); });
}

void WindowManager::NotEnoughCoin(OnCommonFunc funcOpenShop, OnCommonFunc funcCloseShop) {
  NotEnough(string_id::NotEnoughCoin, eShopCategory::Coin, std::move(funcOpenShop), std::move(funcCloseShop));
}

void WindowManager::NotEnoughJewel(OnCommonFunc funcOpenShop, OnCommonFunc funcCloseShop) {
  NotEnough(string_id::NotEnoughJewel, eShopCategory::Jewel, std::move(funcOpenShop), std::move(funcCloseShop));
}

void WindowManager::NotEnough(std::int64_t lMessage, eShopCategory eCategory, OnCommonFunc funcOpenShop,
                              OnCommonFunc funcCloseShop) {
  // The callbacks move into the lambda because it runs at the answer, after this method has
  // returned. A "No" runs neither of them, and funcOpenShop runs only if a shop did open.
  const auto openShop = [eCategory, funcOpenShop = std::move(funcOpenShop), funcCloseShop = std::move(funcCloseShop)] {
    TopMenu* topMenu = TopMenu::Instance();
    const bool bOpened = topMenu ? topMenu->OpenShop(eCategory, funcCloseShop)
                                 : ClientFront::current().OpenVillageShop(eCategory, funcCloseShop);
    if (bOpened) Call(funcOpenShop);
  };
  OpenDialogPopup(ePopupType::Popup_Yesno, lMessage, openShop);
}

bool WindowManager::ClearAll() {
  // The list goes first, or a later frame would open a waiting dialog in place of the closed one.
  if (WindowManager* self = Instance()) self->m_listWaitingDialog.clear();
  // Kept in variables so that each closing runs; a chain of calls joined by || would stop at the
  // first success.
  const bool bSetting = CloseSettingWindow();
  const bool bBuy = CloseBuyPopup();
  return CloseDialoguePopup(false) || bSetting || bBuy;
}

// Empties the slots without closing: no window is told, hidden or destroyed here, and the waiting
// list stays.
void WindowManager::ClearAllJustNull() {
  for (const eWindow eKind : kDialogues) Forget(eKind);
  for (const eWindow eKind :
       {eWindow::Setting, eWindow::Buy, eWindow::ItemBuy, eWindow::Policy, eWindow::Notification}) {
    Forget(eKind);
  }
}

// Closes only the settings and a yes/no question. The other popups asked about stay open and still
// give true, so true means that something was closed or is still standing.
bool WindowManager::CloseForBack() {
  const bool bSetting = CloseSettingWindow();
  const bool bDialogue = CloseDialoguePopup(true);
  return bSetting || bDialogue || GetWindow(eWindow::Buy) || GetWindow(eWindow::Notification) ||
         GetWindow(eWindow::ItemBuy);
}

}  // namespace client
