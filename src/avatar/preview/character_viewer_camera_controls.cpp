/*
 * Turns fingers and mouse into Orbit, Pan and Zoom calls on a camera controller. Two components do
 * this: the widget polls all input and checks for itself whether a gesture began on its object,
 * while the UI variant learns of left drags and the wheel through interface events and polls the
 * movement. Both remember a running gesture in flags, and both leave two fingers to Pinch.
 * Movement is scaled before it reaches the controller, by the frame's time for fingers and by a
 * fixed share for the mouse.
 */
#include "avatar/preview/character_viewer_camera_controls.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/event_system.h"

namespace client {
namespace {

using engine::Axis;
using engine::Input;
using engine::Touch;
using engine::TouchPhase;

constexpr int kLeftButton = 0;
constexpr int kMiddleButton = 2;
// The mouse turns as far as a finger does at 60 frames a second.
constexpr float kMouseShare = 1.0f / 60;

engine::Vec2 MouseWay(const Input& input) {
  return engine::Vec2(input.axis(Axis::MouseX), input.axis(Axis::MouseY)) * kMouseShare;
}

// Spreading two fingers comes closer, moving both up or down shifts the view.
void Pinch(MMOCharacterViewerCameraController& kCamera, const Touch& first, const Touch& second, float fSeconds) {
  // Only the horizontal gap counts, whichever finger is on the left. From 180 to 200 pixels apart
  // in a frame of 1/60 second makes a zoom of about 0.33.
  const float width = std::abs(first.position.x - second.position.x);
  const float before = std::abs((first.position.x - first.delta.x) - (second.position.x - second.delta.x));
  kCamera.Zoom((width - before) * fSeconds);
  // Fingers that move in opposite directions cancel each other out here, so a plain pinch hardly
  // shifts the view.
  kCamera.Pan(0, (first.delta.y + second.delta.y) * fSeconds);
}

}  // namespace

void MMOCharacterViewerCameraControlWidget::describe(engine::Description& d) {
  d.field("m_kCameraController", &MMOCharacterViewerCameraControlWidget::m_kCameraController);
}

void MMOCharacterViewerCameraControlWidget::onFrame() {
  if (!m_kCameraController) return;
  const Input& input = Input::current();
  if (input.touchDevice()) {
    StepTouches(input);
  } else {
    StepMouse(input);
  }
}

bool MMOCharacterViewerCameraControlWidget::IsHit(engine::Vec2 vPixels) const {
  // Only the widget's own object counts, not another one that the event system finds at that
  // place.
  return engine::EventSystem::current().interfaceAt(world(), vPixels) == &object();
}

void MMOCharacterViewerCameraControlWidget::StepTouches(const Input& input) {
  const std::vector<Touch>& touches = input.touches();
  if (touches.empty()) {
    m_bOrbit = m_bScroll = false;
  } else if (touches.size() == 1) {
    // The finger that stays after a pinch turns nothing.
    if (m_bScroll) return;
    const Touch& touch = touches[0];
    // Checked only when the finger comes down, so a drag goes on after it leaves the area, and one
    // that began elsewhere never turns the camera.
    if (touch.phase == TouchPhase::Began && !m_bOrbit) m_bOrbit = IsHit(touch.position);
    if (touch.phase == TouchPhase::Moved && m_bOrbit) {
      const engine::Vec2 delta = touch.delta * world().clock().deltaTime();
      m_kCameraController->Orbit(delta.x, delta.y);
    }
  } else {
    StepPair(touches[0], touches[1]);
  }
  // Not reached while one finger of a pinch remains, so the count stays at 2. A finger that is put
  // down again then continues the pinch without a new check.
  m_iLastTouchCount = static_cast<int>(touches.size());
}

void MMOCharacterViewerCameraControlWidget::StepPair(const Touch& first, const Touch& second) {
  // Decided once, when the second finger arrives, and both have to lie on the object. It holds
  // until all fingers are up or a new pair starts.
  if (m_iLastTouchCount < 2) m_bScroll = IsHit(first.position) && IsHit(second.position);
  const bool moved = first.phase == TouchPhase::Moved || second.phase == TouchPhase::Moved;
  if (!m_bScroll || !moved) return;
  Pinch(*m_kCameraController, first, second, world().clock().deltaTime());
  engine::logInfo(" *** Scroll Move ***");
}

void MMOCharacterViewerCameraControlWidget::StepMouse(const Input& input) {
  const engine::Vec2 place = input.mousePosition();
  // One notch reaches the nearest or farthest distance.
  const float wheel = input.axis(Axis::MouseWheel) * 1000;
  // The wheel has no press to remember, so the place is checked each time it turns.
  if (wheel != 0 && IsHit(place)) m_kCameraController->Zoom(wheel);

  if (input.mousePressed(kLeftButton)) m_bOrbit = IsHit(place);
  if (input.mousePressed(kMiddleButton)) m_bScroll = IsHit(place);
  // A press decides by its place, and holding the button keeps the gesture alive even outside the
  // area. Letting go ends it before this frame's movement is used.
  m_bOrbit = m_bOrbit && input.mouseHeld(kLeftButton);
  m_bScroll = m_bScroll && input.mouseHeld(kMiddleButton);
  const engine::Vec2 way = MouseWay(input);
  if (m_bOrbit) m_kCameraController->Orbit(way.x, way.y);
  if (m_bScroll) m_kCameraController->Pan(way.x, way.y);
}

void MMOCharacterViewerCameraControlUI::describe(engine::Description& d) {
  d.field("cameraController", &MMOCharacterViewerCameraControlUI::cameraController);
}

// Only notes that a drag runs; onFrame reads the movement itself.
bool MMOCharacterViewerCameraControlUI::onDragStart(const engine::Pointer&) {
  m_bLBDragging = true;
  return true;
}

void MMOCharacterViewerCameraControlUI::onDragEnd(const engine::Pointer&) { m_bLBDragging = false; }

bool MMOCharacterViewerCameraControlUI::onWheel(float fSteps) {
  // Steps are passed on as they come, without the factor that the widget applies to its wheel.
  if (cameraController) cameraController->Zoom(fSteps);
  return true;
}

void MMOCharacterViewerCameraControlUI::onFrame() {
  if (!cameraController) return;
  const Input& input = Input::current();
  const float seconds = world().clock().deltaTime();
  if (input.touchDevice()) {
    const std::vector<Touch>& touches = input.touches();
    if (touches.size() == 1 && m_bLBDragging) {
      cameraController->Orbit(touches[0].delta.x * seconds, touches[0].delta.y * seconds);
    } else if (touches.size() == 2 && touches[0].phase == TouchPhase::Moved && touches[1].phase == TouchPhase::Moved) {
      Pinch(*cameraController, touches[0], touches[1], seconds);
    }
    return;
  }
  // The interface tells only of the left button.
  if (input.mousePressed(kMiddleButton)) {
    m_bMBDragging = engine::EventSystem::current().interfaceAt(world(), input.mousePosition()) == &object();
  }
  m_bMBDragging = m_bMBDragging && input.mouseHeld(kMiddleButton);
  const engine::Vec2 way = MouseWay(input);
  // The left button wins while both are held; the widget would turn and shift at the same time.
  if (m_bLBDragging) {
    cameraController->Orbit(way.x, way.y);
  } else if (m_bMBDragging) {
    cameraController->Pan(way.x, way.y);
  }
}

}  // namespace client
