#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "app/application.h"
#include "peers/server/local_servers.h"
#include "tests/robot/robot.h"

namespace client {

// A script over several starts of one client, with servers that may go and come back. Beside the robot's steps:
//
//   start {"id":"mina"}   the client, with what earlier starts have left on its disk; the device may be described
//   servers open 0        an order to the servers; see its "help"
//   servers down          all of them end
//   servers up            they are back where they were, with the accounts that they had
//   opened update         the device was asked to open an address with that in it
class Story {
 public:
  // The folder for the client and the servers is emptied. Without a folder for pictures nothing is drawn.
  Story(const std::string& folder, std::string pictures);
  ~Story();

  std::string play(std::string_view script);  // empty where every step could be done

 private:
  bool start(const std::string& device);
  bool order(const std::string& words);
  bool opened(const std::string& address) const;
  void openServers();

  std::string folder_;
  std::string pictures_;
  std::unique_ptr<peers::LocalServers> servers_;
  peers::LocalServers::Ports ports_ = peers::LocalServers::kFreePorts;
  std::string address_;
  std::unique_ptr<Application> client_;
  std::unique_ptr<robot::Robot> robot_;
};

}  // namespace client
