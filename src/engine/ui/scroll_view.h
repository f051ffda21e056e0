#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "engine/ui/pointer.h"

namespace engine {

class Panel;
class ScrollBar;

enum class ScrollMovement : std::uint8_t { Vertical, Horizontal, Both };
inline constexpr const char* kScrollMovementNames[] = {"Vertical", "Horizontal", "Both"};
inline const auto& enumNames(ScrollMovement) { return kScrollMovementNames; }

// Moves the content of the clipped panel on its object: the object goes one way, the clipped region the other.
class ScrollView : public Component, public PointerHandler {
 public:
  ScrollMovement movement = ScrollMovement::Vertical;
  // Where content stands that fits into the view, and where a reset starts.
  Vec2 contentPivot{0, 1};
  bool onlyWhenNeeded = true;  // no dragging where all content fits
  float wheelStep = 60;        // interface units

  SceneEvent onDragStarted;
  SceneEvent onDragFinished;
  SceneEvent onMoved;

  void resetPosition();
  void invalidateBounds() { boundsKnown_ = false; }
  Bounds bounds();  // of the content, in the panel's space
  bool canScrollVertically();
  bool canScrollHorizontally();
  void scroll(float wheelSteps);  // positive: towards the beginning
  void moveBy(Vec2 offset);       // of the content, in interface units; leaves it within its limits
  void setPlace(Vec2 place);      // 0: beginning (left, top), 1: end
  Vec2 place();
  void updateBars();
  void restrict(bool instant);
  // Glides until the panel's object stands there; 8 is quick.
  void springTo(Vec2 localPosition, float strength = 8, std::function<void()> finished = {});
  Vec2 positionCentering(const SceneObject& child);  // of the panel's object, within the limits
  bool moving() const { return springing_ || momentum_ != Vec2(0) || dragged_; }
  void stop();

  static void describe(Description& d);
  void onCreate() override;
  void onStart() override;
  void onFrame() override;
  void onLate() override;
  void onDisable() override;

  void onPress(const Pointer& pointer) override { onPressBelow(pointer); }
  void onPressBelow(const Pointer& pointer) override;
  bool onDragStart(const Pointer& pointer) override;
  void onDrag(const Pointer& pointer) override;
  void onDragEnd(const Pointer& pointer) override;
  bool onWheel(float steps) override;

 private:
  bool moves(int axis) const;
  Vec2 overhang();          // how much larger the content is than the view
  Vec2 correction();        // what brings the content back within its limits
  void shift(Vec2 offset);  // without limits
  Vec2 dragPoint(const Pointer& pointer) const;

  Ref<Panel> panel_;
  Ref<ScrollBar> verticalBar_;
  Ref<ScrollBar> horizontalBar_;
  Bounds bounds_;
  bool boundsKnown_ = false;
  std::uint32_t seenContent_ = 0;
  bool dragged_ = false;
  bool settingBars_ = false;
  Vec2 lastPoint_{0};
  Vec2 momentum_{0};  // units a second
  bool springing_ = false;
  Vec2 springGoal_{0};
  float springStrength_ = 8;
  std::function<void()> springFinished_;
};

}  // namespace engine
