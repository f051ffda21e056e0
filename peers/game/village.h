#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <utility>

#include "net/socket/protocol.h"
#include "net/socket/village_messages.h"
#include "net/socket/village_values.h"
#include "peers/game/line.h"
#include "peers/game/service.h"

namespace peers {

struct Appearance;

// The village: users in rooms and tents. A client asks for everything that its avatar does; the
// answer to all in the room, itself included, is what moves it.
class Village : public Service {
 public:
  explicit Village(GameContext& context) : context_(context) {}

  void received(Line& line, client::Packet& packet) override;
  void ended(Line& line) override;
  void tick() override;

  // Orders of a test.
  void setDay(bool day, std::uint8_t weather);
  void refuseNextChange() { refuseNext_ = true; }
  void fixNextDie(int value) { nextDie_ = value; }
  void driveVehicle(std::int64_t prop);

 private:
  // Inside a tent, stage and channel are those of the room where it stands.
  struct Place {
    std::int32_t stage = -1;
    std::int32_t channel = -1;
    std::int64_t tent = 0;  // its owner; 0 = outside
    bool operator==(const Place& other) const {
      return tent == other.tent && (tent != 0 || (stage == other.stage && channel == other.channel));
    }
  };
  struct User {
    std::int64_t idx = 0;
    Line* line = nullptr;
    std::string name;
    Place at;
    bool present = false;  // false while the client loads the place
    client::message::Pose pose;
    std::int32_t aniState = 0;
    std::int32_t seat = -1;
    std::uint8_t seatPlace = 0;
    bool halted = false;  // on its way, and has done nothing since
    bool landed = false;  // with a boat or off a seat, and hasn't stood still since
  };
  struct Tent {
    Place outside;
    engine::Vec3 position{0};
    std::int32_t item = 0;
    std::string title, password;
  };
  // A ball that was moved, or a vehicle.
  struct Prop {
    engine::Vec3 position{0};
    std::uint8_t station = 0;
    std::set<std::int64_t> riders;
    double arrival = 0;  // of the boat, or of its first rider since then
    bool settled = false;
  };
  using Props = std::map<std::int64_t, Prop>;

  static constexpr std::int32_t kStands = client::MMO_ACTOR_ANISTATE_IDLE;
  using Room = std::pair<std::int32_t, std::int32_t>;  // stage and channel
  static constexpr std::size_t kMostProps = 100;       // a room's props travel in one message

  // Coming and going
  void enterVillage(Line& line, client::Packet& packet, client::Protocol answer);
  void changeRoom(User& user, const client::message::RoomChange& change);
  void loadingComplete(User& user, const client::message::Pose& pose);
  User& admit(Line& line, const client::message::EnterVillage& entry);
  void arrive(User& user);
  void leave(User& user);
  bool hasPlace(std::int32_t stage, std::int32_t channel) const;
  std::int32_t freeChannel(std::int32_t stage) const;
  int usersAt(const Place& place) const;
  client::message::StageEntry entryOf(const User& user);
  static client::message::VillageUser entryOf(const User& user, const Appearance& shown);
  void sendLists(const User& user);

  // What users do
  void act(User& user, client::Packet& packet);
  void handle(User& user, client::Packet& packet);
  static void walk(User& user, const engine::Vec3& target);
  void doAction(User& user, const client::message::Action& action);
  void board(User& user, const client::message::PropAddUser& boarding);
  void drive(const Room& room, std::int64_t id, Prop& prop);
  void settle(Prop& prop);
  void getOff(const User& user);
  bool rides(std::int64_t idx) const;
  Prop* propAt(const Place& place, std::int64_t id);  // none where there are too many

  // Tents
  void pitch(User& user, const client::message::TentPitch& tent);
  void useTent(User& user, const client::message::TentUse& use);
  void clickTent(User& user, const client::message::TentClick& click);
  void strikeTent(std::int64_t owner);
  void tellTentCount(std::int64_t owner);
  client::message::TentState stateOf(std::int64_t owner, const Tent& tent) const;

  // To those who have loaded the place.
  template <class Message>
  void tellAll(const Place& place, client::Protocol id, const Message& message) {
    for (auto& [idx, user] : users_) {
      if (user.present && user.at == place) user.line->send(id, message);
    }
  }
  template <class Message>
  void tellOthers(const User& from, client::Protocol id, const Message& message) {
    for (auto& [idx, user] : users_) {
      if (user.present && user.at == from.at && &user != &from) user.line->send(id, message);
    }
  }

  GameContext& context_;
  std::map<std::int64_t, User> users_;
  std::map<std::int64_t, Tent> tents_;  // by owner
  std::map<Room, Props> props_;         // while somebody is in the room
  bool day_ = true;
  std::uint8_t weather_ = 0;
  double dayChange_ = context_.now;
  bool refuseNext_ = false;
  int nextDie_ = 0;
};

}  // namespace peers
