// Places in texts, and bytes as text.
#include <array>
#include <charconv>

#include "engine/core/text.h"

namespace engine {
namespace {

constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// Puts texts in place of {0}, {1} and so on: "{1} of {0}" with "10" and "3" gives "3 of 10". What
// is put in goes straight to the result and isn't searched for braces again.
template <class Texts>
std::string fillFrom(std::string_view pattern, const Texts& texts) {
  std::string result;
  while (!pattern.empty()) {
    const std::size_t open = pattern.find('{');
    result.append(pattern.substr(0, open));
    if (open == std::string_view::npos) break;
    pattern.remove_prefix(open);
    std::size_t index = 0;
    const char* end = pattern.data() + pattern.size();
    const auto read = std::from_chars(pattern.data() + 1, end, index);
    if (read.ec == std::errc() && read.ptr != end && *read.ptr == '}') {
      // A number without a text leaves nothing in its place.
      if (index < texts.size()) result.append(texts.begin()[index]);
      pattern.remove_prefix(static_cast<std::size_t>(read.ptr - pattern.data()) + 1);
    } else {
      // Only the brace is taken as plain text and the search goes on right behind it, so in "{{0}"
      // the second brace still opens a field.
      result += '{';
      pattern.remove_prefix(1);
    }
  }
  return result;
}

}  // namespace

std::string fill(std::string_view pattern, std::initializer_list<std::string_view> texts) {
  return fillFrom(pattern, texts);
}

std::string fill(std::string_view pattern, std::span<const std::string> texts) { return fillFrom(pattern, texts); }

std::string base64Encode(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (std::size_t at = 0; at < bytes.size(); at += 3) {
    const std::string_view group = bytes.substr(at, 3);
    std::uint32_t bits = 0;
    for (std::size_t i = 0; i < 3; ++i) {
      // Without the cast to unsigned, a byte above 127 could spread its sign over the bytes before
      // it. Missing bytes count as 0.
      bits = bits << 8 | (i < group.size() ? static_cast<std::uint8_t>(group[i]) : 0u);
    }
    for (std::size_t i = 0; i < 4; ++i) {
      // A group of n bytes needs n + 1 symbols, the rest are fillers: "M" becomes "TQ==".
      text += i <= group.size() ? kAlphabet[bits >> (18 - 6 * i) & 63] : '=';
    }
  }
  return text;
}

std::optional<std::string> base64Decode(std::string_view text) {
  std::string bytes;
  std::uint32_t bits = 0;
  int symbols = 0;
  int fillers = 0;
  for (char c : text) {
    if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
    // A filler adds six zero bits, so the last group also comes to four symbols; the extra bytes
    // are cut off at the end.
    const std::size_t value = c == '=' ? 0 : kAlphabet.find(c);
    if (value == std::string_view::npos) return std::nullopt;
    if (c == '=') {
      ++fillers;
    } else if (fillers > 0) {
      return std::nullopt;
    }
    // Never reset: older bits move out at the top, and only the low 24 are read.
    bits = bits << 6 | static_cast<std::uint32_t>(value);
    if (++symbols % 4 != 0) continue;
    for (int shift : {16, 8, 0}) bytes += static_cast<char>(bits >> shift & 255);
  }
  // Text without its fillers is refused. Past this check, a filler means that at least one group
  // of three bytes was written, so the cut below can't go under 0: "TQ==" gives three bytes and
  // loses two.
  if (symbols % 4 != 0 || fillers > 2) return std::nullopt;
  bytes.resize(bytes.size() - static_cast<std::size_t>(fillers));
  return bytes;
}

}  // namespace engine
