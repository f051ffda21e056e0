#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/net/http_server.h"
#include "peers/content/content_server.h"
#include "peers/game/game_server.h"
#include "peers/relay/relay_server.h"
#include "peers/server/http_mishaps.h"
#include "peers/server/local_servers.h"
#include "peers/server/order_book.h"
#include "peers/server/store_players.h"
#include "peers/store/store.h"
#include "peers/web/web_server.h"

namespace peers {

// What LocalServers has on its thread. Everything here is for that thread, but may be destroyed
// once it has stopped.
class LocalServers::Servers {
 public:
  Servers(std::shared_ptr<engine::IoThread> thread, const Setup& setup);

  Ports ports() const;
  std::string command(std::string_view line);

  Store store;

 private:
  struct Command;
  static const Command kCommands[];

  void answer(const engine::HttpServer::Request& request, const engine::HttpServer::Respond& respond);
  std::string packed(const std::string& text, const engine::HttpServer::Request& request) const;
  engine::HttpServer::Reply carryOut(const engine::HttpServer::Request& request, bool isHeard);
  engine::HttpServer::Reply route(const engine::HttpServer::Request& request);

  std::shared_ptr<engine::IoThread> thread_;
  StorePlayers players_{store};
  std::string key_;  // of the cipher
  WebServer web_;
  ContentServer content_;
  HttpMishaps mishaps_;
  OrderBook orders_{store, key_};
  GameServer games_;
  RelayServer relay_;
  engine::HttpServer http_;  // last, since requests may come at once and need all above
};

}  // namespace peers
