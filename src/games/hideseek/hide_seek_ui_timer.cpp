/*
 * Runs a countdown as a routine that redraws a bar and a label each frame and calls back at the
 * end. SetTimer replaces a running countdown, and StopTimer ends it and hides the body. Show does
 * the drawing for both the running count and the final 0.
 */
#include "games/hideseek/hide_seek_ui_timer.h"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/tween.h"
#include "games/hideseek/string_ids.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"

namespace client {
namespace {

constexpr int kLastSeconds = 5;

}  // namespace

void HideSeekUITimer::describe(engine::Description& d) {
  using C = HideSeekUITimer;
  d.child("Body", &C::m_objBody).child("Body/Progress", &C::m_progress).child("Body/Label", &C::m_labelTimer);
  d.child("Body/Label", &C::m_tweenLabelTimer);
}

void HideSeekUITimer::onCreate() { ShowObject(m_objBody, false); }

void HideSeekUITimer::SetTimer(float fSeconds, CommonCallBack funcOnFinish) {
  // The former countdown ends here, and its callback isn't called.
  StopTimer();
  m_processTimer.Start(*this, ProcessTimer(fSeconds, std::move(funcOnFinish)));
}

void HideSeekUITimer::StopTimer() {
  m_processTimer.Stop();
  ShowObject(m_objBody, false);
  if (!m_tweenLabelTimer) return;
  // Back to the start of the beat, so that the label isn't left half scaled for the next
  // countdown.
  m_tweenLabelTimer->sample(0);
  m_tweenLabelTimer->setEnabled(false);
}

engine::Routine HideSeekUITimer::ProcessTimer(float fSeconds, CommonCallBack funcOnFinish) {
  co_await engine::nextFrame();
  ShowObject(m_objBody, true);
  m_kTimer = TimeHelperReal(true);
  // One more than the first second can be, so the first Show sees a change and writes the text:
  // for 10 seconds it starts at 11.
  m_iLastSecond = static_cast<int>(fSeconds) + 1;
  for (; m_kTimer.GetElapsedTime() <= fSeconds; co_await engine::nextFrame()) {
    Show(fSeconds - m_kTimer.GetElapsedTime(), fSeconds);
  }
  // The loop ends somewhere past the time, its last frame having shown a bit more than 0, so the
  // end is drawn on its own.
  Show(0, fSeconds);
  Call(funcOnFinish);
}

void HideSeekUITimer::Show(float fLeft, float fSeconds) {
  if (m_progress) m_progress->setValue(std::clamp(fLeft / fSeconds, 0.0f, 1.0f));
  const int second = static_cast<int>(fLeft);
  // The bar moves each frame, the text just with a new whole second: 4.9 and 4.1 both give 4, so
  // the second call stops here.
  if (std::exchange(m_iLastSecond, second) == second) return;
  const std::string text = StringManager::GetString(string_id::SecondsLeft);
  if (m_labelTimer) m_labelTimer->setText(engine::fill(text, {std::to_string(second)}));
  if (second <= kLastSeconds && m_tweenLabelTimer) m_tweenLabelTimer->restart();
}

}  // namespace client
