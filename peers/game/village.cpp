/*
 * Keeps who is where in the village and tells those who share a place about each other.
 * enterVillage() admits a user, finds him a place and lets him arrive. changeRoom() takes him out
 * and notes the new place, where he appears once loadingComplete() is called. leave() clears up
 * behind him, whether he enters anew, changes the room or loses his line. tick() changes day and
 * night and moves the vehicles that have riders.
 */
#include "peers/game/village.h"

#include <algorithm>
#include <deque>

#include "engine/core/log.h"
#include "peers/game/player_directory.h"

namespace peers {

using namespace client::message;
using enum client::Protocol;

void Village::ended(Line& line) {
  const auto found = users_.find(line.idx);
  // The user may have come again on another line; the end of the old one must not remove him then.
  if (found == users_.end() || found->second.line != &line) return;
  leave(found->second);
  users_.erase(found);
}

// --- coming ---

Village::User& Village::admit(Line& line, const EnterVillage& entry) {
  // A line can enter again as somebody else: then its former user leaves first.
  if (line.idx != entry.idx) ended(line);
  User& user = users_[entry.idx];
  if (user.line != nullptr) {
    leave(user);
    if (user.line != &line) {
      // With 0 the old line can no longer act for the user, and its end finds nobody to remove.
      user.line->idx = 0;
      user.line->close();
    }
  }
  line.idx = entry.idx;
  user.idx = entry.idx;
  user.line = &line;
  user.name = context_.players.nameOf(entry.idx, entry.name);
  user.pose = entry.pose;
  return user;
}

void Village::enterVillage(Line& line, client::Packet& packet, client::Protocol answer) {
  const auto entry = ReadMessage<EnterVillage>(packet);
  if (entry.idx <= 0) {
    engine::logWarning("A client came to the village without a user");
    return line.close();
  }
  User& user = admit(line, entry);
  // The wanted channel if it has a place, else the first that has one. When all are full he gets
  // channel 0 even so.
  user.at = {entry.stage, hasPlace(entry.stage, entry.channel) ? entry.channel : freeChannel(entry.stage), 0};
  if (entry.ownTent) {
    pitch(user, *entry.ownTent);
  } else if (const auto tent = tents_.find(entry.tent); tent != tents_.end()) {
    // A tent that stands decides the place: its stage and channel replace those that the client
    // named.
    user.at = tent->second.outside;
    user.at.tent = entry.tent;
  } else {
    // The number of a tent that is gone is kept, so that arrive() sends him out of it. A negative
    // one becomes 0, which is outdoors.
    user.at.tent = std::max<std::int64_t>(entry.tent, 0);
  }
  line.send(answer, VillageEntry{0, entryOf(user)});
  arrive(user);
}

void Village::loadingComplete(User& user, const Pose& pose) {
  user.pose = pose;
  user.line->send(CLIENT_LOADING_COMPLETE_ACK, entryOf(user));
  // After enterVillage() he is present already and just gets the lists again. After changeRoom()
  // he isn't, and the others hear of him now.
  if (user.present) {
    sendLists(user);
  } else {
    arrive(user);
  }
}

void Village::arrive(User& user) {
  user.present = true;
  sendLists(user);
  const Appearance shown = context_.players.appearance(user.idx, user.name);
  tellOthers(user, CLIENT_ROOM_IN_ACK, VillageUserIn{entryOf(user, shown), shown.pet > 0, shown.pet, shown.petName});
  if (user.at.tent == 0) return;
  tellTentCount(user.at.tent);
  // Taken down meanwhile.
  if (!tents_.contains(user.at.tent)) user.line->send(CLIENT_TENT_OUT_ACK, Nothing{});
}

StageEntry Village::entryOf(const User& user) {
  StageEntry entry{user.at.channel, day_, weather_, {}};
  const auto room = props_.find({user.at.stage, user.at.channel});
  // Props belong to the room outdoors, so one in a tent is told of none.
  if (user.at.tent != 0 || room == props_.end()) return entry;
  for (const auto& [id, prop] : room->second) {
    NetPropState& state = entry.props.emplace_back(NetPropState{id, prop.position, prop.station, {}});
    state.riders.assign(prop.riders.begin(), prop.riders.end());
  }
  return entry;
}

VillageUser Village::entryOf(const User& user, const Appearance& shown) {
  return {user.idx, user.pose, user.aniState, user.seat, user.seatPlace, shown.name, {shown.look, {}}};
}

void Village::sendLists(const User& user) {
  std::deque<Appearance> appearances;  // the entries point to their texts
  std::vector<VillageUser> users;
  std::vector<VillageUserPet> pets;
  for (const auto& [idx, other] : users_) {
    // The tent is part of the place: those inside and those outside don't see each other.
    if (!other.present || other.at != user.at || &other == &user) continue;
    const Appearance& shown = appearances.emplace_back(context_.players.appearance(idx, other.name));
    users.push_back(entryOf(other, shown));
    if (shown.pet > 0) pets.push_back({idx, shown.pet, shown.petName});
  }
  // The client seats the riders of vehicles after the first part of the list.
  std::stable_partition(users.begin(), users.end(), [this](const VillageUser& one) { return rides(one.idx); });
  std::vector<TentState> tents;
  for (const auto& [owner, tent] : tents_) {
    if (tent.outside == user.at) tents.push_back(stateOf(owner, tent));
  }
  user.line->sendList(CLIENT_ROOM_USER_LIST_ACK, std::move(users));
  user.line->sendList(CLIENT_ROOM_PET_LIST_ACK, std::move(pets));
  user.line->sendList(CLIENT_TENT_LIST_ACK, std::move(tents));
}

// --- going ---

void Village::changeRoom(User& user, const RoomChange& change) {
  // Channel -1 keeps the present one. It is read here, since leave() resets the place.
  const Place target{change.stage, change.channel == -1 ? user.at.channel : change.channel, 0};
  // A refusal comes before anything has changed, so he stays where he is. The order of a test is
  // used up by it.
  if (std::exchange(refuseNext_, false) || !hasPlace(target.stage, target.channel)) {
    return user.line->send(CLIENT_ROOM_CHANGE_ACK, Single<std::int32_t>{-1});
  }
  leave(user);
  // Has to follow leave(), which would wipe it out. He stays hidden until loadingComplete().
  user.at = target;
  user.line->send(CLIENT_ROOM_CHANGE_ACK, Single<std::int32_t>{0});
}

void Village::leave(User& user) {
  if (user.present) tellOthers(user, CLIENT_ROOM_OUT_ACK, UserIdx{user.idx});
  getOff(user);
  // Emptied before the users are counted below, so that he isn't counted himself.
  const Place last = std::exchange(user.at, Place());
  user.present = false;
  user.seat = -1;
  user.aniState = kStands;
  // A tent goes by the idx of its owner, so it is taken down when he leaves it.
  if (last.tent == user.idx) {
    strikeTent(user.idx);
  } else if (last.tent != 0) {
    tellTentCount(last.tent);
  } else if (usersAt(last) == 0) {
    // The last one outdoors takes the state of the props with him; those in tents don't count as
    // being in the room.
    props_.erase({last.stage, last.channel});
  }
}

int Village::usersAt(const Place& place) const {
  // Counts those still loading as well, so their places aren't given away meanwhile.
  return static_cast<int>(
      std::count_if(users_.begin(), users_.end(), [&place](const auto& user) { return user.second.at == place; }));
}

bool Village::hasPlace(std::int32_t stage, std::int32_t channel) const {
  const bool known = channel >= 0 && channel < context_.rules.channels;
  return known && usersAt({stage, channel, 0}) < context_.rules.roomPlaces;
}

std::int32_t Village::freeChannel(std::int32_t stage) const {
  for (std::int32_t channel = 0; channel < context_.rules.channels; ++channel) {
    if (hasPlace(stage, channel)) return channel;
  }
  return 0;
}

// --- day and night, for all rooms alike ---

void Village::setDay(bool day, std::uint8_t weather) {
  day_ = day;
  weather_ = weather;
  // Starts the length anew, also when the change was ordered and not due.
  dayChange_ = context_.now;
  for (auto& [idx, user] : users_) {
    // The others learn day and weather from entryOf() when they have loaded.
    if (user.present) user.line->send(CLIENT_DAY_CHANGE_ACK, DayChange{day_, weather_});
  }
}

void Village::tick() {
  if (context_.now - dayChange_ >= context_.rules.dayLength) {
    setDay(!day_, static_cast<std::uint8_t>(context_.random.range(0, client::kWeatherCount)));
  }
  for (auto& [room, props] : props_) {
    for (auto& [id, prop] : props) {
      // Without riders a vehicle stands still, however long ago it arrived.
      if (prop.riders.empty()) continue;
      const Vehicle& vehicle = context_.rules.vehicles.at(id);
      // With the defaults of Vehicle, one that arrived at 100 settles at 102 and drives on at 105.
      // If a late tick finds both due, it settles first.
      if (!prop.settled && context_.now >= prop.arrival + vehicle.settling) settle(prop);
      if (context_.now >= prop.arrival + vehicle.stay) drive(room, id, prop);
    }
  }
}

}  // namespace peers
