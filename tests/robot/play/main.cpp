#include <iostream>

#include "engine/files/files.h"
#include "peers/server/local_servers.h"
#include "tests/robot/robot.h"

int main(int argc, char** argv) {
  std::string fault = "Usage: robot_play SCRIPT PICTURES [options of ./play]";
  const auto options = argc < 3 ? std::nullopt : client::parseLaunchOptions({argv + 3, argv + argc}, fault);
  const auto script = options ? engine::readFile(argv[1]) : std::nullopt;
  if (!script) {
    std::cerr << (options ? "There is no script " + std::string(argv[1]) : fault) << "\n";
    return 2;
  }
  const peers::LocalServers servers({.content = CLIENT_CONTENT, .ports = peers::LocalServers::kFreePorts});
  client::Application application(
      {.options = *options, .content = CLIENT_CONTENT, .serverInfo = servers.serverInfo()});
  fault = robot::Robot(application, argv[2]).play(*script);
  if (!fault.empty()) std::cerr << fault << "\n";
  return fault.empty() ? 0 : 1;
}
