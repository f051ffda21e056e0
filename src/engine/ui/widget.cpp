/*
 * Keeps a widget's size, pivot, depth and color, and answers questions about its place. The
 * setters draw nothing: they set changed_, or ask the panel for a new order, and WidgetUpdate acts
 * on that in its next run. A size that follows from content is measured when it is first read
 * after markUnmeasured(). The free functions at the end measure and compare whole objects.
 */
#include "engine/ui/widget.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/world.h"
#include "engine/ui/anchor.h"
#include "engine/ui/panel.h"
#include "engine/ui/widget_update.h"

namespace engine {

Widget::~Widget() = default;

void Widget::describe(Description& d) {
  d.field("size", &Widget::size_).field("pivot", &Widget::pivot_);
  d.field("depth", &Widget::depth_).field("color", &Widget::color_);
}

void Widget::onEnable() {
  WidgetUpdate::add(*this);
  markChanged();
}

void Widget::onDisable() { WidgetUpdate::remove(*this); }

Vec2 Widget::size() const {
  if (unmeasured_) {
    // Measuring changes what is kept, not what is seen from outside.
    Widget& self = const_cast<Widget&>(*this);
    // Cleared first, so that a measure() that reads size() doesn't start measuring again.
    self.unmeasured_ = false;
    self.measure();
  }
  return size_;
}

void Widget::setSize(Vec2 size) {
  size = glm::floor(glm::max(size, Vec2(0)));
  if (size == size_) return;
  size_ = size;
  markChanged();
  onResize();
}

void Widget::takeSize(Vec2 size) {
  // Rounded up, unlike in setSize(): a measured 80.2 becomes 81, so the content still fits.
  // onResize() isn't called from here.
  size = glm::ceil(size);
  if (size == size_) return;
  size_ = size;
  markChanged();
}

void Widget::markUnmeasured() {
  unmeasured_ = true;
  changed_ = true;
}

void Widget::markChanged() { changed_ = true; }

void Widget::setPivot(Vec2 pivot) {
  pivot_ = pivot;
  markChanged();
}

void Widget::setDepth(int depth) {
  if (depth == depth_) return;
  depth_ = depth;
  // Depth changes only the order, so the panel sorts anew. Without a panel nothing is lost, as
  // findPlace() asks for the order when it sets one.
  if (panel_) panel_->reorder_ = true;
}

void Widget::setColor(const Color& color) {
  if (color_.chosen && color == color_.value) return;
  // Must come before the assignment: setAlpha() compares with the old alpha, and would otherwise
  // see no difference and leave the widgets below unmarked.
  setAlpha(color.a);
  color_ = color;
  markChanged();
}

void Widget::setAlpha(float alpha) {
  if (alpha == color_.value.a) return;
  color_.value.a = alpha;
  markChanged();
  if (!fadesOthers_) return;
  // Alphas multiply down the tree, so the pictures of those below hold this one too.
  for (Widget* widget : object().allBelow<Widget>()) widget->markChanged();
}

float Widget::visibleAlpha() const {
  const Panel* above = panel();
  float alpha = above ? above->visibleAlpha() : 1;
  // A panel at 0.5, a parent at 0.5 and an own alpha of 0.8 give 0.2.
  for (const Widget* widget = this; widget; widget = widget->parent_.get()) alpha *= widget->alpha();
  return alpha;
}

Rect Widget::area() const {
  const Vec2 size = this->size();
  // A size of 100 by 40 with the pivot (0.5, 0) puts the lower left corner at (-50, 0).
  const Vec2 corner = -pivot_ * size;
  return {corner.x, corner.y, size.x, size.y};
}

std::array<Vec3, 4> Widget::worldCorners() const {
  const Rect box = area();
  const float right = box.x + box.width, top = box.y + box.height;
  return {object().toWorld({box.x, box.y, 0}), object().toWorld({box.x, top, 0}), object().toWorld({right, top, 0}),
          object().toWorld({right, box.y, 0})};
}

void Widget::layoutNow() {
  // Called for its side effect: a pending measuring is done before the anchor updates.
  size();
  if (Anchor* anchor = object().get<Anchor>()) anchor->update();
}

Panel* Widget::panel() const {
  // The pose changes with the object's place in the tree, too.
  const std::uint32_t pose = object().poseVersion();
  // panel_ dates from the last update. If the object has moved since, it may have another panel,
  // so the tree is searched.
  if (!panel_ || pose != seenPose_) return Panel::above(object());
  return panel_.get();
}

std::optional<WidgetDrawCall> Widget::drawCall() {
  if (!ownDrawCall_) {
    ownDrawCall_ = true;
    markChanged();
  }
  // queue_ is -1 until the first drawing and again after the widget is disabled.
  if (queue_ < 0 || !panel_) return std::nullopt;
  return WidgetDrawCall{panel_->queue_ + queue_, 0, 0};
}

Bounds widgetBounds(const SceneObject& content, const SceneObject& space, Include include) {
  Bounds bounds;
  for (const Widget* widget : content.allBelow<Widget>(include)) {
    if (!widget->enabled()) continue;
    for (const Vec3& corner : widget->worldCorners()) bounds.add(space.toLocal(corner));
  }
  return bounds;
}

// Rounds to steps of 1/128, so 10.003 becomes 10.
Vec2 tidied(Vec2 place) { return glm::round(place * 128.0f) / 128.0f; }

// Lifts the deeper object to the other's depth, then both together until they share a parent,
// where the sibling index decides.
bool standsBefore(const SceneObject& a, const SceneObject& b) {
  const auto depthOf = [](const SceneObject* object) {
    int depth = 0;
    while ((object = object->parent()) != nullptr) ++depth;
    return depth;
  };
  const SceneObject *first = &a, *second = &b;
  int firstDepth = depthOf(first), secondDepth = depthOf(second);
  const bool deeperFirst = firstDepth > secondDepth;
  while (firstDepth > secondDepth) first = first->parent(), --firstDepth;
  while (secondDepth > firstDepth) second = second->parent(), --secondDepth;
  // One stands above the other, or both are the same: only a true ancestor comes before, so an
  // object isn't before itself.
  if (first == second) return !deeperFirst && &a != &b;
  while (first->parent() != second->parent()) {
    first = first->parent();
    second = second->parent();
  }
  return first->siblingIndex() < second->siblingIndex();
}

}  // namespace engine
