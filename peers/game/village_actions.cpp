/*
 * Turns what a client sends into changes of its User record and messages to those in the same
 * place. received() takes entries first, then needs a known user, and hands on to act() only what
 * comes from one who is present. act() relays the requests that come back, then handle() does the
 * rest of the work. The flags halted and landed wait in the record until a stop message uses them
 * up. Props are kept by room: board() and getOff() change the riders, drive() picks the next
 * station, and settle() marks the riders as landed.
 */
#include <algorithm>

#include "peers/game/player_directory.h"
#include "peers/game/speaker.h"
#include "peers/game/village.h"

namespace peers {

using namespace client::message;
using enum client::Protocol;

void Village::received(Line& line, client::Packet& packet) {
  // Both can come from a line that has no user yet, so they are looked at before the search below.
  switch (packet.GetID()) {
    case CLIENT_FIRST_INFO_REQ:
      return enterVillage(line, packet, CLIENT_FIRST_INFO_ACK);
    case CLIENT_CONNECTION_CHECK_REQ:
      return enterVillage(line, packet, CLIENT_CONNECTION_CHECK_ACK);
    default:
      break;
  }
  const auto found = users_.find(line.idx);
  if (found == users_.end()) return;
  User& user = found->second;
  switch (packet.GetID()) {
    case CLIENT_ROOM_CHANGE_REQ:
      return changeRoom(user, ReadMessage<RoomChange>(packet));
    case CLIENT_LOADING_COMPLETE_REQ:
      return loadingComplete(user, ReadMessage<Pose>(packet));
    default:
      break;
  }
  // Until the client has loaded the place, everything else is dropped without an answer.
  if (user.present) act(user, packet);
}

void Village::act(User& user, client::Packet& packet) {
  if (comesBack(packet.GetID())) {
    // An answer has to be numbered right after its request. The body goes out as it came, to the
    // sender as well, and before handle() can change the user's place, so it reaches those who
    // were around when the request came.
    const auto answer = static_cast<client::Protocol>(static_cast<int>(packet.GetID()) + 1);
    for (auto& [idx, other] : users_) {
      if (other.present && other.at == user.at) other.line->relay(answer, packet.GetBody());
    }
  }
  handle(user, packet);
}

void Village::handle(User& user, client::Packet& packet) {
  // Any other message means that the user has gone on, so the coming stop needs no correction for
  // the others. CLIENT_TARGETMOVE_STOP_REQ sets the flag again below.
  if (packet.GetID() != CLIENT_MOVE_STOP_REQ && packet.GetID() != CLIENT_KEEP_ALIVE_REQ) user.halted = false;
  switch (packet.GetID()) {
    case CLIENT_CHATTING_REQ:
      return tellAll(user.at, CLIENT_CHATTING_ACK, Chatting{user.name, ReadMessage<Chatting>(packet).text, user.idx});
    case CLIENT_ACTION_REQ:
      return doAction(user, ReadMessage<Action>(packet));
    case CLIENT_MOVE_POS_REQ:
      return walk(user, ReadMessage<MovePos>(packet).target);
    case CLIENT_CLICK_PROP_REQ: {
      const auto click = ReadMessage<ClickProp>(packet);
      user.seat = click.prop;
      user.seatPlace = click.playPos;
      user.landed = false;  // as in walk()
      return;
    }
    case CLIENT_TARGETMOVE_STOP_REQ:
      user.halted = true;
      return;
    case CLIENT_MOVE_STOP_REQ: {
      const auto stop = ReadMessage<MoveStop>(packet);
      user.pose = stop.pose;
      // The others' copies of the avatar may have stopped a step away, so they are told the exact place.
      const bool landed = stop.aniState == kStands && std::exchange(user.landed, false);
      // The exchange stands first so that halted is cleared even where landed is true. A stop in
      // another state than kStands leaves landed set for a later one.
      if (std::exchange(user.halted, false) || landed) {
        tellOthers(user, CLIENT_MOVE_POS_ACK, MovePos{user.idx, stop.pose.position, false});
      }
      // With a negative state the last one stays.
      if (stop.aniState >= 0) user.aniState = stop.aniState;
      return;
    }
    // The sender has done these already: its own echo would do them twice.
    case CLIENT_PET_EQUIP_REQ:
      return tellOthers(user, CLIENT_PET_EQUIP_ACK, PetEquipEcho{user.idx, ReadMessage<PetEquip>(packet)});
    case CLIENT_PET_GROW_REQ:
      return tellOthers(user, CLIENT_PET_GROW_ACK, UserIdx{user.idx});
    case CLIENT_NAMECHANGE_REQ:
      user.name = context_.players.nameOf(user.idx, ReadMessage<Single<std::string_view>>(packet).value);
      return tellOthers(user, CLIENT_NAMECHANGE_ACK, NameChangeEcho{user.idx, user.name});
    case CLIENT_PROP_POS_REQ: {
      const auto moved = ReadMessage<PropPos>(packet);
      if (Prop* prop = propAt(user.at, moved.prop)) prop->position = moved.position;
      return;
    }
    case CLIENT_PROP_ADDUSER_REQ:
      return board(user, ReadMessage<PropAddUser>(packet));
    case CLIENT_PROP_DELUSER_REQ:
      return getOff(user);
    case CLIENT_TENT_USE_REQ:
      return useTent(user, ReadMessage<TentUse>(packet));
    case CLIENT_TENT_CLICK_REQ:
      return clickTent(user, ReadMessage<TentClick>(packet));
    case CLIENT_KEEP_ALIVE_REQ:
      return;
    default:
      // act() has relayed these already, so only messages that nobody handles are refused.
      if (comesBack(packet.GetID())) return;
      return user.line->refuse("sends message " + std::to_string(static_cast<int>(packet.GetID())) + " to the village");
  }
}

// Who arrives meanwhile sees it where the walk ends.
void Village::walk(User& user, const engine::Vec3& target) {
  const engine::Vec3 way = target - user.pose.position;
  // The height is left out of the direction, so that the avatar doesn't tilt on a slope. The way
  // has to be taken before the old position is overwritten here.
  user.pose = {target, engine::lookRotation({way.x, 0, way.z})};
  user.aniState = kStands;
  user.seat = -1;
  user.landed = false;  // the others' copies go there, too
}

void Village::doAction(User& user, const Action& action) {
  user.pose = action.pose;
  if (action.action == client::MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP) {
    user.seat = -1;
    user.aniState = kStands;
    user.landed = true;  // a turning seat may face elsewhere on each device
  }
  ActionEcho echo{action, 0};
  if (IsDiceAction(action.action)) {
    // The dice actions have to follow DICE1 without a gap, in the order of kDiceSides.
    const int sides = kDiceSides[action.action - client::MMO_ACTOR_ACTION_DICE1];
    // An ordered value serves for one throw and is cut down to the die: 9 on six sides gives 6.
    // Zero or less leaves it to chance.
    const int fixed = std::exchange(nextDie_, 0);
    echo.die = static_cast<std::uint8_t>(fixed > 0 ? std::min(fixed, sides) : context_.random.range(1, sides + 1));
  }
  tellAll(user.at, CLIENT_ACTION_ACK, echo);
}

// --- props ---

Village::Prop* Village::propAt(const Place& place, std::int64_t id) {
  if (place.tent != 0) return nullptr;
  Props& props = props_[{place.stage, place.channel}];
  // A prop that is known is found even in a full room. An unknown one is made on the spot while
  // there are fewer than 100, so merely asking adds it.
  return props.contains(id) || props.size() < kMostProps ? &props[id] : nullptr;
}

void Village::board(User& user, const PropAddUser& boarding) {
  if (!context_.rules.vehicles.contains(boarding.prop)) return;
  Prop* prop = propAt(user.at, boarding.prop);
  if (prop == nullptr) return;
  // Getting off first keeps a user from riding two props of the room. It comes after the checks,
  // so one who is refused stays on the old prop; the pointer remains valid, as nothing is removed
  // from the map of props.
  getOff(user);
  prop->position = boarding.position;
  // For a first rider at 55 on a boat that came at 40, arrival becomes 55; on one that is under
  // way until 60 it stays 60. Later riders don't move it.
  if (prop->riders.empty()) prop->arrival = std::max(prop->arrival, context_.now);
  prop->riders.insert(user.idx);
}

void Village::drive(const Room& room, std::int64_t id, Prop& prop) {
  const auto found = context_.rules.vehicles.find(id);
  if (found == context_.rules.vehicles.end()) return;
  const Vehicle& vehicle = found->second;
  const int stations = static_cast<int>(vehicle.approaches.size());
  // Adding at least 1 leads away from the present station: with 3 stations, from 2 and a draw of
  // 2, it is (2 + 2) % 3 = 1. With a single station the remainder is 0 again.
  const int next = (prop.station + context_.random.range(1, std::max(stations, 2))) % stations;
  // This needs the old station, so it comes before the new one is stored.
  prop.arrival = context_.now + vehicle.travelTime(prop.station, static_cast<std::size_t>(next));
  prop.station = static_cast<std::uint8_t>(next);
  prop.settled = false;
  tellAll({room.first, room.second, 0}, CLIENT_PROP_PATH_ACK, PropPath{static_cast<std::int32_t>(id), prop.station});
}

// Who came while it was under way knows only roughly where on it the riders stand.
void Village::settle(Prop& prop) {
  prop.settled = true;
  // at() throws for an unknown user, so whoever is taken out of users_ must have been taken out of
  // the riders before.
  for (const std::int64_t rider : prop.riders) users_.at(rider).landed = true;
}

void Village::getOff(const User& user) {
  const auto room = props_.find({user.at.stage, user.at.channel});
  if (room == props_.end()) return;
  for (auto& [id, prop] : room->second) prop.riders.erase(user.idx);
}

bool Village::rides(std::int64_t idx) const {
  for (const auto& [room, props] : props_) {
    for (const auto& [id, prop] : props) {
      if (prop.riders.contains(idx)) return true;
    }
  }
  return false;
}

void Village::driveVehicle(std::int64_t prop) {
  // The same id can stand in several rooms, and each of them draws its own next station.
  for (auto& [room, props] : props_) {
    if (const auto found = props.find(prop); found != props.end()) drive(room, prop, found->second);
  }
}

}  // namespace peers
