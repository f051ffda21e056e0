#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "net/socket/protocol.h"
#include "net/socket/room_messages.h"
#include "net/socket/room_values.h"
#include "peers/game/allowance.h"
#include "peers/game/line.h"
#include "peers/game/service.h"

namespace peers {

struct Appearance;

// The games in rooms: the free voxel world, and hide-and-seek. Each device moves its own player and
// the others follow what is passed on. Only hide-and-seek is led from here.
class RoomGames : public Service {
 public:
  explicit RoomGames(GameContext& context) : context_(context) {}

  void received(Line& line, client::Packet& packet) override;
  void ended(Line& line) override;
  void tick() override;

  // Orders of a test.
  void enter(std::int64_t idx, bool hideAndSeek);  // the game for which he will ask for a room
  void fixNextSeeker(std::int64_t idx) { nextSeeker_ = idx; }
  void refuseNextReturn() { refuseNext_ = true; }
  void endAll(std::uint8_t result);

 private:
  using State = client::HideSeekState;
  using Result = client::eHideSeekResult;

  struct Player {
    std::int64_t idx = 0;
    std::int32_t seat = 0;
    Line* line = nullptr;  // none while the connection is lost
    double since = 0;      // when the line came, or was lost
    // To the others. A running player sends about fifteen a second; what lay in a slow line may come all at once.
    Allowance messages{200, 40};
    Allowance returns{10, 0.2};
    std::string name;
    client::message::Pose pose;
    bool spawned = false;  // else he is still loading
    bool dead = false;
    bool ready = false;
    std::uint8_t askedPhase = 0;
  };
  struct Room {
    std::int32_t id = 0;
    bool hideAndSeek = false;
    std::vector<Player> players;
    Allowance newcomers{12, 1};  // each costs the others a moment: who comes again and again gets into other rooms
    std::int32_t state = State::Waiting;
    std::int64_t seeker = 0;
    std::optional<double> phaseAsked;  // when the first player asked for the next phase
    double phaseStart = 0;
    std::int64_t catches = 0;
  };

  void connect(Line& line, const client::message::RoomConnect& entry);
  void comeBack(Line& line, const client::message::RoomConnect& entry);
  static void repeatCatch(const Room& room, const Player& caught);
  Room& roomWithPlace(bool hideAndSeek);
  void take(Line& line, Player& player, const client::message::Pose& pose);
  bool isLost(const Player& player) const;  // for good
  static client::message::RoomUser entryOf(const Player& player, const Appearance& shown);
  void introduce(Room& room, const Player& player);
  void sendOthers(const Room& room, const Player& player);
  void play(Room& room, Player& player, client::Packet& packet);

  void lead(Room& room, Player& player, client::Packet& packet);
  void chooseSeeker(Room& room);
  void startPhase(Room& room);
  static bool mayCatch(const Room& room, const Player& player);
  static void catchPlayer(Room& room, std::int64_t caught);
  void watchLoading(Room& room) const;
  void watch(Room& room);
  void finish(Room& room, Result result);

  template <class Message>
  static void tellAll(Room& room, client::Protocol id, const Message& message, const Player* but = nullptr) {
    for (Player& player : room.players) {
      if (player.line != nullptr && &player != but) player.line->send(id, message);
    }
  }

  GameContext& context_;
  std::map<std::int32_t, Room> rooms_;
  std::int32_t lastRoom_ = 0;
  std::set<std::int64_t> hiders_;  // who enters hide-and-seek; all others want the free world
  std::int64_t nextSeeker_ = 0;
  bool refuseNext_ = false;
};

}  // namespace peers
