/*
 * Starts, resumes and ends routines. start() runs a routine at once up to its first wait,
 * beginWait() notes what it waits for, and the two advance methods resume it when that is due. A
 * live task stands both in order_ and in a linked list that begins at its owner; finish() takes it
 * out of both and returns it to a pool that all schedulers share.
 */
#include "engine/scene/routine_scheduler.h"

#include <deque>
#include <memory>

#include "engine/core/clock.h"
#include "engine/scene/component.h"

namespace engine {
namespace {

struct TaskPool {
  std::deque<RoutineTask> tasks;
  std::vector<RoutineTask*> free;
};

// The deque keeps the addresses of tasks fixed while it grows, and the pool itself is never
// destroyed, so the pointer in an old handle stays readable.
TaskPool& pool() {
  static TaskPool& instance = *std::make_unique<TaskPool>().release();
  return instance;
}

RoutineTask& takeTask() {
  TaskPool& tasks = pool();
  if (tasks.free.empty()) return tasks.tasks.emplace_back();
  RoutineTask& task = *tasks.free.back();
  tasks.free.pop_back();
  return task;
}

}  // namespace

RoutineScheduler::~RoutineScheduler() {
  for (RoutineTask* task : order_) {
    if (task) finish(*task);
  }
}

RoutineHandle RoutineScheduler::start(Component& owner, Routine routine) {
  if (!routine.handle_) return {};
  RoutineTask& task = takeTask();
  task.routine = std::move(routine);
  task.leaf = task.routine.handle_;
  task.leaf.promise().task = &task;
  task.scheduler = this;
  task.owner = &owner;
  task.nextOfOwner = std::exchange(owner.firstRoutine_, &task);
  task.stopped = false;
  task.wait = WaitKind::Frame;
  task.place = static_cast<std::uint32_t>(order_.size());
  order_.push_back(&task);

  RoutineHandle handle;
  handle.task_ = &task;
  // Taken before resume(): a routine that ends without waiting raises the generation, and the
  // handle returned is then out of date already.
  handle.generation_ = task.generation;
  resume(task);
  return handle;
}

void RoutineScheduler::stop(RoutineTask& task) {
  // Who is on the call stack goes on to its next wait and ends there.
  if (task.running) {
    task.stopped = true;
  } else {
    finish(task);
  }
}

// All are marked before any is finished. A routine that a destructor starts for this owner
// meanwhile is unmarked and lives on.
void RoutineScheduler::stopAllOf(Component& owner) {
  for (RoutineTask* task = owner.firstRoutine_; task; task = task->nextOfOwner) task->stopped = true;
  for (RoutineTask* task = owner.firstRoutine_; task;) {
    const bool ends = task->stopped && !task->running;
    if (ends) finish(*task);
    task = ends ? owner.firstRoutine_ : task->nextOfOwner;  // the end of one may end others
  }
}

void RoutineScheduler::resume(RoutineTask& task) {
  // While this is set, stop() only marks the task, because destroying a coroutine that is
  // executing is undefined.
  task.running = true;
  ++depth_;
  task.leaf.resume();
  --depth_;
  task.running = false;
  if (task.stopped || task.routine.handle_.done()) finish(task);
}

void RoutineScheduler::finish(RoutineTask& task) {
  if (task.wait == WaitKind::EndOfFrame) --waitingForEndOfFrame_;
  task.wait = WaitKind::Frame;

  RoutineTask** link = &task.owner->firstRoutine_;
  while (*link != &task) link = &(*link)->nextOfOwner;
  *link = task.nextOfOwner;

  order_[task.place] = nullptr;
  holes_ = true;
  // From here on all handles to this routine report that it isn't running, even to the destructors
  // of its own locals.
  ++task.generation;
  // Destroying the routine's locals may start or stop others: the task is free only afterwards.
  { const Routine ended = std::move(task.routine); }
  pool().free.push_back(&task);
}

void RoutineScheduler::beginWait(RoutineTask& task, WaitKind kind, float seconds) {
  task.wait = kind;
  task.waitingSince = clock_.frame();
  // At time 10 a wait of 0.5 seconds is due at 10.5 and ends in the first later frame that has
  // reached it.
  if (kind == WaitKind::GameTime) task.due = clock_.preciseTime() + seconds;
  if (kind == WaitKind::RealTime) task.due = clock_.preciseRealTime() + seconds;
  if (kind == WaitKind::EndOfFrame) ++waitingForEndOfFrame_;
}

void RoutineScheduler::compact() {
  std::erase(order_, nullptr);
  for (std::uint32_t i = 0; i < order_.size(); ++i) order_[i]->place = i;
  holes_ = false;
}

template <class Due>
void RoutineScheduler::advance(Due&& due) {
  // Closing the gaps shifts entries, which would mislead an outer advance() that is still walking
  // by index. So it waits until no routine is running.
  if (depth_ == 0 && holes_) {
    compact();
  }
  // Routines started during the pass are appended behind this count and have their turn in the
  // next one.
  const std::size_t count = order_.size();
  for (std::size_t i = 0; i < count; ++i) {
    RoutineTask* task = order_[i];
    if (task && !task->running && due(*task)) resume(*task);
  }
}

void RoutineScheduler::advanceFrame() {
  const std::int64_t frame = clock_.frame();
  const double gameTime = clock_.preciseTime();
  const double realTime = clock_.preciseRealTime();
  advance([=](const RoutineTask& task) {
    if (task.waitingSince == frame) return false;
    switch (task.wait) {
      case WaitKind::Frame:
        return true;
      case WaitKind::GameTime:
        return gameTime >= task.due;
      case WaitKind::RealTime:
        return realTime >= task.due;
      case WaitKind::Condition:
        return task.ready(task.condition);
      default:
        return false;
    }
  });
}

void RoutineScheduler::advanceEndOfFrame() {
  if (waitingForEndOfFrame_ == 0) return;
  advance([this](RoutineTask& task) {
    if (task.wait != WaitKind::EndOfFrame) return false;
    // Reset before the routine goes on, so that finish() doesn't count this wait down a second
    // time.
    task.wait = WaitKind::Frame;
    --waitingForEndOfFrame_;
    return true;
  });
}

}  // namespace engine
