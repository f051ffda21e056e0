/*
 * Moves the number in a label towards queued targets, one after the other. AddCount queues a
 * target and starts the tween if it is not enabled. apply writes each step, and at the end Reset
 * takes the next target and starts again until the queue is empty.
 */
#include "ui/widgets/tween_count.h"

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"

namespace client {

void TweenCount::describe(engine::Description& d) {
  Tween::describe(d);
  d.field("from", &TweenCount::from).field("to", &TweenCount::to).field("uiText", &TweenCount::uiText);
}

engine::Label* TweenCount::GetLabel() const { return uiText ? uiText.get() : object().get<engine::Label>(); }

std::int64_t TweenCount::GetValue() const {
  const engine::Label* label = GetLabel();
  return label ? engine::parseInt(label->text()).value_or(0) : 0;
}

void TweenCount::SetValue(double fValue) {
  if (engine::Label* label = GetLabel()) label->setText(std::to_string(static_cast<std::int64_t>(fValue)));
}

void TweenCount::AddCount(std::int32_t iTarget) {
  scoreQueue.push_back(iTarget);
  if (!enabled()) Reset();  // nothing is being counted
}

void TweenCount::Reset() {
  // Starts from the number on the label; a text that is no number counts as 0. With nothing
  // waiting, both ends are the same.
  from = to = static_cast<double>(GetValue());
  if (scoreQueue.empty()) return;
  to = scoreQueue.front();
  scoreQueue.pop_front();
  rewind();
  setEnabled(true);
}

void TweenCount::Init() {
  from = to = 0;
  SetValue(0);
  scoreQueue.clear();
}

TweenCount* TweenCount::Begin(engine::SceneObject& kObject, float fDuration) {
  auto* tween = kObject.getOrAdd<TweenCount>();
  tween->setDuration(fDuration);
  tween->rewind();
  tween->setEnabled(true);
  if (fDuration <= 0) tween->finish();
  return tween;
}

void TweenCount::apply(float factor, bool finished) {
  // SetValue cuts off fractions: halfway from 0 to 5 the label shows 2.
  SetValue(from + (to - from) * static_cast<double>(factor));
  if (!finished) return;
  // Comes before the callbacks, so in them GetScore already gives the next target, or the number
  // shown if none is waiting.
  Reset();
  OnCompleteEvent.run();
}

}  // namespace client
