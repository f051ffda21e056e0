#include "tools/film_maker/film_file.h"

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <functional>
#include <string_view>
#include <vector>

#include "tools/film_maker/theora_writer.h"

namespace content {
namespace {

struct Page {
  double order;  // first what the streams are, then what their readers must know, then what they hold, by its time
  std::string_view bytes;
};
constexpr double kStart = -2, kHeader = -1;

// A page's head: 5 flags, 6 the place up to which it leads, 26 the number of its parts, then the length of each.
constexpr std::size_t kFlags = 5, kPlace = 6, kParts = 26, kLengths = 27;
constexpr char kFirstPage = 2;

std::size_t lengthOf(std::string_view page) {
  const auto parts = static_cast<std::uint8_t>(page[kParts]);
  std::size_t length = kLengths + parts;
  for (std::size_t i = 0; i < parts; ++i) length += static_cast<std::uint8_t>(page[kLengths + i]);
  return length;
}

void addPages(std::vector<Page>& pages, std::string_view stream, const std::function<double(std::int64_t)>& secondsAt) {
  double order = kHeader;
  while (stream.size() > kLengths) {
    const std::string_view page = stream.substr(0, lengthOf(stream));
    std::int64_t place = 0;
    std::memcpy(&place, page.data() + kPlace, sizeof place);
    if (place > 0) order = secondsAt(place);  // a page in which nothing ends has none
    pages.push_back({(page[kFlags] & kFirstPage) != 0 ? kStart : order, page});
    stream.remove_prefix(page.size());
  }
}

}  // namespace

std::string joinFilm(const std::string& pictures, int pictureRate, const std::string& sound, int soundRate) {
  std::vector<Page> pages;
  addPages(pages, pictures, [&](std::int64_t place) { return TheoraWriter::secondsAt(place, pictureRate); });
  addPages(pages, sound, [&](std::int64_t place) { return static_cast<double>(place) / soundRate; });
  std::stable_sort(pages.begin(), pages.end(), [](const Page& a, const Page& b) { return a.order < b.order; });
  std::string file;
  for (const Page& page : pages) file += page.bytes;
  return file;
}

}  // namespace content
