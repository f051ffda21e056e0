#include "net/socket/packet_queue.h"

#include <utility>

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
  }
  return m_listTaken.empty() ? nullptr : std::move(m_listTaken[m_iNextTaken++]);
}

void PacketQueue::AddEmptyPacket(std::unique_ptr<Packet> kPacket) {
  std::lock_guard lock(m_kMutex);
  m_listEmptyPacket.push_back(std::move(kPacket));
}

}  // namespace client
