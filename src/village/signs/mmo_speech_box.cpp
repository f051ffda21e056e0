/*
 * Fills the picker of ready-made sentences from the string table and sends a tapped one to the
 * chat by its number.
 */
#include "village/signs/mmo_speech_box.h"

#include "net/socket/tcp_packet_send.h"
#include "tables/string_manager.h"
#include "village/signs/mmo_speech_item.h"
#include "village/signs/string_ids.h"

namespace client {

void MMOSpeechBox::describe(engine::Description& d) {
  d.field("m_objMMOSpeechItemResource", &MMOSpeechBox::m_objMMOSpeechItemResource);
  DescribePicker<MMOSpeechBox>(d);
}

void MMOSpeechBox::onCreate() {
  if (Init()) Create(object());
}

void MMOSpeechBox::CreateItems(engine::SceneObject& kGrid) {
  // The numbers must follow one another without a gap: the first one missing from the table ends
  // the list.
  for (std::int32_t id = string_id::FirstSentence; StringManager::HasString(id); ++id) {
    auto* item = CreateItem<MMOSpeechItem>(m_objMMOSpeechItemResource, kGrid, id);
    if (item == nullptr) return;
    item->SetItem(id, [this](int iStringID) { OnButtonItemFunc(iStringID); });
  }
}

void MMOSpeechBox::OnButtonItemFunc(std::int32_t iStringID) {
  RestartCloseTimer();
  // Sends the key and the sentence's number, not its text.
  if (TakeTurn()) TcpPacketSend::Send_CHATTING_REQ(false, g_strKey + std::to_string(iStringID));
}

}  // namespace client
