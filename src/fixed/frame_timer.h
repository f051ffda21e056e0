#pragma once

#include <cstdint>

#include "fixed/ifloat.h"

namespace client {

// A stopwatch on the game clock. The clock moves by one fixed tick for each simulated frame
// and by nothing else, so that devices which simulated the same frames read the same time.
class FrameTimer {
 public:
  static inline std::int32_t ms_iFrame = 0;
  static inline IFloat ms_fGameTick;  // seconds since the match began
  static inline IFloat ms_fOneFrameTick = IFloat::MultiStepTick;
  static inline bool ms_bPause = false;

  static void SetFrameTick(bool bSingle);  // before the game's scene loads
  static void InitFrame();                 // when a match begins
  static void UpdateFrame();
  static void PauseFrame() { ms_bPause = true; }
  static void ResumeFrame() { ms_bPause = false; }

  void Reset() { m_fStartTick = ms_fGameTick; }
  IFloat GetElapsedTime() const { return ms_fGameTick - m_fStartTick; }

 private:
  IFloat m_fStartTick = ms_fGameTick;
};

// The same, but it can be halted for a while.
class FrameTimerStop {
 public:
  void Reset();
  void Stop();
  void Resume();
  bool IsStop() const { return m_bStop; }
  IFloat GetElapsedTime() const { return (m_bStop ? m_fStopTick : FrameTimer::ms_fGameTick) - m_fStartTick; }

 private:
  IFloat m_fStartTick = FrameTimer::ms_fGameTick;
  IFloat m_fStopTick;
  bool m_bStop = false;
};

}  // namespace client
