#pragma once

#include <curl/curl.h>

#include <atomic>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/net/http_exchange.h"

namespace engine {

// The thread behind a client. Exchanges wait, run and come back ended; inner part of the client.
class HttpWorker {
 public:
  using ExchangePtr = std::unique_ptr<HttpExchange>;

  explicit HttpWorker(int parallel);
  ~HttpWorker();  // those not ended yet are dropped
  HttpWorker(const HttpWorker&) = delete;
  HttpWorker& operator=(const HttpWorker&) = delete;

  void add(ExchangePtr exchange);
  void setParallel(int parallel);
  void wake() { curl_multi_wakeup(multi_); }
  std::vector<ExchangePtr> takeEnded();

 private:
  void run();
  void dropAborted();
  void startWaiting();
  ExchangePtr takeNext();
  void collectEnded();
  void end(ExchangePtr exchange);

  CURLM* multi_;
  std::atomic<int> parallel_;
  std::atomic<bool> stopping_ = false;
  std::vector<ExchangePtr> running_;  // the thread's own
  std::mutex mutex_;                  // guards the two below
  std::deque<ExchangePtr> waiting_;
  std::vector<ExchangePtr> ended_;
  std::thread thread_;
};

}  // namespace engine
