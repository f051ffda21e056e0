#pragma once

#include "engine/core/math.h"
#include "engine/graphics/window.h"
#include "engine/scene/component.h"

namespace engine {

class Description;

// The top of the interface: its scale turns interface units into world units, so that 720 of them,
// 2 world units, fill the screen's height.
class UiRoot : public Component {
 public:
  static constexpr int kStartOrder = -100;  // others open windows and need the root
  static constexpr float kHeight = 720;

  static UiRoot* first();  // the one that has been on for longest

  float unit() const;     // world units of one interface unit
  Vec2 viewSize() const;  // of the screen, in interface units
  void refresh();         // after a change of the screen or of a field

  int manualHeight = 720;
  int manualWidth = 1280;
  bool fitHeight = true;
  bool fitWidth = false;  // narrow screens show the whole width, and more of the height

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;
  void onFrame() override;

 private:
  float shownHeight() const;

  ScreenWatch screen_;
};

}  // namespace engine
