#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {

class Description;
class UiCamera;
class Widget;

enum class Side : std::uint8_t { BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center };
inline constexpr const char* kSideNames[] = {"BottomLeft", "Left",        "TopLeft", "Top",   "TopRight",
                                             "Right",      "BottomRight", "Bottom",  "Center"};
inline const auto& enumNames(Side) { return kSideNames; }

enum class Stretch : std::uint8_t { None, Width, Height, Both };
inline constexpr const char* kStretchNames[] = {"None", "Width", "Height", "Both"};
inline const auto& enumNames(Stretch) { return kStretchNames; }

// Keeps its object at a side of the screen or of another widget, and may stretch its widget to that size.
// While nothing around it changes it leaves the object alone, so that others may move it.
class Anchor : public Component {
 public:
  static constexpr int kLateOrder = 100;

  void update();  // now

  Side side() const { return side_; }
  Vec2 pixelOffset() const { return pixelOffset_; }  // interface units
  void setPixelOffset(Vec2 offset) { pixelOffset_ = offset; }
  void setCamera(UiCamera* camera);  // none: the first one

  static void describe(Description& d);
  void onEnable() override;
  void onLate() override;

 private:
  std::optional<Rect> containerArea() const;  // in the parent's space

  Side side_ = Side::Center;
  Stretch stretch_ = Stretch::None;
  Vec2 relativeOffset_{0};
  Vec2 pixelOffset_{0};
  Vec2 margin_{0};  // left free on both sides where it stretches
  Ref<Widget> container_;
  Ref<UiCamera> camera_;
  Vec2 given_{1e9f};
};

}  // namespace engine
