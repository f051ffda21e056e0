#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/ref.h"

namespace engine {

// Runs work beside the frames:
//
//   Tasks::current().start(*this, [bytes] { return decode(bytes); }, [this](Picture picture) { show(picture); });
//
// The work gets copies of what it needs and touches nothing else. Its result reaches the main thread in the delivery
// phase of a later frame, unless its owner is gone by then; what hasn't begun is then dropped. Both functions are
// destroyed on the main thread.
class Tasks : public Current<Tasks> {
 public:
  explicit Tasks(int threads = 0);  // 0: as many as the machine has left beside the main thread
  ~Tasks();                         // waits for what runs; nobody hears of it

  template <class Work, class Done>
  void start(const Tracked& owner, Work work, Done done) {
    add(std::make_unique<TaskOf<Work, Done>>(owner, std::move(work), std::move(done)));
  }

  void deliver();                           // main thread, once a frame
  bool idle() const { return open_ == 0; }  // nothing waits, runs or is to be delivered

 private:
  struct Task {
    explicit Task(const Tracked& o) : owner(&const_cast<Tracked&>(o)) {}
    virtual ~Task() = default;
    virtual void work() = 0;
    virtual void done() = 0;
    Ref<Tracked> owner;
  };
  template <class Work, class Done>
  struct TaskOf final : Task {
    TaskOf(const Tracked& o, Work w, Done d) : Task(o), work_(std::move(w)), done_(std::move(d)) {}
    void work() override { result_.emplace(work_()); }
    void done() override { done_(std::move(*result_)); }
    Work work_;
    Done done_;
    std::optional<decltype(std::declval<Work&>()())> result_;
  };
  using TaskPtr = std::unique_ptr<Task>;

  void add(TaskPtr task);
  void run();
  void dropOrphans();

  int threadCount_;
  int open_ = 0;  // the main thread's own
  std::mutex mutex_;
  std::condition_variable wake_;
  std::deque<TaskPtr> waiting_;
  std::vector<TaskPtr> ended_;
  bool stopping_ = false;
  std::vector<std::thread> threads_;
};

}  // namespace engine
