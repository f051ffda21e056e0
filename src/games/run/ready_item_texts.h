#pragma once

#include <cstdint>
#include <string>

namespace client {

// What a ready item of the chosen hero does at that level.
std::string GetRunReadyItemDesc(std::int32_t iItem, std::int32_t iLevel);

}  // namespace client
