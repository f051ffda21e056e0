#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

namespace engine {

// A numeric IPv4 or IPv6 address.
struct IpAddress {
  bool isV6 = false;
  std::array<std::uint8_t, 16> bytes{};  // the first four for IPv4

  static IpAddress loopback() { return {false, {127, 0, 0, 1}}; }
  static std::optional<IpAddress> parse(const std::string& text);  // never asks a name server
  std::string text() const;
  friend bool operator==(const IpAddress&, const IpAddress&) = default;
};

// Asks for a host's address and waits for the answer. IPv4 goes first where a host has both.
std::optional<IpAddress> lookUpHost(const std::string& name);

std::string localHostName();  // of this device

}  // namespace engine
