#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/routine.h"

namespace engine {

class Clock;

// One started routine and what it waits for. Places are reused but never freed: handles may outlive the world.
struct RoutineTask {
  Routine::Handle leaf;  // the innermost of nested routines, which goes on next
  WaitKind wait = WaitKind::Frame;
  bool running = false;
  bool stopped = false;
  std::uint32_t generation = 0;
  std::uint32_t place = 0;        // in the order of the start
  std::int64_t waitingSince = 0;  // frame number: no wait ends in the frame it began in
  double due = 0;
  bool (*ready)(void*) = nullptr;
  void* condition = nullptr;
  RoutineHandle awaited;
  RoutineScheduler* scheduler = nullptr;
  Component* owner = nullptr;
  RoutineTask* nextOfOwner = nullptr;
  Routine routine;
};

// Advances all routines of a world in the order of their start.
class RoutineScheduler {
 public:
  explicit RoutineScheduler(const Clock& clock) : clock_(clock) {}
  ~RoutineScheduler();
  RoutineScheduler(const RoutineScheduler&) = delete;
  RoutineScheduler& operator=(const RoutineScheduler&) = delete;

  RoutineHandle start(Component& owner, Routine routine);
  void stop(RoutineTask& task);
  void stopAllOf(Component& owner);

  void advanceFrame();  // frames, times and conditions
  void advanceEndOfFrame();

  void beginWait(RoutineTask& task, WaitKind kind, float seconds);

 private:
  template <class Due>
  void advance(Due&& due);
  void resume(RoutineTask& task);
  void finish(RoutineTask& task);
  void compact();

  const Clock& clock_;
  std::vector<RoutineTask*> order_;  // none where a routine has ended
  int waitingForEndOfFrame_ = 0;
  int depth_ = 0;
  bool holes_ = false;
};

}  // namespace engine
