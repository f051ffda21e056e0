#pragma once

#include <string>
#include <string_view>

namespace engine {

// 32 hex digits that name a content: the same on every device and in every version.
std::string contentHash(std::string_view bytes);

}  // namespace engine
