#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/active_list.h"
#include "engine/core/callbacks.h"
#include "engine/render/visual.h"

namespace engine {

class Description;
class Canvas;
class Widget;

// With what a panel was drawn the last time.
struct DrawnPanel {
  float alpha = -1;
  float pixels = 0;  // height of the screen
  Rect clip;
  Vec2 softness{0};
};

// Draws the widgets below it, as one with its own transparency and, if wished, cut off at a rectangle.
// Panels in panels are drawn after the widgets of the outer one, below them where their depth is negative.
class Panel : public Visual {
 public:
  Panel();
  ~Panel() override;

  int depth() const { return depth_; }  // among the panels of the same outer panel
  float alpha() const { return alpha_; }
  void setAlpha(float alpha) { alpha_ = alpha; }
  float visibleAlpha() const;

  // The clipped region in the panel's own space. Its offset moves when a list is scrolled.
  bool clips() const { return clipSize_.x > 0 && clipSize_.y > 0; }
  Vec2 clipCenter() const { return clipCenter_; }
  Vec2 clipSize() const { return clipSize_; }
  void setClip(Vec2 center, Vec2 size);
  Vec2 clipOffset() const { return clipOffset_; }
  void setClipOffset(Vec2 offset);
  Vec2 clipSoftness() const { return clipSoftness_; }
  Rect clipArea() const;  // with the offset
  Rect viewArea() const;  // without the soft edges
  // How far content with these borders must move to stay in view; zero on an axis where it fits.
  Vec2 constrainOffset(Vec2 min, Vec2 max) const;
  CallbackList<> clipMoved;

  // Above it, or none.
  Panel* outer() const;
  bool shows(Vec3 worldPoint) const;  // neither clipped away nor transparent, here and in the outer ones
  void redraw() { stale_ = true; }
  std::uint32_t contentVersion() const { return contentVersion_; }  // changes with any widget's place or size

  // The panel that draws what stands at or below an object. One is made on the topmost object where none is.
  static Panel* above(const SceneObject& object);
  // True if a is drawn before b.
  static bool drawnBefore(const Panel& a, const Panel& b);

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;
  void draw(DrawContext& context) override;

 private:
  friend class Widget;
  friend class WidgetUpdate;

  static ActiveList<Panel> enabled_;  // in drawing order

  int depth_ = 0;
  float alpha_ = 1;
  Vec2 clipCenter_{0};
  Vec2 clipSize_{0};
  Vec2 clipSoftness_{0};
  Vec2 clipOffset_{0};

  // Kept for drawing.
  mutable Ref<Panel> outer_;
  mutable Ref<Widget> around_;  // the widget that holds the panel
  mutable std::uint32_t outerPose_ = 0;
  std::unique_ptr<Canvas> canvas_;
  std::vector<Widget*> widgets_;  // in drawing order
  std::vector<Widget*> changed_;  // since the last drawing
  bool reorder_ = true;
  bool stale_ = true;
  std::uint32_t contentVersion_ = 0;
  DrawnPanel drawn_;
  int queue_ = 0;   // render queue of its first drawing
  int queues_ = 1;  // how many it takes
  bool inWorld_ = false;
  std::uint32_t inversePose_ = 0;
  Mat4 inverse_{1};
};

}  // namespace engine
