/*
 * Gives a TCP socket whose methods can be called from other threads while the work is done on the
 * I/O thread. The outer class wraps each call in a function that run() brings there, and results
 * come back on that thread through callbacks. Sends go through a queue and are written one after
 * another. Three atomic flags cross between the threads: whether it is connected, closed, or no
 * longer to call back.
 */
#include "engine/net/socket.h"

#include <asio/buffer.hpp>
#include <asio/dispatch.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/write.hpp>
#include <atomic>
#include <cstring>
#include <deque>
#include <utility>

#include "engine/net/io_thread.h"

namespace engine {
namespace {

using asio::ip::tcp;

tcp::endpoint endpointOf(const IpAddress& address, int port) {
  const auto number = static_cast<unsigned short>(port);
  if (address.isV6) return {asio::ip::address_v6(address.bytes), number};
  asio::ip::address_v4::bytes_type bytes;
  // An IPv4 address takes up the first four of the bytes.
  std::memcpy(bytes.data(), address.bytes.data(), bytes.size());
  return {asio::ip::address_v4(bytes), number};
}

}  // namespace

// Lives on the I/O thread: every pending operation holds it. Only the atomic flags are touched from elsewhere.
class TcpSocket::Impl : public std::enable_shared_from_this<TcpSocket::Impl> {
 public:
  explicit Impl(asio::io_context& context) : context_(context), socket_(context) {}

  // Runs a member's work on the I/O thread; at once when called there.
  template <class Work>
  void run(Work work) {
    // The shared pointer keeps the Impl alive until the work has run, even if its TcpSocket is
    // destroyed first.
    asio::dispatch(context_, [self = shared_from_this(), work = std::move(work)]() mutable { work(*self); });
  }

  void adopt(int handle) {
    asio::error_code error;
    // The handle is taken as IPv4, which is what the listener opens.
    socket_.assign(tcp::v4(), handle, error);
    connected_ = !error;
  }

  void connect(const tcp::endpoint& endpoint, Done done) {
    // close() may have marked the socket from another thread while this call was still on its way.
    if (closed_) return finish(done, SocketResult::Disposed);
    asio::error_code error;
    if (!socket_.is_open()) socket_.open(endpoint.protocol(), error);
    if (error) return finish(done, SocketResult::Failed);
    socket_.async_connect(endpoint, [self = shared_from_this(), done = std::move(done)](const asio::error_code& code) {
      // A socket closed during the attempt must not appear connected, even if the attempt
      // succeeded.
      self->connected_ = !code && !self->closed_;
      self->finish(done, self->resultOf(code));
    });
  }

  void receive(std::span<std::byte> buffer, Received done) {
    // Ends as soon as some bytes are there, so count may be less than the buffer holds. The buffer
    // isn't copied and has to last until the operation ends.
    socket_.async_read_some(
        asio::buffer(buffer.data(), buffer.size()),
        [self = shared_from_this(), done = std::move(done)](const asio::error_code& code, std::size_t count) {
          if (code) self->connected_ = false;
          if (!self->silent_) done(self->resultOf(code), count);
        });
  }

  void send(std::string bytes, Done done) {
    queue_.push_back({std::move(bytes), std::move(done)});
    // A size of 1 means that nothing was being written. With A under way, B makes it 2 and waits
    // for A's completion to start it; two writes at once could mix their bytes.
    if (queue_.size() == 1) writeNext();
  }

  void setNoDelay(bool on) {
    // On a socket that isn't open yet this fails unnoticed, so it belongs after the connect or
    // adopt.
    asio::error_code ignored;
    socket_.set_option(tcp::no_delay(on), ignored);
  }

  // Runs on the caller's thread, ahead of the real close, so that connected() turns false at once.
  void markClosed() {
    closed_ = true;
    connected_ = false;
  }

  void close() {
    asio::error_code ignored;
    // The other side gets an end in order, not a reset, for what was sent before.
    socket_.shutdown(tcp::socket::shutdown_both, ignored);
    socket_.close(ignored);
  }

  void silence() { silent_ = true; }
  bool connected() const { return connected_; }

 private:
  struct Outgoing {
    std::string bytes;
    Done done;
  };

  void writeNext() {
    // asio just points to the text, so it stays in the queue until written. Adding at the back of
    // a deque doesn't move the entries before it.
    asio::async_write(socket_, asio::buffer(queue_.front().bytes),
                      [self = shared_from_this()](const asio::error_code& code, std::size_t) {
                        if (code) self->connected_ = false;
                        const Done done = std::move(self->queue_.front().done);
                        self->queue_.pop_front();
                        // The next text first: the callback may add more behind it.
                        if (!self->queue_.empty()) self->writeNext();
                        self->finish(done, self->resultOf(code));
                      });
  }

  SocketResult resultOf(const asio::error_code& code) const {
    // Tested first, because closing makes pending operations end with an error that would
    // otherwise count as Failed.
    if (closed_) return SocketResult::Disposed;
    if (!code) return SocketResult::Done;
    return code == asio::error::eof ? SocketResult::PeerClosed : SocketResult::Failed;
  }

  void finish(const Done& done, SocketResult result) const {
    // A caller that doesn't care about the result may pass an empty function.
    if (done && !silent_) done(result);
  }

  asio::io_context& context_;
  tcp::socket socket_;
  std::deque<Outgoing> queue_;
  std::atomic<bool> connected_ = false;
  std::atomic<bool> closed_ = false;
  std::atomic<bool> silent_ = false;
};

TcpSocket::TcpSocket() : TcpSocket(std::make_shared<IoThread>()) {}

TcpSocket::TcpSocket(std::shared_ptr<IoThread> thread)
    : thread_(std::move(thread)), impl_(std::make_shared<Impl>(thread_->context())) {}

TcpSocket::~TcpSocket() {
  // Before the close, so that the operations it cancels don't call back into an owner that is
  // going away.
  impl_->silence();
  close();
}

std::unique_ptr<TcpSocket> TcpSocket::adopt(std::shared_ptr<IoThread> thread, int handle) {
  auto socket = std::make_unique<TcpSocket>(std::move(thread));
  // Works on the socket directly, without run(), so it is to be called on the I/O thread, as the
  // listener does.
  socket->impl_->adopt(handle);
  return socket;
}

void TcpSocket::connect(const IpAddress& address, int port, Done done) {
  // The endpoint is made here, on the caller's thread, so the address need not outlive the call.
  impl_->run([endpoint = endpointOf(address, port), done = std::move(done)](Impl& impl) mutable {
    impl.connect(endpoint, std::move(done));
  });
}

void TcpSocket::receive(std::span<std::byte> buffer, Received done) {
  impl_->run([buffer, done = std::move(done)](Impl& impl) mutable { impl.receive(buffer, std::move(done)); });
}

void TcpSocket::send(std::string bytes, Done done) {
  impl_->run([bytes = std::move(bytes), done = std::move(done)](Impl& impl) mutable {
    impl.send(std::move(bytes), std::move(done));
  });
}

void TcpSocket::setNoDelay(bool on) {
  impl_->run([on](Impl& impl) { impl.setNoDelay(on); });
}

void TcpSocket::close() {
  // Marked first, then closed on the I/O thread: operations that end in between already report
  // Disposed.
  impl_->markClosed();
  impl_->run([](Impl& impl) { impl.close(); });
}

// Tells what the last operation found; a peer that has gone shows up once a read or write fails.
bool TcpSocket::connected() const { return impl_->connected(); }

}  // namespace engine
