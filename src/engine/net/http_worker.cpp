/*
 * Runs transfers on a thread of its own through curl's multi interface. An exchange moves from
 * waiting_ to running_ to ended_, where takeEnded picks it up, and the list that holds it owns it.
 * Other threads reach the first and last list under the mutex; running_ belongs to the worker
 * thread until that has been joined. Each round drops what was aborted, fills free places, lets
 * curl work and collects what has ended.
 */
#include "engine/net/http_worker.h"

#include <algorithm>
#include <array>
#include <utility>

namespace engine {

HttpWorker::HttpWorker(int parallel) : multi_(curl_multi_init()), parallel_(parallel) {
  // Started last, since the loop uses multi_ and the other members at once.
  thread_ = std::thread([this] { run(); });
}

HttpWorker::~HttpWorker() {
  // The flag comes before the wake, so that the loop finds it set. After the join the lists can be
  // used here without the lock.
  stopping_ = true;
  wake();
  thread_.join();
  for (const ExchangePtr& exchange : running_) curl_multi_remove_handle(multi_, exchange->handle());
  // Marked as ended, so that nobody goes on waiting for them.
  for (const ExchangePtr& exchange : running_) exchange->transfer->state_ = HttpState::Aborted;
  for (const ExchangePtr& exchange : waiting_) exchange->transfer->state_ = HttpState::Aborted;
  for (const ExchangePtr& exchange : ended_) exchange->transfer->state_ = HttpState::Aborted;
  // Destroying the exchanges cleans up their handles, which have to be out of the multi handle by
  // then; that one goes last.
  running_.clear();
  curl_multi_cleanup(multi_);
}

void HttpWorker::add(ExchangePtr exchange) {
  {
    std::lock_guard lock(mutex_);
    waiting_.push_back(std::move(exchange));
  }
  // Without this the new exchange could wait until the poll below runs out, up to a second.
  wake();
}

void HttpWorker::setParallel(int parallel) {
  parallel_ = parallel;
  wake();
}

std::vector<HttpWorker::ExchangePtr> HttpWorker::takeEnded() {
  std::lock_guard lock(mutex_);
  return std::exchange(ended_, {});
}

void HttpWorker::run() {
  while (!stopping_) {
    dropAborted();
    startWaiting();
    int active = 0;
    curl_multi_perform(multi_, &active);
    collectEnded();
    // What has ended may have made room for another.
    startWaiting();
    curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
  }
}

void HttpWorker::dropAborted() {
  const auto isAborted = [](const ExchangePtr& exchange) { return exchange->transfer->aborted_.load(); };
  for (ExchangePtr& exchange : running_) {
    if (!isAborted(exchange)) continue;
    curl_multi_remove_handle(multi_, exchange->handle());
    exchange->finish(CURLE_ABORTED_BY_CALLBACK);
    // Leaves a null in the list, which keeps the loop valid; the nulls are erased afterwards. This
    // part has to come before the lock below, as end() takes the same mutex.
    end(std::move(exchange));
  }
  std::erase(running_, nullptr);
  std::lock_guard lock(mutex_);
  for (ExchangePtr& exchange : waiting_) {
    if (!isAborted(exchange)) continue;
    // It was not started, so the outcome is set directly rather than by finish().
    exchange->outcome = HttpState::Aborted;
    ended_.push_back(std::move(exchange));
  }
  std::erase(waiting_, nullptr);
}

void HttpWorker::startWaiting() {
  while (ExchangePtr next = takeNext()) {
    CURL* handle = next->start();
    if (handle != nullptr) {
      curl_multi_add_handle(multi_, handle);
      running_.push_back(std::move(next));
    } else {
      // It couldn't be sent: it goes straight to the ended ones with the outcome that start() has
      // set.
      end(std::move(next));
    }
  }
}

// The first whose kind has a place left.
HttpWorker::ExchangePtr HttpWorker::takeNext() {
  std::array<int, static_cast<std::size_t>(HttpKind::Count)> places;
  // With parallel 2 and two running of one kind, that kind has 0 places and is passed over for a
  // later exchange of another kind. At least 1 keeps a setting of 0 from halting everything; a
  // lowered setting can make places negative, which also counts as full.
  places.fill(std::max(parallel_.load(), 1));
  for (const ExchangePtr& exchange : running_) --places[static_cast<std::size_t>(exchange->kind())];
  std::lock_guard lock(mutex_);
  const auto next = std::find_if(waiting_.begin(), waiting_.end(), [&places](const ExchangePtr& exchange) {
    return places[static_cast<std::size_t>(exchange->kind())] > 0;
  });
  if (next == waiting_.end()) return nullptr;
  ExchangePtr exchange = std::move(*next);
  waiting_.erase(next);
  return exchange;
}

void HttpWorker::collectEnded() {
  int left = 0;
  while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    const CURLcode code = message->data.result;  // the message goes with the handle
    CURL* handle = message->easy_handle;
    curl_multi_remove_handle(multi_, handle);
    const auto found = std::find_if(running_.begin(), running_.end(),
                                    [handle](const ExchangePtr& exchange) { return exchange->handle() == handle; });
    ExchangePtr exchange = std::move(*found);
    running_.erase(found);
    exchange->finish(code);
    end(std::move(exchange));
  }
}

void HttpWorker::end(ExchangePtr exchange) {
  // Callers must not hold the mutex, since it can't be locked twice.
  std::lock_guard lock(mutex_);
  ended_.push_back(std::move(exchange));
}

}  // namespace engine
