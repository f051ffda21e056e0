/*
 * Seats clients in rooms and passes on what each does to the others in his room. A connection
 * first asks for a new place or for its old one; connect() and comeBack() then tie line and player
 * together, show him who is there and introduce him. From then on received() finds the player by
 * his line and play() handles his messages. A lost connection leaves him in the room without a
 * line until tick() drops him, and rooms left empty go too.
 */
#include "peers/game/room_games.h"

#include <algorithm>
#include <deque>
#include <utility>

#include "peers/game/player_directory.h"

namespace peers {

using namespace client::message;
using enum client::Protocol;

namespace {

constexpr auto kSpawnAction = static_cast<std::uint8_t>(client::eVoxelWorldActor_Action::Spawn);
constexpr auto kCatchAction = static_cast<std::uint8_t>(client::eHideSeekActor_Action::PickPlayer);

}  // namespace

void RoomGames::received(Line& line, client::Packet& packet) {
  const bool comes = packet.GetID() == MMOGAME_CONNECT_REQ;
  if (comes || packet.GetID() == MMOGAME_CONNECTION_CHECK_REQ) {
    const auto entry = ReadMessage<RoomConnect>(packet);
    // One player a connection: otherwise a single client could fill the rooms with players that it invents.
    if (line.idx != 0 || entry.idx <= 0) return line.refuse("asks for a room as user " + std::to_string(entry.idx));
    return comes ? connect(line, entry) : comeBack(line, entry);
  }
  // What comes from a line that has no player in a room is dropped.
  for (auto& [id, room] : rooms_) {
    for (Player& player : room.players) {
      if (player.line == &line) return play(room, player, packet);
    }
  }
}

void RoomGames::ended(Line& line) {
  for (auto& [id, room] : rooms_) {
    for (Player& player : room.players) {
      if (player.line != &line) continue;
      // He keeps his place, so that comeBack() can give it to a new line. With the pointer cleared
      // first, tellAll() passes him over.
      player.line = nullptr;
      // From here on this counts the time without a connection, which isLost() compares with
      // lostPlace.
      player.since = context_.now;
      tellAll(room, MMOGAME_ROOM_OUT_ACK, UserIdx{player.idx});
    }
  }
}

void RoomGames::tick() {
  for (auto& [id, room] : rooms_) {
    if (room.hideAndSeek) watch(room);
    std::erase_if(room.players, [this](const Player& player) { return isLost(player); });
  }
  // Done after the lost players are gone, so a room ends in the same tick as its last player.
  std::erase_if(rooms_, [](const auto& entry) { return entry.second.players.empty(); });
}

bool RoomGames::isLost(const Player& player) const {
  return player.line == nullptr && context_.now - player.since >= context_.rules.lostPlace;
}

// --- coming ---

void RoomGames::enter(std::int64_t idx, bool hideAndSeek) {
  if (hideAndSeek) {
    hiders_.insert(idx);
  } else {
    hiders_.erase(idx);
  }
}

RoomGames::Room& RoomGames::roomWithPlace(bool hideAndSeek) {
  const auto seats = static_cast<std::size_t>(hideAndSeek ? context_.rules.hidePlayers : context_.rules.roomSeats);
  // The map is in the order of the ids, so older rooms fill up first.
  for (auto& [id, room] : rooms_) {
    if (room.hideAndSeek != hideAndSeek || room.state != State::Waiting) continue;
    // A match isn't kept waiting for one who may never come back.
    const auto gone = std::ranges::find(room.players, nullptr, &Player::line);
    const bool full = room.players.size() >= seats;
    // A full room will do only in hide-and-seek, and only if somebody there has lost his
    // connection. The allowance for newcomers is asked last, just for a room that has a place.
    if ((full && (!hideAndSeek || gone == room.players.end())) || !room.newcomers.take(context_.now)) continue;
    // The newcomer gets the place of the one without a connection, who will be refused if he tries
    // to come back to it.
    if (full) room.players.erase(gone);
    return room;
  }
  // Ids count up from 1 and aren't used again, so the id of a room that is gone can't bring a
  // returning player into a newer one.
  Room& room = rooms_[++lastRoom_];
  room.id = lastRoom_;
  room.hideAndSeek = hideAndSeek;
  return room;
}

void RoomGames::connect(Line& line, const RoomConnect& entry) {
  for (auto& [id, room] : rooms_) {
    const auto old = std::ranges::find(room.players, entry.idx, &Player::idx);
    if (old == room.players.end()) continue;
    if (Line* other = old->line) {
      // Takes the old line from the player at once, without waiting for the connection to end.
      // When it does end, ended() finds nobody with that line and the others aren't told twice.
      ended(*other);
      other->close();
    }
    // A running match keeps him in its list: the others are told later that he has gone.
    if (room.state == State::Waiting) room.players.erase(old);
  }
  Room& room = roomWithPlace(hiders_.contains(entry.idx));
  // The lowest free number: with seats 0, 1 and 3 taken he gets 2.
  std::int32_t seat = 0;
  while (std::ranges::find(room.players, seat, &Player::seat) != room.players.end()) ++seat;
  // This may move the players in memory, so pointers and references into the list from before
  // don't hold any more.
  Player& player = room.players.emplace_back();
  player.idx = entry.idx;
  player.seat = seat;
  player.name = context_.players.nameOf(entry.idx, entry.name);
  take(line, player, entry.pose);
  line.send(MMOGAME_CONNECT_ACK, RoomConnected{.room = room.id, .seat = seat});
  sendOthers(room, player);
  introduce(room, player);
}

void RoomGames::comeBack(Line& line, const RoomConnect& entry) {
  const auto found = rooms_.find(entry.stageOrRoom);
  // The order of a test is used up by the next attempt, even one for a room that doesn't exist.
  if (std::exchange(refuseNext_, false) || found == rooms_.end()) {
    return line.send(MMOGAME_CONNECTION_CHECK_ACK, RoomReconnected{});
  }
  Room& room = found->second;
  const auto player = std::ranges::find(room.players, entry.idx, &Player::idx);
  if (player == room.players.end() || !player->returns.take(context_.now)) {
    return line.send(MMOGAME_CONNECTION_CHECK_ACK, RoomReconnected{});
  }
  // The old connection may not have noticed its end yet. As take() then sets the new line, the
  // late end of the old one matches no player and isn't told as his leaving.
  if (player->line != nullptr) player->line->close();
  take(line, *player, entry.pose);
  player->spawned |= !room.hideAndSeek;  // there the devices don't tell it again, and it may have got lost
  line.send(MMOGAME_CONNECTION_CHECK_ACK,
            RoomReconnected{
                .accepted = true, .room = room.id, .seat = player->seat, .state = room.state, .param = room.seeker});
  sendOthers(room, *player);
  if (player->dead) repeatCatch(room, *player);
  introduce(room, *player);
}

// Told again, since the message may have been lost with the player's old connection.
void RoomGames::repeatCatch(const Room& room, const Player& caught) {
  const auto seeker = std::ranges::find(room.players, room.seeker, &Player::idx);
  if (seeker == room.players.end()) return;
  // Sent as an action of the seeker, with the caught player in longParam. His line is set, since
  // take() has run before.
  caught.line->send(
      MMOGAME_ACTION_ACK,
      RoomAction{.idx = seeker->idx, .action = kCatchAction, .pose = seeker->pose, .longParam = caught.idx});
}

// Ties both sides together: received() finds the player by his line, and line.idx is the user for
// whom the line may speak.
void RoomGames::take(Line& line, Player& player, const Pose& pose) {
  line.idx = player.idx;
  player.line = &line;
  player.since = context_.now;
  player.pose = pose;
}

// The entry points to the texts in shown, which therefore has to live until the entry is sent.
RoomUser RoomGames::entryOf(const Player& player, const Appearance& shown) {
  return {player.idx, player.seat, player.pose, player.dead, shown.name, {shown.look, {}}};
}

void RoomGames::introduce(Room& room, const Player& player) {
  const Appearance shown = context_.players.appearance(player.idx, player.name);
  const RoomUser user = entryOf(player, shown);
  const bool listed = player.spawned && !room.hideAndSeek;  // then he stands there at once, else when he spawns
  if (listed) return tellAll(room, MMOGAME_ROOM_USER_LIST_ACK, RoomUserList{{user}}, &player);
  tellAll(room, MMOGAME_ROOM_IN_ACK, user, &player);
}

void RoomGames::sendOthers(const Room& room, const Player& player) {
  // A deque leaves its elements where they are when it grows at the end; a vector could move them
  // and break the entries made before.
  std::deque<Appearance> appearances;  // the entries point to their texts
  std::vector<RoomUser> spawned, loading;
  for (const Player& other : room.players) {
    // Those without a line are left out, as the others have been told that they went.
    if (&other == &player || other.line == nullptr) continue;
    const Appearance& shown = appearances.emplace_back(context_.players.appearance(other.idx, other.name));
    (other.spawned ? spawned : loading).push_back(entryOf(other, shown));
  }
  // Goes out even when nobody has spawned, since sendList() sends at least one message. Those
  // still loading follow one by one.
  player.line->sendList(MMOGAME_ROOM_USER_LIST_ACK, std::move(spawned));
  for (const RoomUser& user : loading) player.line->send(MMOGAME_ROOM_IN_ACK, user);
}

// --- playing ---

void RoomGames::play(Room& room, Player& player, client::Packet& packet) {
  // Checked before the message is read, so what is too much changes nothing and reaches nobody.
  if (!player.messages.take(context_.now)) return player.line->refuse("sends more than anybody can play");
  switch (packet.GetID()) {
    case CLIENT_CHATTING_REQ:
      // Only the text is the client's; name and user are those of his place. The sender gets it
      // back too, unlike his moves and actions.
      return tellAll(room, CLIENT_CHATTING_ACK, Chatting{player.name, ReadMessage<Chatting>(packet).text, player.idx});
    case MMOGAME_MOVE_START_REQ: {
      const auto move = ReadMessage<RoomMoveStart>(packet);
      // Kept for those who come later: entryOf() shows him to them where he was last.
      player.pose = {move.position, move.rotation};
      return tellAll(room, MMOGAME_MOVE_START_ACK, move, &player);
    }
    case MMOGAME_TRANSFORM_SYNC_REQ: {
      const auto move = ReadMessage<RoomTransform>(packet);
      player.pose = move.pose;
      return tellAll(room, MMOGAME_TRANSFORM_SYNC_ACK, move, &player);
    }
    case MMOGAME_MOVE_STOP_REQ: {
      const auto stop = ReadMessage<MoveStop>(packet);
      player.pose = stop.pose;
      return tellAll(room, MMOGAME_MOVE_STOP_ACK, RoomTransform{stop.idx, stop.pose}, &player);
    }
    case MMOGAME_ACTION_REQ: {
      const auto action = ReadMessage<RoomAction>(packet);
      // A catch that isn't allowed ends here, before it changes the pose or reaches the others.
      if (room.hideAndSeek && action.action == kCatchAction && !mayCatch(room, player)) return;
      // Once set it stays, whatever actions follow. It decides in which list newcomers find him.
      player.spawned |= action.action == kSpawnAction;
      player.pose = action.pose;
      return tellAll(room, MMOGAME_ACTION_ACK, action, &player);
    }
    default:
      // All else matters in hide-and-seek only; in the free world it is ignored.
      if (room.hideAndSeek) lead(room, player, packet);
      return;
  }
}

}  // namespace peers
