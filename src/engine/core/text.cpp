/*
 * Converts text between UTF-8, UTF-16 and code points, and cuts, classifies and searches it.
 * toUtf16 and toUtf32 decode through walkUtf8, and both toUtf8 encode through appendUtf8, so the
 * directions agree on U+FFFD for what can't be read. Functions that return a string_view, or a
 * list of them, point into the caller's text, which must outlive the result.
 */
#include "engine/core/text.h"

#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include <algorithm>

namespace engine {
namespace {

constexpr char32_t kReplacement = 0xfffd;

template <class Step>
void walkUtf8(std::string_view text, Step step) {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(text.data());
  const auto size = static_cast<std::int64_t>(text.size());
  for (std::int64_t at = 0; at < size;) {
    UChar32 character = 0;
    U8_NEXT_OR_FFFD(bytes, at, size, character);
    step(static_cast<char32_t>(character));
  }
}

void appendUtf8(std::string& text, char32_t character) {
  // U8_APPEND_UNSAFE tests nothing, so surrogates and numbers above 0x10ffff are replaced first;
  // what is left fits in 4 bytes.
  if (character > 0x10ffff || U_IS_SURROGATE(character)) character = kReplacement;
  char bytes[4];
  std::size_t count = 0;
  U8_APPEND_UNSAFE(bytes, count, character);
  text.append(bytes, count);
}

}  // namespace

std::u16string toUtf16(std::string_view utf8) {
  std::u16string result;
  // Enough for any input: up to three bytes give one unit, and four bytes give two.
  result.reserve(utf8.size());
  walkUtf8(utf8, [&](char32_t character) {
    if (character < 0x10000) {
      result += static_cast<char16_t>(character);
    } else {
      // U+1F600 becomes the pair 0xd83d 0xde00.
      result += static_cast<char16_t>(U16_LEAD(character));
      result += static_cast<char16_t>(U16_TRAIL(character));
    }
  });
  return result;
}

std::string toUtf8(std::u16string_view utf16) {
  std::string result;
  result.reserve(utf16.size());
  for (std::size_t at = 0; at < utf16.size();) {
    char32_t character = 0;
    // A lone surrogate comes out as itself here and becomes U+FFFD in appendUtf8.
    U16_NEXT(utf16, at, utf16.size(), character);
    appendUtf8(result, character);
  }
  return result;
}

std::u32string toUtf32(std::string_view utf8) {
  std::u32string result;
  result.reserve(utf8.size());
  walkUtf8(utf8, [&](char32_t character) { result += character; });
  return result;
}

std::string toUtf8(std::u32string_view utf32) {
  std::string result;
  result.reserve(utf32.size());
  for (char32_t character : utf32) appendUtf8(result, character);
  return result;
}

std::string_view cutAtCharacter(std::string_view utf8, std::size_t maxBytes) {
  if (utf8.size() <= maxBytes) return utf8;
  // utf8[end] is the first byte to be dropped; it exists because the text is longer than maxBytes.
  // While it continues a character, the cut lies inside one: c3 a9 cut at 1 goes back to 0.
  std::size_t end = maxBytes;
  while (end > 0 && U8_IS_TRAIL(static_cast<std::uint8_t>(utf8[end]))) --end;
  return utf8.substr(0, end);
}

std::string_view firstCharacters(std::string_view utf8, std::size_t count) {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(utf8.data());
  std::size_t end = 0;
  // Counts code points, so a combining mark counts on its own; a shorter text is returned whole.
  for (; count > 0 && end < utf8.size(); --count) U8_FWD_1(bytes, end, utf8.size());
  return utf8.substr(0, end);
}

bool isWordCharacter(char32_t character) {
  constexpr std::uint32_t kWord = U_GC_L_MASK | U_GC_ND_MASK | U_GC_M_MASK | U_GC_PC_MASK;
  return (U_GET_GC_MASK(static_cast<UChar32>(character)) & kWord) != 0;
}

bool isSpaceCharacter(char32_t character) { return u_isUWhiteSpace(static_cast<UChar32>(character)) != 0; }

std::u32string toLower(std::u32string_view text) {
  std::u32string result(text);
  // Maps each code point to exactly one, so the length stays the same and no locale matters.
  for (char32_t& character : result) character = static_cast<char32_t>(u_tolower(static_cast<UChar32>(character)));
  return result;
}

std::string toLowerAscii(std::string_view text) {
  std::string result(text);
  for (char& c : result) {
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
  }
  return result;
}

std::string splitAtCapitals(std::string_view name) {
  std::u32string words;
  for (const char32_t letter : toUtf32(name)) {
    // Looks at the last letter written, so a run of capitals stays together: "myHTMLPage" becomes
    // "my HTMLPage".
    const bool afterSmall = !words.empty() && u_islower(static_cast<UChar32>(words.back()));
    if (afterSmall && u_isupper(static_cast<UChar32>(letter))) words += U' ';
    words += letter;
  }
  return toUtf8(words);
}

std::vector<std::string_view> split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  while (true) {
    const std::size_t end = text.find(separator);
    // Without a further separator, end is npos and substr takes the rest, so an empty text still
    // gives one empty piece.
    pieces.push_back(text.substr(0, end));
    if (end == std::string_view::npos) return pieces;
    text.remove_prefix(end + 1);
  }
}

std::string_view trim(std::string_view text) {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(text.data());
  const auto isSpace = [](UChar32 character) { return isSpaceCharacter(static_cast<char32_t>(character)); };
  UChar32 character = 0;
  std::size_t start = 0, end = text.size();
  for (std::size_t at = 0; start < end; start = at) {
    U8_NEXT(bytes, at, end, character);
    if (!isSpace(character)) break;
  }
  // Steps back to a possible first byte, then decodes forward. The character must be a space and
  // reach exactly to end; otherwise a stray trail byte behind a space, as in 20 80, would be cut
  // off with it.
  for (std::size_t at = end; end > start; end = at) {
    do {
      --at;
    } while (at > start && U8_IS_TRAIL(bytes[at]));
    std::size_t next = at;
    U8_NEXT(bytes, next, end, character);
    if (next != end || !isSpace(character)) break;
  }
  return text.substr(start, end - start);
}

std::string replaceAll(std::string text, std::string_view from, std::string_view to) {
  std::size_t at = from.empty() ? std::string::npos : text.find(from);
  if (at == std::string::npos) return text;
  // Built anew: moving the rest at each find takes minutes in a long text.
  std::string result;
  result.reserve(text.size());
  std::size_t done = 0;
  // The search goes on in the old text behind the last find, so inserted text is never searched
  // again: "a" to "aa" turns "aba" into "aabaa".
  for (; at != std::string::npos; at = text.find(from, done)) {
    result.append(text, done, at - done).append(to);
    done = at + from.size();
  }
  return result.append(text, done);
}

bool startsWith(std::string_view text, std::string_view start) { return text.starts_with(start); }
bool endsWith(std::string_view text, std::string_view end) { return text.ends_with(end); }

}  // namespace engine
