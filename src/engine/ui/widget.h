#pragma once

#include <array>
#include <cstddef>
#include <optional>
#include <vector>

#include "engine/scene/scene_object.h"
#include "engine/ui/style.h"

namespace engine {

class Canvas;
class Panel;

// Where a widget stands in the drawing order, for models that are shown right before or behind it.
struct WidgetDrawCall {
  int renderQueue = 0;
  int sortingLayer = 0;
  int sortingOrder = 0;
};

// Which part of its panel's picture shows a widget.
struct DrawnWidget {
  std::size_t firstVertex = 0;
  std::size_t room = 0;        // vertices
  std::size_t wantedRoom = 0;  // next time, because it has grown before
  int range = -1;              // none where it takes several
};

// A rectangle of the interface, and the base of everything visible in it. Its size counts interface units
// (720 fill the screen's height). By itself it shows nothing and only takes its place.
class Widget : public Component {
 public:
  ~Widget() override;

  Vec2 size() const;  // whole units; labels that follow their text are up to date
  int width() const { return static_cast<int>(size().x); }
  int height() const { return static_cast<int>(size().y); }
  void setSize(Vec2 size);
  void setWidth(int width) { setSize({width, height()}); }
  void setHeight(int height) { setSize({width(), height}); }
  Vec2 pivot() const { return pivot_; }  // share of the size that stands at the object's place
  void setPivot(Vec2 pivot);
  int depth() const { return depth_; }  // within its panel; what is equal is drawn in the tree's order
  void setDepth(int depth);

  const Color& color() const { return color_.value; }
  void setColor(const Color& color);  // alpha too
  float alpha() const { return color_.value.a; }
  void setAlpha(float alpha);
  float visibleAlpha() const;  // with that of the widgets and panels above it

  Rect area() const;                         // in its own space
  std::array<Vec3, 4> worldCorners() const;  // lower left, upper left, upper right, lower right
  // Brings sizes that follow from others and the anchors on this object up to date.
  void layoutNow();

  Panel* panel() const;  // the nearest one above it
  // None as long as the widget hasn't been drawn.
  std::optional<WidgetDrawCall> drawCall();
  void markChanged();  // its picture must be made anew

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;

 protected:
  virtual void draw(Canvas&) const {}  // in its own space
  virtual void measure() {}            // called before the size is read, after markUnmeasured()
  virtual void onResize() {}
  void markUnmeasured();
  void takeSize(Vec2 size);  // what measuring found

  StyleColor color_;

 private:
  friend class Panel;
  friend class WidgetUpdate;

  Vec2 size_{100, 100};
  Vec2 pivot_{0.5f, 0.5f};
  int depth_ = 0;

  // Kept for drawing.
  Ref<Panel> panel_;
  Ref<Widget> parent_;  // the nearest one above it in the same panel
  const SceneObject* seenParent_ = nullptr;
  std::uint32_t seenPose_ = 0;
  bool unmeasured_ = false;
  bool changed_ = true;
  bool ownDrawCall_ = false;
  bool fadesOthers_ = false;  // widgets stand below it
  Mat4 matrix_{1};            // to the panel's space
  int queue_ = -1;            // within the panel's, at the last drawing
  DrawnWidget drawn_;
};

// Objects' widgets from the lower left to the upper right corner, in another object's space.
// Empty where there are none.
Bounds widgetBounds(const SceneObject& content, const SceneObject& space, Include include = Include::ActiveOnly);

// Without the last digits that a way through world space leaves behind.
Vec2 tidied(Vec2 place);

// The order in which a tree is walked: parents before children, siblings by their index.
bool standsBefore(const SceneObject& a, const SceneObject& b);

}  // namespace engine
