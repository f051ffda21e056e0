/*
 * Drives the shared game clock, frame by frame, and the stopwatch that can be halted.
 */
#include "fixed/frame_timer.h"

#include "engine/core/clock.h"
#include "engine/core/frame_pace.h"

namespace client {

void FrameTimer::SetFrameTick(bool bSingle) {
  ms_fOneFrameTick = bSingle ? IFloat::SingleStepTick : IFloat::MultiStepTick;
  engine::FramePace::setTarget(bSingle ? 60 : 50);
  engine::Clock::current().setFixedStep(bSingle ? 0.016f : 0.02f);
}

void FrameTimer::InitFrame() {
  ms_bPause = false;
  ms_iFrame = 0;
  ms_fGameTick = IFloat::Zero;
  // The step comes from what SetFrameTick has set, so that must run first: 0.02 becomes 1311
  // units, the same as MultiStepTick.
  ms_fOneFrameTick = IFloat::Create(engine::Clock::current().fixedStep());
}

void FrameTimer::UpdateFrame() {
  if (ms_bPause) return;
  ++ms_iFrame;
  ms_fGameTick += ms_fOneFrameTick;
}

void FrameTimerStop::Reset() {
  m_fStartTick = FrameTimer::ms_fGameTick;
  m_bStop = false;
}

void FrameTimerStop::Stop() {
  m_fStopTick = FrameTimer::ms_fGameTick;
  m_bStop = true;
}

void FrameTimerStop::Resume() {
  // The start moves by the time halted. Started at 10, stopped at 15 and resumed at 18, it becomes
  // 13, and 5 seconds have still elapsed.
  if (m_bStop) m_fStartTick += FrameTimer::ms_fGameTick - m_fStopTick;
  m_bStop = false;
}

}  // namespace client
