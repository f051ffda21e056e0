#pragma once

#include <functional>
#include <memory>
#include <thread>

namespace asio {
class io_context;
}

namespace engine {

// One thread on which sockets, listeners and timers do their work and call back. A server that
// keeps everything on one such thread needs no locks.
class IoThread {
 public:
  IoThread();
  ~IoThread();
  IoThread(const IoThread&) = delete;
  IoThread& operator=(const IoThread&) = delete;

  void post(std::function<void()> function);
  void after(double seconds, std::function<void()> function);
  bool isCurrent() const;
  // Does what was posted, then ends the thread. Pending timers and operations are dropped.
  void stop();
  asio::io_context& context();

 private:
  struct State;
  std::shared_ptr<State> state_;
  std::thread thread_;
};

}  // namespace engine
