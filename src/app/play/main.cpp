/*
 * Starts the client from the command line: checks the words and the scene, finds or starts
 * servers, then runs the application. It returns 2 for a request that can't be met, 1 where the
 * picture can't be written, and 0 otherwise.
 */
#include <iostream>

#include "app/application.h"
#include "app/play/play_servers.h"
#include "engine/files/files.h"
#include "peers/entry/room_game_entry.h"

namespace {

bool sceneExists(const std::string& name) {
  const auto isIn = [&name](const char* part) {
    return engine::fileExists(std::string(CLIENT_CONTENT) + part + "/scenes/" + name + ".json");
  };
  return isIn("/builtin") || isIn("/bundles");
}

}  // namespace

int main(int argc, char** argv) {
  std::string fault;
  const auto options = client::parseLaunchOptions({argv + 1, argv + argc}, fault);
  if (!options) {
    std::cerr << fault << "\n";
    return 2;
  }
  if (!options->scene.empty() && !sceneExists(options->scene)) {
    std::cerr << "There is no scene \"" << options->scene << "\".\n";
    return 2;
  }
  // Declared before the application, so that the servers outlive the client that talks to them.
  const client::PlayServers servers(*options, CLIENT_CONTENT);
  client::Application application({.options = *options, .content = CLIENT_CONTENT, .serverInfo = servers.serverInfo()});
  servers.tell(engine::RelayClient::of(application.world()));
  peers::tellRoomGames(application.world(), servers.serverInfo());
  return application.run() ? 0 : 1;
}
