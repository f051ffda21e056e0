/*
 * Keeps a list of the enabled touch areas and works out the box of each, either from its own size
 * or from the widget on the same object.
 */
#include "engine/ui/touch_area.h"

#include "engine/scene/world.h"
#include "engine/ui/widget.h"

namespace engine {
namespace {

ActiveList<TouchArea> g_areas;

}  // namespace

const ActiveList<TouchArea>& TouchArea::allOn() { return g_areas; }

void TouchArea::describe(Description& d) {
  d.field("center", &TouchArea::center_).field("size", &TouchArea::size_).field("margin", &TouchArea::margin_);
}

void TouchArea::onEnable() { g_areas.join(*this); }
void TouchArea::onDisable() { g_areas.leave(*this); }

void TouchArea::setBox(Vec2 center, Vec2 size) {
  center_ = center;
  size_ = size;
}

Rect TouchArea::box() const {
  Rect box{center_.x - size_.x / 2, center_.y - size_.y / 2, size_.x, size_.y};
  // Without an own size the widget's area is used, and the centre becomes an offset to it.
  if (size_ == Vec2(0)) {
    const Widget* widget = object().get<Widget>();
    if (widget == nullptr) return {};
    box = widget->area();
    box.x += center_.x;
    box.y += center_.y;
  }
  // The margin counts on both sides: 40 x 20 with a margin of 10 becomes 60 x 40.
  return {box.x - margin_, box.y - margin_, box.width + 2 * margin_, box.height + 2 * margin_};
}

}  // namespace engine
