/*
 * Looks up, splits and decodes the text parts of HTTP messages. Names are compared in lower case,
 * while the list keeps them as they came.
 */
#include "engine/net/http_headers.h"

#include "engine/core/text.h"

namespace engine {
namespace {

constexpr std::string_view kHex = "0123456789ABCDEF";

int hexDigit(char c) {
  const std::size_t digit = kHex.find(c >= 'a' && c <= 'f' ? static_cast<char>(c - 'a' + 'A') : c);
  return digit == std::string_view::npos ? -1 : static_cast<int>(digit);
}

}  // namespace

std::string_view findHeader(const HttpHeaders& headers, std::string_view name) {
  // The result points into the list, so it lasts no longer than the entry. An empty value looks
  // the same as a missing header.
  const std::string wanted = toLowerAscii(name);
  for (const auto& [key, value] : headers) {
    if (toLowerAscii(key) == wanted) return value;
  }
  return {};
}

bool addHeaderLine(HttpHeaders& headers, std::string_view line) {
  const std::size_t colon = line.find(':');
  if (colon == std::string_view::npos || colon == 0) return false;
  const std::string_view name = line.substr(0, colon);
  // A blank within the name or before the colon, as in "Name : x", refuses the line.
  if (name.find_first_of(" \t") != std::string_view::npos) return false;
  headers.emplace_back(name, trim(line.substr(colon + 1)));
  return true;
}

std::string urlDecode(std::string_view text) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // "%41" gives 4 * 16 + 1 = 65, an "A"; "%4" at the end or "%zz" stays as it is.
    const int high = text[i] == '%' && i + 2 < text.size() ? hexDigit(text[i + 1]) : -1;
    const int low = high >= 0 ? hexDigit(text[i + 2]) : -1;
    if (low >= 0) {
      result += static_cast<char>(high * 16 + low);
      i += 2;
    } else {
      result += text[i];
    }
  }
  return result;
}

}  // namespace engine
