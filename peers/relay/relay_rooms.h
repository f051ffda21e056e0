#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/relay/relay_message.h"

namespace peers {

struct RelayRoom;

// Somebody who is connected. Numbers of members begin at 1.
struct RelayGuest {
  std::string nickname{};
  RelayRoom* room = nullptr;
  std::int32_t member = 0;
  std::function<void(const engine::RelayMessage&)> send;
};

struct RelayRoom {
  std::string name;
  std::int32_t mostMembers = 2;
  bool open = true;
  std::int32_t lastMember = 0;
  std::vector<RelayGuest*> guests{};  // the first one is the master
  // Created objects and kept calls, in order, for those who come later.
  struct Kept {
    std::int32_t sender;
    engine::RelayMessage message;
  };
  std::vector<Kept> kept{};
};

// Who is with whom, and who hears what. Knows nothing of the game that is played.
class RelayRooms {
 public:
  void receive(RelayGuest& guest, const engine::RelayMessage& message);
  void leave(RelayGuest& guest);  // also for one whose connection has ended
  void failNextCreation(int code) { failCode_ = code; }

 private:
  RelayRoom* find(const std::string& name) const;
  void create(RelayGuest& guest, const engine::RelayMessage& message);
  void join(RelayGuest& guest, const std::string& name);
  void enter(RelayGuest& guest, RelayRoom& room, bool created);
  void pass(RelayGuest& guest, engine::RelayMessage message);

  std::vector<std::unique_ptr<RelayRoom>> rooms_;
  int failCode_ = 0;
};

}  // namespace peers
