#pragma once

#include <cstdint>
#include <string>

namespace peers {
class Store;
}

namespace robot {

// What a player owns, a line for each thing: as the client has it, and as it stands in the servers' store.
std::string belongingsHere();
std::string belongingsIn(peers::Store& store, std::int64_t user);

}  // namespace robot
