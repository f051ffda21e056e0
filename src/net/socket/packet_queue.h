#pragma once

#include <memory>
#include <mutex>
#include <string_view>
#include <vector>

#include "net/socket/packet.h"

namespace client {

// Brings received messages from the connection's thread to the main thread. Packets go round, so
// that none is made once the pool is as large as the bursts are.
class PacketQueue {
 public:
  static constexpr int m_iInitEmptyPacketCount = 30;

  PacketQueue();
  void Add(std::string_view message);  // from any thread

  // Main thread.
  std::unique_ptr<Packet> Take();  // the oldest, or none
  void AddEmptyPacket(std::unique_ptr<Packet> kPacket);

 private:
  using List = std::vector<std::unique_ptr<Packet>>;

  std::mutex m_kMutex;  // guards these two
  List m_listPacket;
  List m_listEmptyPacket;

  List m_listTaken;  // taken over in one go; the main thread's
  std::size_t m_iNextTaken = 0;
};

}  // namespace client
