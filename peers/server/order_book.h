#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>

#include "engine/net/http_server.h"

namespace peers {

class Store;

// Notices who pays anew for what has been paid already, because the answer to that was lost.
class OrderBook {
 public:
  using CarryOut = std::function<engine::HttpServer::Reply(const engine::HttpServer::Request&)>;

  OrderBook(Store& store, std::string key) : store_(store), key_(std::move(key)) {}

  engine::HttpServer::Reply watch(const engine::HttpServer::Request& request, bool isHeard, const CarryOut& carryOut);
  const std::string& paidTwice() const { return paidTwice_; }  // a line for each

 private:
  void forgetSeen(std::string deed);
  std::string wanted(const engine::HttpServer::Request& request) const;

  Store& store_;
  std::string key_;                             // of the cipher
  std::map<std::string, std::string> unheard_;  // the order's number, by what was wanted
  std::string paidTwice_;
};

}  // namespace peers
