/*
 * Gives a test one raw connection to a server, with messages sent and awaited by hand. Arriving
 * bytes are cut into messages on the guest's own I/O thread and put into a queue, from which the
 * test's thread takes them one by one. Keep-alives are answered only while the test is taking
 * messages, so a guest that expects nothing falls silent.
 */
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/net/event.h"
#include "engine/net/io_thread.h"
#include "engine/net/socket.h"
#include "net/socket/message_fields.h"
#include "net/socket/packet_queue.h"
#include "net/socket/packet_stream.h"
#include "net/socket/protocol.h"
#include "tests/until.h"

namespace peers {

// A client that does nothing but what the test says.
class Guest {
 public:
  explicit Guest(int port) {
    engine::Event connected;
    socket_.connect(engine::IpAddress::loopback(), port, [&](engine::SocketResult) { connected.set(); });
    EXPECT_TRUE(connected.wait(5000));
    // Small messages then leave at once instead of being gathered.
    socket_.setNoDelay(true);
    receive();
  }
  ~Guest() {
    // The receive callback uses the stream and the queue, so the thread must stop before they are
    // destroyed.
    socket_.close();
    thread_->stop();
  }

  template <class Message>
  void send(client::Protocol id, const Message& message) {
    client::Packet packet(id);
    client::message::WriteMessage(packet, message);
    // Copied, because the packet ends with this call while the socket may still be sending.
    sendBytes(std::string(packet.Seal()));
  }
  void sendBytes(std::string bytes) { socket_.send(std::move(bytes)); }
  void close() { socket_.close(); }
  bool ended() const { return ended_; }

  // The next message of that id; what comes before it is passed over. Its texts hold until the next call.
  template <class Message>
  Message expect(client::Protocol id) {
    while (take()) {
      if (last_->GetID() == id) return client::message::ReadMessage<Message>(*last_);
    }
    ADD_FAILURE() << "message " << static_cast<int>(id) << " didn't come";
    return {};
  }
  // The next message, whatever it is.
  client::Protocol next() {
    if (take()) return last_->GetID();
    // No protocol value could stand for "nothing", so this throws where expect() records a
    // failure.
    throw std::runtime_error("no message came");
  }
  // Whether one of that id comes before this one.
  bool comesBefore(client::Protocol id, client::Protocol last) {
    bool found = false;
    while (take()) {
      // Checked first, so asking for the same id twice gives false. Everything up to and including
      // the last message is used up.
      if (last_->GetID() == last) return found;
      found |= last_->GetID() == id;
    }
    ADD_FAILURE() << "message " << static_cast<int>(last) << " didn't come";
    return found;
  }

 private:
  bool take() {
    if (!happens([this] { return (last_ = queue_.Take()) != nullptr; })) return false;
    EXPECT_TRUE(last_->IsValidCRC());
    if (last_->GetID() == client::Protocol::CLIENT_KEEP_ALIVE_ACK) {
      // The answer goes out here, but the message is still handed on, so a test can wait for it.
      send(client::Protocol::CLIENT_KEEP_ALIVE_REQ, client::message::Single<std::uint8_t>{1});
    }
    return true;
  }

  void receive() {
    socket_.receive(stream_.GetRoom(), [this](engine::SocketResult result, std::size_t count) {
      const bool sound = result == engine::SocketResult::Done &&
                         stream_.Receive(count, [this](std::string_view message) { queue_.Add(message); });
      if (sound) {
        // Each good read starts the next one with fresh room. An error or a stream that refuses
        // the bytes ends the chain for good.
        receive();
      } else {
        ended_ = true;
      }
    });
  }

  // Declared before the socket, which needs it when it is built.
  std::shared_ptr<engine::IoThread> thread_ = std::make_shared<engine::IoThread>();
  engine::TcpSocket socket_{thread_};
  client::PacketStream stream_;
  client::PacketQueue queue_;
  std::unique_ptr<client::Packet> last_;
  // Set on the I/O thread and read on the test's, hence atomic.
  std::atomic<bool> ended_ = false;
};

}  // namespace peers
