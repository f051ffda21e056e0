/*
 * Cuts one request off the front of the bytes a connection has gathered. takeRequest looks for the
 * blank line that ends the head, has readHead fill in the request line and headers, then uses
 * bodySize to see whether the body has come in full. The bytes stay untouched until a whole
 * request is there, so a caller adds more and asks again from the start.
 */
#include <algorithm>
#include <charconv>

#include "engine/core/text.h"
#include "engine/net/http_server.h"

namespace engine {
namespace {

constexpr std::size_t kLargestHead = 64 * 1024;

bool readRequestLine(HttpServer::Request& request, std::string_view line) {
  const auto words = split(line, ' ');
  if (words.size() != 3 || words[0].empty() || !words[1].starts_with('/') || !words[2].starts_with("HTTP/1.")) {
    return false;
  }
  const std::string_view target = words[1];
  // For "/a?b=1" the mark is 2, giving path "/a" and query "b=1". Without a "?" it is the size,
  // and the second min keeps substr within range.
  const std::size_t mark = std::min(target.find('?'), target.size());
  request.method = words[0];
  request.path = urlDecode(target.substr(0, mark));
  request.query = target.substr(std::min(mark + 1, target.size()));
  // Before 1.1 a connection ended with its reply unless it was asked to stay.
  if (words[2] == "HTTP/1.0") request.headers.emplace_back("Connection", "close");
  return true;
}

bool readHead(HttpServer::Request& request, std::string_view head) {
  bool isFirst = true;
  for (std::string_view line : split(head, '\n')) {
    if (line.ends_with('\r')) line.remove_suffix(1);
    if (isFirst ? !readRequestLine(request, line) : !addHeaderLine(request.headers, line)) return false;
    isFirst = false;
  }
  return true;
}

std::optional<std::size_t> bodySize(const HttpServer::Request& request) {
  const std::string_view text = request.header("Content-Length");
  std::size_t size = 0;
  // No length means no body.
  if (text.empty()) return size;
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, size);
  // "12a" stops before the end, "-5" doesn't parse and too large a number overflows: all are
  // refused.
  if (read.ec != std::errc() || read.ptr != end) return std::nullopt;
  return size;
}

}  // namespace

std::optional<HttpServer::Request> HttpServer::takeRequest(std::string& bytes, int& broken, std::size_t largestBody) {
  const auto refuse = [&broken](int status) {
    broken = status;
    return std::nullopt;
  };
  constexpr std::string_view kEnd = "\r\n\r\n";
  const std::size_t end = bytes.find(kEnd);
  if (end == std::string::npos) return bytes.size() > kLargestHead ? refuse(431) : std::nullopt;
  if (end > kLargestHead) return refuse(431);

  Request request;
  if (!readHead(request, std::string_view(bytes).substr(0, end))) return refuse(400);
  if (!request.header("Transfer-Encoding").empty()) return refuse(501);
  const std::optional<std::size_t> size = bodySize(request);
  if (!size) return refuse(400);
  if (*size > largestBody) return refuse(413);
  const std::size_t start = end + kEnd.size();
  // With the blank line at 40, the body starts at 44, and a length of 10 needs 54 bytes in all.
  if (bytes.size() - start < *size) return std::nullopt;
  request.body = bytes.substr(start, *size);
  // What follows is the start of the next request and stays for the next call.
  bytes.erase(0, start + *size);
  return request;
}

}  // namespace engine
