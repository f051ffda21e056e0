/*
 * Keeps the relay's rooms and passes messages between the guests in them. receive() sorts by kind:
 * some are answered at once, some change who is in which room, and objects and calls go through
 * pass() to the others. Rooms hold plain pointers to their guests, so leave() has to run before a
 * guest is destroyed. What is kept in a room is played to those who enter later.
 */
#include "peers/relay/relay_rooms.h"

#include <utility>

#include "engine/core/find.h"

namespace peers {

using engine::RelayMessage;
using Kind = RelayMessage::Kind;

void RelayRooms::receive(RelayGuest& guest, const RelayMessage& message) {
  switch (message.kind) {
    case Kind::Hello:
      guest.nickname = message.name;
      return guest.send({Kind::Welcome});
    case Kind::Ping:
      return guest.send(message);
    case Kind::CreateRoom:
      return create(guest, message);
    case Kind::JoinRoom:
      return join(guest, message.name);
    case Kind::LeaveRoom:
      leave(guest);
      return guest.send({Kind::Left});
    case Kind::OpenRoom:
      if (guest.room) guest.room->open = message.flag;
      return;
    case Kind::MakeObject:
    case Kind::Call:
      return pass(guest, message);
    default:
      return;
  }
}

RelayRoom* RelayRooms::find(const std::string& name) const { return engine::findBy(rooms_, name, &RelayRoom::name); }

void RelayRooms::create(RelayGuest& guest, const RelayMessage& message) {
  constexpr int kOtherReason = 32760;
  // The ordered failure is used up by this attempt and goes before the real reasons, which are
  // checked only while the code is 0.
  int code = std::exchange(failCode_, 0);
  if (code == 0 && find(message.name)) code = RelayMessage::kNameExists;
  if (code == 0 && guest.room) code = kOtherReason;
  if (code != 0) return guest.send({.kind = Kind::CreateFailed, .number = code});
  rooms_.push_back(std::make_unique<RelayRoom>(RelayRoom{.name = message.name, .mostMembers = message.number}));
  enter(guest, *rooms_.back(), true);
}

void RelayRooms::join(RelayGuest& guest, const std::string& name) {
  RelayRoom* room = guest.room ? nullptr : find(name);
  // Whoever is in a room already gets no room here and fails, too. cmp_greater_equal compares
  // across signs: a limit of -1 counts as full instead of as a huge number.
  if (!room || !room->open || std::cmp_greater_equal(room->guests.size(), room->mostMembers)) {
    return guest.send({Kind::JoinFailed});
  }
  enter(guest, *room, false);
}

void RelayRooms::enter(RelayGuest& guest, RelayRoom& room, bool created) {
  guest.room = &room;
  // Numbers aren't given twice in a room: when 2 has left, the next guest is 3.
  guest.member = ++room.lastMember;
  const RelayMessage entered{.kind = Kind::Member, .member = guest.member, .name = guest.nickname};
  for (RelayGuest* other : room.guests) {
    other->send(entered);
    guest.send({.kind = Kind::Member, .member = other->member, .name = other->nickname});
  }
  room.guests.push_back(&guest);
  guest.send(entered);
  // The newcomer hears of all members before this, and of the kept messages after it, so their
  // senders who were there are known by then.
  guest.send({.kind = Kind::Joined, .member = guest.member, .number = room.guests.front()->member, .flag = created});
  for (const RelayRoom::Kept& kept : room.kept) guest.send(kept.message);
}

void RelayRooms::leave(RelayGuest& guest) {
  RelayRoom* room = std::exchange(guest.room, nullptr);
  if (!room) return;
  std::erase(room->guests, &guest);
  // Later guests would otherwise get objects of a member who is gone.
  std::erase_if(room->kept, [&guest](const RelayRoom::Kept& kept) { return kept.sender == guest.member; });
  if (room->guests.empty()) {
    std::erase_if(rooms_, [room](const auto& one) { return one.get() == room; });
    return;
  }
  // With the leaver erased, the longest-standing guest is in front and so the master: when 1
  // leaves 1, 2 and 3, it is 2.
  const RelayMessage left{.kind = Kind::MemberLeft, .member = guest.member, .number = room->guests.front()->member};
  for (RelayGuest* other : room->guests) other->send(left);
}

void RelayRooms::pass(RelayGuest& guest, RelayMessage message) {
  if (!guest.room) return;
  // In a call, member names the receiver, 0 being all the others. It has to be read before the
  // sender's number replaces it.
  const std::int32_t receiver = message.kind == Kind::Call ? message.member : 0;
  message.member = guest.member;
  for (RelayGuest* other : guest.room->guests) {
    if (other != &guest && (receiver == 0 || receiver == other->member)) other->send(message);
  }
  if (message.kind == Kind::MakeObject || message.flag) guest.room->kept.push_back({guest.member, std::move(message)});
}

}  // namespace peers
