#pragma once

#include <string>
#include <vector>

#include "net/socket/client_info.h"

namespace engine {
class Xml;
}

namespace client {

// The game socket's servers, one region an element. Answers what is wrong, or an empty text.
std::string ReadServerRegions(engine::Xml kRoot, bool bDev, std::vector<ClientElement>& listRegion);

}  // namespace client
