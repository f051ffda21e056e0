#pragma once

#include <optional>

#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

namespace engine {
class Description;
}

namespace client {

// Turns a model within the interface: slowly by itself, or with the finger that drags the touch area on its object.
class ModelTurner : public engine::Component, public engine::PointerHandler {
 public:
  bool m_bAutoRotate = true;

  static void describe(engine::Description& d);
  void onFrame() override;
  void onDisable() override { m_fWay.reset(); }

  void onPress(const engine::Pointer&) override { m_fWay = 0; }
  void onRelease(const engine::Pointer&) override { m_fWay.reset(); }
  void onForsake() override { m_fWay.reset(); }
  bool onDragStart(const engine::Pointer&) override { return true; }
  void onDrag(const engine::Pointer& pointer) override;
  void onDragEnd(const engine::Pointer&) override { m_fWay.reset(); }

 private:
  engine::Ref<engine::SceneObject> m_transPivot;
  float m_fModelRotateSpeed = 2;  // degrees a frame
  std::optional<float> m_fWay;    // of the finger since the last frame, in pixels; none: nobody holds it
};

}  // namespace client
