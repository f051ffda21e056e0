#pragma once

#include <utility>

#include "engine/scene/component.h"

namespace client {

// The routine of a state machine: starting one ends the last, also from within its own beginning. Who has started
// another one returns right after.
class OneRoutine {
 public:
  void Start(engine::Component& kOwner, engine::Routine kRoutine) {
    Stop();
    const int iStart = ++m_iStart;
    const engine::RoutineHandle kStarted = kOwner.run(std::move(kRoutine));
    if (iStart == m_iStart) m_kRunning = kStarted;
  }

  void Stop() { m_kRunning.stop(); }
  bool Running() const { return m_kRunning.running(); }

 private:
  engine::RoutineHandle m_kRunning;
  int m_iStart = 0;
};

}  // namespace client
