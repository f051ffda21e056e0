#include <array>
#include <atomic>
#include <deque>
#include <mutex>

#include "engine/core/log.h"
#include "engine/core/steady_time.h"
#include "engine/net/socket.h"
#include "engine/relay/relay_line.h"
#include "engine/relay/relay_message.h"

namespace engine {
namespace {

class RelaySocket : public RelayLine {
 public:
  RelaySocket(const IpAddress& address, int port) {
    socket_.connect(address, port, [this](SocketResult result) {
      if (result != SocketResult::Done) {
        state_ = State::Ended;
        return;
      }
      socket_.setNoDelay(true);
      state_ = State::Open;
      listen();
    });
  }

  State state() const override { return state_; }
  double time() const override { return steadySeconds(); }
  void send(const std::string& message) override { socket_.send(RelayStream::frame(message)); }

  std::optional<Arrival> receive() override {
    std::lock_guard lock(mutex_);
    if (arrived_.empty()) return std::nullopt;
    Arrival first = std::move(arrived_.front());
    arrived_.pop_front();
    return first;
  }

 private:
  void listen() {
    socket_.receive(buffer_, [this](SocketResult result, std::size_t count) {
      if (result == SocketResult::Done && take(count)) return listen();
      state_ = State::Ended;
    });
  }

  bool take(std::size_t count) {
    stream_.add({reinterpret_cast<const char*>(buffer_.data()), count});
    std::lock_guard lock(mutex_);
    while (std::optional<std::string> message = stream_.next()) arrived_.push_back({std::move(*message), time()});
    if (stream_.broken()) logWarning("The relay service announced a message that is too long");
    return !stream_.broken();
  }

  std::array<std::byte, 4096> buffer_;
  RelayStream stream_;
  std::atomic<State> state_ = State::Opening;
  std::mutex mutex_;
  std::deque<Arrival> arrived_;
  TcpSocket socket_;  // goes first: nothing calls back after that
};

}  // namespace

std::unique_ptr<RelayLine> openRelayLine(const IpAddress& address, int port) {
  return std::make_unique<RelaySocket>(address, port);
}

}  // namespace engine
