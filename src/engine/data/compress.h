#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// No content of the client comes near this; a text that claims more is broken or hostile.
inline constexpr std::size_t kLargestPlain = 256u << 20;

// The plain length in 4 bytes, then a deflate stream. Level 0 (store) to 10 (smallest).
std::optional<std::string> compress(std::string_view plain, int level);
std::optional<std::string> decompress(std::string_view packed, std::size_t largest = kLargestPlain);

// The bare deflate stream. The plain text may have any length up to the largest.
std::optional<std::string> deflateRaw(std::string_view plain, int level = 6);
std::optional<std::string> inflateRaw(std::string_view packed, std::size_t largest = kLargestPlain);

}  // namespace engine
