/*
 * Leads through up to four pages, of which the one at m_iCurrStepIndex is open, and passes the
 * stick and both buttons on to it. SetPage closes the old page and opens the new one; StartAt only
 * picks the page, which OpenPanel then opens. Calls from elsewhere in the lobby fill the waiting
 * room's slots, report a player who left, or enter a named player's room through the join page.
 */
#include "lobby/panel_mode_select.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "foundation/client_front.h"
#include "lobby/best_score.h"
#include "lobby/lobby.h"
#include "lobby/mode_select_play_mode.h"
#include "lobby/mode_select_room.h"
#include "lobby/raking_popup.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void Panel_ModeSelect::describe(engine::Description& d) {
  LobbyPanel::describe(d);
  using C = Panel_ModeSelect;
  d.field("labelSubTitle", &C::labelSubTitle).field("m_kRankingPopup", &C::m_kRankingPopup);
  d.child("GameMode", &C::m_kPlayMode).child("MultiMode", &C::m_kMultiMode);
  d.child("Join", &C::m_kJoinRoom).child("WaitingRoom", &C::m_kWaitingRoom);
}

void Panel_ModeSelect::onCreate() {
  PanelBase::onCreate();
  Instance = this;
  // The order must be that of ePage, because the page number is used as the index here.
  m_listStep = {m_kPlayMode.get(), m_kMultiMode.get(), m_kJoinRoom.get(), m_kWaitingRoom.get()};
  for (const auto& step : m_listStep) {
    if (!step) continue;
    step->InitAwake();
    step->CloseStep();
  }
}

void Panel_ModeSelect::OpenPanel(OnCommonFunc funcOnClose) {
  Show(std::move(funcOnClose));
  // Both are put back before the page opens, so that its OpenStep finds a single game without a
  // host and may change that.
  LockStepManager::ms_singleGame = true;
  RelayManager::ms_bMaster = false;
  SetPage(m_iCurrStepIndex);
  // Only the first page drops the connection; an opening at a later page keeps it.
  if (RelayManager::ms_bConnected && m_iCurrStepIndex == kPlayMode) RelayManager::Instance()->DisConnectRelay();
  if (m_kRankingPopup) m_kRankingPopup->Refresh();
}

void Panel_ModeSelect::ShowTitle() {
  SetTitle(string_id::ChooseMode);
  BestScore::ShowBestScore(true);
  BestScore::RefreshBestScore();
}

bool Panel_ModeSelect::ClosePanel(bool bImmediate, bool bNotify) {
  if (m_kPlayMode && m_iCurrStepIndex == kPlayMode) m_kPlayMode->EndAttempt();
  return LobbyPanel::ClosePanel(bImmediate, bNotify);
}

// --- pages ---

ModeSelectBase* Panel_ModeSelect::GetStep() const {
  // The cast turns a negative page into a huge number, so one comparison covers both ends.
  // Stepping back from page 0 gives -1, and then no page is open.
  const auto place = static_cast<std::size_t>(m_iCurrStepIndex);
  return place < m_listStep.size() ? m_listStep[place].get() : nullptr;
}

void Panel_ModeSelect::SetPage(std::int32_t iPage) {
  m_bGoneOn = false;
  // GetStep depends on m_iCurrStepIndex: this call finds the old page, the one after the
  // assignment the new one.
  if (ModeSelectBase* step = GetStep()) step->CloseStep();
  m_iCurrStepIndex = iPage;
  if (ModeSelectBase* step = GetStep()) step->OpenStep();
}

void Panel_ModeSelect::StartAt(ePage eFirst) {
  if (ModeSelectBase* step = GetStep()) step->CloseStep();
  // The new page stays closed until OpenPanel calls SetPage, which closes it once more first;
  // CloseStep must therefore bear being called on a closed page.
  m_iCurrStepIndex = eFirst;
}

void Panel_ModeSelect::NextPage() {
  SetPage(m_iCurrStepIndex + 1);
  ClientFront::current().PlayUISound(eUISound::PopupOpen);
}

void Panel_ModeSelect::PrevPage() {
  SetPage(m_iCurrStepIndex - 1);
  ClientFront::current().PlayUISound(eUISound::PopupClose);
}

void Panel_ModeSelect::JoystickAngle(float fAngle) {
  if (ModeSelectBase* step = GetStep()) step->JoystickAngle(fAngle);
}

void Panel_ModeSelect::ClickAButton() {
  if (ModeSelectBase* step = GetStep()) step->OnButtonA();
}

void Panel_ModeSelect::ClickBButton() {
  if (ModeSelectBase* step = GetStep()) step->OnButtonB();
}

// --- for others ---

void Panel_ModeSelect::SetSubTitle(std::int64_t lID) { SetLabelText(labelSubTitle, lID); }

void Panel_ModeSelect::SetIPString(std::int32_t iSlot, const std::string& strText, const std::string& strName) {
  if (m_kWaitingRoom) m_kWaitingRoom->SetJoin(iSlot, strText, strName);
}

void Panel_ModeSelect::TakeLeft(std::int32_t iSlot) {
  SetIPString(iSlot, {});
  Lobby* lobby = Lobby::Instance();
  // The exchange clears the mark, so the friend's leaving is told once for each time the room had
  // gone on.
  if (std::exchange(m_bGoneOn, false) && lobby) lobby->TellFriendLeft();
}

void Panel_ModeSelect::SetNickName(const std::string& strName) {
  if (!m_kJoinRoom) return;
  // From kMultiMode (1), NextPage leads to kJoin (2), and the test below then lets the name
  // through. On the other two pages the name is ignored.
  if (m_iCurrStepIndex == kMultiMode) {
    RelayManager::ms_bMaster = false;
    NextPage();
  }
  if (m_iCurrStepIndex != kJoin) return;
  m_kJoinRoom->SetInputString(strName);
  m_kJoinRoom->OnButtonA();
}

}  // namespace client
