#include "docs/example/greeting_window.h"

#include "engine/scene/description.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "tables/string_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void GreetingWindow::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Window/Greeting", &GreetingWindow::m_labelGreeting).child("Window/Input", &GreetingWindow::m_kInput);
  d.operation("OnButtonSay", &GreetingWindow::OnButtonSay);
}

void GreetingWindow::onStart() {
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  // The window may be gone before the answer comes.
  const auto show = [self = engine::Ref(this)] {
    if (self) SetLabelText(self->m_labelGreeting, RecvGlobalData::Instance().m_kRecvCharacterInfoData.m_strMessage);
  };
  web->WhenFree([web, show] { web->Send_Packet_CharacterInfo(RecvGlobalData::Instance().m_lIdx, show, {}); });
}

void GreetingWindow::OnButtonSay() {
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  const auto say = [self = engine::Ref(this)] {
    if (self) self->Say();
  };
  web->WhenFree([web, say, text = m_kInput->text()] { web->Send_Packet_MyMessage(text, say, {}); });
}

void GreetingWindow::Say() {
  SetLabelText(m_labelGreeting, m_kInput->text());
  TcpPacketSend::Send_CHATTING_REQ(false, StringManager::ReplaceSLangWord(m_kInput->text()));
}

}  // namespace client
