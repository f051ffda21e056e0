#pragma once

#include "engine/input/input.h"
#include "engine/ui/event_system.h"

namespace client {

// Remembers the touch that something began with. Where the thing is switched off meanwhile, nobody else tells whether
// the finger is still down.
class HeldFinger {
 public:
  HeldFinger() = default;
  explicit HeldFinger(const engine::Pointer& pointer) : m_iFinger(pointer.finger), m_vStart(pointer.start) {}

  const engine::Touch* GetTouch() const {
    const engine::Touch* touch = engine::Input::current().touch(m_iFinger);
    return touch && touch->start == m_vStart && touch->phase < engine::TouchPhase::Ended ? touch : nullptr;
  }

 private:
  int m_iFinger = -1;
  engine::Vec2 m_vStart{0};
};

}  // namespace client
