#pragma once

#include <memory>
#include <string>

#include "engine/relay/relay_client.h"

namespace peers {
class LocalServers;
}

namespace client {

struct LaunchOptions;

// The servers that a start plays on: another machine's, those that another client has started here, or its own.
class PlayServers {
 public:
  PlayServers(const LaunchOptions& options, const std::string& content);
  ~PlayServers();

  const std::string& serverInfo() const { return serverInfo_; }
  void tell(engine::RelayClient& relay) const;  // its place isn't in the server information

 private:
  bool startHere(const std::string& content);  // false: all clients of this machine meet on the first one's servers

  std::unique_ptr<peers::LocalServers> own_;
  std::string serverInfo_;
  std::string host_ = "127.0.0.1";
};

}  // namespace client
