#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/net/socket.h"

namespace peers {

class Line;
class Service;
struct GameContext;

// Where the clients of one service connect. Asks them now and then whether they are still there.
class Port {
 public:
  Port(std::shared_ptr<engine::IoThread> thread, int number, GameContext& context, Service& service);
  ~Port();

  int number() const { return listener_.port(); }
  void tick();
  int cut(std::int64_t idx);  // 0 = everybody; gives how many lines

 private:
  void accept(std::unique_ptr<engine::TcpSocket> socket);
  void end(Line& line);

  std::shared_ptr<engine::IoThread> thread_;
  GameContext& context_;
  Service& service_;
  std::vector<std::unique_ptr<Line>> lines_;
  engine::TcpListener listener_;
};

}  // namespace peers
