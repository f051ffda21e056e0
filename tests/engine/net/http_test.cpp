/*
 * Runs HttpClient against a real HttpServer on this machine. The server's answer function picks a
 * reply by path and leaves unknown paths unanswered, which gives the tests requests that hang.
 * Transfers work in the background, but their results and callbacks arrive through
 * HttpClient::deliver on the calling thread, so finish keeps calling it until the transfer is
 * done. The tests cover outcomes, timeouts, limits, turns, aborts and the reuse of connections.
 */
#include "engine/net/http.h"

#include <gtest/gtest.h>

#include <set>
#include <thread>
#include <vector>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/net/http_server.h"
#include "engine/net/io_thread.h"
#include "engine/net/socket.h"
#include "tests/until.h"

namespace engine {
namespace {

// Answers by what the path asks for.
void answer(const HttpServer::Request& request, const HttpServer::Respond& respond, IoThread& thread) {
  if (request.path == "/echo") {
    std::string heads;
    for (const auto& [name, value] : request.headers) heads += name + "=" + value + ";";
    // Sends back what arrived: the body tells method, query and body, while the headers tell the
    // request's headers in their order and the connection's number.
    respond({200,
             request.method + " " + request.query + " " + request.body,
             {{"X-Heads", heads}, {"X-Connection", std::to_string(request.connection)}},
             {}});
  } else if (request.path == "/missing") {
    respond({404, "nothing here", {}, {}});
  } else if (request.path == "/moved") {
    respond({302, "", {{"Location", "/echo?after"}}, {}});
  } else if (request.path == "/to-a-file") {
    respond({302, "", {{"Location", "file:///etc/hostname"}}, {}});
  } else if (request.path == "/large") {
    respond({200, std::string(3'000'000, 'x'), {}, {}});
  } else if (request.path == "/cut") {
    // Promises 1000 bytes but breaks off after 10, so the client has to notice the 990 that are
    // missing.
    respond({200, std::string(1000, 'x'), {}, 10});
  } else if (request.path == "/late") {
    // Answers later from the server's thread. The copy of respond keeps the reply possible after
    // this function has returned.
    thread.after(0.05, [respond] { respond({200, "late", {}, {}}); });
  } else if (request.path == "/한 글") {
    respond({200, "found", {}, {}});
  }  // all others wait for ever
}

class HttpTest : public testing::Test {
 protected:
  HttpRequest request(const std::string& path) {
    HttpRequest result;
    result.url = server_.address() + path;
    return result;
  }

  // Runs frames until the transfer is done.
  void finish(const HttpTransferPtr& transfer) {
    // The delivery is part of the waiting: without it, a transfer whose answer has arrived would
    // not become done.
    ASSERT_TRUE(happens([&] { return transfer->done(); }, HttpClient::deliver));
  }

  HttpTransferPtr get(HttpRequest request) {
    HttpTransferPtr transfer = client_.send(std::move(request));
    finish(transfer);
    return transfer;
  }

