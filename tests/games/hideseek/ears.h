/*
 * Accepts the client's connection, cuts its bytes into packets and keeps them until a test asks.
 * The network callbacks fill queue_, and the test's own calls drain it into packets_, so no
 * callback touches packets_. Call catchUp before heard or last, as these two see just what has
 * already arrived.
 */
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <memory>
#include <string_view>
#include <thread>
#include <utility>
#include <vector>

#include "engine/net/io_thread.h"
#include "engine/net/socket.h"
#include "net/socket/client.h"
#include "net/socket/message_fields.h"
#include "net/socket/packet_queue.h"
#include "net/socket/packet_stream.h"
#include "net/socket/protocol.h"

namespace client {

// A game server that only listens.
class Ears {
 public:
  // The callbacks use the members, so the thread is stopped before any of them is destroyed.
  ~Ears() { thread_->stop(); }

  int port() const { return listener_.port(); }

  // Waits until all that the device has sent is heard.
  void catchUp() {
    constexpr Protocol kMark = Protocol::CLIENT_TENT_CLICK_REQ;  // means nothing in a match
    // TCP keeps the order: once the mark is heard, all that was sent before it is in packets_ too.
    // Both loops give up when the line is cut.
    Packet mark(kMark);
    const std::string_view sent = mark.Seal();
    while (Client::IsConnected() && !Client::SendAsync(sent)) pause();
    while (Client::IsConnected() && heard(kMark) == 0) pause();
  }

  // How many messages of that kind came since it was asked last.
  int heard(Protocol id) {
    listen();
    // What is counted is also erased, so asking again counts just what is newer.
    return static_cast<int>(std::erase_if(packets_, [id](const auto& packet) { return packet->GetID() == id; }));
  }
  // The last one of that kind.
  template <class Message>
  Message last(Protocol id) {
    listen();
    const auto found =
        std::find_if(packets_.rbegin(), packets_.rend(), [id](const auto& packet) { return packet->GetID() == id; });
    return found != packets_.rend() ? message::ReadMessage<Message>(**found) : Message{};
  }

 private:
  static void pause() { std::this_thread::sleep_for(std::chrono::microseconds(100)); }
  void listen() {
    while (auto packet = queue_.Take()) {
      EXPECT_TRUE(packet->IsValidCRC());
      packets_.push_back(std::move(packet));
    }
  }
  void receive() {
    socket_->receive(stream_.GetRoom(), [this](engine::SocketResult result, std::size_t count) {
      if (result != engine::SocketResult::Done) return;
      if (stream_.Receive(count, [this](std::string_view message) { queue_.Add(message); })) receive();
    });
  }

  std::shared_ptr<engine::IoThread> thread_ = std::make_shared<engine::IoThread>();
  PacketStream stream_;
  PacketQueue queue_;
  std::vector<std::unique_ptr<Packet>> packets_;
  std::unique_ptr<engine::TcpSocket> socket_;
  // Port 0 lets the system choose a free one. Declared last, because its callback uses the members
  // above. A new connection empties the stream, so that half a message of the old one doesn't mix
  // with it.
  engine::TcpListener listener_{thread_, 0, [this](std::unique_ptr<engine::TcpSocket> socket) {
                                  socket_ = std::move(socket);
                                  stream_ = {};
                                  receive();
                                }};
};

}  // namespace client
