#pragma once

#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <utility>

namespace engine {

class Component;
class RoutineScheduler;
struct RoutineTask;

// Work over several frames:
//
//   Routine Door::open() {
//     co_await waitSeconds(0.5f);
//     while (!loaded()) co_await nextFrame();
//   }
//   run(open());
//
// Write routines as member functions, never as lambdas with captures: the captures die first.
// A routine that stops itself runs on to its next wait, so return right after doing so.
class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine() = default;
  explicit Routine(Handle handle) : handle_(handle) {}
  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }

  // Awaited as it is, a routine is a part of the awaiting one and is stopped with it.
  // To wait for one that lives on, await the handle that run() gives.
  struct NestedAwaiter;
  NestedAwaiter operator co_await() const noexcept;

 private:
  friend class RoutineScheduler;
  Handle handle_;
};

// Names a started routine. It may have ended long ago: stopping it then does nothing.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  bool running() const;
  void stop();

  bool await_ready() const noexcept { return !running(); }
  void await_suspend(Routine::Handle routine) noexcept;
  void await_resume() const noexcept {}

 private:
  friend class RoutineScheduler;
  RoutineTask* task_ = nullptr;
  std::uint32_t generation_ = 0;
};

enum class WaitKind : std::uint8_t { Frame, GameTime, RealTime, Condition, EndOfFrame };

struct Wait {
  WaitKind kind = WaitKind::Frame;
  float seconds = 0;

  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Handle routine) const noexcept;
  void await_resume() const noexcept {}
};

inline Wait nextFrame() { return {}; }
inline Wait endOfFrame() { return {WaitKind::EndOfFrame}; }  // after drawing
inline Wait waitSeconds(float seconds) { return {WaitKind::GameTime, seconds}; }
inline Wait waitRealSeconds(float seconds) { return {WaitKind::RealTime, seconds}; }

void waitForCondition(Routine::Handle routine, bool (*ready)(void*), void* condition) noexcept;

template <class Condition>
struct ConditionWait {
  // GCC 12 destroys richer temporaries of an await expression twice: capture references instead.
  static_assert(std::is_trivially_destructible_v<Condition>);
  Condition condition;

  bool await_ready() { return condition(); }
  void await_suspend(Routine::Handle routine) noexcept {
    waitForCondition(
        routine, [](void* c) { return static_cast<bool>((*static_cast<Condition*>(c))()); }, &condition);
  }
  void await_resume() const noexcept {}
};

// Asked once a frame; goes on without a wait where the condition holds already.
template <class Condition>
ConditionWait<Condition> waitUntil(Condition condition) {
  return {condition};
}

struct Routine::promise_type {
  RoutineTask* task = nullptr;
  std::coroutine_handle<promise_type> caller;

  static void* operator new(std::size_t size);
  static void operator delete(void* memory, std::size_t size);

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  struct FinalAwaiter {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle finished) noexcept;
    void await_resume() const noexcept {}
  };
  FinalAwaiter final_suspend() noexcept { return {}; }
  void return_void() {}
  [[noreturn]] void unhandled_exception();
};

struct Routine::NestedAwaiter {
  Handle nested;
  bool await_ready() const noexcept { return !nested; }
  std::coroutine_handle<> await_suspend(Handle caller) noexcept;
  void await_resume() const noexcept {}
};

inline Routine::NestedAwaiter Routine::operator co_await() const noexcept { return {handle_}; }

}  // namespace engine
