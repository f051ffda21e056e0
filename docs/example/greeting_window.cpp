/*
 * Shows the player's stored message and lets him replace it. On start the window asks the server
 * for the character info and shows the message from it. A press of the button sends the new text,
 * and only a successful answer leads to Say(), which shows it and passes it on as chat.
 */
#include "docs/example/greeting_window.h"

#include "engine/scene/description.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void GreetingWindow::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Window/Greeting", &GreetingWindow::m_labelGreeting).child("Window/Input", &GreetingWindow::m_kInput);
  d.operation("OnButtonSay", &GreetingWindow::OnButtonSay);
}

void GreetingWindow::onStart() {
  const auto show = [this] {
    SetLabelText(m_labelGreeting, RecvGlobalData::Instance().m_kRecvCharacterInfoData.m_strMessage);
  };
  // The lambda holds its own copy of show, so it doesn't depend on onStart() still running.
  m_kServer.Ask([show](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_CharacterInfo(RecvGlobalData::Instance().m_lIdx, answer(show), answer.Failure());
  });
}

void GreetingWindow::OnButtonSay() {
  if (m_kServer.IsWaiting()) return;  // two fingers may press at once
  m_kServer.Ask(
      [this, text = m_kInput->text()](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_MyMessage(text, answer([this, text] { Say(text); }), answer.Failure());
      },
      [](int) { WindowManager::OpenDialogPopup_Internet({}); });
}

void GreetingWindow::Say(const std::string& strText) {
  SetLabelText(m_labelGreeting, strText);
  // The chat gets the text with slang replaced, while the player's own label keeps it as typed.
  TcpPacketSend::Send_CHATTING_REQ(false, StringManager::ReplaceSLangWord(strText));
}

}  // namespace client
