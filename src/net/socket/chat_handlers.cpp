/*
 * Turns chat messages and avatar actions from the socket into chat lines, speech bubbles, avatar
 * movement and saved chat. Both chat handlers send the text through ChatText, which looks up a
 * ready-made sentence or cleans what was typed, and drop the message when that gives nothing. In
 * the village a bubble over the avatar stands in when the chat receiver refuses the line. An
 * action needs its avatar and is ignored without one; dice and freezing add a chat line of their
 * own.
 */
#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <utility>

#include "engine/core/text.h"
#include "net/socket/message_handlers.h"
#include "net/socket/packet_process.h"
#include "net/socket/string_ids.h"
#include "net/socket/village_receiver.h"
#include "net/socket/village_values.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"
#include "tables/string_manager.h"

namespace client {
namespace {

constexpr float kSpeechSeconds = 2;
constexpr std::size_t kLongestText = 100;  // characters, as many as one can write

bool IsMine(std::int64_t lIdx) { return lIdx == RecvGlobalData::Instance().m_lIdx; }

// Without a name there is no prefix, not even its line feed. The mark [-] ends the name's colour
// before the text begins.
std::string SpeakerPrefix(std::string_view strName, bool bMine) {
  if (strName.empty()) return {};
  return (bMine ? "[3eff00]" : "[eeeeee]") + std::string(strName) + "[-]\n";
}

// Another client may send more than its field would take: a bubble as high as a tower, for example.
std::string Written(std::string_view strText) {
  // The first pass always differs for a text that isn't empty; the loop ends when a pass changes
  // nothing.
  std::string text, read(strText);
  // Escapes are replaced here: a label would do it, too, and show line feeds. Repeated, since what one stands for may
  // begin another.
  while (text != read) text = std::exchange(read, ParseUTF32(read));
  // The limit counts characters while resize counts bytes, so the size of the cut piece is taken.
  // Cutting after the escapes are replaced makes the limit apply to what is shown.
  text.resize(engine::firstCharacters(text, kLongestText).size());
  // Compared as unsigned: the bytes of a multi-byte character would be negative where char is
  // signed, and would become blanks.
  std::ranges::replace_if(
      text, [](unsigned char c) { return c < ' '; }, ' ');
  return text;
}

// Ready-made sentences travel as a key and their number, so that everybody reads them in his language.
std::optional<std::string> ChatText(std::string_view strText) {
  constexpr std::string_view kKey = "\\Chat\\";
  if (strText.find(kKey) == std::string_view::npos) return Written(strText);
  // "\Chat\512" leaves "512", so string 512 is shown. If the rest is no number, there is no text
  // and the message is dropped.
  const auto id = engine::parseInt(engine::replaceAll(std::string(strText), kKey, ""));
  return id ? std::optional(StringManager::GetString(*id)) : std::nullopt;
}

void Speak(VillageActor* kActor, const std::string& strText) {
  if (kActor != nullptr) kActor->SetSpeech(strText, kSpeechSeconds);
}

void ThrowDice(const message::ActionEcho& kEcho, const std::string& strPrefix, bool bMine) {
  constexpr std::array<const char*, message::kDiceSides.size()> kColors = {"[aaaaaa]", "[ff0000]", "[36baff]",
                                                                           "[ffff00]"};
  // This needs the dice actions numbered in a row, in the order of kDiceSides and kColors: the
  // first gives 0, the one after it 1. A new kind needs its colour, too, or a null pointer would
  // be appended.
  const std::size_t kind = kEcho.action.action - MMO_ACTOR_ACTION_DICE1;
  const std::string line = strPrefix + kColors[kind] + std::to_string(message::kDiceSides[kind]) +
                           "[-] Dice Result : [33ff33]" + std::to_string(kEcho.die);
  ChatReceiver::current().AddChatItem_Delay(line, bMine);
  VillageReceiver::current().CallDice(static_cast<std::int32_t>(kind), kEcho.die, kEcho.action.pose);
}

}  // namespace

void Recv_CHATTING_ACK(const message::Chatting& kChat) {
  const auto text = ChatText(kChat.text);
  if (!text) return;
  const bool mine = IsMine(kChat.idx);
  if (!ChatReceiver::current().AddChatItem(SpeakerPrefix(kChat.name, mine) + *text, mine)) {
    Speak(VillageReceiver::current().GetMMOActorPlayer(kChat.idx), *text);
  }
  // Saved with the bare name instead of the coloured prefix, whether the line went to the chat or
  // into a bubble.
  if (PacketProcess::ms_bInTent) PacketProcess::SaveChat(std::string(kChat.name) + " : " + *text);
}

void Recv_MMOGame_CHATTING_ACK(const message::Chatting& kChat) {
  const auto text = ChatText(kChat.text);
  // Without a chat box the line is neither shown nor saved, and no bubble replaces it.
  if (!text || !ChatReceiver::current().IsChatBox()) return;
  const bool mine = IsMine(kChat.idx);
  ChatReceiver::current().AddChatItem(SpeakerPrefix(kChat.name, mine) + *text, mine);
  PacketProcess::SaveChat(std::string(kChat.name) + " : " + *text);
}

void Recv_CLIENT_ACTION_ACK(const message::ActionEcho& kEcho) {
  const message::Action& action = kEcho.action;
  VillageActor* actor = VillageReceiver::current().GetMMOActorPlayer(action.idx);
  if (actor == nullptr || !actor->MayAct()) return;
  // The avatar is put where the echo says before the action starts, so that it plays there.
  actor->SetActionPos(action.pose.position);
  actor->SetRotImm(action.pose.rotation);
  actor->PlayAction(action.action, action.direction, action.param);

  const bool mine = IsMine(action.idx);
  if (message::IsDiceAction(action.action)) {
    ThrowDice(kEcho, SpeakerPrefix(actor->GetUserName(), mine), mine);
  } else if (action.action == MMO_ACTOR_ACTION_FREEZE) {
    const std::string text = StringManager::GetString(string_id::Freeze);
    const std::string line = SpeakerPrefix(actor->GetUserName(), mine) + text;
    if (!ChatReceiver::current().AddChatItem(line, mine)) Speak(actor, text);
  }
}

}  // namespace client
