#pragma once

#include <optional>
#include <string>

#include "engine/net/address.h"

namespace client {

// One server of the game socket.
struct ServerAddress {
  std::string m_strHost;  // a numeric address where none was looked up
  int m_iPort = 0;
  std::optional<engine::IpAddress> m_kAddress;  // looked up at start-up
};

}  // namespace client
