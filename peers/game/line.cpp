#include "peers/game/line.h"

#include "engine/core/log.h"
#include "engine/net/io_thread.h"
#include "engine/net/socket.h"
#include "peers/game/faults.h"

namespace peers {

using client::Packet;
using client::Protocol;

Line::Line(std::unique_ptr<engine::TcpSocket> socket, std::shared_ptr<engine::IoThread> thread, Faults& faults)
    : thread_(std::move(thread)), faults_(faults), socket_(std::move(socket)) {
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

void Line::send(Packet& packet) {
  if (packet.IsOverfull()) {
    engine::logError("Message " + std::to_string(static_cast<int>(packet.GetID())) + " is too long to be sent");
    return;
  }
  std::string bytes(packet.Seal());
  const auto fault = faults_.take(idx, packet.GetID());
  if (!fault) return transmit(std::move(bytes));
  switch (fault->kind) {
    case Fault::Kind::Drop: break;
    case Fault::Kind::WrongChecksum:
      ++bytes[5];
      transmit(std::move(bytes));
      break;
    case Fault::Kind::Delay:
      thread_->after(fault->seconds, [socket = std::weak_ptr(socket_), bytes = std::move(bytes)] {
        if (const auto open = socket.lock()) open->send(bytes);
      });
      break;
  }
}

void Line::transmit(std::string bytes) { socket_->send(std::move(bytes)); }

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
  const bool sound = stream_.Receive(count, [this](std::string_view message) {
    packet_.CopyBuffer(message);
    if (packet_.IsValidCRC()) {
      received_(*this, packet_);
    } else {
      engine::logWarning("A client sent a message with a wrong checksum");
    }
  });
  if (!sound) engine::logWarning("A client announced a message that is too long");
  return sound;
}

}  // namespace peers
