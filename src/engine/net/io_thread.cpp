#include "engine/net/io_thread.h"

#include <asio/executor_work_guard.hpp>
#include <asio/io_context.hpp>
#include <asio/post.hpp>
#include <asio/steady_timer.hpp>
#include <chrono>
#include <utility>

namespace engine {

struct IoThread::State {
  asio::io_context context{1};
  asio::executor_work_guard<asio::io_context::executor_type> work{context.get_executor()};
};

// The thread shares the state, since an IoThread may go while one of its own callbacks runs.
IoThread::IoThread() : state_(std::make_shared<State>()), thread_([state = state_] { state->context.run(); }) {}

IoThread::~IoThread() { stop(); }

void IoThread::stop() {
  if (!thread_.joinable()) return;
  if (isCurrent()) {
    state_->context.stop();
    thread_.detach();
    return;
  }
  // In line behind what was posted before, so that a last message still leaves.
  asio::post(state_->context, [state = state_.get()] { state->context.stop(); });
  thread_.join();
}

void IoThread::post(std::function<void()> function) { asio::post(state_->context, std::move(function)); }

void IoThread::after(double seconds, std::function<void()> function) {
  const auto wait =
      std::chrono::duration_cast<std::chrono::steady_clock::duration>(std::chrono::duration<double>(seconds));
  auto timer = std::make_shared<asio::steady_timer>(state_->context, wait);
  timer->async_wait([timer, function = std::move(function)](const asio::error_code& error) {
    if (!error) function();
  });
}

bool IoThread::isCurrent() const { return thread_.get_id() == std::this_thread::get_id(); }

asio::io_context& IoThread::context() { return state_->context; }

}  // namespace engine
