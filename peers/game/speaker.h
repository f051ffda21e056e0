#pragma once

#include <cstdint>
#include <optional>

#include "net/socket/protocol.h"

namespace client {
class Packet;
}

namespace peers {

// The user whom a request names as the one who acts; none where it names nobody.
std::optional<std::int64_t> speakerOf(const client::Packet& packet);

// Whether the request goes back to the whole room as it came. The answer's id follows the request's.
bool comesBack(client::Protocol id);

}  // namespace peers
