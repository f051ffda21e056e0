#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// In the order in which they are sent or have come.
using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

// The value of the first header of this name, in any letter case; empty when there is none.
std::string_view findHeader(const HttpHeaders& headers, std::string_view name);
// "Name: value" into the list; false for a line that is no header.
bool addHeaderLine(HttpHeaders& headers, std::string_view line);

// Back from the percent signs that stand for what has no place in a part of an address.
std::string urlDecode(std::string_view text);

}  // namespace engine
