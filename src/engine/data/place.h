#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

// "line 3, column 5", for messages about broken texts.
std::string placeIn(std::string_view text, std::size_t offset);

}  // namespace engine
