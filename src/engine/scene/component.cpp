/*
 * Leads a component through creation, activation, start and end. Activation runs the creation
 * callback once, then either joins the per-frame lines or, before the first start, queues the
 * component for it. Flags are set before the callbacks they guard, so a callback may switch the
 * component on or off without running a step twice.
 */
#include "engine/scene/component.h"

#include "engine/scene/callback_line.h"
#include "engine/scene/class_info.h"
#include "engine/scene/delayed_call.h"
#include "engine/scene/routine_scheduler.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/scene/world_callbacks.h"

namespace engine {

World& Component::world() const { return object_->world(); }

bool Component::activeAndEnabled() const { return enabled_ && object_->active(); }

void Component::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  // Before creation only the flag is kept; activate reads it when the object first becomes active.
  if (!created_) return;
  if (enabled && object_->active()) {
    activate();
  } else if (!enabled) {
    deactivate();
  }
}

void Component::activate() {
  if (!created_) {
    created_ = true;
    onCreate();
  }
  // The creation callback may have switched off the component, its object or both.
  if (active_ || !alive() || !activeAndEnabled()) return;
  active_ = true;
  if (started_) {
    joinLines();
  } else if (!startQueued_) {
    // Switching off and on again before the start must not queue it twice. The entry stays in the
    // queue through a deactivation.
    startQueued_ = true;
    world().callbacks_->starts.emplace_back(this);
  }
  onEnable();
}

void Component::deactivate() {
  if (!active_) return;
  active_ = false;
  // Leaves the lines before the callback, so even if onDisable enables the component again, its
  // new membership isn't undone here.
  leaveLines();
  onDisable();
}

void Component::joinLines() {
  World::Callbacks& callbacks = *world().callbacks_;
  if (class_->hasFrame && !lines_[kFrame]) callbacks.frame.join(*this, kFrame);
  if (class_->hasLate && !lines_[kLate]) callbacks.late[class_->lateOrder].join(*this, kLate);
  if (class_->hasFixedStep && !lines_[kFixedStep]) callbacks.fixedStep.join(*this, kFixedStep);
}

void Component::leaveLines() {
  for (int line = 0; line < kLineCount; ++line) {
    if (lines_[line]) lines_[line]->leave(*this, static_cast<Line>(line));
  }
}

void Component::endWork() {
  stopAllRoutines();
  // The exchange marks it destroyed before the call, so a second endWork, even from within
  // onDestroy, doesn't repeat it. One that was never created gets no callback.
  if (created_ && !std::exchange(destroyed_, true)) onDestroy();
  stopAllRoutines();  // the callback may have started one
}

void Component::destroy() { world().doomedComponents_.emplace_back(this); }

RoutineHandle Component::run(Routine routine) {
  if (!alive() || !object_->active()) return {};
  return world().routines_->start(*this, std::move(routine));
}

void Component::stopAllRoutines() {
  if (firstRoutine_) world().routines_->stopAllOf(*this);
}

void Component::callLater(float seconds, std::function<void()> function) {
  hasCalls_ = true;
  world().calls_.push_back({this, world().clock().preciseTime() + seconds, std::move(function)});
}

void Component::cancelCalls() {
  if (!hasCalls_) return;
  hasCalls_ = false;
  for (World::DelayedCall& call : world().calls_) {
    // The entry loses its owner but stays in the list, so the positions of other calls don't
    // shift.
    if (call.owner == this) call.owner.reset();
  }
}

}  // namespace engine
