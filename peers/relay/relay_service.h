#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/random.h"
#include "peers/relay/relay_rooms.h"

namespace peers {

// The relay's rooms. Tests can order delays and other troubles of a bad line for the messages.
// Moves with its own clock alone and knows nothing of sockets.
class RelayService {
 public:
  // How a client is reached.
  struct Line {
    std::function<void(const std::string& message)> send;
    std::function<void()> close;  // the line's owner then calls leave()
  };
  struct Guest;

  RelayService();
  ~RelayService();

  Guest* enter(Line line);  // none where the client is refused
  void receive(Guest& guest, std::string_view message);
  void leave(Guest& guest);
  // Sends what has waited long enough, and lets go of clients who have been silent for too long.
  void advance(double now);
  bool waiting() const;  // messages are held back

  // An order of a test, such as "delay 50"; "help" lists them all.
  std::string command(std::string_view line);

 private:
  struct Delayed {
    double due;
    bool outward;  // to the client, or what it sent
    engine::RelayMessage message;
  };
  // How far away a client is, in seconds.
  struct Way {
    double delay = 0;   // from one client to another one like it
    double jitter = 0;  // at most so much more
  };
  struct Command;
  static const Command kCommands[];

  void travel(Guest& guest, bool outward, const engine::RelayMessage& message);
  void deliver(Guest& guest, const Delayed& delayed);
  void flush(Guest& guest, std::deque<Delayed>& queue);
  template <class Act>
  void each(int member, Act act);  // 0: everybody
  void setWay(double Way::*part, int milliseconds, int member);

  RelayRooms rooms_;
  std::vector<std::unique_ptr<Guest>> guests_;
  engine::Random random_;
  double now_ = 0;
  Way way_;  // of newcomers
  int refusals_ = 0;
};

}  // namespace peers
