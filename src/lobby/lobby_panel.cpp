/*
 * Gives the lobby's screens a common opening and common ways through PanelChanger's stack. Show
 * opens the panel, restarts a timer and lets the derived screen set its title through ShowTitle;
 * IsJustOpened reads that timer, and LeaveRoom does nothing until it has run for 0.3 seconds.
 */
#include "lobby/lobby_panel.h"

#include <utility>

#include "foundation/client_front.h"
#include "lobby/lobby.h"
#include "ui/panel_changer.h"
#include "ui/top_title.h"

namespace client {

void LobbyPanel::describe(engine::Description& d) {
  PanelBase::describe(d);
  d.operation("ClickAButton", &LobbyPanel::ClickAButton).operation("ClickBButton", &LobbyPanel::ClickBButton);
}

void LobbyPanel::Show(OnCommonFunc funcOnClose) {
  ClientFront::current().SetEnablePad(false);
  PanelBase::OpenPanel(std::move(funcOnClose));
  m_kOpenTimer.Reset();
  ShowTitle();
}

bool LobbyPanel::IsJustOpened() const {
  constexpr float kBlindSeconds = 0.3f;
  return m_kOpenTimer.GetElapsedTime() < kBlindSeconds;
}

void LobbyPanel::OpenAgain(const PanelBase& kClosed) {
  if (dynamic_cast<const LobbyPanel*>(&kClosed)) return PanelBase::OpenAgain(kClosed);
  // Hands back the close callback that the panel already holds, so that opening it anew doesn't
  // lose it.
  Show(GetCloseCallBack());
}

void LobbyPanel::GoTo(std::int32_t iIndex) {
  // Else the stack would hold that screen twice.
  while (PanelChanger::GetCurPanel() && !dynamic_cast<LobbyPanel*>(PanelChanger::GetCurPanel())) {
    // A panel that refuses to close would otherwise keep this loop running forever.
    if (!PanelChanger::ClosePanel()) break;
  }
  PanelChanger::OpenPanel(iIndex);
}

void LobbyPanel::GoBack() { PanelChanger::ClosePanel(); }

void LobbyPanel::LeaveRoom() const {
  Lobby* lobby = Lobby::Instance();
  if (lobby && !IsJustOpened()) lobby->LeaveRoom();
}

void LobbyPanel::SetTitle(std::int64_t lTitleID) {
  TopTitle* title = TopTitle::Instance();
  if (title == nullptr) return;
  title->ShowGameName(true);
  title->RefreshGameName();
  title->SetTitleText(lTitleID);
}

}  // namespace client
