/*
 * Brings a progress bar to a new value, at once or through a coroutine that takes a step each
 * frame. onCreate has to come first, as SetValue does nothing until the bar is known.
 */
#include "ui/widgets/ui_smooth_progress.h"

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"

namespace client {

void UISmoothProgress::describe(engine::Description& d) { d.field("speed", &UISmoothProgress::speed); }

void UISmoothProgress::onCreate() {
  m_kProgress = object().get<engine::ProgressBar>();
  // Stays null if the foreground is no sprite widget, and SetColor then has no effect.
  if (m_kProgress) m_kForegroundSprite = dynamic_cast<engine::SpriteWidget*>(m_kProgress->foreground());
}

void UISmoothProgress::SetValue(float fValue, bool bImmediate) {
  // Stopped before the comparison, or a move under way would carry on past a bar that happens to
  // stand at fValue just now.
  m_kMove.stop();
  if (!m_kProgress || m_kProgress->value() == fValue) return;
  if (bImmediate || !object().active()) {
    m_kProgress->setValue(fValue);
  } else {
    m_kMove = run(MoveTo(fValue));
  }
}

engine::Routine UISmoothProgress::MoveTo(float fValue) {
  // Counted here, because a bar with steps rounds what it is given.
  float value = m_kProgress->value();
  // The bar may go away between two frames, so it is checked before each step.
  while (m_kProgress) {
    // At speed 1 the way from 0.2 to 0.7 takes half a second. The comparison below relies on the
    // last step landing exactly on fValue.
    value = engine::moveTowards(value, fValue, speed * world().clock().deltaTime());
    m_kProgress->setValue(value);
    if (value == fValue) co_return;
    co_await engine::nextFrame();
  }
}

float UISmoothProgress::GetValue() const { return m_kProgress ? m_kProgress->value() : 0; }

void UISmoothProgress::SetColor(const engine::Color& color) {
  if (m_kForegroundSprite) m_kForegroundSprite->setColor(color);
}

}  // namespace client
