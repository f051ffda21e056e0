#pragma once

#include <string>
#include <string_view>

namespace engine {

// The words of a web page without its marks, one paragraph a line.
std::string wordsOfPage(std::string_view html);

}  // namespace engine
