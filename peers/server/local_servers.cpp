#include "peers/server/local_servers.h"

#include "engine/core/log.h"
#include "engine/net/event.h"
#include "engine/net/io_thread.h"
#include "peers/server/servers.h"

namespace peers {

LocalServers::LocalServers(const Setup& setup) : thread_(std::make_shared<engine::IoThread>()) {
  runThere([&] { servers_ = std::make_unique<Servers>(thread_, setup); });
}

LocalServers::~LocalServers() { thread_->stop(); }

bool LocalServers::running() const {
  const Ports open = ports();
  return open.web != 0 && open.village != 0 && open.cardBattle != 0 && open.roomGames != 0 && open.relay != 0;
}

std::string LocalServers::serverInfo() const { return "http://127.0.0.1:" + std::to_string(ports().web) + "/cdn/"; }

LocalServers::Ports LocalServers::ports() const { return servers_ ? servers_->ports() : kFreePorts; }

std::string LocalServers::command(std::string_view line) {
  std::string answer = "the servers don't run";
  if (servers_) runThere([&] { answer = servers_->command(line); });
  return answer;
}

void LocalServers::look(const std::function<void(Store&)>& function) {
  if (servers_) runThere([&] { function(servers_->store); });
}

void LocalServers::runThere(const std::function<void()>& function) {
  engine::Event done;
  thread_->post([&] {
    try {
      function();
    } catch (const DatabaseError& error) {
      engine::logError(std::string("The local servers' store: ") + error.what());
    }
    done.set();
  });
  constexpr int kAMinute = 60'000;
  while (!done.wait(kAMinute)) engine::logWarning("The local servers are busy");
}

}  // namespace peers
