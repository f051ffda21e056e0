#pragma once

#include <optional>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class Widget;
}  // namespace engine

namespace client {

// The stick on the screen. It floats to where the finger goes down; the controller leads the finger to it.
class VoxelWorld_AnalogMovehandler : public engine::Component {
 public:
  static void describe(engine::Description& d);

  bool CheckInputPress(engine::Vec2 vPixels) const;  // that point is the stick's
  void OnInputPress(engine::Vec2 vPixels);
  std::optional<int> OnInputDrag(engine::Vec2 vPixels);  // degrees from up; none near the middle
  void OnInputRelease();

  void onCreate() override;

 private:
  std::optional<engine::Vec2> PlaceOf(engine::Vec2 vPixels) const;

  // In world units: how far the knob goes, and how far the finger may stray without meaning anything.
  float StickMaxFar = 0.26f;
  float m_fDragThreshold = 0.02f;
  engine::Ref<engine::Widget> m_kArea;
  engine::Ref<engine::SceneObject> m_vMoveObject, m_kArrow;
  engine::Vec3 m_vMoveObjectStartPos{0};
  engine::Vec2 m_vStartLocalPos{0};
};

}  // namespace client
