#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/net/address.h"

namespace engine {

// Datagrams between a port of this device and one other device. Nobody else is heard, and nobody at all before the
// target is set. The receiver is called on a thread of the socket's own, and no more once the socket is gone.
class UdpSocket {
 public:
  using Received = std::function<void(std::string_view datagram)>;

  UdpSocket(int port, Received received);  // 0 takes a free one
  ~UdpSocket();
  UdpSocket(const UdpSocket&) = delete;
  UdpSocket& operator=(const UdpSocket&) = delete;

  int port() const;                                    // 0 when it couldn't be had
  void setTarget(const IpAddress& address, int port);  // IPv4
  void clearTarget();
  bool send(std::string_view datagram);  // false without a target, or when it can't leave

 private:
  class Impl;
  std::unique_ptr<Impl> impl_;
};

}  // namespace engine
