#include "engine/device/page_words.h"

#include <cctype>
#include <cstddef>
#include <initializer_list>
#include <utility>

#include "engine/core/text.h"

namespace engine {
namespace {

bool startsWithAny(std::string_view mark, std::initializer_list<std::string_view> starts) {
  for (const std::string_view start : starts) {
    if (mark.starts_with(start)) return true;
  }
  return false;
}

// White space of any length counts as one, and none is needed at a line's start.
void add(std::string& words, std::string_view text) {
  for (const char c : text) {
    const bool space = std::isspace(static_cast<unsigned char>(c)) != 0;
    const bool needsNone = words.empty() || words.back() == ' ' || words.back() == '\n';
    if (!space) words += c;
    if (space && !needsNone) words += ' ';
  }
}

}  // namespace

std::string wordsOfPage(std::string_view html) {
  std::string words;
  for (std::size_t at = 0; at < html.size();) {
    const std::size_t open = html.find('<', at);
    add(words, html.substr(at, open - at));
    const std::size_t close = open < html.size() ? html.find('>', open) : open;
    if (close == std::string_view::npos) break;
    const std::string mark = toLowerAscii(html.substr(open + 1, close - open - 1));
    if (startsWithAny(mark, {"br", "/p", "/h", "/li", "/div", "/tr"}) && !words.empty()) words += '\n';
    // What stands between these isn't for readers, and links stand apart.
    at = startsWithAny(mark, {"script", "style", "title", "a "}) ? html.find("</", close) : close + 1;
  }
  for (const auto& [entity, sign] :
       {std::pair{"&nbsp;", " "}, {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&amp;", "&"}}) {
    words = replaceAll(std::move(words), entity, sign);
  }
  return std::string(trim(words));
}

std::vector<PageLink> linksOfPage(std::string_view html, std::string_view page) {
  constexpr std::string_view kStart = "<a href=\"";
  const std::string_view folder = page.substr(0, page.substr(0, page.find('?')).rfind('/') + 1);
  std::vector<PageLink> links;
  for (std::size_t at = html.find(kStart); at != std::string_view::npos; at = html.find(kStart, at)) {
    at += kStart.size();
    const std::size_t quote = html.find('"', at), open = html.find('>', quote), end = html.find("</a>", open);
    if (end == std::string_view::npos) break;
    const std::string_view target = html.substr(at, quote - at);
    const bool whole = target.find("://") != std::string_view::npos;
    links.push_back({wordsOfPage(html.substr(open + 1, end - open - 1)),
                     whole ? std::string(target) : std::string(folder) + std::string(target)});
    at = end;
  }
  return links;
}

}  // namespace engine
