/*
 * Tells from one table of request ids for which user a request claims to act, and whether it goes
 * back to the room as it came. A request outside the table names nobody, except for the chat,
 * which is read as a whole to find its user.
 */
#include "peers/game/speaker.h"

#include <algorithm>
#include <iterator>

#include "net/socket/village_messages.h"

namespace peers {
namespace {

using client::Protocol;
using enum client::Protocol;

// Requests that begin with the user who acts.
struct Row {
  Protocol id;
  bool comesBack = false;
};

// A request may stand here only if the user is its first field, as speakerOf() reads just that.
// Where the second value is left out it is false.
constexpr Row kRows[] = {
    {CLIENT_TARGETMOVE_STOP_REQ, true},
    {CLIENT_MOVE_STOP_REQ},
    {CLIENT_ACTION_REQ},
    {CLIENT_MOVE_POS_REQ, true},
    {CLIENT_CATCH_PROP_REQ, true},
    {CLIENT_CLICK_PROP_REQ, true},
    {CLIENT_EMOTICON_REQ, true},
    {CLIENT_ITEM_EQUIP_REQ, true},
    {CLIENT_USE_CUSTOM_ITEM_REQ, true},
    {CLIENT_USE_FASHION_ITEM_REQ, true},

    {PVP_CHOISE_CARD_REQ},

    {MMOGAME_MOVE_START_REQ},
    {MMOGAME_MOVE_STOP_REQ},
    {MMOGAME_TRANSFORM_SYNC_REQ},
    {MMOGAME_ACTION_REQ},
};

const Row* find(Protocol id) {
  const auto found = std::find_if(std::begin(kRows), std::end(kRows), [id](const Row& row) { return row.id == id; });
  return found != std::end(kRows) ? found : nullptr;
}

}  // namespace

std::optional<std::int64_t> speakerOf(const client::Packet& packet) {
  client::Packet copy = packet;  // reading moves on in it
  if (packet.GetID() == CLIENT_CHATTING_REQ) return client::message::ReadMessage<client::message::Chatting>(copy).idx;
  if (find(packet.GetID()) == nullptr) return std::nullopt;
  // The user is the first thing in the rows' messages, so the rest needn't be read.
  return copy.Read<std::int64_t>();
}

bool comesBack(Protocol id) {
  const Row* row = find(id);
  return row != nullptr && row->comesBack;
}

}  // namespace peers
