/*
 * Ties C++ coroutines to the scheduler. A routine and those nested in it share one RoutineTask,
 * whose leaf is the one to resume next; they pass control among themselves directly, while waits
 * for time, frames or conditions go through beginWait().
 */
#include "engine/scene/routine.h"

#include <exception>

#include "engine/core/recycled.h"
#include "engine/scene/routine_scheduler.h"

namespace engine {

void* Routine::promise_type::operator new(std::size_t size) { return Recycled::operator new(size); }
void Routine::promise_type::operator delete(void* memory, std::size_t size) { Recycled::operator delete(memory, size); }

void Routine::promise_type::unhandled_exception() { std::terminate(); }

// Without a caller this was the outermost routine, and control returns to
// RoutineScheduler::resume(), which finds it done. Otherwise the caller goes on at once, and leaf
// must name it first, since its next wait is resumed through leaf.
std::coroutine_handle<> Routine::promise_type::FinalAwaiter::await_suspend(Handle finished) noexcept {
  promise_type& promise = finished.promise();
  if (!promise.caller) return std::noop_coroutine();
  promise.task->leaf = promise.caller;
  return promise.caller;
}

std::coroutine_handle<> Routine::NestedAwaiter::await_suspend(Handle caller) noexcept {
  promise_type& promise = nested.promise();
  promise.caller = caller;
  promise.task = caller.promise().task;
  promise.task->leaf = nested;
  return nested;
}

void Wait::await_suspend(Routine::Handle routine) const noexcept {
  RoutineTask& task = *routine.promise().task;
  task.scheduler->beginWait(task, kind, seconds);
}

void waitForCondition(Routine::Handle routine, bool (*ready)(void*), void* condition) noexcept {
  RoutineTask& task = *routine.promise().task;
  task.ready = ready;
  task.condition = condition;
  task.scheduler->beginWait(task, WaitKind::Condition, 0);
}

// Tasks are reused, so a handle counts only while its generation matches.
bool RoutineHandle::running() const { return task_ && task_->generation == generation_ && !task_->stopped; }

void RoutineHandle::stop() {
  if (running()) task_->scheduler->stop(*task_);
}

void RoutineHandle::await_suspend(Routine::Handle routine) noexcept {
  RoutineTask& task = *routine.promise().task;
  // The copy in the task gives the condition an address that lasts as long as the wait.
  task.awaited = *this;
  waitForCondition(
      routine, [](void* handle) { return !static_cast<RoutineHandle*>(handle)->running(); }, &task.awaited);
}

}  // namespace engine
