#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/net/http_server.h"

namespace engine {
class Json;
}

namespace peers {

class Store;
struct Operation;

// The web game server: takes the requests below "/api/" and answers each from the store.
class WebServer {
 public:
  WebServer(Store& store, std::string key) : store_(store), key_(std::move(key)) {}

  engine::HttpServer::Reply answer(const engine::HttpServer::Request& request);

  // For tests: the next request of this operation isn't carried out. Without a result, the reply lacks it.
  void refuseNext(const std::string& operation, std::optional<int> result) { refusals_[operation] = result; }
  void refuseNothing() { refusals_.clear(); }

 private:
  std::string run(const Operation& operation, engine::Json asked, std::int64_t order);
  std::optional<std::string> answered(std::int64_t player, std::int64_t order);
  bool hasSession(std::int64_t player, std::int64_t session);
  std::optional<std::string> takeRefusal(std::string_view operation);
  engine::HttpServer::Reply takeFile(const engine::HttpServer::Request& request);

  Store& store_;
  std::string key_;  // of the cipher, 32 bytes
  std::map<std::string, std::optional<int>, std::less<>> refusals_;
};

}  // namespace peers
