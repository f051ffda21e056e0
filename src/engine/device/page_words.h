#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The words of a web page without its marks and links, one paragraph a line.
std::string wordsOfPage(std::string_view html);

struct PageLink {
  std::string words;
  std::string address;
};
// Where the page at that address leads to.
std::vector<PageLink> linksOfPage(std::string_view html, std::string_view page);

}  // namespace engine
