#pragma once

#include "avatar/preview/character_viewer_camera_controller.h"
#include "engine/ui/pointer.h"

namespace engine {
class Input;
struct Touch;
}  // namespace engine

namespace client {

// A touch area of an interface screen that turns, zooms and shifts a preview.
class MMOCharacterViewerCameraControlWidget : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onFrame() override;

 private:
  void StepTouches(const engine::Input& input);
  void StepPair(const engine::Touch& first, const engine::Touch& second);
  void StepMouse(const engine::Input& input);
  bool IsHit(engine::Vec2 vPixels) const;

  engine::Ref<MMOCharacterViewerCameraController> m_kCameraController;
  int m_iLastTouchCount = 0;
  bool m_bOrbit = false;   // one finger or the left button, begun on the area
  bool m_bScroll = false;  // two fingers or the middle button, begun on the area
};

// The same for canvas screens, where the area is told of its drags. Two fingers work anywhere on the screen.
class MMOCharacterViewerCameraControlUI : public engine::Component, public engine::PointerHandler {
 public:
  static void describe(engine::Description& d);
  void onFrame() override;
  bool onDragStart(const engine::Pointer& pointer) override;
  void onDragEnd(const engine::Pointer& pointer) override;
  bool onWheel(float fSteps) override;

 private:
  engine::Ref<MMOCharacterViewerCameraController> cameraController;
  bool m_bLBDragging = false;
  bool m_bMBDragging = false;
};

}  // namespace client
