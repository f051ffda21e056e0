/*
 * Passes packets to the main thread and back for reuse. Add fills one from the pool under the
 * lock, while Take works through a batch of its own and locks only when that is used up, to swap
 * in everything that has arrived since.
 */
#include "net/socket/packet_queue.h"

#include <algorithm>
#include <iterator>

namespace client {

PacketQueue::PacketQueue() {
  for (int i = 0; i < m_iInitEmptyPacketCount; ++i) m_listEmptyPacket.push_back(std::make_unique<Packet>());
}

void PacketQueue::Add(std::string_view message) {
  std::lock_guard lock(m_kMutex);
  std::unique_ptr<Packet> packet;
  if (m_listEmptyPacket.empty()) {
    packet = std::make_unique<Packet>();
  } else {
    packet = std::move(m_listEmptyPacket.back());
    m_listEmptyPacket.pop_back();
  }
  packet->CopyBuffer(message);
  m_listPacket.push_back(std::move(packet));
}

std::unique_ptr<Packet> PacketQueue::Take() {
  if (m_iNextTaken == m_listTaken.size()) {
    m_listTaken.clear();
    m_iNextTaken = 0;
    std::lock_guard lock(m_kMutex);
    std::swap(m_listTaken, m_listPacket);
    // Used packets rejoin the pool only here, under the same lock, which is why AddEmptyPacket
    // needs none.
    std::move(m_listReturned.begin(), m_listReturned.end(), std::back_inserter(m_listEmptyPacket));
    m_listReturned.clear();
  }
  return m_listTaken.empty() ? nullptr : std::move(m_listTaken[m_iNextTaken++]);
}

void PacketQueue::Drop() {
  while (std::unique_ptr<Packet> packet = Take()) AddEmptyPacket(std::move(packet));
}

}  // namespace client
