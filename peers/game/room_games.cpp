#include "peers/game/room_games.h"

#include <algorithm>
#include <deque>
#include <utility>

#include "peers/game/player_directory.h"

namespace peers {

using namespace client::message;
using enum client::Protocol;

void RoomGames::received(Line& line, client::Packet& packet) {
  if (packet.GetID() == MMOGAME_CONNECT_REQ) return connect(line, ReadMessage<RoomConnect>(packet));
  if (packet.GetID() == MMOGAME_CONNECTION_CHECK_REQ) return comeBack(line, ReadMessage<RoomConnect>(packet));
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
      player.line = nullptr;
      player.lostSince = context_.now;
      tellAll(room, MMOGAME_ROOM_OUT_ACK, UserIdx{player.idx});
    }
  }
}

void RoomGames::tick() {
  for (auto& [id, room] : rooms_) {
    if (room.hideAndSeek) watch(room);
    std::erase_if(room.players, [this](const Player& player) {
      return player.line == nullptr && context_.now - player.lostSince >= context_.rules.lostPlace;
    });
  }
  std::erase_if(rooms_, [](const auto& entry) { return entry.second.players.empty(); });
}

// --- coming ---

RoomGames::Room& RoomGames::roomWithPlace() {
  for (auto& [id, room] : rooms_) {
    const bool free = static_cast<int>(room.players.size()) < context_.rules.roomSeats;
    if (free && room.hideAndSeek == newRoomsHide_ && room.state == kWaiting) return room;
  }
  Room& room = rooms_[++lastRoom_];
  room.id = lastRoom_;
  room.hideAndSeek = newRoomsHide_;
  return room;
}

void RoomGames::connect(Line& line, const RoomConnect& entry) {
  ended(line);
  for (auto& [id, room] : rooms_) {
    const auto old = std::find_if(room.players.begin(), room.players.end(),
                                  [&entry](const Player& player) { return player.idx == entry.idx; });
    if (old == room.players.end()) continue;
    if (Line* other = old->line) {
      ended(*other);
      other->close();
    }
    room.players.erase(old);
  }
  Room& room = roomWithPlace();
  std::int32_t seat = 0;
  const auto isTaken = [&seat](const Player& player) { return player.seat == seat; };
  while (std::any_of(room.players.begin(), room.players.end(), isTaken)) ++seat;
  line.idx = entry.idx;
  Player& player = room.players.emplace_back();
  player.idx = entry.idx;
  player.seat = seat;
  player.line = &line;
  player.name = entry.name;
  player.pose = entry.pose;
  line.send(MMOGAME_CONNECT_ACK, RoomConnected{.room = room.id, .seat = seat});
  sendOthers(room, player);
  const Appearance shown = context_.players.appearance(player.idx, player.name);
  tellAll(room, MMOGAME_ROOM_IN_ACK, entryOf(player, shown), &player);
}

void RoomGames::comeBack(Line& line, const RoomConnect& entry) {
  const auto found = rooms_.find(entry.stageOrRoom);
  const bool refused = std::exchange(refuseNext_, false) || found == rooms_.end();
  Player* player = nullptr;
  if (!refused) {
    for (Player& one : found->second.players) {
      if (one.idx == entry.idx) player = &one;
    }
  }
  if (player == nullptr) return line.send(MMOGAME_CONNECTION_CHECK_ACK, RoomReconnected{});
  Room& room = found->second;
  if (player->line != nullptr && player->line != &line) player->line->close();
  line.idx = entry.idx;
  player->line = &line;
  player->pose = entry.pose;
  line.send(MMOGAME_CONNECTION_CHECK_ACK,
            RoomReconnected{
                .accepted = true, .room = room.id, .seat = player->seat, .state = room.state, .param = room.seeker});
  sendOthers(room, *player);
  const Appearance shown = context_.players.appearance(player->idx, player->name);
  if (room.hideAndSeek) {
    tellAll(room, MMOGAME_ROOM_IN_ACK, entryOf(*player, shown), player);
  } else {
    // Its device doesn't tell that it spawns again; those of a list are spawned at once.
    RoomUserList list;
    list.items.push_back(entryOf(*player, shown));
    tellAll(room, MMOGAME_ROOM_USER_LIST_ACK, list, player);
  }
}

RoomUser RoomGames::entryOf(const Player& player, const Appearance& shown) {
  return {player.idx, player.seat, player.pose, player.dead, shown.name, {shown.look, {}}};
}

void RoomGames::sendOthers(const Room& room, const Player& player) {
  std::deque<Appearance> appearances;  // the entries point to their texts
  std::vector<RoomUser> users;
  for (const Player& other : room.players) {
    if (&other == &player || other.line == nullptr) continue;
    users.push_back(entryOf(other, appearances.emplace_back(context_.players.appearance(other.idx, other.name))));
  }
  player.line->sendList(MMOGAME_ROOM_USER_LIST_ACK, std::move(users));
}

// --- playing ---

void RoomGames::play(Room& room, Player& player, client::Packet& packet) {
  const auto relay = [&](client::Protocol id, bool toSender) {
    for (Player& other : room.players) {
      if (other.line != nullptr && (toSender || &other != &player)) other.line->relay(id, packet.GetBody());
    }
  };
  switch (packet.GetID()) {
    case CLIENT_CHATTING_REQ:
      return relay(CLIENT_CHATTING_ACK, true);
    case MMOGAME_MOVE_START_REQ:
      relay(MMOGAME_MOVE_START_ACK, false);
      break;
    case MMOGAME_TRANSFORM_SYNC_REQ:
      relay(MMOGAME_TRANSFORM_SYNC_ACK, false);
      break;
    case MMOGAME_ACTION_REQ:
      relay(MMOGAME_ACTION_ACK, false);
      break;
    case MMOGAME_MOVE_STOP_REQ: {
      const auto stop = ReadMessage<MoveStop>(packet);
      player.pose = stop.pose;
      return tellAll(room, MMOGAME_MOVE_STOP_ACK, RoomTransform{stop.idx, stop.pose}, &player);
    }
    default:
      if (room.hideAndSeek) lead(room, player, packet);
      return;
  }
  follow(player, packet);
}

void RoomGames::follow(Player& player, client::Packet& packet) {
  switch (packet.GetID()) {
    case MMOGAME_MOVE_START_REQ: {
      const auto move = ReadMessage<RoomMoveStart>(packet);
      player.pose = {move.position, move.rotation};
      break;
    }
    case MMOGAME_TRANSFORM_SYNC_REQ:
      player.pose = ReadMessage<RoomTransform>(packet).pose;
      break;
    default:
      player.pose = ReadMessage<RoomAction>(packet).pose;
      break;
  }
}

}  // namespace peers
