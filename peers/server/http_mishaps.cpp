#include "peers/server/http_mishaps.h"

#include <algorithm>
#include <utility>

namespace peers {

std::optional<HttpMishap> HttpMishaps::take(std::string_view path) {
  const auto found = std::find_if(waiting_.begin(), waiting_.end(),
                                  [path](const HttpMishap& m) { return path.find(m.path) != std::string_view::npos; });
  if (found == waiting_.end()) return {};
  HttpMishap mishap = std::move(*found);
  waiting_.erase(found);
  return mishap;
}

}  // namespace peers
