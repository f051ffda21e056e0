/*
 * Gives a request the first waiting mishap whose path is part of the request's and whose spared
 * count is used up, and removes it.
 */
#include "peers/server/http_mishaps.h"

#include <utility>

namespace peers {

std::optional<HttpMishap> HttpMishaps::take(std::string_view path) {
  std::optional<HttpMishap> taken;
  for (auto mishap = waiting_.begin(); mishap != waiting_.end();) {
    const bool concerned = path.find(mishap->path) != std::string_view::npos;
    if (concerned && mishap->spared == 0 && !taken) {
      taken = std::move(*mishap);
      mishap = waiting_.erase(mishap);
      continue;
    }
    // Goes on after one is taken, so this request counts for the others, too: with "X" and "X#2"
    // waiting, the first request takes "X" and the second takes the other.
    if (concerned && mishap->spared > 0) --mishap->spared;
    ++mishap;
  }
  return taken;
}

}  // namespace peers
