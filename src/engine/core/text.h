#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// UTF-8 at the borders, UTF-16 units or code points where a text is walked. What can't be read becomes U+FFFD.
std::u16string toUtf16(std::string_view utf8);
std::string toUtf8(std::u16string_view utf16);
std::u32string toUtf32(std::string_view utf8);
std::string toUtf8(std::u32string_view utf32);
// The longest start of at most so many bytes that ends at a whole character.
std::string_view cutAtCharacter(std::string_view utf8, std::size_t maxBytes);
std::string_view firstCharacters(std::string_view utf8, std::size_t count);

bool isWordCharacter(char32_t character);  // letter, digit, mark or connector of any script
bool isSpaceCharacter(char32_t character);
std::u32string toLower(std::u32string_view text);
std::string toLowerAscii(std::string_view text);
std::string splitAtCapitals(std::string_view name);  // "BigTree" becomes "Big Tree"

std::vector<std::string_view> split(std::string_view text, char separator);  // keeps empty pieces
std::string_view trim(std::string_view text);
std::string replaceAll(std::string text, std::string_view from, std::string_view to);
bool startsWith(std::string_view text, std::string_view start);
bool endsWith(std::string_view text, std::string_view end);

// The whole text, but for spaces around it, or nothing; never the device's locale.
std::optional<std::int64_t> parseInt(std::string_view text);
std::optional<float> parseFloat(std::string_view text);
std::optional<double> parseDouble(std::string_view text);

std::string grouped(std::int64_t value);                // 1,234,567
std::string grouped(double value, int decimals);        // 1,234.50
std::string fixedDecimals(double value, int decimals);  // 1234.50
std::string padded(std::int64_t value, int digits);     // 007
std::string upTo(double value, int decimals);           // at most so many decimals: 1.5, 2
std::string hexUpper(std::uint64_t value);

// Puts the texts in place of {0}, {1}, ...; a place without a text reads as empty.
std::string fill(std::string_view pattern, std::initializer_list<std::string_view> texts);
std::string fill(std::string_view pattern, std::span<const std::string> texts);

std::string base64Encode(std::string_view bytes);
std::optional<std::string> base64Decode(std::string_view text);  // strict; white space is skipped

}  // namespace engine
