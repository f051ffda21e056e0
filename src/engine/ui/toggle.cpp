/*
 * Keeps switches with an on and an off object, and lets those with the same group number exclude
 * each other. Enabled toggles stand in one shared list, which active() searches for the one that
 * is on. Taps and setValue both end in change(), which stores the value, updates the two objects
 * and then informs the handlers. Handlers can ask current() who is calling.
 */
#include "engine/ui/toggle.h"

#include "engine/core/active_list.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/touch_area.h"

namespace engine {
namespace {

ActiveList<Toggle> g_toggles;

Ref<Toggle>& currentToggle() {
  static Ref<Toggle> toggle;
  return toggle;
}

}  // namespace

Toggle* Toggle::current() { return currentToggle().get(); }

int Toggle::newGroup() {
  static int last = 1'000'000;  // above those that content uses
  return ++last;
}

Toggle* Toggle::active(int group) {
  // Group 0 means no group, so such toggles don't exclude each other.
  if (group == 0) return nullptr;
  return g_toggles.first([group](const Toggle& toggle) { return toggle.group_ == group && toggle.value_; });
}

void Toggle::describe(Description& d) {
  d.field("value", &Toggle::value_).field("group", &Toggle::group_).field("allowsNone", &Toggle::allowsNone_);
  d.field("On", &Toggle::on_).field("Off", &Toggle::off_);
  d.field("onChange", &Toggle::onChanged).field("onClick", &Toggle::onClicked);
}

void Toggle::onCreate() {
  object().getOrAdd<TouchArea>();
  show();
}

void Toggle::onEnable() {
  g_toggles.join(*this);
  // Two that content switched on: the first one stays.
  if (value_ && active(group_) && active(group_) != this) change(false, Notice::Silent);
}

void Toggle::onDisable() { g_toggles.leave(*this); }

void Toggle::show() {
  if (on_) on_->setActive(value_);
  if (off_) off_->setActive(!value_);
}

void Toggle::setGroup(int group) { group_ = group; }

void Toggle::setValue(bool on, Notice notice) {
  if (on == value_) return;
  // Switching the other one off runs its handlers, which may destroy this toggle; the reference
  // tells whether it is still there.
  const Ref<Toggle> self = this;
  if (on) {
    if (Toggle* other = active(group_)) other->change(false, notice);
  }
  if (self) change(on, notice);
}

void Toggle::change(bool on, Notice notice) {
  // Checked again, since a handler of the other toggle may already have made this very change.
  if (on == value_) return;
  value_ = on;
  show();
  if (notice == Notice::Silent) return;
  // A handler may change another toggle, which nests these calls. Putting the previous one back
  // keeps current() right for the outer handler.
  const Ref<Toggle> before = currentToggle();
  currentToggle() = this;
  onChanged.invoke(*this);
  currentToggle() = before;
}

void Toggle::onClick(const Pointer&) {
  const Ref<Toggle> self = this;
  // A tap can't switch off the chosen toggle of a group unless none is allowed, yet onClicked is
  // still sent.
  const bool staysOn = value_ && group_ != 0 && !allowsNone_;
  if (!staysOn) setValue(!value_);
  if (!self) return;
  const Ref<Toggle> before = currentToggle();
  currentToggle() = this;
  onClicked.invoke(*this);
  currentToggle() = before;
}

}  // namespace engine
