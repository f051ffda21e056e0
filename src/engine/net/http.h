#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/core/current.h"
#include "engine/net/http_headers.h"

namespace engine {

// Each kind has its own places in the client, so that pictures that hang hold up no call.
enum class HttpKind : std::uint8_t { Call, Picture, Count };

inline constexpr double kLongestSilence = 30;  // seconds; who says nothing for so long won't send the rest either

struct HttpRequest {
  std::string url;  // http or https; what has no place in an address is encoded
  std::string method = "GET";
  HttpHeaders headers;        // sent in this order
  std::string body;           // sent as it is, with POST and PUT
  double connectTimeout = 0;  // seconds; 0: no limit of its own
  double timeout = 0;         // for the whole request
  double silence = 0;         // without a byte
  HttpKind kind = HttpKind::Call;
  std::size_t largestBody = 256u << 20;
};

struct HttpResponse {
  int status = 0;
  std::string message;  // the words behind the status
  HttpHeaders headers;
  std::string body;
};

enum class HttpState { Running, Finished, Error, Aborted, ConnectTimedOut, RequestTimedOut };

// One request on its way, shared by its asker and the client. For the main thread.
// Its state changes only in HttpClient::deliver(), so that a whole frame sees the same.
class HttpTransfer {
 public:
  HttpState state() const { return state_; }
  bool done() const { return state_ != HttpState::Running; }
  // An answer has come, and its status is a good one.
  bool succeeded() const { return state_ == HttpState::Finished && response_.status / 100 == 2; }
  const HttpResponse& response() const { return response_; }
  std::string takeBody() { return std::move(response_.body); }
  const std::string& error() const { return error_; }

  // 0 to 1 of the answer's body; 0 while its length isn't known.
  float progress() const;

  // The state follows with the next delivery, unless the answer is there already.
  void abort();
  // The same for a request of which nothing has left yet. One that is on its way goes on: the server may have it.
  void abortUnlessSent();

 private:
  friend class HttpClient;
  friend class HttpWorker;
  friend class HttpExchange;

  HttpState state_ = HttpState::Running;
  HttpResponse response_;
  std::string error_;
  std::atomic<std::int64_t> received_ = 0;
  std::atomic<std::int64_t> expected_ = 0;
  std::atomic<bool> aborted_ = false;
  enum class Leaving { NotYet, Sent, Never };
  std::atomic<Leaving> leaving_ = Leaving::NotYet;
  std::weak_ptr<class HttpWorker> worker_;
};

using HttpTransferPtr = std::shared_ptr<HttpTransfer>;

// Sends requests on a thread of its own and keeps connections open between them. When a server can't be reached, one
// log line tells so: who asked needs no line of his own.
class HttpClient : public Current<HttpClient> {
 public:
  using Done = std::function<void(HttpTransfer&)>;

  // So many requests of a kind run at once; the others wait, and their time limits with them.
  explicit HttpClient(int parallel = 16);
  ~HttpClient();  // drops what is on its way, without a call

  HttpTransferPtr send(HttpRequest request, Done done = {});
  void setParallel(int parallel);

  // Hands over what has come, to the handles and in calls. The frame loop does this once a frame.
  static void deliver();

 private:
  std::shared_ptr<class HttpWorker> worker_;
};

}  // namespace engine
