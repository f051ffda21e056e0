#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// AES-256 over the whole text, with random filler bytes whose last one tells their number.
// None for a key that hasn't 32 bytes and for a text that was not enciphered so.
std::optional<std::string> encipher(std::string_view plain, std::string_view key);
std::optional<std::string> decipher(std::string_view sealed, std::string_view key);

}  // namespace engine
