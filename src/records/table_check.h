#pragma once

#include <string>
#include <vector>

namespace client {

class MMOResourceTableManager;

// What is wrong in the avatar's tables, one line a fault. Readers of records skip such places, so
// this is the only time that anybody hears of them.
std::vector<std::string> CheckAvatarTables(const MMOResourceTableManager& kTables);

}  // namespace client
