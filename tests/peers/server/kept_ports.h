#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>

#include "peers/server/local_servers.h"

namespace peers {

// Free ports for servers that end and come back. A socket that doesn't listen stays on each, so that no other program
// gets it while they are down; clients are refused as if nobody were there.
class KeptPorts {
 public:
  KeptPorts() {
    for (std::size_t i = 0; i < ports_.size(); ++i) ports_[i] = keep(sockets_[i]);
  }
  ~KeptPorts() {
    for (const int socket : sockets_) close(socket);
  }
  KeptPorts(const KeptPorts&) = delete;
  KeptPorts& operator=(const KeptPorts&) = delete;

  LocalServers::Ports ports() const { return {ports_[0], ports_[1], ports_[2], ports_[3], ports_[4]}; }

 private:
  static int keep(int& socket) {
    socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int isShared = 1;  // with the server
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &isShared, sizeof isShared);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* const place = reinterpret_cast<sockaddr*>(&address);
    const bool isKept = bind(socket, place, size) == 0 && getsockname(socket, place, &size) == 0;
    return isKept ? ntohs(address.sin_port) : 0;
  }

  std::array<int, LocalServers::kPortCount> sockets_{};
  std::array<int, LocalServers::kPortCount> ports_{};
};

}  // namespace peers
