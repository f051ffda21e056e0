#pragma once

#include "engine/core/active_list.h"
#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {

class Description;

// Makes its object touchable within a flat box, while it is enabled.
class TouchArea : public Component {
 public:
  static const ActiveList<TouchArea>& allOn();

  Rect box() const;  // in its own space
  void setBox(Vec2 center, Vec2 size);
  void moveBy(Vec2 way) { center_ += way; }  // within its object
  bool contains(Vec2 localPoint) const { return box().contains(localPoint); }

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;

 private:
  Vec2 center_{0};
  Vec2 size_{0};      // zero: as large as the widget on its object
  float margin_ = 0;  // added on all sides, for small widgets and large fingers
};

}  // namespace engine
