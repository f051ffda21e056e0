/*
 * Connects the askers on the main thread with the workers that run their requests. send() pairs a
 * transfer, which the asker keeps, with an exchange, which goes to the worker. deliver() collects
 * the ended exchanges of all living clients, copies their results into the transfers and then
 * makes the calls. The lists in here have no lock, so they belong to that one thread.
 */
#include "engine/net/http.h"

#include <algorithm>
#include <set>
#include <vector>

#include "engine/core/log.h"
#include "engine/net/http_worker.h"

namespace engine {
namespace {

// Those of all clients alive.
std::vector<std::weak_ptr<HttpWorker>>& workers() {
  // Weak, so that the list keeps no worker alive after its client.
  static std::vector<std::weak_ptr<HttpWorker>> list;
  return list;
}

// One line a server, until it answers again. The log can't see the repetition: each reason has other figures in it.
void noteServer(const HttpExchange& exchange) {
  static std::set<std::string> silent;
  if (exchange.outcome == HttpState::Aborted) return;
  const std::string server = exchange.server();
  if (exchange.outcome == HttpState::Finished) {
    silent.erase(server);
  } else if (silent.insert(server).second) {
    logWarning("No answer from " + server + ": " + exchange.transfer->error());
  }
}

void prepareCurl() {
  static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
  static_cast<void>(once);
}

}  // namespace

float HttpTransfer::progress() const {
  if (state_ == HttpState::Finished) return 1;
  // Read once, since the worker may change it between the test and the division. 300 of 1200 bytes
  // give 0.25.
  const std::int64_t expected = expected_;
  return expected > 0 ? std::min(1.0f, static_cast<float>(received_) / static_cast<float>(expected)) : 0.0f;
}

void HttpTransfer::abort() {
  // Set before the wake, so that the woken worker finds it.
  aborted_ = true;
  if (const auto worker = worker_.lock()) worker->wake();
}

void HttpTransfer::abortUnlessSent() {
  Leaving expected = Leaving::NotYet;
  // Races with HttpExchange::onConnected() for the same value: whoever swaps first decides whether
  // the request leaves.
  if (leaving_.compare_exchange_strong(expected, Leaving::Never)) abort();
}

HttpClient::HttpClient(int parallel) {
  prepareCurl();
  worker_ = std::make_shared<HttpWorker>(parallel);
  workers().push_back(worker_);
}

HttpClient::~HttpClient() {
  // Has to go first, else this client's own entry wouldn't have expired yet.
  worker_.reset();
  std::erase_if(workers(), [](const auto& worker) { return worker.expired(); });
}

HttpTransferPtr HttpClient::send(HttpRequest request, Done done) {
  auto transfer = std::make_shared<HttpTransfer>();
  // Set before add(), after which the worker shares the transfer.
  transfer->worker_ = worker_;
  worker_->add(std::make_unique<HttpExchange>(std::move(request), transfer, std::move(done)));
  return transfer;
}

void HttpClient::setParallel(int parallel) { worker_->setParallel(parallel); }

void HttpClient::deliver() {
  std::vector<HttpWorker::ExchangePtr> ended;
  for (const auto& entry : workers()) {
    const auto worker = entry.lock();
    if (!worker) continue;
    for (auto& exchange : worker->takeEnded()) ended.push_back(std::move(exchange));
  }
  // All states first: a call may look at another transfer, or end a client.
  for (const auto& exchange : ended) {
    HttpTransfer& transfer = *exchange->transfer;
    transfer.state_ = exchange->outcome;
    transfer.response_ = std::move(exchange->response);
    transfer.error_ = std::move(exchange->error);
  }
  // Needs the loop above, as it reads the reason from the transfer.
  for (const auto& exchange : ended) noteServer(*exchange);
  // Calls may create or end clients: the walk over workers() is over by now, and the exchanges are
  // owned here.
  for (const auto& exchange : ended) {
    if (exchange->done) exchange->done(*exchange->transfer);
  }
}

}  // namespace engine
