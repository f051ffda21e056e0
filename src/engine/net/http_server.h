#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/net/http_headers.h"

namespace engine {

class IoThread;

// A small HTTP/1.1 server for this machine: for stand-in servers and tests.
class HttpServer {
 public:
  struct Request {
    std::string method;
    std::string path;   // decoded, without the query
    std::string query;  // as it came
    HttpHeaders headers;
    std::string body;
    std::uint64_t connection = 0;  // the same for requests that share one

    std::string_view header(std::string_view name) const { return findHeader(headers, name); }
  };

  struct Reply {
    int status = 200;
    std::string body;
    HttpHeaders headers;
    std::optional<std::size_t> cutAfter;  // breaks off after so many bytes of the body
  };

  // To be called on the server's I/O thread, now or later. Never called: the asker waits in vain.
  using Respond = std::function<void(Reply)>;
  using Handler = std::function<void(const Request&, Respond)>;

  static constexpr std::size_t kLargestBody = 64u << 20;

  // Port 0 takes a free one. On a thread of its own, or on a shared one: then it is to be
  // destroyed there, or when that has stopped.
  HttpServer(int port, Handler handler, std::shared_ptr<IoThread> thread = nullptr);
  ~HttpServer();
  HttpServer(const HttpServer&) = delete;
  HttpServer& operator=(const HttpServer&) = delete;

  int port() const;             // 0 when it couldn't be had
  std::string address() const;  // "http://127.0.0.1:1234"
  IoThread& thread() { return *thread_; }

  // The first request in the bytes, which lose it. None while it isn't complete, and for good
  // once "broken" holds the status to refuse it with.
  static std::optional<Request> takeRequest(std::string& bytes, int& broken, std::size_t largestBody = kLargestBody);

 private:
  class Impl;
  std::shared_ptr<IoThread> thread_;
  bool ownsThread_;
  std::shared_ptr<Impl> impl_;
};

}  // namespace engine
