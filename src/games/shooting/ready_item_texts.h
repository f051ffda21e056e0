#pragma once

#include <cstdint>
#include <string>

namespace client {

// Tells what a ready item does for the chosen hero at that level.
std::string GetShootingReadyItemDesc(const std::string& strText, std::int32_t iItem, std::int32_t iLevel);

}  // namespace client
