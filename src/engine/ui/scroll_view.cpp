/*
 * Scrolls content by moving the object that holds it, while the panel's clipped region and the
 * touch area are moved back by the same amount. Drags, wheel steps, bars, springs and throws all
 * end in shift(), and correction() tells how far the content is out of its limits. Drags only
 * record momentum; onFrame() plays out the throw or spring afterwards. Bars and content follow
 * each other, with settingBars_ breaking the circle. Offsets, bounds and view are in the object's
 * own space, but spring goals and drag points are in its parent's, so the local scale converts
 * between them.
 */
#include "engine/ui/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/panel.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/widget.h"

namespace engine {

void ScrollView::describe(Description& d) {
  d.field("movement", &ScrollView::movement).field("contentPivot", &ScrollView::contentPivot);
  d.field("onlyWhenNeeded", &ScrollView::onlyWhenNeeded).field("wheelStep", &ScrollView::wheelStep);
  d.field("verticalBar", &ScrollView::verticalBar_).field("horizontalBar", &ScrollView::horizontalBar_);
  d.field("onDragStart", &ScrollView::onDragStarted).field("onDragFinish", &ScrollView::onDragFinished);
  d.field("onMove", &ScrollView::onMoved);
}

// Both bars get the same handler, which replaces only the place on its own axis. It ignores
// changes that come from updateBars(), and the Refs cover a view or bar destroyed earlier than the
// other.
void ScrollView::onCreate() {
  panel_ = object().getOrAdd<Panel>();
  const auto follow = [this](ScrollBar* bar, int axis) {
    if (bar == nullptr) return;
    bar->onChanged.handlers.add([self = Ref<ScrollView>(this), bar = Ref<ScrollBar>(bar), axis] {
      if (!self || !bar || self->settingBars_) return;
      Vec2 place = self->place();
      place[axis] = bar->value();
      self->setPlace(place);
    });
  };
  follow(horizontalBar_.get(), 0);
  follow(verticalBar_.get(), 1);
}

void ScrollView::onStart() { updateBars(); }

// Axis 0 is horizontal, 1 vertical.
bool ScrollView::moves(int axis) const {
  return movement == ScrollMovement::Both || (movement == ScrollMovement::Horizontal) == (axis == 0);
}

// Measured once and kept until invalidated. The box is in the object's own space, so scrolling
// doesn't change it; only changed content does.
Bounds ScrollView::bounds() {
  if (!boundsKnown_) {
    boundsKnown_ = true;
    bounds_ = {};
    for (const auto& child : object().children()) bounds_.add(widgetBounds(*child, object()));
  }
  return bounds_;
}

// Negative on an axis where the content is smaller than the view.
Vec2 ScrollView::overhang() {
  const Rect view = panel_->viewArea();
  return Vec2(bounds().size()) - Vec2(view.width, view.height);
}

bool ScrollView::canScrollVertically() { return panel_ && moves(1) && overhang().y > 0.5f; }
bool ScrollView::canScrollHorizontally() { return panel_ && moves(0) && overhang().x > 0.5f; }

// The offset that would bring the content back within its limits, zero where it already is.
// Content that fits is aligned by its pivot: in a view of 0..400, content at 50..250 with pivot 1
// gets 400 - 250 = 150, so the upper edges meet. Larger content gets the panel's own constraint.
Vec2 ScrollView::correction() {
  if (!panel_ || bounds().empty()) return Vec2(0);
  const Rect view = panel_->viewArea();
  const Vec2 low(view.x, view.y), size(view.width, view.height);
  const Vec2 min(bounds().min), max(bounds().max);
  const Vec2 constrained = panel_->constrainOffset(min, max);
  Vec2 offset(0);
  for (int axis = 0; axis < 2; ++axis) {
    if (!moves(axis)) continue;
    const bool fits = max[axis] - min[axis] <= size[axis];
    const float pivot = contentPivot[axis];
    offset[axis] =
        fits ? low[axis] + pivot * size[axis] - (min[axis] + pivot * (max[axis] - min[axis])) : constrained[axis];
  }
  return offset;
}

// The offset is in the object's space, so it is scaled for the position but not for the clip
// offset and the touch area. A zero offset returns early and raises no onMoved.
void ScrollView::shift(Vec2 offset) {
  if (!panel_ || offset == Vec2(0)) return;
  const Vec3 scale = object().localScale();
  object().setLocalPosition(object().localPosition() + Vec3(offset, 0) * scale);
  // The clipped region and the touch area belong to the moved object, but stay where they are on the screen.
  panel_->setClipOffset(panel_->clipOffset() - offset);
  if (auto* area = object().get<TouchArea>()) area->moveBy(-offset);
  onMoved.invoke(*this);
}

// The correction must be taken after the first shift, as it depends on where the content has come
// to lie.
void ScrollView::moveBy(Vec2 offset) {
  shift({moves(0) ? offset.x : 0, moves(1) ? offset.y : 0});
  shift(correction());
  updateBars();
}

// Ends a spring or throw first, which would otherwise go on moving the content. Positive steps
// move vertical content down, towards its beginning.
void ScrollView::scroll(float wheelSteps) {
  stop();
  const float way = wheelSteps * wheelStep;
  moveBy(movement == ScrollMovement::Horizontal ? Vec2(way, 0) : Vec2(0, -way));
}

void ScrollView::resetPosition() {
  if (!panel_) return;
  stop();
  invalidateBounds();
  // Places count from the top but pivots from the bottom, hence the reversal: a pivot of 1 gives
  // place 0, the top.
  setPlace({contentPivot.x, 1 - contentPivot.y});
}

// Gives 0 at the left and top, 1 at the right and bottom. If a view 400 wide begins 150 into
// content 1000 wide, x is 150 / 600 = 0.25. An axis without overhang gives 0.
Vec2 ScrollView::place() {
  if (!panel_ || bounds().empty()) return Vec2(0);
  const Rect view = panel_->viewArea();
  const Vec2 over = overhang();
  return {over.x > 0.5f ? clamp01((view.x - bounds().min.x) / over.x) : 0,
          over.y > 0.5f ? clamp01((bounds().max.y - view.y - view.height) / over.y) : 0};
}

// The reverse of place(). An axis whose content fits gets no offset here; the correction
// afterwards aligns it by the pivot.
void ScrollView::setPlace(Vec2 place) {
  if (!panel_ || bounds().empty()) return;
  const Rect view = panel_->viewArea();
  const Vec2 over = overhang();
  Vec2 offset(0);
  if (moves(0) && over.x > 0) offset.x = view.x - bounds().min.x - clamp01(place.x) * over.x;
  if (moves(1) && over.y > 0) offset.y = view.y + view.height - bounds().max.y + clamp01(place.y) * over.y;
  shift(offset);
  shift(correction());
  updateBars();
}

// Setting a bar raises its change event, whose handler would call setPlace() and come back here.
// The flag stops that, while other listeners still hear the change. With 400 visible of 1000, the
// bar's size is 0.4.
void ScrollView::updateBars() {
  if (!panel_) return;
  const auto update = [this](ScrollBar* bar, int axis) {
    if (bar == nullptr) return;
    const Rect view = panel_->viewArea();
    const float visible = axis == 0 ? view.width : view.height;
    const float whole = bounds().size()[axis];
    bar->setSize(whole > visible ? visible / whole : 1);
    bar->setValue(place()[axis]);
  };
  settingBars_ = true;
  update(horizontalBar_.get(), 0);
  update(verticalBar_.get(), 1);
  settingBars_ = false;
}

// Brings content back at once or by a spring. Less than 0.1 is left alone, so tiny remainders
// don't start a new motion.
void ScrollView::restrict(bool instant) {
  const Vec2 offset = correction();
  if (glm::length(offset) < 0.1f) return;
  if (instant) {
    stop();
    shift(offset);
    updateBars();
  } else {
    const Vec2 goal = Vec2(object().localPosition()) + offset * Vec2(object().localScale());
    springTo(goal);
  }
}

// Only records the goal, in the parent's space like the local position; onFrame() does the moving.
// A callback still waiting from an earlier spring is dropped without being called.
void ScrollView::springTo(Vec2 localPosition, float strength, std::function<void()> finished) {
  momentum_ = Vec2(0);
  springing_ = true;
  springGoal_ = localPosition;
  springStrength_ = strength;
  springFinished_ = std::move(finished);
}

// Moves nothing; the result suits springTo(). A child without widget bounds is centred by its
// position, and an axis that doesn't scroll stays as it is.
Vec2 ScrollView::positionCentering(const SceneObject& child) {
  const Vec2 scale(object().localScale());
  if (!panel_) return Vec2(object().localPosition());
  const Rect view = panel_->viewArea();
  const Vec2 middle(view.x + view.width / 2, view.y + view.height / 2);
  const Bounds box = widgetBounds(child, object());
  Vec2 offset = middle - (box.empty() ? Vec2(object().toLocal(child.position())) : Vec2(box.center()));
  for (int axis = 0; axis < 2; ++axis) {
    if (!moves(axis)) offset[axis] = 0;
  }
  // Keeps the content within its limits at the place where it will be.
  offset += panel_->constrainOffset(Vec2(bounds().min) + offset, Vec2(bounds().max) + offset) *
            Vec2(moves(0) ? 1 : 0, moves(1) ? 1 : 0);
  return Vec2(object().localPosition()) + offset * scale;
}

// The callback of an unfinished spring is dropped, not called.
void ScrollView::stop() {
  momentum_ = Vec2(0);
  springing_ = false;
  springFinished_ = nullptr;
}

// A held finger comes before a spring, and a spring before a throw.
void ScrollView::onFrame() {
  if (!moving() || !panel_) return;
  const float seconds = world().clock().realDeltaTime();
  if (dragged_) {
    momentum_ *= std::exp(-10 * seconds);  // no throw after the finger has rested
    return;
  }
  const Vec2 scale(object().localScale());
  if (springing_) {
    const Vec2 way = springGoal_ - Vec2(object().localPosition());
    const bool there = glm::length(way) < 0.5f;
    // Covers a share of the remaining way that depends on the time passed, so the pace doesn't
    // hang on the frame rate: at strength 10 and 1/60 s it is 1 - exp(-0.25), about 22%. The last
    // half unit is taken in one go.
    shift((there ? way : way * (1 - std::exp(-springStrength_ * seconds * 1.5f))) / scale);
    updateBars();
    if (!there) return;
    springing_ = false;
    // The callback is taken out before it runs, so it may start another spring with its own
    // callback.
    if (const auto finished = std::exchange(springFinished_, nullptr)) finished();
    return;
  }
  shift(momentum_ * seconds);
  // Beyond its limits the content slows down soon and comes back.
  const bool outside = glm::length(correction()) > 0.1f;
  momentum_ *= std::exp(-seconds * (outside ? 20.0f : 3.5f));
  updateBars();
  // Too slow to go on: the throw ends, and a spring takes over if the content lies outside.
  if (glm::length(momentum_) > 15) return;
  momentum_ = Vec2(0);
  restrict(false);
}

// Measures again only when the panel's content version has changed. During a motion the bars are
// left to the motion's own updates.
void ScrollView::onLate() {
  if (!panel_ || panel_->contentVersion() == seenContent_) return;
  seenContent_ = panel_->contentVersion();
  invalidateBounds();
  if (!moving()) updateBars();
}

// The end of a drag isn't heard then.
void ScrollView::onDisable() {
  dragged_ = false;
  momentum_ = Vec2(0);
}

// A finger holds a thrown list: it ends soon, and comes back if it was beyond its limits.
void ScrollView::onPressBelow(const Pointer&) { momentum_ *= 0.01f; }

// Measured in the parent's space, because the object's own space moves along with the content and
// would distort the way covered.
Vec2 ScrollView::dragPoint(const Pointer& pointer) const {
  return object().parent() ? pointer.on(*object().parent()) : pointer.on(object());
}

bool ScrollView::onDragStart(const Pointer& pointer) {
  if (!panel_) return false;
  invalidateBounds();
  if (onlyWhenNeeded && !canScrollVertically() && !canScrollHorizontally()) return false;
  stop();
  dragged_ = true;
  // Begins at the point of the first touch, so the first onDrag() also makes up the way covered
  // before the drag was recognised.
  Pointer start = pointer;
  start.position = pointer.start;
  lastPoint_ = dragPoint(start);
  onDragStarted.invoke(*this);
  return true;
}

void ScrollView::onDrag(const Pointer& pointer) {
  if (!dragged_) return;
  const Vec2 point = dragPoint(pointer);
  Vec2 way = (point - lastPoint_) / Vec2(object().localScale());
  lastPoint_ = point;
  const Vec2 outside = correction();
  for (int axis = 0; axis < 2; ++axis) {
    if (!moves(axis)) way[axis] = 0;
    // Beyond the limits the content follows at 40% of the finger's way, as if it pulled back.
    if (std::abs(outside[axis]) > 0.1f) way[axis] *= 0.4f;
  }
  shift(way);
  const float seconds = std::max(world().clock().realDeltaTime(), 1e-3f);
  // Blends in the latest speed so that one uneven event doesn't decide the throw: from rest, 10
  // units in 0.02 s are 500 per second, and momentum becomes 300. The least time above prevents a
  // division by zero.
  momentum_ = lerp(momentum_, way / seconds, 0.6f);
  updateBars();
}

// Does nothing if onDisable() ended the drag before. Within the limits the momentum stays and
// becomes the throw; outside, it is dropped for a spring back.
void ScrollView::onDragEnd(const Pointer&) {
  if (!dragged_) return;
  dragged_ = false;
  onDragFinished.invoke(*this);
  if (glm::length(correction()) > 0.1f) {
    momentum_ = Vec2(0);
    restrict(false);
  }
}

// A list that can scroll uses up the wheel even at its end.
bool ScrollView::onWheel(float steps) {
  if (!canScrollVertically() && !canScrollHorizontally()) return false;
  scroll(steps);
  return true;
}

}  // namespace engine
