#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/net/http_server.h"

namespace peers {

// What may go wrong with one request on the web, ordered by a test.
struct HttpMishap {
  enum class Kind {
    Status,   // refused with a status, without being carried out
    Late,     // answered after so many seconds
    Never,    // carried out, never answered
    Cut,      // carried out, and the answer breaks off after so many bytes
    Garbled,  // carried out, but the answer can't be unpacked
    Misread   // carried out, but the answer says something else
  };
  Kind kind = Kind::Status;
  std::string path;       // a part of it
  double value = 0;       // status, seconds or bytes
  std::string text = {};  // that is answered
  int spared = 0;         // so many requests with that path go well before
};

class HttpMishaps {
 public:
  void add(HttpMishap mishap) { waiting_.push_back(std::move(mishap)); }
  std::optional<HttpMishap> take(std::string_view path);  // each happens once

 private:
  std::vector<HttpMishap> waiting_;
};

}  // namespace peers
