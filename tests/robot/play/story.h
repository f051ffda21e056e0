#pragma once

#include <atomic>
#include <chrono>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "peers/server/local_servers.h"
#include "tests/peers/server/kept_ports.h"
#include "tests/robot/play/client_process.h"

namespace robot {

// A script for one or several clients, each in a process of its own, and for the servers that all of them play on.
// Beside the robot's steps (tests/robot/robot.h):
//
//   start {"id":"mina"}     a client, with what earlier starts have left on its disk; the device may be described, and
//                           options of ./play may follow
//   start {"duel":true}     the shooting game's place is taken by a small game for two
//   start {"fast":true}     a device that draws 60 frames a second instead of 30
//   start {"tables":"tests/games/shooting/short"}  tables in that folder stand before the client's own
//   ann: start              another client: who has a name is also known by it to the servers
//   ann: tap "Play"         a step for this client; one without a name is for all of them, one after the other
//   ann: leave              it quits in order
//   ann: kill               it ends at once
//   ann: line off           its connections break, and it gets no new ones until "line on"
//   first two_new_players   the steps of that file in tests/play_through/beginnings; what follows the name takes the
//                           place of {0} in it
//   rush 7 duel A B         all clients tap at once and at random (7 chooses how) what they can see of A and B, until
//                           that scene runs on all of them; "early:A@B" only in the beginning, in the lobby with B
//   later 300               the clocks of all clients and of the servers move on by so many seconds
//   same cards.txt          what the clients have noted in that file is the same, as far as the shorter ones go
//   servers open 0          an order to the servers; see "servers help"
//   servers down            all of them end
//   servers up              they are back where they were, with the accounts that they had
//
// One clock holds for all: while a client does a step, the others and the games' servers go on. The only client needs
// no "start". Clients begin with the servers' date; "servers wait 300" moves the servers' clock alone, as seen from a
// device whose clock is slow.
class Story {
 public:
  struct Setup {
    std::string files;                 // a folder for the clients and the servers; it is emptied
    std::string pictures;              // empty: none are made
    std::vector<std::string> options;  // of ./play, for all clients
  };

  explicit Story(Setup setup);
  ~Story();

  std::string play(std::string_view script);  // empty where every step could be done

 private:
  struct Line;
  struct Step;
  static const Step kSteps[];
  using Clients = std::vector<std::unique_ptr<ClientProcess>>;

  std::string follow(std::string_view script);
  std::string perform(const Line& line);
  std::string start(const Line& line);
  std::string leave(const Line& line);
  std::string kill(const Line& line);
  std::string order(const Line& line);
  std::string later(const Line& line);
  std::string first(const Line& line);
  std::string rush(const Line& line);
  std::string same(const Line& line);
  std::string tell(const Line& line);

  Clients::iterator find(const std::string& name);
  std::string follow(ClientProcess& client, const std::string& step);
  std::string othersFrame(const ClientProcess& client);
  std::string date() const;  // as a step for a client
  void openServers();

  Setup setup_;
  std::atomic<int> frames_ = 0;  // that all clients have lived
  std::unique_ptr<peers::LocalServers> servers_;
  peers::KeptPorts ports_;
  std::string address_;
  std::chrono::milliseconds ahead_{};  // of this machine's clock
  Clients clients_;
  std::chrono::steady_clock::time_point nextFrame_{};
};

}  // namespace robot
