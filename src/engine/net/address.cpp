/*
 * Turns numeric text and host names into addresses and back, using the system's socket functions.
 * parse() and text() work on the digits alone, while lookUpHost() blocks on the resolver and picks
 * one entry from its list. Bytes are kept in network order, as the system delivers them.
 */
#include "engine/net/address.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <netinet/in.h>
#include <unistd.h>

#include <array>
#include <cstring>
#include <memory>

namespace engine {
namespace {

std::optional<IpAddress> addressOf(const sockaddr* address) {
  IpAddress result;
  if (address->sa_family == AF_INET) {
    // The other 12 bytes stay zero, which the comparison of all 16 depends on.
    std::memcpy(result.bytes.data(), &reinterpret_cast<const sockaddr_in*>(address)->sin_addr, 4);
  } else if (address->sa_family == AF_INET6) {
    result.isV6 = true;
    std::memcpy(result.bytes.data(), &reinterpret_cast<const sockaddr_in6*>(address)->sin6_addr, 16);
  } else {
    return std::nullopt;
  }
  return result;
}

}  // namespace

std::optional<IpAddress> IpAddress::parse(const std::string& text) {
  for (bool isV6 : {false, true}) {
    IpAddress result;
    result.isV6 = isV6;
    if (::inet_pton(isV6 ? AF_INET6 : AF_INET, text.c_str(), result.bytes.data()) == 1) return result;
  }
  return std::nullopt;
}

std::string IpAddress::text() const {
  char buffer[INET6_ADDRSTRLEN] = "";
  ::inet_ntop(isV6 ? AF_INET6 : AF_INET, bytes.data(), buffer, sizeof buffer);
  return buffer;
}

std::optional<IpAddress> lookUpHost(const std::string& name) {
  if (name.empty()) return std::nullopt;
  addrinfo wanted{};
  // Without a socket type the resolver may list the same address once for each type.
  wanted.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  if (::getaddrinfo(name.c_str(), nullptr, &wanted, &found) != 0) return std::nullopt;
  const std::unique_ptr<addrinfo, decltype(&::freeaddrinfo)> owner(found, &::freeaddrinfo);
  std::optional<IpAddress> first;
  for (const addrinfo* entry = found; entry != nullptr; entry = entry->ai_next) {
    const std::optional<IpAddress> address = addressOf(entry->ai_addr);
    // An IPv4 entry ends the search wherever it stands; an IPv6 one is only remembered, and the
    // first of them kept.
    if (address && !address->isV6) return address;
    if (!first) first = address;
  }
  return first;
}

std::string localHostName() {
  std::array<char, 256> name{};
  // The last byte is held back, so that a name cut at 255 characters still ends in a zero.
  return ::gethostname(name.data(), name.size() - 1) == 0 ? name.data() : "";
}

}  // namespace engine
