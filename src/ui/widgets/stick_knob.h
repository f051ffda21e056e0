#pragma once

#include <glm/geometric.hpp>

#include "engine/scene/scene_object.h"
#include "engine/ui/ui_root.h"

namespace client {

// A stick's knob follows the finger from the stick's middle, but only so far. Returns how far the finger has gone; both
// in world units.
inline float PlaceKnob(const engine::Ref<engine::SceneObject>& kKnob, engine::Vec2 vWay = engine::Vec2(0),
                       float fFarthest = 0) {
  const engine::UiRoot* root = engine::UiRoot::first();
  const float length = glm::length(vWay) * (root ? root->unit() : 1);
  if (length > fFarthest) vWay *= fFarthest / length;
  if (kKnob) kKnob->setLocalPosition({vWay, 0});
  return length;
}

}  // namespace client
