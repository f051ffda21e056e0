/*
 * Carries messages between one client's socket and the server. Incoming bytes are cut into
 * messages, checked and given to the received callback, and the next read starts only after that;
 * when reading fails or the client breaks a limit, the ended callback follows. Outgoing packets
 * are sealed, may meet a fault ordered by a test, and then go out at once or wait in held_ or
 * late_. Timers keep a weak pointer to the socket as a sign that the line still exists.
 */
#include "peers/game/line.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/core/steady_time.h"
#include "engine/net/io_thread.h"
#include "engine/net/socket.h"
#include "peers/game/faults.h"

namespace peers {

using client::Packet;
using client::Protocol;

namespace {

// A client that stays below these never notices them; one above them is cut off before the others feel it.
constexpr double kBurst = 500;
constexpr double kMessagesPerSecond = 250;
constexpr std::size_t kLongestUnread = 4u << 20;

}  // namespace

Line::Line(std::unique_ptr<engine::TcpSocket> socket, std::shared_ptr<engine::IoThread> thread, Faults& faults)
    : thread_(std::move(thread)), faults_(faults), messages_(kBurst, kMessagesPerSecond), socket_(std::move(socket)) {
  socket_->setNoDelay(true);
}

Line::~Line() = default;

void Line::start(Received received, Ended ended) {
  received_ = std::move(received);
  ended_ = std::move(ended);
  receive();
}

void Line::ask() {
  ++asked;
  send(Protocol::CLIENT_KEEP_ALIVE_ACK, client::message::Nothing{});
}

void Line::relay(Protocol id, std::string_view body) {
  Packet packet(id);
  packet.WriteBytes(body);
  send(packet);
}

void Line::close() { socket_->close(); }

void Line::refuse(std::string_view deed) {
  // Only the first refusal on a line is logged, so a client that repeats itself can't fill the
  // log.
  if (std::exchange(refused_, true)) return;
  engine::logWarning("User " + std::to_string(idx) + " " + std::string(deed) + ": this is refused");
}

void Line::send(Packet& packet) {
  if (packet.IsOverfull()) {
    engine::logError("Message " + std::to_string(static_cast<int>(packet.GetID())) + " is too long to be sent");
    return;
  }
  std::string bytes(packet.Seal());
  if (const auto fault = faults_.take(idx, packet.GetID())) {
    if (fault->kind == Fault::Kind::Drop) return;
    if (fault->kind == Fault::Kind::WrongChecksum) ++bytes[5];
    // This raises delays_ before the check below, so the delayed message itself is held as well.
    if (fault->kind == Fault::Kind::Delay) hold(fault->seconds);
  }
  if (delays_ > 0) {
    // While late_ still has messages, new ones queue behind them even if the lag is 0 again;
    // otherwise they would overtake.
    held_.push_back(std::move(bytes));
  } else if (faults_.lag > 0 || !late_.empty()) {
    transmitLater(std::move(bytes));
  } else {
    transmit(std::move(bytes));
  }
}

// No later message overtakes one that takes long.
void Line::hold(double seconds) {
  ++delays_;
  thread_->after(seconds, [this, socket = std::weak_ptr(socket_)] {
    // Delays may overlap: with 2 and 5 seconds ordered together, the first timer only counts down
    // and the second releases everything. The socket is checked first, since delays_ is gone with
    // the line.
    if (socket.expired() || --delays_ > 0) return;
    for (std::string& bytes : std::exchange(held_, {})) transmit(std::move(bytes));
  });
}

void Line::transmitLater(std::string bytes) {
  late_.emplace_back(faults_.clock() + faults_.lag, std::move(bytes));
  // Only the first entry starts the timer, which then renews itself until the queue is empty; more
  // would run side by side.
  if (late_.size() == 1) waitForLate();
}

// Looks again and again, since the clock may be a test's own: nobody can tell how long it takes.
void Line::waitForLate() {
  constexpr double kLook = 0.0005;
  thread_->after(kLook, [this, socket = std::weak_ptr(socket_)] {
    if (socket.expired()) return;
    for (; !late_.empty() && late_.front().first <= faults_.clock(); late_.pop_front()) {
      transmit(std::move(late_.front().second));
    }
    if (!late_.empty()) waitForLate();
  });
}

void Line::transmit(std::string bytes) {
  const std::size_t size = bytes.size();
  *unread_ += size;
  if (*unread_ > kLongestUnread) {
    // Warns when this message crosses the limit, not for those that find it exceeded already.
    if (*unread_ - size <= kLongestUnread) engine::logWarning("A client doesn't read and is cut off");
    return close();
  }
  // The callback keeps its own copy of the counter's pointer and doesn't touch the line, which may
  // be gone by then.
  socket_->send(std::move(bytes), [unread = unread_, size](engine::SocketResult) { *unread -= size; });
}

void Line::receive() {
  socket_->receive(stream_.GetRoom(), [this](engine::SocketResult result, std::size_t count) {
    if (result == engine::SocketResult::Done && takeMessages(count)) {
      receive();
    } else {
      const Ended ended = ended_;  // it may destroy this line
      ended(*this);
    }
  });
}

bool Line::takeMessages(std::size_t count) {
  bool flooded = false;
  const bool sound = stream_.Receive(count, [this, &flooded](std::string_view message) {
    // Once the limit is hit, the remaining messages of this read are skipped.
    flooded = flooded || !messages_.take(engine::steadySeconds());
    if (flooded) return;
    // The same packet is filled again for each message, so a receiver must copy what it wants to
    // keep.
    packet_.CopyBuffer(message);
    if (packet_.IsValidCRC()) {
      received_(*this, packet_);
    } else {
      // A wrong checksum costs only this message; the line stays open, unlike after flooding or an
      // overlong message.
      engine::logWarning("A client sent a message with a wrong checksum");
    }
  });
  if (!sound) engine::logWarning("A client announced a message that is too long");
  if (flooded) engine::logWarning("A client floods the server and is cut off");
  return sound && !flooded;
}

}  // namespace peers
