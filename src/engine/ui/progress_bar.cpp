/*
 * Turns a value of 0..1 into the place and size of a bar's widgets, and a touch point back into a
 * value. Every accepted change goes through setValue(), which clamps, snaps to steps, redraws
 * through the virtual show() and then raises onChanged. Slider feeds it from presses, drags and
 * releases by way of valueAt(), and gives way to a surrounding list that scrolls across it.
 * ScrollBar replaces show() and valueAt() so that the foreground becomes a handle whose length is
 * the visible share. In each class the two methods must use matching geometry, or the bar wouldn't
 * follow the finger.
 */
#include "engine/ui/progress_bar.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/touch_area.h"

namespace engine {
namespace {

// Gives a widget that lies below the bar's object a box in that object's space.
void place(Widget& widget, const SceneObject& bar, const Rect& box) {
  widget.setSize({std::round(box.width), std::round(box.height)});
  // A widget's position is that of its pivot, not of its corner: a box of 100 by 20 at (0, 0) with
  // a pivot of (0.5, 0.5) puts it at (50, 10).
  const Vec2 at = Vec2(box.x, box.y) + widget.pivot() * Vec2(box.width, box.height);
  const SceneObject* parent = widget.object().parent();
  // The point is in the bar's space, so a widget with another parent needs it converted by way of
  // the world. The depth it had is kept below.
  const Vec3 local = parent && parent != &bar ? parent->toLocal(bar.toWorld({at, 0})) : Vec3(at, 0);
  widget.object().setLocalPosition({local.x, local.y, widget.object().localPosition().z});
}

}  // namespace

void ProgressBar::describe(Description& d) {
  d.field("value", &ProgressBar::value_).field("steps", &ProgressBar::steps_);
  d.field("direction", &ProgressBar::direction_).field("onChange", &ProgressBar::onChanged);
  d.field("Background", &ProgressBar::background_).field("Foreground", &ProgressBar::foreground_);
  d.field("Thumb", &ProgressBar::thumb_);
}

void ProgressBar::onCreate() {
  // Without a background of its own, the widget on the bar's object gives the track.
  if (!background_) background_ = object().get<Widget>();
}

// The value is snapped before it is compared, so a finger moving within one step raises no events.
// With 5 steps, 0.3 becomes round(1.2) / 4 = 0.25. With 0 or 1 steps nothing is snapped, which
// also avoids a division by zero.
void ProgressBar::setValue(float value, Notice notice) {
  value = clamp01(value);
  if (steps_ > 1) value = std::round(value * static_cast<float>(steps_ - 1)) / static_cast<float>(steps_ - 1);
  if (value == value_) return;
  value_ = value;
  show();
  if (notice != Notice::Silent) onChanged.invoke(*this);
}

void ProgressBar::refresh() { show(); }

// Moves the background's area by the offset of its object, as the two may stand apart. Without a
// background the track is empty.
Rect ProgressBar::track() const {
  if (!background_) return {};
  Rect box = background_->area();
  const Vec3 at = object().toLocal(background_->object().position());
  box.x += at.x;
  box.y += at.y;
  return box;
}

void ProgressBar::show() {
  const Rect track = this->track();
  const bool backwards = direction_ == BarDirection::Left || direction_ == BarDirection::Down;
  const float share = backwards ? 1 - value_ : value_;
  if (foreground_) {
    auto* sprite = dynamic_cast<SpriteWidget*>(foreground_.get());
    if (sprite && sprite->fill() != FillDirection::None) {
      // A filling sprite keeps its size and gets the plain value, not the reversed share.
      sprite->setFillAmount(value_);
    } else {
      // Round ends need their width, but an empty bar shows none.
      const float thickness = upright() ? track.width : track.height;
      // On a track of 200 by 20, a value of 0.5 gives 20 + 180 * 0.5 = 110.
      const float whole = upright() ? track.height : track.width;
      const float length = value_ <= 0 ? 0 : thickness + (whole - thickness) * value_;
      Rect box = track;
      (upright() ? box.height : box.width) = length;
      // Left and Down grow from the far end: the 110 long box above starts at 90, so that its end
      // stays at 200.
      if (backwards) (upright() ? box.y : box.x) += whole - length;
      place(*foreground_, object(), box);
    }
  }
  // The thumb's middle stays half a thickness away from both ends. On a track of 200 by 20 it runs
  // from 10 to 190. Slider::valueAt() reverses this.
  if (thumb_) {
    const float thickness = upright() ? track.width : track.height;
    const float run = (upright() ? track.height : track.width) - thickness;
    const float along = thickness / 2 + run * share;
    const Vec2 at = upright() ? Vec2(track.x + track.width / 2, track.y + along)
                              : Vec2(track.x + along, track.y + track.height / 2);
    thumb_->setLocalPosition({at, thumb_->localPosition().z});
  }
}

void Slider::describe(Description& d) {
  ProgressBar::describe(d);
  d.field("onDragFinish", &Slider::onDragFinished);
}

void Slider::onCreate() {
  ProgressBar::onCreate();
  object().getOrAdd<TouchArea>();
}

// Only a list that scrolls across the slider's own direction counts: a horizontal slider yields to
// a vertical list.
bool Slider::standsInList() const {
  auto* list = object().getAbove<ScrollView>();
  return list && (upright() ? list->canScrollHorizontally() : list->canScrollVertically());
}

// In such a list a press may be the start of scrolling, so the value waits for a drag along the
// slider or for a tap.
void Slider::onPress(const Pointer& pointer) {
  if (!standsInList()) setValue(valueAt(pointer.on(object())));
}

// Answering false offers the drag to the objects above, and so to the list. A horizontal slider
// takes a way of (30, 10) but leaves (10, 30), and an exact diagonal too.
bool Slider::onDragStart(const Pointer& pointer) {
  if (!standsInList()) return true;
  const Vec2 way = glm::abs(pointer.position - pointer.start);
  return upright() ? way.y > way.x : way.x > way.y;
}

void Slider::onDrag(const Pointer& pointer) { setValue(valueAt(pointer.on(object()))); }

// Makes up for the press that was held back in a list, if the finger stayed in place. The finish
// event follows every release, a plain tap included.
void Slider::onRelease(const Pointer& pointer) {
  if (!pointer.moved && standsInList()) setValue(valueAt(pointer.on(object())));
  onDragFinished.invoke(*this);
}

// On a track of 200 by 20, a point at 100 gives (100 - 10) / 180 = 0.5. A track no longer than it
// is thick has no run, and the share counts as 0.
float Slider::valueAt(Vec2 point) const {
  const Rect track = this->track();
  const float thickness = upright() ? track.width : track.height;
  const float run = (upright() ? track.height : track.width) - thickness;
  const float along = (upright() ? point.y - track.y : point.x - track.x) - thickness / 2;
  const float share = run > 0 ? clamp01(along / run) : 0;
  return direction_ == BarDirection::Left || direction_ == BarDirection::Down ? 1 - share : share;
}

void ScrollBar::describe(Description& d) {
  Slider::describe(d);
  d.field("size", &ScrollBar::size_).field("hidesWhenUnneeded", &ScrollBar::hidesWhenUnneeded_);
}

void ScrollBar::setSize(float size) {
  size = clamp01(size);
  if (size == size_) return;
  size_ = size;
  show();
}

// The handle is never shorter than the track is thick, so it can still be seen in a very long
// list. With a track of 200, a size of 0.25 and a value of 0.5, it is 50 long and starts at 75.
void ScrollBar::show() {
  if (!foreground_) return;
  const Rect track = this->track();
  const float whole = upright() ? track.height : track.width;
  const float length = std::max(whole * size_, upright() ? track.width : track.height);
  const bool backwards = direction_ == BarDirection::Left || direction_ == BarDirection::Down;
  const float start = (whole - length) * (backwards ? 1 - value_ : value_);
  Rect box = track;
  (upright() ? box.height : box.width) = length;
  (upright() ? box.y : box.x) += start;
  place(*foreground_, object(), box);
  // At size 1 the whole list is visible, so handle and background are switched off unless the bar
  // is set to stay.
  const bool needed = !hidesWhenUnneeded_ || size_ < 1;
  foreground_->setEnabled(needed);
  if (background_) background_->setEnabled(needed);
}

// Takes the point as the handle's middle: 100 on that track gives (100 - 25) / 150 = 0.5. At size
// 1 there is no way to go, and the share is 0.
float ScrollBar::valueAt(Vec2 point) const {
  const Rect track = this->track();
  const float whole = upright() ? track.height : track.width;
  const float length = whole * size_;
  const float along = (upright() ? point.y - track.y : point.x - track.x) - length / 2;
  const float share = whole > length ? clamp01(along / (whole - length)) : 0;
  return direction_ == BarDirection::Left || direction_ == BarDirection::Down ? 1 - share : share;
}

}  // namespace engine
