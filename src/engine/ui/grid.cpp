/*
 * Computes local positions for the active children of an object, either in equal cells or in
 * columns and lines fitted to their contents. Both layouts take their children from
 * layoutChildren(), fill line after line and shift the whole by the pivot; z is kept. They run at
 * the start and on request, so a later change of children or sizes needs another layoutNow().
 */
#include "engine/ui/grid.h"

#include <algorithm>
#include <vector>

#include "engine/scene/world.h"
#include "engine/ui/widget.h"

namespace engine {

std::vector<SceneObject*> layoutChildren(const SceneObject& parent, bool sortByName) {
  std::vector<SceneObject*> children;
  for (const auto& child : parent.children()) {
    if (child->activeSelf()) children.push_back(child.get());
  }
  if (sortByName) {
    // Stable, so children of the same name keep their order.
    std::stable_sort(children.begin(), children.end(),
                     [](const SceneObject* a, const SceneObject* b) { return a->name() < b->name(); });
  }
  return children;
}

void Grid::describe(Description& d) {
  d.field("cell", &Grid::cell).field("direction", &Grid::direction).field("lineLength", &Grid::lineLength);
  d.field("pivot", &Grid::pivot).field("sortByName", &Grid::sortByName);
  d.operation("LayoutNow", &Grid::layoutNow);
}

void Grid::layoutNow() {
  const std::vector<SceneObject*> children = layoutChildren(object(), sortByName);
  const int count = static_cast<int>(children.size());
  if (count == 0) return;
  const int length = lineLength > 0 ? std::min(lineLength, count) : count;
  // Rounded up: 7 children at 3 a line need (7 + 2) / 3 = 3 lines.
  const int lines = (count + length - 1) / length;
  const bool across = direction == GridDirection::Horizontal;
  const Vec2 cells(across ? length : lines, across ? lines : length);
  // The pivot spans the places of the children, not the outer edges of the cells, hence cells - 1.
  // With 3 by 3 cells of 100 and a pivot of 0.5, 0.5 the first child stands at -100, 100 and the
  // fifth at 0, 0.
  const Vec2 first = Vec2(-pivot.x, 1 - pivot.y) * (cells - 1.0f) * cell;
  for (int i = 0; i < count; ++i) {
    const int along = i % length, line = i / length;
    const Vec2 place(across ? along : line, across ? line : along);
    // Lines go downwards while y points up, hence the minus.
    const Vec2 at = first + Vec2(place.x, -place.y) * cell;
    children[static_cast<std::size_t>(i)]->setLocalPosition(
        {at, children[static_cast<std::size_t>(i)]->localPosition().z});
  }
}

void Table::describe(Description& d) {
  d.field("columns", &Table::columns).field("spacing", &Table::spacing).field("pivot", &Table::pivot);
  d.field("align", &Table::align).field("sortByName", &Table::sortByName);
  d.operation("LayoutNow", &Table::layoutNow);
}

void Table::layoutNow() {
  struct Item {
    SceneObject* object;
    Vec2 low, size;  // of its box, from its place
  };
  std::vector<Item> items;
  for (SceneObject* child : layoutChildren(object(), sortByName)) {
    const Bounds box = widgetBounds(*child, object());
    // A child without any extent takes up no place in the table.
    if (box.empty()) continue;
    items.push_back({child, tidied(Vec2(box.min - child->localPosition())), tidied(Vec2(box.size()))});
  }
  contentSize_ = Vec2(0);
  if (items.empty()) return;

  const std::size_t perLine = columns > 0 ? static_cast<std::size_t>(columns) : items.size();
  // No more columns than items: unused ones would still add their spacing to the width.
  std::vector<float> widths(std::min(perLine, items.size()), 0.0f),
      heights((items.size() + perLine - 1) / perLine, 0.0f);
  for (std::size_t i = 0; i < items.size(); ++i) {
    widths[i % perLine] = std::max(widths[i % perLine], items[i].size.x);
    heights[i / perLine] = std::max(heights[i / perLine], items[i].size.y);
  }
  for (const float width : widths) contentSize_.x += width;
  for (const float height : heights) contentSize_.y += height;
  // Gaps lie only between columns and lines: widths of 50 and 30 with a spacing of 8 make 88.
  contentSize_ += spacing * Vec2(static_cast<float>(widths.size() - 1), static_cast<float>(heights.size() - 1));

  Vec2 corner = Vec2(-pivot.x, 1 - pivot.y) * contentSize_;  // upper left
  const float left = corner.x;
  for (std::size_t i = 0; i < items.size(); ++i) {
    if (i > 0 && i % perLine == 0) corner = {left, corner.y - heights[i / perLine - 1] - spacing.y};
    const Item& item = items[i];
    // Columns start at their left edge, but a single one follows the pivot.
    const float free = perLine == 1 ? (widths[0] - item.size.x) * pivot.x : 0;
    const float below = (heights[i / perLine] - item.size.y) * align;
    const Vec2 low(corner.x + free, corner.y - heights[i / perLine] + below);
    // low is where the box's lower left corner goes; taking off the box's offset gives the child's
    // own place, wherever its origin lies in the box.
    item.object->setLocalPosition({low - item.low, item.object->localPosition().z});
    corner.x += widths[i % perLine] + spacing.x;
  }
}

}  // namespace engine
