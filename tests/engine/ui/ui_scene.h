/*
 * This fixture gives the interface tests a world with a manual clock, an input queue, an event
 * system, a style and a root with its camera. A test adds objects from JSON with add(), sends
 * input, and reads the result after the step that each sending helper performs. Time passes only
 * through step(), so results don't depend on the speed of the machine.
 */
#pragma once

#include <gtest/gtest.h>

#include <memory>

#include "engine/graphics/fonts.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "engine/ui/classes.h"
#include "engine/ui/event_system.h"
#include "engine/ui/style.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"

namespace engine {

// An interface without a window, 1280 x 720 units around its middle, and fingers that touch it.
class UiScene : public testing::Test {
 protected:
  UiScene() {
    // The classes must be registered before a template is read, since the JSON refers to them by
    // name.
    registerUiClasses();
    useFixedLetterWidths(true);
    setScreenSizeWithoutWindow(1280, 720);
    attachInterface(world);
    root = world.create("UI");
    root->setLayer(UiCamera::kLayer);
    root->add<UiRoot>();
    root->add<UiCamera>();
  }

  // The JSON is first read into a stored template and then cloned below the parent, or below the
  // root if none is given. The clone belongs to the world, and the template is destroyed at once.
  SceneObject* add(std::string_view json, SceneObject* parent = nullptr) {
    SceneObject* stored = readTemplate(world, json, "test");
    SceneObject* object = world.clone(*stored, parent ? parent : root);
    // The whole new branch goes on the camera's layer, whatever the template said.
    object->setLayerBelow(UiCamera::kLayer);
    stored->destroyNow();
    return object;
  }

  void step(float seconds = 0.02f) { world.step(seconds, 0); }
  // Tests count from the middle of the screen and input from its lower left corner, so (0, 0)
  // becomes (640, 360). The shift is fixed and fits only a 1280 x 720 screen.
  static Vec2 pixels(Vec2 units) { return units + Vec2(640, 360); }
  void send(InputEvent::Type type, Vec2 units, int finger = 0) {
    // Every event gets a step of its own, so a tap is spread over two frames.
    input.add({type, finger, pixels(units)});
    step();
  }
  void press(Vec2 units) { send(InputEvent::Type::FingerDown, units); }
  void moveTo(Vec2 units) { send(InputEvent::Type::FingerMove, units); }
  void release(Vec2 units) { send(InputEvent::Type::FingerUp, units); }
  void tap(Vec2 units) {
    press(units);
    release(units);
  }
  void type(const char* text) {
    input.add({InputEvent::Type::Text, 0, {}, {}, text});
    step();
  }
  void key(const char* name) {
    input.add({InputEvent::Type::KeyDown, 0, {}, {}, name});
    // Both events arrive within the same step, so a key counts even if it is down for less than a
    // frame.
    input.add({InputEvent::Type::KeyUp, 0, {}, {}, name});
    step();
  }

  World world{Clock::Source::Manual};
  Input input;
  EventSystem events;
  Style style{R"({"colors": {"ink": "#203040"}, "shapes": {"plain": {"fill": "ink"}},
                  "texts": {"body": {"size": 20, "color": "ink"}, "hint": {"size": 20}, "input": {"size": 20}}})"};
  SceneObject* root = nullptr;
};

}  // namespace engine
