#pragma once

#include <cstddef>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "net/socket/message_fields.h"
#include "net/socket/packet_stream.h"
#include "net/socket/protocol.h"
#include "peers/game/allowance.h"

namespace engine {
class IoThread;
class TcpSocket;
}  // namespace engine

namespace peers {

class Faults;

// The connection of one client.
class Line {
 public:
  using Received = std::function<void(Line&, client::Packet&)>;
  using Ended = std::function<void(Line&)>;  // the line may be destroyed there

  Line(std::unique_ptr<engine::TcpSocket> socket, std::shared_ptr<engine::IoThread> thread, Faults& faults);
  ~Line();
  void start(Received received, Ended ended);

  std::int64_t idx = 0;  // the user, once he has told; 0 again when another line took his place
  double lastHeard = 0;
  double lastAsked = 0;
  // Questions whether it is still there. An answer also tells that all messages before were handled.
  int asked = 0;
  int answered = 0;
  void ask();

  template <class Message>
  void send(client::Protocol id, const Message& message) {
    client::Packet packet(id);
    client::message::WriteMessage(packet, message);
    send(packet);
  }
  void relay(client::Protocol id, std::string_view body);
  // In as many messages as it takes, at least one.
  template <class T>
  void sendList(client::Protocol id, std::vector<T> items);
  void close();  // ends soon
  // Notes what a client did that isn't allowed; only the first time, or it could fill the log.
  void refuse(std::string_view deed);

 private:
  void send(client::Packet& packet);
  void hold(double seconds);
  void transmitLater(std::string bytes);
  void waitForLate();
  void transmit(std::string bytes);
  void receive();
  bool takeMessages(std::size_t count);

  std::shared_ptr<engine::IoThread> thread_;
  Faults& faults_;
  client::PacketStream stream_;
  client::Packet packet_;  // being handled
  Received received_;
  Ended ended_;
  Allowance messages_;
  bool refused_ = false;
  int delays_ = 0;                                                          // that a test has ordered
  std::vector<std::string> held_;                                           // meanwhile
  std::deque<std::pair<double, std::string>> late_;                         // on a slow line, and when they arrive
  std::shared_ptr<std::size_t> unread_ = std::make_shared<std::size_t>(0);  // bytes that wait for the client
  std::shared_ptr<engine::TcpSocket> socket_;                               // a delay looks whether it is still there
};

template <class T>
void Line::sendList(client::Protocol id, std::vector<T> items) {
  client::message::MessageList<T> part;
  std::size_t used = sizeof(std::uint16_t);
  for (T& item : items) {
    client::Packet measure;
    client::message::WriteMessage(measure, item);
    const std::size_t size = measure.GetBody().size();
    if (used + size > client::Packet::kMaxBody) {
      send(id, part);
      part.items.clear();
      used = sizeof(std::uint16_t);
    }
    used += size;
    part.items.push_back(std::move(item));
  }
  send(id, part);
}

}  // namespace peers
