#pragma once

#include <concepts>
#include <cstddef>
#include <string>
#include <string_view>

#include "net/socket/packet.h"

namespace client {

// One line of so many characters without colours.
std::string ShownName(std::string_view strName, std::size_t uLongest);

// What a player calls herself, her pet or her tent. Whatever her client has sent, a name is read that fits its sign.
template <std::size_t Longest>
class GivenName {
 public:
  GivenName() = default;
  template <class Text>
  requires std::convertible_to<const Text&, std::string_view> GivenName(const Text& strName)
      : m_strName(std::string_view(strName)) {}

  operator std::string_view() const { return m_strName; }
  friend bool operator==(const GivenName& kName, std::string_view strOther) { return kName.m_strName == strOther; }

  void WriteTo(Packet& kPacket) const { kPacket.Write(std::string_view(m_strName)); }
  void ReadFrom(Packet& kPacket) { m_strName = ShownName(kPacket.Read<std::string_view>(), Longest); }

 private:
  std::string m_strName;
};

}  // namespace client
