#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {

class Description;

enum class GridDirection : std::uint8_t { Horizontal, Vertical };
inline constexpr const char* kGridDirectionNames[] = {"Horizontal", "Vertical"};
inline const auto& enumNames(GridDirection) { return kGridDirectionNames; }

// The children that a layout places: active ones in their order, or by their names.
std::vector<SceneObject*> layoutChildren(const SceneObject& parent, bool sortByName);

// Places its active children in cells of one size.
class Grid : public Component {
 public:
  Vec2 cell{100, 100};
  GridDirection direction = GridDirection::Horizontal;  // in which a line runs; lines follow to the right or below
  int lineLength = 0;                                   // children a line; 0: all in one
  Vec2 pivot{0, 1};  // what stands at the object's place: 0, 1 the first child, 0.5, 0.5 the middle of all
  bool sortByName = false;

  float cellWidth() const { return cell.x; }
  float cellHeight() const { return cell.y; }
  void layoutNow();

  static void describe(Description& d);
  void onStart() override { layoutNow(); }
};

// Places its active children by their own sizes, side by side and line below line.
class Table : public Component {
 public:
  int columns = 0;  // 0: all in one line; 1: a column
  Vec2 spacing{8, 8};
  Vec2 pivot{0, 1};
  float align = 0.5f;  // of lower children within their line: 0 at its lower edge, 1 at its upper one
  bool sortByName = false;

  void layoutNow();
  Vec2 contentSize() const { return contentSize_; }

  static void describe(Description& d);
  void onStart() override { layoutNow(); }

 private:
  Vec2 contentSize_{0};
};

}  // namespace engine
