#pragma once

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"
#include "lockstep/play/held_finger.h"
#include "lockstep/play/pad_stick.h"

namespace engine {
class Description;
}

namespace client {

// A stick that floats to where the finger goes down.
class AnalogMoveHandler : public engine::Component, public engine::PointerHandler {
 public:
  void SetCollider(bool bEnable);  // whether it can be touched
  void ReleaseUnheld();            // where the finger went while it was off

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;
  void onDisable() override;
  void onPress(const engine::Pointer& pointer) override;
  void onRelease(const engine::Pointer& pointer) override;

 private:
  engine::Vec2 PlaceOf(engine::Vec2 vPixels) const;
  void LetGo();

  int StickMode = 0;
  float StickMaxFar = 0.26f;  // how far the knob goes, in world units
  engine::Ref<engine::SceneObject> m_vMoveObject;
  engine::Ref<engine::SceneObject> m_kArrow;
  engine::Vec3 m_vMoveObjectStartPos{0};
  engine::Vec2 m_vStartLocalPos{0};
  HeldFinger m_kFinger;
  bool m_bPress = false;
  PadStick m_kStick{StickMode};
};

}  // namespace client
