/*
 * Sends finger and mouse events at a touch area and watches the camera that its control steers.
 * The scene is built from text with the control's class and the name of its camera property, so
 * the same gestures can run against both controls. turnedBy and zoomedBy each play one gesture and
 * report whether the target turned or the distance shrank.
 */
#include "avatar/preview/character_viewer_camera_controls.h"
#include "avatar/preview/classes.h"
#include "engine/scene/scene_object.h"
#include "tests/engine/ui/ui_scene.h"

namespace client {
namespace {

using engine::InputEvent;
using engine::Vec2;
using Type = InputEvent::Type;

// A touch area in the middle of the screen, 400 units wide and high, and what happens to its camera.
struct CameraControlsTest : engine::UiScene {
  // The area reaches 200 units from the middle to each side, so a gesture that begins at 300 lies
  // outside it.
  void open(const char* strControl, const char* strCamera) {
    RegisterAvatarPreviewClasses();
    const engine::SceneObject* area =
        add(R"({"name": "Area", "Widget": {"size": [400, 400]}, "TouchArea": {}, ")" + std::string(strControl) +
            R"(": {")" + strCamera + R"(": "Camera"}, "children": [
               {"name": "Camera", "MMOCharacterViewerCameraController": {"distance": 10, "zoomRate": 1}}]})");
    camera = area->find<MMOCharacterViewerCameraController>("Camera");
    input.setTouchDevice(true);
    step();
  }
  void finger(int finger, Type type, Vec2 units) { input.add({type, finger, pixels(units)}); }
  void pair(Type type, Vec2 first, Vec2 second) {
    finger(0, type, first);
    finger(1, type, second);
    step();
  }
  // Whether the camera took a gesture that began there.
  bool turnedBy(Vec2 from) {
    const float before = camera->target->euler().y;
    press(from);
    moveTo(from + Vec2(50, 0));
    moveTo(from + Vec2(90, 0));
    release(from + Vec2(90, 0));
    step();
    return camera->target->euler().y != before;
  }
  bool zoomedBy(Vec2 first, Vec2 second) {
    // The distance eases over time, and what is left of an earlier zoom would pass for the effect
    // of this one.
    step(1);  // the camera comes to rest
    const float before = camera->Distance();
    pair(Type::FingerDown, first, second);
    // From (-50, 0) and (50, 0) the gap grows from 100 to 140 units, which brings the camera
    // nearer.
    pair(Type::FingerMove, first - Vec2(20, 0), second + Vec2(20, 0));
    const float turn = camera->target->euler().y;
    finger(1, Type::FingerUp, second);
    moveTo(first + Vec2(60, 0));
    EXPECT_EQ(camera->target->euler().y, turn) << "the finger that stays turns nothing";
    release(first);
    step();
    return camera->Distance() < before;
  }

  MMOCharacterViewerCameraController* camera = nullptr;
};

TEST_F(CameraControlsTest, OnAWidgetGesturesCountThatBeginOnTheArea) {
  open("MMOCharacterViewerCameraControlWidget", "m_kCameraController");
  EXPECT_TRUE(turnedBy({0, 0}));
  EXPECT_FALSE(turnedBy({300, 0}));
  EXPECT_TRUE(zoomedBy({-50, 0}, {50, 0}));
  EXPECT_FALSE(zoomedBy({-50, 0}, {300, 0}));
}

TEST_F(CameraControlsTest, OnACanvasTwoFingersZoomAnywhere) {
  open("MMOCharacterViewerCameraControlUI", "cameraController");
  EXPECT_TRUE(turnedBy({0, 0}));
  EXPECT_FALSE(turnedBy({300, 0}));
  EXPECT_TRUE(zoomedBy({300, 0}, {400, 0}));
}

TEST_F(CameraControlsTest, TheMouseTurnsShiftsAndZooms) {
  open("MMOCharacterViewerCameraControlUI", "cameraController");
  // The scene was opened as on a touch device, and this test needs the mouse to be heard.
  input.setTouchDevice(false);
  input.add({Type::MouseDown, 2, pixels({0, 0})});
  step();
  // The move carries its difference beside the position; dragging up by 60 with button 2 held
  // raises the target's offset.
  input.add({Type::MouseMove, 0, pixels({0, 60}), {0, 60}});
  step();
  EXPECT_GT(camera->targetOffset.y, 0);
  input.add({Type::MouseUp, 2, pixels({0, 60})});
  input.add({Type::Wheel, 0, pixels({0, 60}), {0, 1}});
  step();
  step();
  EXPECT_LT(camera->Distance(), 10);
}

}  // namespace
}  // namespace client
