/*
 * Eases N numbers from one set to another and hands the interim sets to a callback. Start stores
 * both ends and rewinds the timer, OnProcess blends by the time gone, and OnEnd hands over the
 * exact target, so no rounding of the blend stays behind.
 */
#pragma once

#include <array>
#include <cstddef>
#include <functional>
#include <utility>

#include "fixed/frame_timer.h"
#include "lockstep/process_base.h"

namespace client {

// Leads several numbers together to others. A change without a duration counts from the next step on.
template <std::size_t N>
class ProcessChangeValues : public ProcessBase {
 public:
  using Values = std::array<IFloat, N>;

  explicit ProcessChangeValues(std::function<void(const Values&)> funcSet) : m_funcSet(std::move(funcSet)) {
    // Idle at first, as there is nothing to lead to before Start.
    m_bEnd = true;
  }
  void Start(const Values& kFrom, const Values& kTo, IFloat fDuration) {
    m_kFrom = kFrom;
    m_kTo = kTo;
    m_fDuration = fDuration;
    Reset();
    OnStart();
  }

  void OnStart() override { m_kTimer.Reset(); }
  bool OnProcess() override {
    const IFloat elapsed = m_kTimer.GetElapsedTime();
    // With a duration of 2, a time of 0.5 blends a quarter of the way and 2 ends it.
    if (elapsed >= m_fDuration) return false;
    const IFloat share = IFloat::DivideOrZero(elapsed, m_fDuration);
    Values now;
    for (std::size_t i = 0; i < N; ++i) now[i] = IFloat::Lerp(m_kFrom[i], m_kTo[i], share);
    m_funcSet(now);
    return true;
  }
  void OnEnd() override {
    m_bEnd = true;
    m_funcSet(m_kTo);
  }

 private:
  std::function<void(const Values&)> m_funcSet;
  FrameTimer m_kTimer;
  Values m_kFrom{}, m_kTo{};
  IFloat m_fDuration;
};

}  // namespace client
