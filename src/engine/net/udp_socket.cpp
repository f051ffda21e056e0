/*
 * Exchanges IPv4 datagrams with one peer through a single asio socket. Arrivals are read in a loop
 * on the socket's own thread and reach the receiver only if they come from the target, while sends
 * go out directly on the caller's thread. One mutex covers the target and the socket calls of both
 * sides.
 */
#include "engine/net/udp_socket.h"

#include <array>
#include <asio/buffer.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/udp.hpp>
#include <cstring>
#include <mutex>
#include <optional>
#include <utility>

#include "engine/net/io_thread.h"

namespace engine {

using asio::ip::udp;

// The socket itself belongs to its thread; the mutex guards what both sides use.
class UdpSocket::Impl {
 public:
  Impl(int port, Received received) : received_(std::move(received)) {
    asio::error_code error;
    socket_.open(udp::v4(), error);
    if (!error) socket_.bind({udp::v4(), static_cast<unsigned short>(port)}, error);
    if (error) return;
    // Asked for again because port 0 lets the system choose; the early return above leaves 0 as
    // the mark of failure.
    port_ = socket_.local_endpoint(error).port();
    // A full send buffer then makes send() return false instead of blocking with the mutex held.
    socket_.non_blocking(true, error);
    listen();
  }
  // Comes before the members go, since a running handler uses the buffer, the receiver and the
  // socket.
  ~Impl() { thread_.stop(); }

  int port() const { return port_; }

  void setTarget(const std::optional<udp::endpoint>& target) {
    std::lock_guard lock(mutex_);
    target_ = target;
  }

  bool send(std::string_view datagram) {
    std::lock_guard lock(mutex_);
    if (port_ == 0 || !target_) return false;
    asio::error_code error;
    socket_.send_to(asio::buffer(datagram), *target_, 0, error);
    return !error;
  }

 private:
  void listen() {
    std::lock_guard lock(mutex_);
    socket_.async_receive_from(asio::buffer(buffer_), sender_, [this](const asio::error_code& error, std::size_t size) {
      if (error == asio::error::operation_aborted || error == asio::error::bad_descriptor) return;
      // isTarget() has released the mutex by the time the receiver runs, so the receiver may
      // itself call send() or setTarget().
      if (!error && isTarget(sender_)) received_({buffer_.data(), size});
      listen();
    });
  }

  bool isTarget(const udp::endpoint& sender) {
    std::lock_guard lock(mutex_);
    // An empty target equals no sender, so everything is dropped until one is set.
    return target_ == sender;
  }

  Received received_;
  std::array<char, 2048> buffer_;
  udp::endpoint sender_;
  std::mutex mutex_;
  std::optional<udp::endpoint> target_;
  int port_ = 0;
  IoThread thread_;
  // Declared after the thread whose context it uses, and so destroyed before it.
  udp::socket socket_{thread_.context()};
};

UdpSocket::UdpSocket(int port, Received received) : impl_(std::make_unique<Impl>(port, std::move(received))) {}
UdpSocket::~UdpSocket() = default;

int UdpSocket::port() const { return impl_->port(); }

void UdpSocket::setTarget(const IpAddress& address, int port) {
  asio::ip::address_v4::bytes_type bytes;
  std::memcpy(bytes.data(), address.bytes.data(), bytes.size());
  impl_->setTarget(udp::endpoint(asio::ip::address_v4(bytes), static_cast<unsigned short>(port)));
}

void UdpSocket::clearTarget() { impl_->setTarget(std::nullopt); }

bool UdpSocket::send(std::string_view datagram) { return impl_->send(datagram); }

}  // namespace engine
