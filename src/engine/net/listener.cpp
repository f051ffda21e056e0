/*
 * Listens on a loopback port and hands each connection that comes in to a callback as a TcpSocket.
 * After open has succeeded, acceptNext waits for one connection, and goOn starts the next wait
 * until close has been called. The pending accept holds the Impl, which may therefore outlive its
 * TcpListener for a while.
 */
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <string>
#include <utility>

#include "engine/core/log.h"
#include "engine/net/io_thread.h"
#include "engine/net/socket.h"

namespace engine {

using asio::ip::tcp;

class TcpListener::Impl : public std::enable_shared_from_this<TcpListener::Impl> {
 public:
  Impl(std::weak_ptr<IoThread> thread, asio::io_context& context, Accepted accepted)
      : thread_(std::move(thread)), acceptor_(context), accepted_(std::move(accepted)) {}

  int open(int port) {
    asio::error_code error;
    acceptor_.open(tcp::v4(), error);
    // Has to be set before the bind to have an effect on it.
    if (!error) acceptor_.set_option(tcp::acceptor::reuse_address(true), error);
    if (!error) {
      acceptor_.bind({asio::ip::address_v4::loopback(), static_cast<unsigned short>(port)}, error);
    }
    if (!error) acceptor_.listen(tcp::acceptor::max_listen_connections, error);
    // Asks for the real port, since a request for port 0 lets the system choose one.
    if (!error) return acceptor_.local_endpoint(error).port();
    // A port that another program has taken needs no line here: the caller decides what that means.
    if (error != asio::error::address_in_use) {
      logWarning("port " + std::to_string(port) + " can't be listened on: " + error.message());
    }
    return 0;
  }

  void acceptNext() {
    acceptor_.async_accept([self = shared_from_this()](const asio::error_code& code, tcp::socket socket) {
      const std::shared_ptr<IoThread> thread = self->thread_.lock();
      if (self->closed_ || !thread) return;
      // The pause keeps a lasting error from turning into a busy loop.
      if (code) {
        // Out of handles, most likely: some may be free again soon.
        thread->after(0.1, [self] { self->goOn(); });
        return;
      }
      asio::error_code ignored;
      // release gives up the handle without closing it, so the new socket is its one owner. The
      // callback may destroy the listener, which is why goOn looks at closed_ afterwards.
      self->accepted_(TcpSocket::adopt(thread, socket.release(ignored)));
      self->goOn();
    });
  }

  void close() {
    // Set first, so that the accept cancelled below doesn't start another.
    closed_ = true;
    asio::error_code ignored;
    acceptor_.close(ignored);
  }

 private:
  void goOn() {
    if (!closed_) acceptNext();
  }

  std::weak_ptr<IoThread> thread_;  // the pending accept must not keep the thread alive
  tcp::acceptor acceptor_;
  Accepted accepted_;
  bool closed_ = false;
};

TcpListener::TcpListener(std::shared_ptr<IoThread> thread, int port, Accepted accepted)
    : thread_(std::move(thread)), impl_(std::make_shared<Impl>(thread_, thread_->context(), std::move(accepted))) {
  port_ = impl_->open(port);
  if (port_ != 0) impl_->acceptNext();
}

// Works on the calling thread and on a plain flag, so it belongs on the I/O thread or after that
// has stopped.
TcpListener::~TcpListener() { impl_->close(); }

}  // namespace engine
