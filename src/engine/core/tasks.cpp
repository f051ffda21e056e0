/*
 * Passes tasks from the main thread to workers and back through two lists under one mutex. Threads
 * start with the first task. A worker moves a finished task to the ended list, and deliver() calls
 * its done function if the owner still lives.
 */
#include "engine/core/tasks.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int kMostThreads = 6;

int spareCores() { return std::clamp(static_cast<int>(std::thread::hardware_concurrency()) - 1, 1, kMostThreads); }

}  // namespace

Tasks::Tasks(int threads) : threadCount_(threads > 0 ? threads : spareCores()) {}

Tasks::~Tasks() {
  {
    const std::lock_guard lock(mutex_);
    stopping_ = true;
  }
  wake_.notify_all();
  for (std::thread& thread : threads_) thread.join();
}

void Tasks::add(TaskPtr task) {
  while (static_cast<int>(threads_.size()) < threadCount_) threads_.emplace_back([this] { run(); });
  ++open_;
  {
    const std::lock_guard lock(mutex_);
    waiting_.push_back(std::move(task));
  }
  wake_.notify_one();
}

void Tasks::run() {
  std::unique_lock lock(mutex_);
  while (true) {
    wake_.wait(lock, [this] { return stopping_ || !waiting_.empty(); });
    if (stopping_) return;
    TaskPtr task = std::move(waiting_.front());
    waiting_.pop_front();
    // Unlocked during the work, so that other threads can take and add tasks.
    lock.unlock();
    task->work();
    lock.lock();
    ended_.push_back(std::move(task));
  }
}

void Tasks::deliver() {
  if (idle()) return;
  dropOrphans();
  std::vector<TaskPtr> ended;
  {
    const std::lock_guard lock(mutex_);
    // Swapped out so that done() runs without the mutex and may start new tasks.
    ended.swap(ended_);
  }
  open_ -= static_cast<int>(ended.size());
  for (const TaskPtr& task : ended) {
    if (task->owner) task->done();
  }
}

// Only the main thread may look whether an owner lives.
void Tasks::dropOrphans() {
  // Declared before the lock, so the tasks are destroyed after it is released.
  std::vector<TaskPtr> orphans;
  const std::lock_guard lock(mutex_);
  for (TaskPtr& task : waiting_) {
    if (!task->owner) orphans.push_back(std::move(task));
  }
  std::erase(waiting_, nullptr);
  open_ -= static_cast<int>(orphans.size());
}

}  // namespace engine
