#pragma once

#include <cstdlib>
#include <string>

#include "engine/files/files.h"
#include "peers/server/local_servers.h"
#include "tests/robot/robot.h"

namespace robot {

// The client of one player, with servers of its own. Set CLIENT_PICTURES to a folder to look at the screens, too.
struct PlayedClient {
  PlayedClient(const std::string& folder, const std::string& who)
      : files(folder),
        application({.options = {.offscreen = true, .player = who},
                     .content = CLIENT_CONTENT,
                     .serverInfo = servers.serverInfo(),
                     .files = files,
                     .window = pictures() != nullptr,
                     .sound = false,
                     .clock = engine::Clock::Source::Manual}) {}

  static const char* pictures() { return std::getenv("CLIENT_PICTURES"); }

  std::string files;
  bool fresh = engine::removeFolder(files);
  peers::LocalServers servers{{.content = CLIENT_CONTENT, .ports = peers::LocalServers::kFreePorts}};
  client::Application application;
  Robot player{application, pictures() ? pictures() : ""};
};

}  // namespace robot
