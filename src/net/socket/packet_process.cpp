/*
 * Routes received messages to the handlers of one server. A fixed table pairs target and id with a
 * handler; Register copies one target's rows into an array indexed by id, and PacketParsing takes
 * packets from the client's queue, checks them and calls through that array. Until Register has
 * run the array is empty, and messages are dropped with a warning.
 */
#include "net/socket/packet_process.h"

#include <array>
#include <memory>
#include <utility>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "net/socket/client.h"
#include "net/socket/message_handlers.h"
#include "net/socket/protocol.h"
#include "net/web/recv_global_data.h"

namespace client {
namespace {

using CommonCallBackPacket = void (*)(Packet&);

// The record that a handler takes is read from the packet first.
template <class Message>
void ReadAndCall(void (*handler)(const Message&), Packet& kPacket) {
  // The record is a temporary that lives until the handler returns. A text read as a view points
  // into the packet, whose buffer is used again for later messages, so a handler that wants to
  // keep such a text must copy it.
  handler(message::ReadMessage<Message>(kPacket));
}
// Handlers that read the packet themselves land here, because a Packet& parameter does not match
// the const Message& of the template above. The handler's signature alone decides which way it is
// called.
void ReadAndCall(void (*handler)(Packet&), Packet& kPacket) { handler(kPacket); }

// The handler is a template argument, so each one gets a plain function of its own with the same
// signature. That is what lets handlers of different records share one table.
template <auto Handler>
void Handle(Packet& kPacket) {
  ReadAndCall(Handler, kPacket);
}

struct Row {
  eConnectTarget eTarget;
  Protocol eProtocol;
  CommonCallBackPacket callback;
};

using enum Protocol;
constexpr auto Village = eConnectTarget::Village;
constexpr auto Memory = eConnectTarget::Memory;
constexpr auto MMOGame = eConnectTarget::MMOGame;

// An id may stand under several targets: CLIENT_KEEP_ALIVE_ACK has a row for all three, and Memory
// sends it to a different handler. Two ids may also share a handler, as the two chat messages of
// the village do. If a target listed an id twice, the later row would win.
constexpr Row kRows[] = {
    {Village, CLIENT_KEEP_ALIVE_ACK, Handle<Recv_CLIENT_KEEP_ALIVE_ACK>},
    {Village, CLIENT_CHATTING_ACK, Handle<Recv_CHATTING_ACK>},
    {Village, CLIENT_ALL_CHATTING_ACK, Handle<Recv_CHATTING_ACK>},
    {Village, CLIENT_FIRST_INFO_ACK, Handle<Recv_CLIENT_FIRST_INFO_ACK>},
    {Village, CLIENT_ROOM_CHANGE_ACK, Handle<Recv_CLIENT_ROOM_CHANGE_ACK>},
    {Village, CLIENT_CONNECTION_CHECK_ACK, Handle<Recv_CLIENT_CONNECTION_CHECK_ACK>},
    {Village, CLIENT_ROOM_IN_ACK, Handle<Recv_CLIENT_ROOM_IN_ACK>},
    {Village, CLIENT_ROOM_OUT_ACK, Handle<Recv_CLIENT_ROOM_OUT_ACK>},
    {Village, CLIENT_ROOM_USER_LIST_ACK, Handle<Recv_CLIENT_ROOM_USER_LIST_ACK>},
    {Village, CLIENT_TARGETMOVE_STOP_ACK, Handle<Recv_CLIENT_TARGETMOVE_STOP_ACK>},
    {Village, CLIENT_ACTION_ACK, Handle<Recv_CLIENT_ACTION_ACK>},
    {Village, CLIENT_MOVE_POS_ACK, Handle<Recv_CLIENT_MOVE_POS_ACK>},
    {Village, CLIENT_CATCH_PROP_ACK, Handle<Recv_CLIENT_CATCH_PROP_ACK>},
    {Village, CLIENT_LOADING_COMPLETE_ACK, Handle<Recv_CLIENT_LOADING_COMPLETE_ACK>},
    {Village, CLIENT_CLICK_PROP_ACK, Handle<Recv_CLIENT_CLICK_PROP_ACK>},
    {Village, CLIENT_EMOTICON_ACK, Handle<Recv_CLIENT_EMOTICON_ACK>},
    {Village, CLIENT_ITEM_EQUIP_ACK, Handle<Recv_CLIENT_ITEM_EQUIP_ACK>},
    {Village, CLIENT_USE_CUSTOM_ITEM_ACK, Handle<Recv_CLIENT_USE_CUSTOM_ITEM_ACK>},
    {Village, CLIENT_PROP_PATH_ACK, Handle<Recv_CLIENT_PROP_PATH_ACK>},
    {Village, CLIENT_DAY_CHANGE_ACK, Handle<Recv_CLIENT_DAY_CHANGE_ACK>},
    {Village, CLIENT_USE_FASHION_ITEM_ACK, Handle<Recv_CLIENT_USE_FASHION_ITEM_ACK>},
    {Village, CLIENT_TENT_USE_ACK, Handle<Recv_CLIENT_TENT_USE_ACK>},
    {Village, CLIENT_TENT_CLICK_ACK, Handle<Recv_CLIENT_TENT_CLICK_ACK>},
    {Village, CLIENT_TENT_OUT_ACK, Handle<Recv_CLIENT_TENT_OUT_ACK>},
    {Village, CLIENT_TENT_ADD_ACK, Handle<Recv_CLIENT_TENT_ADD_ACK>},
    {Village, CLIENT_TENT_LIST_ACK, Handle<Recv_CLIENT_TENT_LIST_ACK>},
    {Village, CLIENT_TENT_DEL_ACK, Handle<Recv_CLIENT_TENT_DEL_ACK>},
    {Village, CLIENT_TENT_USERCOUNT_ACK, Handle<Recv_CLIENT_TENT_USERCOUNT_ACK>},
    {Village, CLIENT_PET_EQUIP_ACK, Handle<Recv_CLIENT_PET_EQUIP_ACK>},
    {Village, CLIENT_PET_GROW_ACK, Handle<Recv_CLIENT_PET_GROW_ACK>},
    {Village, CLIENT_ROOM_PET_LIST_ACK, Handle<Recv_CLIENT_ROOM_PET_LIST_ACK>},
    {Village, CLIENT_NAMECHANGE_ACK, Handle<Recv_CLIENT_NAMECHANGE_ACK>},

    {Memory, CLIENT_KEEP_ALIVE_ACK, Handle<Recv_PVP_KEEP_ALIVE_ACK>},
    {Memory, PVP_MATCH_ACK, Handle<Recv_PVP_MATCH_ACK>},
    {Memory, PVP_USER_OUT_ACK, Handle<Recv_PVP_USER_OUT_ACK>},
    {Memory, PVP_LOADING_COMPLETE_ACK, Handle<Recv_PVP_LOADING_COMPLETE_ACK>},
    {Memory, PVP_CHOISE_CARD_ACK, Handle<Recv_PVP_CHOISE_CARD_ACK>},
    {Memory, PVP_TURN_CHANGE_ACK, Handle<Recv_PVP_TURN_CHANGE_ACK>},
    {Memory, PVP_SKILL_ACK, Handle<Recv_PVP_SKILL_ACK>},
    {Memory, PVP_USEITEM_ACK, Handle<Recv_PVP_USEITEM_ACK>},

    {MMOGame, CLIENT_KEEP_ALIVE_ACK, Handle<Recv_CLIENT_KEEP_ALIVE_ACK>},
    {MMOGame, CLIENT_CHATTING_ACK, Handle<Recv_MMOGame_CHATTING_ACK>},
    {MMOGame, MMOGAME_CONNECT_ACK, Handle<Recv_MMOGAME_CONNECT_ACK>},
    {MMOGame, MMOGAME_CONNECTION_CHECK_ACK, Handle<Recv_MMOGAME_CONNECTION_CHECK_ACK>},
    {MMOGame, MMOGAME_ROOM_IN_ACK, Handle<Recv_MMOGAME_ROOM_IN_ACK>},
    {MMOGame, MMOGAME_ROOM_OUT_ACK, Handle<Recv_MMOGAME_ROOM_OUT_ACK>},
    {MMOGame, MMOGAME_ROOM_USER_LIST_ACK, Handle<Recv_MMOGAME_ROOM_USER_LIST_ACK>},
    {MMOGame, MMOGAME_MOVE_START_ACK, Handle<Recv_MMOGAME_MOVE_START_ACK>},
    {MMOGame, MMOGAME_MOVE_STOP_ACK, Handle<Recv_MMOGAME_MOVE_STOP_ACK>},
    {MMOGame, MMOGAME_TRANSFORM_SYNC_ACK, Handle<Recv_MMOGAME_TRANSFORM_SYNC_ACK>},
    {MMOGame, MMOGAME_ACTION_ACK, Handle<Recv_MMOGAME_ACTION_ACK>},
    {MMOGame, MMOGAME_READY_ACK, Handle<Recv_MMOGAME_READY_ACK>},
    {MMOGame, MMOGAME_PHASE_ACK, Handle<Recv_MMOGAME_PHASE_ACK>},
    {MMOGame, MMOGAME_RESULT_ACK, Handle<Recv_MMOGAME_RESULT_ACK>},
};

// Register writes here without a range check, so the ids in kRows must be below kProtocolCount.
std::array<CommonCallBackPacket, kProtocolCount> ms_kCallback{};  // by id; none = the message is dropped

}  // namespace

// The store is asked at each use, so g_lIdx follows a new login without being set.
OwnUser::operator std::int64_t() const { return RecvGlobalData::Instance().m_lIdx; }

void PacketProcess::Register(eConnectTarget eTarget) {
  // Cleared first, so that no handler of the previous target stays behind. A target without rows,
  // such as None, leaves the whole array empty.
  ms_kCallback.fill(nullptr);
  for (const Row& row : kRows) {
    if (row.eTarget == eTarget) ms_kCallback[static_cast<std::size_t>(row.eProtocol)] = row.callback;
  }
}

void PacketProcess::PacketParsing() {
  PacketQueue& queue = Client::GetQueue();
  // The limit keeps a burst from holding up one frame: 75 waiting messages take three calls, with
  // 30, 30 and 15. What is left over stays in the queue in its order.
  for (int i = 0; i < g_iMaxProcessTryCountCount; ++i) {
    std::unique_ptr<Packet> packet = queue.Take();
    if (packet == nullptr) return;
    // This also unmasks the body, so it has to come before any handler reads. The id lies in the
    // header, which is not masked.
    const bool valid = packet->IsValidCRC();
    if (valid) {
      const auto id = static_cast<std::size_t>(packet->GetID());
      // The id comes from outside and can be as high as 65535, so its range is tested before it is
      // used as an index.
      if (id < ms_kCallback.size() && ms_kCallback[id] != nullptr) {
        ms_kCallback[id](*packet);
      } else {
        engine::logWarning("Nobody takes message " + std::to_string(id) + " of the game server");
      }
    } else {
      engine::logWarning("A message of the game server has a wrong checksum");
    }
    // Handed back only after the handler is done with it, and for broken and unknown messages as
    // well, so that the pool does not shrink.
    queue.AddEmptyPacket(std::move(packet));
    // The messages behind a broken one are not lost: if the third of ten fails, the other seven
    // wait for the next call. An unknown id, in contrast, does not stop the loop.
    if (!valid) return;
  }
}

void PacketProcess::SaveChat(std::string_view strChatText) {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  // The name holds the user's id and the hour, so accounts on one device keep separate logs and
  // each new hour starts a new file.
  const std::string file = engine::Folders::current().cache() + "/chat" + std::to_string(data.m_lIdx) + "_" +
                           data.GetNowTime().format("yyyyMMddHH") + ".txt";
  // The line break goes in front, so a new file begins with an empty line and the last line has no
  // break after it.
  engine::appendFile(file, "\n" + std::string(strChatText));
}

}  // namespace client
