#pragma once

#include <array>
#include <cstddef>
#include <cstring>
#include <span>
#include <string_view>

#include "net/socket/packet.h"

namespace client {

// Cuts the bytes of a connection into whole messages.
class PacketStream {
 public:
  // Where the next bytes are to be received.
  std::span<std::byte> GetRoom() { return std::as_writable_bytes(std::span(m_buffer).subspan(m_iTotalRecvByte)); }

  // Takes over so many new bytes and hands on each message that is complete. False when a header
  // announces more than a message can hold: nothing behind it makes sense.
  template <class Take>
  bool Receive(std::size_t iCount, Take take) {
    m_iTotalRecvByte += iCount;
    std::size_t offset = 0;
    while (m_iTotalRecvByte - offset >= Packet::PACKETHEADERSIZE) {
      const std::string_view rest(m_buffer.data() + offset, m_iTotalRecvByte - offset);
      const std::size_t length = Packet::AnnouncedLength(rest);
      if (length > Packet::PACKETBUFFERSIZE) return false;
      if (length > rest.size()) break;
      take(rest.substr(0, length));
      offset += length;
    }
    m_iTotalRecvByte -= offset;
    std::memmove(m_buffer.data(), m_buffer.data() + offset, m_iTotalRecvByte);
    return true;
  }

 private:
  std::array<char, 10240> m_buffer;
  std::size_t m_iTotalRecvByte = 0;  // not cut yet, at the buffer's start; always less than a message
};

}  // namespace client
