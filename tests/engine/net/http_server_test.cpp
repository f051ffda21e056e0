/*
 * Tests HttpServer::takeRequest and urlDecode on plain strings, without a connection. takeRequest
 * cuts one whole request off the front of the bytes, or answers nothing: then broken stays 0 if
 * more bytes are needed, or holds the status to refuse with.
 */
#include "engine/net/http_server.h"

#include <gtest/gtest.h>

#include "tests/engine/data/mutations.h"

namespace engine {
namespace {

TEST(HttpRequestParser, TakesOneWholeRequestAtATime) {
  const std::string first = "POST /a%20b/%ED%95%9C?x=%20 HTTP/1.1\r\nHost: h\r\ncontent-length:  3 \r\n\r\nabc";
  const std::string second = "GET / HTTP/1.0\r\n\r\n";
  int broken = 0;
  // Tries each cut, from no bytes to all but the last, as a connection may deliver any part first.
  // None of them may count as broken.
  for (std::size_t size = 0; size < first.size(); ++size) {
    std::string bytes = first.substr(0, size);
    EXPECT_FALSE(HttpServer::takeRequest(bytes, broken));
    EXPECT_EQ(broken, 0) << size;
  }
  std::string bytes = first + second;
  const auto request = HttpServer::takeRequest(bytes, broken);
  ASSERT_TRUE(request);
  EXPECT_EQ(request->method, "POST");
  EXPECT_EQ(request->path, "/a b/한");
  EXPECT_EQ(request->query, "x=%20");
  EXPECT_EQ(request->header("HOST"), "h");
  EXPECT_EQ(request->body, "abc");
  // Only the first request is taken; the one behind it stays for the next call.
  EXPECT_EQ(bytes, second);
  // The request has no such header. HTTP/1.0 closes after an answer by default, and the parser
  // expresses that as this header.
  EXPECT_EQ(HttpServer::takeRequest(bytes, broken)->header("Connection"), "close");
  EXPECT_TRUE(bytes.empty());
}

TEST(HttpRequestParser, RefusesWithAStatus) {
  const std::pair<std::string, int> kCases[] = {
      {"GET /\r\n\r\n", 400},
      {"GET x HTTP/1.1\r\n\r\n", 400},
      {"GET / HTTP/1.1\r\nno header\r\n\r\n", 400},
      {"GET / HTTP/1.1\r\nContent-Length: -1\r\n\r\n", 400},
      {"GET / HTTP/1.1\r\nContent-Length: 5x\r\n\r\n", 400},
      {"GET / HTTP/1.1\r\nContent-Length: 99999999999999999999\r\n\r\n", 400},
      {"GET / HTTP/1.1\r\nContent-Length: 101\r\n\r\n", 413},
      {"GET / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n", 501},
      {std::string(100'000, 'x'), 431},
  };
  for (const auto& [text, status] : kCases) {
    std::string bytes = text;
    int broken = 0;
    // Bodies may have 100 bytes here, so a length of 101 is refused with 413 before any of the
    // body has come.
    EXPECT_FALSE(HttpServer::takeRequest(bytes, broken, 100));
    EXPECT_EQ(broken, status) << text.substr(0, 80);
  }
}

TEST(HttpRequestParser, SurvivesMutations) {
  forMutations("POST /a%20b?x=1 HTTP/1.1\r\nHost: h\r\nContent-Length: 3\r\n\r\nabcGET / HTTP/1.1\r\n\r\n", 20000,
               [](std::string bytes) {
                 int broken = 0;
                 // One more than the size, so the loop runs at least once. It ends when a call
                 // takes nothing or reports broken bytes, so it cannot run for ever.
                 std::size_t before = bytes.size() + 1;
                 while (broken == 0 && bytes.size() < before) {
                   before = bytes.size();
                   HttpServer::takeRequest(bytes, broken);
                 }
               });
}

TEST(UrlDecode, LeavesBrokenTextsAlone) {
  EXPECT_EQ(urlDecode("a%20b%2F%ED%95%9C%26%25"), "a b/한&%");
  // A percent sign without two hex digits behind it stays as it is, also at the end of the text.
  EXPECT_EQ(urlDecode("%4%zz%"), "%4%zz%");
  EXPECT_EQ(urlDecode("%41%6a"), "Aj");
}

}  // namespace
}  // namespace engine
