#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "engine/ui/pointer.h"
#include "engine/ui/toggle.h"

namespace engine {

class Widget;

enum class BarDirection : std::uint8_t { Right, Left, Up, Down };
inline constexpr const char* kBarDirectionNames[] = {"Right", "Left", "Up", "Down"};
inline const auto& enumNames(BarDirection) { return kBarDirectionNames; }

// Shows a share of 0..1: its foreground grows over the background, or fills where it is a sprite that fills.
class ProgressBar : public Component {
 public:
  float value() const { return value_; }
  // Raises the change event, from code too.
  void setValue(float value, Notice notice = Notice::Send);
  Widget* foreground() const { return foreground_.get(); }
  Widget* background() const { return background_.get(); }
  void refresh();  // after a change of size

  SceneEvent onChanged;

  static void describe(Description& d);
  void onCreate() override;
  void onStart() override { refresh(); }

 protected:
  bool upright() const { return direction_ >= BarDirection::Up; }
  Rect track() const;  // in the object's space
  virtual void show();

  float value_ = 0;
  int steps_ = 0;  // 0: any value
  BarDirection direction_ = BarDirection::Right;
  Ref<Widget> background_;
  Ref<Widget> foreground_;
  Ref<SceneObject> thumb_;
};

// A bar that a finger moves.
class Slider : public ProgressBar, public PointerHandler {
 public:
  SceneEvent onDragFinished;

  static void describe(Description& d);
  void onCreate() override;
  void onPress(const Pointer& pointer) override;
  void onRelease(const Pointer& pointer) override;
  bool onDragStart(const Pointer& pointer) override;
  void onDrag(const Pointer& pointer) override;

 protected:
  virtual float valueAt(Vec2 localPoint) const;

 private:
  bool standsInList() const;  // that scrolls: a finger that moves across the slider means the list
};

// Shows and moves the visible part of a list: 0 is its beginning, 1 its end.
class ScrollBar : public Slider {
 public:
  void setSize(float size);  // share of the list that is visible

  static void describe(Description& d);

 protected:
  void show() override;
  float valueAt(Vec2 localPoint) const override;

 private:
  float size_ = 1;
  bool hidesWhenUnneeded_ = true;
};

}  // namespace engine
