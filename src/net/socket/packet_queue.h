#pragma once

#include <memory>
#include <mutex>
#include <string_view>
#include <utility>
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
  void AddEmptyPacket(std::unique_ptr<Packet> kPacket) { m_listReturned.push_back(std::move(kPacket)); }
  void Drop();  // all that has come so far

 private:
  using List = std::vector<std::unique_ptr<Packet>>;

  std::mutex m_kMutex;  // guards these two
  List m_listPacket;
  List m_listEmptyPacket;

  // The main thread's: packets are taken over and given back in one go.
  List m_listTaken;
  std::size_t m_iNextTaken = 0;
  List m_listReturned;
};

}  // namespace client
