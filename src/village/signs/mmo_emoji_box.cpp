/*
 * Fills the emoji picker from the atlas itself, so a new numbered sprite appears without a change
 * here. A tapped item passes its number to OnButtonEmojiItemFunc, which sends it once for the
 * avatar and once as a chat line.
 */
#include "village/signs/mmo_emoji_box.h"

#include "engine/core/text.h"
#include "engine/graphics/sprite.h"
#include "net/socket/packet_process.h"
#include "net/socket/tcp_packet_send.h"
#include "village/signs/mmo_emoji_item.h"

namespace client {

void MMOEmojiBox::describe(engine::Description& d) {
  d.field("m_objMMOEmojiItemResource", &MMOEmojiBox::m_objMMOEmojiItemResource);
  DescribePicker<MMOEmojiBox>(d);
}

void MMOEmojiBox::onCreate() {
  if (Init()) Create(object());
}

void MMOEmojiBox::CreateItems(engine::SceneObject& kGrid) {
  // The item resource is read as an example, just to get at the atlas its picture uses.
  const auto* example = m_objMMOEmojiItemResource ? m_objMMOEmojiItemResource->get<MMOEmojiItem>() : nullptr;
  const auto atlas = example ? example->GetEmojiAtlas() : nullptr;
  if (!atlas) return;
  for (const engine::Sprite& sprite : atlas->sprites()) {
    const auto id = engine::parseInt(sprite.name);
    // Sprites whose name isn't a number are no emojis and are left out.
    if (!id) continue;
    const auto number = static_cast<std::int32_t>(*id);
    if (auto* item = CreateItem<MMOEmojiItem>(m_objMMOEmojiItemResource, kGrid, number)) {
      item->SetMMOEmojiItem(
          number, [this](int iID) { OnButtonEmojiItemFunc(iID); }, false);
    }
  }
}

void MMOEmojiBox::OnButtonEmojiItemFunc(std::int32_t iID) {
  // A tap keeps the window open longer even if TakeTurn then refuses it.
  RestartCloseTimer();
  if (!TakeTurn()) return;
  TcpPacketSend::Send_CLIENT_EMOTICON_REQ(PacketProcess::g_lIdx, iID);
  // The key in front marks the chat line as an emoji; the sprite's name follows it.
  TcpPacketSend::Send_CHATTING_REQ(false, g_strChattingEmojiKey + MMOEmojiItem::GetSpriteName(iID));
}

}  // namespace client
