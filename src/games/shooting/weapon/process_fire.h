/*
 * Calls a callback a given number of times with a delay between the calls, then reports the end.
 * Reset clears the count and has to come before OnStart, which fires the first shot.
 */
#pragma once

#include <cstdint>
#include <utility>

#include "fixed/frame_timer.h"
#include "foundation/callbacks.h"
#include "lockstep/process_base.h"

namespace client {

// A burst: the first shot at once, the others one after the other.
class Process_Fire : public ProcessBase {
 public:
  Process_Fire(std::int32_t iFireMaxCount, IFloat fFireDelay, CommonCallBack funcFireBullet, CommonCallBack funcOnEnd)
      : m_iFireMaxCount(iFireMaxCount),
        m_fFireDelay(fFireDelay),
        m_funcFireBullet(std::move(funcFireBullet)),
        m_funcOnEnd(std::move(funcOnEnd)) {}

  void OnStart() override {
    FireBullet();
    // A count of 1 is over here already; a count of 0 still fires once.
    if (CheckCount()) OnEnd();
  }
  bool OnProcess() override {
    if (m_kTimer.GetElapsedTime() < m_fFireDelay) return true;
    FireBullet();
    return !CheckCount();
  }
  void OnEnd() override {
    m_bEnd = true;
    Call(m_funcOnEnd);
  }
  void Reset() override {
    m_bEnd = false;
    m_iFireCount = 0;
  }

 private:
  bool CheckCount() const { return m_iFireCount >= m_iFireMaxCount; }
  void FireBullet() {
    Call(m_funcFireBullet);
    ++m_iFireCount;
    // Timed from shot to shot: 3 shots with a delay of 0.5 come at about 0, 0.5 and 1.
    m_kTimer.Reset();
  }

  std::int32_t m_iFireMaxCount;
  IFloat m_fFireDelay;
  CommonCallBack m_funcFireBullet, m_funcOnEnd;
  std::int32_t m_iFireCount = 0;
  FrameTimer m_kTimer;
};

}  // namespace client
