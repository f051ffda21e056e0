#pragma once

#include <cstdint>

#include "engine/core/clock.h"

// Stopwatches, one for each clock. None runs by itself: every reading looks at the clock again.
// Constructed with false, one counts from the clock's own beginning until its first Reset.
namespace client {
namespace detail {

template <class Time, Time (*Now)()>
class Stopwatch {
 public:
  explicit Stopwatch(bool bReset) : m_tStart(bReset ? Now() : Time()) {}

  void Reset() { m_tStart = Now(); }
  void Stop() {
    m_bStop = true;
    m_tStop = Now();
  }
  void Resume() {
    if (m_bStop) m_tStart += Now() - m_tStop;
    m_bStop = false;
  }
  bool IsStopped() const { return m_bStop; }

  // A number that the owner may attach.
  void SetKey(int iKey) { m_iKey = iKey; }
  int GetKey() const { return m_iKey; }

 protected:
  Time Span() const { return (m_bStop ? m_tStop : Now()) - m_tStart; }

  Time m_tStart;
  Time m_tStop = Time();
  bool m_bStop = false;
  int m_iKey = -1;
};

inline double GameTime() { return engine::Clock::current().preciseTime(); }
inline double RealTime() { return engine::Clock::current().preciseRealTime(); }
// Unsigned, since the count wraps.
inline std::uint32_t Ticks() { return static_cast<std::uint32_t>(engine::Clock::current().ticks()); }

}  // namespace detail

// Game time: scaled, and frozen while the game is paused.
class TimeHelper : public detail::Stopwatch<double, detail::GameTime> {
 public:
  using Stopwatch::Stopwatch;
  float GetElapsedTime() const { return static_cast<float>(Span()); }
  int GetElapsedTimeToSecond() const { return m_bStop ? 0 : static_cast<int>(Span()); }
};

// Real time, which runs on through pauses.
class TimeHelperReal : public detail::Stopwatch<double, detail::RealTime> {
 public:
  using Stopwatch::Stopwatch;
  float GetElapsedTime() const { return static_cast<float>(Span() + m_fAddTick); }
  int GetElapsedTimeToSecond() const { return static_cast<int>(GetElapsedTime()); }
  void SetAddTick(float fAddTick) { m_fAddTick = fAddTick; }  // counted into every reading

 private:
  float m_fAddTick = 0;
};

// The system's milliseconds.
class TimeHelperTick : public detail::Stopwatch<std::uint32_t, detail::Ticks> {
 public:
  using Stopwatch::Stopwatch;
  float GetElapsedTime() { return static_cast<float>(Milliseconds(m_bStop ? 0 : m_iAddTick)) / 1000.0f; }
  int GetElapsedTimeInt() { return Milliseconds(m_iAddTick); }
  void SetAddTick(int iAddTick) { m_iAddTick = iAddTick; }

 private:
  std::int32_t Milliseconds(std::int32_t iAdd) {
    // The count is negative for weeks at a time: a stopwatch never started then reads two seconds.
    if (m_tStart == 0 && static_cast<std::int32_t>(detail::Ticks()) < 0) m_tStart = detail::Ticks() - 2000;
    return static_cast<std::int32_t>(Span() + static_cast<std::uint32_t>(iAdd));
  }

  std::int32_t m_iAddTick = 0;
};

// The calendar. It counts on while stopped: the flag is only kept for the owner.
class TimeHelperDate {
 public:
  void Reset() { dateNow = engine::Clock::current().now(); }
  void Stop() { m_bStop = true; }
  void Resume() { m_bStop = false; }
  bool IsStopped() const { return m_bStop; }
  float GetElapsedTime() const { return static_cast<float>(engine::Clock::current().now().secondsSince(dateNow)); }
  int GetElapsedTimeToSecond() const { return static_cast<int>(GetElapsedTime()); }

 private:
  engine::DateTime dateNow = engine::Clock::current().now();
  bool m_bStop = false;
};

// For what happens now and then: whether that much time has gone by, and if so, counts anew.
template <class Stopwatch, class Time>
bool Every(Time tSpan, Stopwatch& kTimer) {
  if (kTimer.GetElapsedTime() < tSpan) return false;
  kTimer.Reset();
  return true;
}

}  // namespace client
