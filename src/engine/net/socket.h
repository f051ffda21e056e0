#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <span>
#include <string>

#include "engine/net/address.h"

namespace engine {

class IoThread;

enum class SocketResult {
  Done,
  PeerClosed,  // the other side ended the connection in order
  Failed,
  Disposed,  // closed on this side meanwhile
};

// A TCP connection. All its work happens on an I/O thread, where it also calls back; the
// operations may be called from any thread and return at once. Nothing calls back after its
// destruction; one on a shared I/O thread has to be destroyed there.
class TcpSocket {
 public:
  using Done = std::function<void(SocketResult)>;
  using Received = std::function<void(SocketResult, std::size_t count)>;

  TcpSocket();  // with an I/O thread of its own
  explicit TcpSocket(std::shared_ptr<IoThread> thread);
  ~TcpSocket();
  TcpSocket(const TcpSocket&) = delete;
  TcpSocket& operator=(const TcpSocket&) = delete;
  // Takes over a connection that a listener accepted.
  static std::unique_ptr<TcpSocket> adopt(std::shared_ptr<IoThread> thread, int handle);

  void connect(const IpAddress& address, int port, Done done);
  // Waits for the next bytes, at most as many as fit. The buffer must stay until then.
  void receive(std::span<std::byte> buffer, Received done);
  // Texts leave whole and in the order of the calls.
  void send(std::string bytes, Done done = {});
  void setNoDelay(bool on);
  void close();

  bool connected() const;

 private:
  class Impl;
  std::shared_ptr<IoThread> thread_;
  std::shared_ptr<Impl> impl_;
};

// Accepts connections to this machine from itself and hands them over on its I/O thread.
class TcpListener {
 public:
  using Accepted = std::function<void(std::unique_ptr<TcpSocket>)>;

  // Port 0 takes a free one. Destroy it on the I/O thread, or when that has stopped.
  TcpListener(std::shared_ptr<IoThread> thread, int port, Accepted accepted);
  ~TcpListener();
  TcpListener(const TcpListener&) = delete;
  TcpListener& operator=(const TcpListener&) = delete;

  int port() const { return port_; }  // 0 when it couldn't be had

 private:
  class Impl;
  std::shared_ptr<IoThread> thread_;
  std::shared_ptr<Impl> impl_;
  int port_ = 0;
};

}  // namespace engine
