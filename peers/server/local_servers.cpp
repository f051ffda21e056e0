/*
 * Builds the servers on a thread of their own and lets other threads reach them. Commands and
 * looks at the store are posted there by runThere(), which waits until they are done, so callers
 * see a plain call. The ports are read directly.
 */
#include "peers/server/local_servers.h"

#include "engine/core/log.h"
#include "engine/net/event.h"
#include "engine/net/io_thread.h"
#include "peers/server/servers.h"

namespace peers {

LocalServers::LocalServers(const Setup& setup) : asked_(setup.ports), thread_(std::make_shared<engine::IoThread>()) {
  // If the store can't be opened, runThere() logs the error and servers_ stays null, which is what
  // hasStore() tells.
  runThere([&] { servers_ = std::make_unique<Servers>(thread_, setup); });
}

// The thread must stand still before the members go, since servers_ is then destroyed on the
// caller's thread.
LocalServers::~LocalServers() { thread_->stop(); }

std::vector<int> LocalServers::takenPorts() const {
  std::vector<int> taken;
  const Ports open = ports();
  for (const auto port : {&Ports::web, &Ports::village, &Ports::cardBattle, &Ports::roomGames, &Ports::relay}) {
    // A port of 0 isn't open. Without servers all are 0, so each port asked for is listed.
    if (open.*port == 0) taken.push_back(asked_.*port);
  }
  return taken;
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

// Not to be called on the servers' thread, which would wait for itself.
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
  // The wait has no end, only warnings: the posted function uses variables of this call, which
  // must not return before it.
  constexpr int kAMinute = 60'000;
  while (!done.wait(kAMinute)) engine::logWarning("The local servers are busy");
}

}  // namespace peers
