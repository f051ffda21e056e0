/*
 * Keeps the clip, the transparency and the drawing order of nested panels. Questions about a panel
 * go outwards through outer(), which finds the next panel above and keeps it: visibleAlpha()
 * multiplies along that path, shows() tests a point against the clips on it, and drawnBefore()
 * compares two such paths. draw() merely hands over the finished canvas, while stale_ and reorder_
 * note that work on it is due.
 */
#include "engine/ui/panel.h"

#include <algorithm>

#include "engine/graphics/canvas.h"
#include "engine/graphics/draw_list.h"
#include "engine/scene/world.h"
#include "engine/ui/widget.h"

namespace engine {

ActiveList<Panel> Panel::enabled_;

// Defined here and not in the header, because the unique_ptr to Canvas needs the complete type to
// destroy it.
Panel::Panel() = default;
Panel::~Panel() = default;

void Panel::describe(Description& d) {
  d.field("depth", &Panel::depth_).field("alpha", &Panel::alpha_);
  d.field("clipCenter", &Panel::clipCenter_).field("clipSize", &Panel::clipSize_);
  d.field("clipSoftness", &Panel::clipSoftness_).field("clipOffset", &Panel::clipOffset_);
}

void Panel::onEnable() {
  Visual::onEnable();
  enabled_.join(*this);
  reorder_ = stale_ = true;
}

void Panel::onDisable() {
  Visual::onDisable();
  enabled_.leave(*this);
  stale_ = true;
}

void Panel::draw(DrawContext& context) {
  if (canvas_ && !canvas_->empty()) context.list.add(*canvas_, object().matrix(), queue_);
}

void Panel::setClip(Vec2 center, Vec2 size) {
  clipCenter_ = center;
  clipSize_ = size;
}

void Panel::setClipOffset(Vec2 offset) {
  if (offset == clipOffset_) return;
  clipOffset_ = offset;
  // Runs after the offset is stored, so that listeners read the new one; an unchanged offset
  // doesn't wake them.
  clipMoved.run();
}

Rect Panel::clipArea() const {
  const Vec2 corner = clipCenter_ + clipOffset_ - clipSize_ * 0.5f;
  return {corner.x, corner.y, clipSize_.x, clipSize_.y};
}

Rect Panel::viewArea() const {
  const Rect clip = clipArea();
  return {clip.x + clipSoftness_.x, clip.y + clipSoftness_.y, clip.width - 2 * clipSoftness_.x,
          clip.height - 2 * clipSoftness_.y};
}

Vec2 Panel::constrainOffset(Vec2 min, Vec2 max) const {
  const Rect view = viewArea();
  const Vec2 low(view.x, view.y), high(view.x + view.width, view.y + view.height);
  Vec2 offset(0);
  for (int axis = 0; axis < 2; ++axis) {
    // At most one of the two terms differs from zero in either case. In a view from 0 to 100,
    // content from -30 to 50 fits and moves by 30. Content from -80 to 60 is too long and moves by
    // 40, until its end meets the view's.
    if (max[axis] - min[axis] <= high[axis] - low[axis]) {
      // What fits stands inside as a whole.
      offset[axis] = std::max(low[axis] - min[axis], 0.0f) + std::min(high[axis] - max[axis], 0.0f);
    } else {
      // What doesn't fit leaves no gap.
      offset[axis] = std::min(low[axis] - min[axis], 0.0f) + std::max(high[axis] - max[axis], 0.0f);
    }
  }
  return offset;
}

Panel* Panel::above(const SceneObject& object) {
  static const ClassInfo& kPanel = classOf<Panel>();
  for (const SceneObject* at = &object; at; at = at->parent()) {
    if (Component* found = at->get(kPanel)) return static_cast<Panel*>(found);
  }
  return nullptr;
}

Panel* Panel::outer() const {
  const std::uint32_t pose = object().poseVersion();
  const SceneObject* parent = object().parent();
  // The search is repeated when the pose version changes, and at each call while no outer panel is
  // known. It sets around_ too, so visibleAlpha() must call outer() before it reads that.
  if (parent && (pose != outerPose_ || !outer_)) {
    outerPose_ = pose;
    outer_ = above(*parent);
    around_ = parent->getAbove<Widget>();
    // Only what lies between the two panels fades the inner one by itself.
    if (around_ && outer_ && !around_->object().isBelow(outer_->object())) around_.reset();
  }
  return parent ? outer_.get() : nullptr;
}

float Panel::visibleAlpha() const {
  const Panel* outer = this->outer();
  if (around_) return alpha_ * around_->visibleAlpha();
  return outer ? alpha_ * outer->visibleAlpha() : alpha_;
}

bool Panel::shows(Vec3 worldPoint) const {
  for (const Panel* panel = this; panel; panel = panel->outer()) {
    if (panel->alpha_ <= 0) return false;
    if (!panel->clips()) continue;
    const Vec3 local = panel->object().toLocal(worldPoint);
    if (!panel->clipArea().contains(Vec2(local))) return false;
  }
  return true;
}

bool Panel::drawnBefore(const Panel& a, const Panel& b) {
  const auto levelOf = [](const Panel* panel) {
    int level = 0;
    while ((panel = panel->outer()) != nullptr) ++level;
    return level;
  };
  const Panel *first = &a, *second = &b;
  int firstLevel = levelOf(first), secondLevel = levelOf(second);
  const Panel *innerOfFirst = nullptr, *innerOfSecond = nullptr;
  while (firstLevel > secondLevel) innerOfFirst = first, first = first->outer(), --firstLevel;
  while (secondLevel > firstLevel) innerOfSecond = second, second = second->outer(), --secondLevel;
  // One panel holds the other, and the sign of the depth decides for the panel directly inside the
  // holder, not for one deeper down. A panel compared with itself gives false, as a sort needs.
  if (first == second) {
    if (innerOfFirst) return innerOfFirst->depth_ < 0;
    return innerOfSecond && innerOfSecond->depth_ >= 0;
  }
  // Climbs to the two panels that share an outer one, or that both have none. Their depths decide,
  // whatever the depths further in.
  while (first->outer() != second->outer()) {
    first = first->outer();
    second = second->outer();
  }
  if (first->depth_ != second->depth_) return first->depth_ < second->depth_;
  return standsBefore(first->object(), second->object());
}

}  // namespace engine