  // Port 0 lets the system choose a free one, which address() then tells. The server is declared
  // before the client, so the client goes first at the end of a test.
  HttpServer server_{0, [this](const HttpServer::Request& request, const HttpServer::Respond& respond) {
                       answer(request, respond, server_.thread());
                     }};
  HttpClient client_;
};

TEST_F(HttpTest, SendsHeadersInOrderAndTheBodyAsItIs) {
  HttpRequest post = request("/echo?a=1&b");
  post.method = "POST";
  post.headers = {{"enc", "1"}, {"binsize", "5"}, {"empty", ""}, {"ori", "1"}};
  // The length is given because the text holds a zero byte, where a plain literal would end.
  post.body = std::string("a\0b\r\n", 5);
  const HttpTransferPtr transfer = get(post);
  EXPECT_TRUE(transfer->succeeded());
  EXPECT_EQ(transfer->response().status, 200);
  EXPECT_EQ(transfer->response().message, "OK");
  EXPECT_EQ(transfer->response().body, "POST a=1&b " + post.body);
  const std::string heads(findHeader(transfer->response().headers, "x-heads"));
  EXPECT_NE(heads.find("enc=1;binsize=5;empty=;ori=1;"), std::string::npos) << heads;
  // The client must not ask for leave before it sends a body, as that would cost a round trip.
  EXPECT_EQ(heads.find("Expect"), std::string::npos) << heads;
}

TEST_F(HttpTest, EveryOutcomeHasItsState) {
  struct Case {
    const char* path;
    HttpState state;
    int status;        // 0 without a whole answer
    const char* text;  // in the body or the error
  };
  const Case kCases[] = {
      {"/echo", HttpState::Finished, 200, "GET"},
      {"/missing", HttpState::Finished, 404, "nothing here"},
      {"/moved", HttpState::Finished, 200, "GET after"},
      {"/to-a-file", HttpState::Error, 0, "rotocol"},
      {"/late", HttpState::Finished, 200, "late"},
      {"/한 글", HttpState::Finished, 200, "found"},
      {"/cut", HttpState::Error, 0, "990"},
      {"/silent", HttpState::RequestTimedOut, 0, ""},
  };
  for (const Case& item : kCases) {
    HttpRequest asked = request(item.path);
    // Only the path that nobody answers needs a short limit, to keep the test quick.
    if (item.state == HttpState::RequestTimedOut) asked.timeout = 0.1;
    const HttpTransferPtr transfer = get(asked);
    EXPECT_EQ(transfer->state(), item.state) << item.path << ": " << transfer->error();
    EXPECT_EQ(transfer->response().status, item.status) << item.path;
    // Body and error are searched as one text, since a case names only what should be in one of
    // them.
    const std::string text = transfer->response().body + transfer->error();
    EXPECT_NE(text.find(item.text), std::string::npos) << item.path << ": " << text;
  }
}

TEST_F(HttpTest, WhatCannotBeSentIsAnError) {
  for (const char* url : {"", "file:///etc/hostname", "ftp://127.0.0.1/x", "http://", "http://127.0.0.1:99999/"}) {
    HttpRequest asked;
    asked.url = url;
    // Bad addresses still give a transfer, which ends as an Error like any other; send itself does
    // not fail. The last one has a port above 65535.
    EXPECT_EQ(get(asked)->state(), HttpState::Error) << url;
  }
  HttpRequest smuggled = request("/echo");
  // A line break in a value would begin a header of its own, so the request is not sent.
  smuggled.headers = {{"filename", "a\r\nX-Other: 1"}};
  EXPECT_EQ(get(smuggled)->state(), HttpState::Error);
}

TEST_F(HttpTest, AConnectionThatNeverStandsTimesOut) {
  // Accepts, but never begins the encryption.
  const auto thread = std::make_shared<IoThread>();
  // Holds the accepted sockets, as letting them go would end the connections. It is declared
  // before the listener, whose callback fills it.
  std::vector<std::unique_ptr<TcpSocket>> silent;
  const TcpListener listener(thread, 0,
                             [&](std::unique_ptr<TcpSocket> socket) { silent.push_back(std::move(socket)); });
  HttpRequest asked;
  asked.url = "https://127.0.0.1:" + std::to_string(listener.port());
  // Both limits are equal here, and the connect limit is the one reported: a connection counts as
  // standing only after the handshake.
  asked.connectTimeout = 0.1;
  asked.timeout = 0.1;
  EXPECT_EQ(get(asked)->state(), HttpState::ConnectTimedOut);
  // Now the limit for the whole request runs out first, though the connection still does not
  // stand.
  asked.connectTimeout = 5;
  EXPECT_EQ(get(asked)->state(), HttpState::RequestTimedOut);
  // Ends the callbacks before the listener and the list they fill go away.
  thread->stop();
}

TEST_F(HttpTest, BodiesAreCappedAndProgressCanBeRead) {
  HttpRequest large = request("/large");
  HttpTransferPtr transfer = get(large);
  EXPECT_EQ(transfer->takeBody().size(), 3'000'000u);
  EXPECT_EQ(transfer->progress(), 1.0f);
  // One byte less than the answer has, so the cap is tested right at its edge.
  large.largestBody = 2'999'999;
  transfer = get(large);
  EXPECT_EQ(transfer->state(), HttpState::Error);
  EXPECT_NE(transfer->error().find("larger"), std::string::npos) << transfer->error();
}

TEST_F(HttpTest, CallsComeOnlyWithADelivery) {
  int calls = 0;
  const std::thread::id main = std::this_thread::get_id();
  const HttpTransferPtr transfer = client_.send(request("/echo"), [&](HttpTransfer& finished) {
    EXPECT_EQ(std::this_thread::get_id(), main);
    EXPECT_TRUE(finished.succeeded());
    ++calls;
  });
  // Waits without delivering. The answer is complete, yet the transfer is not done and the
  // callback has not run.
  ASSERT_TRUE(happens([&] { return transfer->progress() == 1; }));
  EXPECT_FALSE(transfer->done());
  finish(transfer);
  // Another delivery must not call the callback a second time.
  HttpClient::deliver();
  EXPECT_EQ(calls, 1);
}

TEST_F(HttpTest, OthersWaitForTheirTurnAndCanBeAborted) {
  // With one place, first holds it and the other two wait in line.
  client_.setParallel(1);
  const HttpTransferPtr first = client_.send(request("/silent"));
  const HttpTransferPtr second = client_.send(request("/silent"));
  const HttpTransferPtr third = client_.send(request("/echo"));
  HttpClient other;
  // The limit belongs to each client: another one gets its answer at once.
  finish(other.send(request("/echo")));
  EXPECT_FALSE(third->done());
  second->abort();
  finish(second);
  EXPECT_EQ(second->state(), HttpState::Aborted);
  // Aborting a waiting request frees no place, as first still has it. Only when first is aborted
  // does third get its turn.
  EXPECT_FALSE(third->done());
  first->abort();
  finish(third);
  EXPECT_EQ(first->state(), HttpState::Aborted);
  EXPECT_TRUE(third->succeeded());
}

TEST_F(HttpTest, HangingPicturesHoldUpNoCall) {
  client_.setParallel(2);
  HttpRequest silent = request("/never");
  // Pictures have limits of their own: three hanging ones with two places must still leave room
  // for the plain call below.
  silent.kind = HttpKind::Picture;
  silent.silence = 1;
  std::vector<HttpTransferPtr> pictures;
  for (int i = 0; i < 3; ++i) pictures.push_back(client_.send(silent));
  EXPECT_TRUE(get(request("/echo"))->succeeded());
  // All three must end, though they cannot all run at once.
  for (const HttpTransferPtr& picture : pictures) finish(picture);
  EXPECT_EQ(pictures[0]->state(), HttpState::RequestTimedOut);
}

TEST_F(HttpTest, OnlyWhatHasNotLeftCanBeCalledBack) {
  client_.setParallel(1);
  const HttpTransferPtr running = client_.send(request("/late"));
  const HttpTransferPtr waiting = client_.send(request("/echo"));
  // Still in line behind running, so it can be taken back. The same call on running, once it has
  // its answer, changes nothing.
  waiting->abortUnlessSent();
  finish(waiting);
  EXPECT_EQ(waiting->state(), HttpState::Aborted);
  finish(running);
  running->abortUnlessSent();
  EXPECT_TRUE(running->succeeded());
}

TEST_F(HttpTest, AClientThatGoesLeavesNobodyWaiting) {
  HttpTransferPtr transfer;
  {
    HttpClient other;
    // The callback must not run, neither when the client goes nor at the delivery below. The
    // transfer outlives its client and is already Aborted.
    transfer = other.send(request("/silent"), [](HttpTransfer&) { ADD_FAILURE(); });
  }
  EXPECT_EQ(transfer->state(), HttpState::Aborted);
  HttpClient::deliver();
}

TEST_F(HttpTest, OneLineTellsThatAServerIsGone) {
  const auto open = [](int port) {
    return std::make_unique<HttpServer>(port, [](const HttpServer::Request&, const HttpServer::Respond& respond) {
      respond({200, "here", {}, {}});
    });
  };
  auto other = open(0);
  HttpRequest question;
  question.url = other->address() + "/a";
  const int port = other->port();
  // Nobody listens at this address any more, but port keeps the number so that a server can come
  // back there.
  other.reset();
  const LogCapture log;
  // Three failures in a row write one line. The success after them ends the silence, so the next
  // outage adds a second line.
  for (const std::size_t lines : {1, 2}) {
    for (int i = 0; i < 3; ++i) EXPECT_EQ(get(question)->state(), HttpState::Error);
    EXPECT_EQ(split(trim(log.text()), '\n').size(), lines) << log.text();
    other = open(port);
    EXPECT_TRUE(get(question)->succeeded());
    other.reset();
  }
  EXPECT_TRUE(log.contains("No answer from http://127.0.0.1:" + std::to_string(port))) << log.text();
}

TEST_F(HttpTest, ManyRequestsShareTheirConnections) {
  client_.setParallel(4);
  std::vector<HttpTransferPtr> transfers;
  for (int i = 0; i < 200; ++i) transfers.push_back(client_.send(request("/echo?" + std::to_string(i))));
  // The views point into the responses, which transfers keeps alive until the end.
  std::set<std::string_view> connections;
  for (std::size_t i = 0; i < 200; ++i) {
    finish(transfers[i]);
    const HttpResponse& response = transfers[i]->response();
    // The last space stands before the empty body. Each transfer must have its own answer, even
    // though connections are shared.
    EXPECT_EQ(response.body, "GET " + std::to_string(i) + " ");
    connections.insert(findHeader(response.headers, "X-Connection"));
  }
  // 200 requests with four places may use four connections at most, by the numbers the server gave
  // them.
  EXPECT_LE(connections.size(), 4u);
}

}  // namespace
}  // namespace engine
