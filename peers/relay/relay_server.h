#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/net/socket.h"
#include "peers/relay/relay_service.h"

namespace peers {

// The relay service on a port. Everything runs on one thread; destroy it there, or when that has stopped.
class RelayServer {
 public:
  explicit RelayServer(std::shared_ptr<engine::IoThread> thread, int port = 12300);  // 0 takes a free one
  ~RelayServer();

  int port() const { return listener_.port(); }
  std::string command(std::string_view line);  // only on the server's thread

 private:
  struct Connection;

  void accept(std::unique_ptr<engine::TcpSocket> socket);
  void listen(Connection& connection);
  bool take(Connection& connection, std::size_t count);
  void end(Connection& connection);
  void advance();
  void watch();
  void later(double seconds, std::function<void()> work);

  std::shared_ptr<engine::IoThread> thread_;
  std::shared_ptr<int> alive_ = std::make_shared<int>();  // timers look whether the server is still there
  bool hurries_ = false;
  RelayService service_;
  std::vector<std::unique_ptr<Connection>> connections_;
  engine::TcpListener listener_;
};

}  // namespace peers
