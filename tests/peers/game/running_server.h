#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/net/event.h"
#include "engine/net/io_thread.h"
#include "peers/game/game_server.h"
#include "peers/game/player_directory.h"

namespace peers {

// A game server on free ports, on its own thread.
class RunningServer {
 public:
  explicit RunningServer(PlayerDirectory& players, const GameRules& rules = {}, GameServer::Ports ports = {0, 0, 0},
                         GameServer::SecondsNow clock = {})
      : server_(std::make_unique<GameServer>(thread_, players, rules, ports, std::move(clock))) {}
  ~RunningServer() { thread_->stop(); }

  GameServer* operator->() const { return server_.get(); }

  // Looks at the server, or its store, from its own thread.
  void look(const std::function<void()>& function) {
    engine::Event done;
    thread_->post([&] {
      function();
      done.set();
    });
    ASSERT_TRUE(done.wait(5000));
  }
  void order(const std::string& line) {
    look([&] { EXPECT_EQ(server_->command(line), "ok") << line; });
  }

 private:
  std::shared_ptr<engine::IoThread> thread_ = std::make_shared<engine::IoThread>();
  std::unique_ptr<GameServer> server_;
};

}  // namespace peers
