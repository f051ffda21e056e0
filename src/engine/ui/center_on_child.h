#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"

namespace engine {

// Enabled, it scrolls the list above it until one row stands in the middle, then tells so once and rests.
class CenterOnChild : public Component {
 public:
  Ref<SceneObject> row;  // none: the child nearest to the middle
  float strength = 8;
  SceneEvent onFinished;

  void center(SceneObject& target);

  static void describe(Description& d);
  void onEnable() override;

 private:
  SceneObject* nearest() const;
};

}  // namespace engine
