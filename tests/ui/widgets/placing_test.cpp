/*
 * Checks components that place, keep or turn objects, and one that listens to fingers, by building
 * small descriptions and stepping the scene. The tests on keeping destroy a list and build it
 * again from the same description, with a step between so that the old one is really gone. Screen
 * sizes are set without a window and apply to the whole program, so the fixture restores 1280x720
 * at its end.
 */
#include "engine/graphics/window.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/anchor.h"
#include "engine/ui/panel.h"
#include "tests/engine/ui/ui_scene.h"
#include "ui/widgets/classes.h"
#include "ui/widgets/panel_align.h"
#include "ui/widgets/pointer_event_catcher.h"
#include "ui/widgets/wheel.h"

namespace client {
namespace {

class PlacingTest : public engine::UiScene {
 protected:
  PlacingTest() { RegisterUiWidgetsClasses(); }
  ~PlacingTest() override { engine::setScreenSizeWithoutWindow(1280, 720); }
};

TEST_F(PlacingTest, APanelFitsTheScreenAndOpensWhereItWasLeft) {
  engine::setScreenSizeWithoutWindow(1080, 2340);
  const char* kList = R"({"Panel": {"clipSize": [700, 300]}, "PanelAlign": {"TargetPanel": ".", "TopPixel": 200},
                          "children": [{"name": "Contents", "Widget": {"size": [100, 5000]}}]})";
  engine::SceneObject* list = add(kList);
  step();
  auto* panel = list->get<engine::Panel>();
  // The full height is 1625 units here. Of these, 330 stay free: the 200 of TopPixel and 130 at
  // the bottom. The larger gap at the top moves the centre down by half the difference, (200 -
  // 130) / 2 = 35.
  EXPECT_EQ(panel->clipSize(), engine::Vec2(700, 1625 - 330));
  EXPECT_EQ(panel->clipCenter(), engine::Vec2(0, -35));
  EXPECT_FLOAT_EQ(list->find("Contents")->localPosition().y, 129.5f);
  EXPECT_EQ(panel->clipOffset(), engine::Vec2(0));

  // A scrolled panel moves against its clip offset, so the offset of -420 has to come back
  // together with a position of 420.
  panel->setClipOffset({0, -420});
  list->destroy();
  step();
  list = add(kList);
  step();
  EXPECT_EQ(list->get<engine::Panel>()->clipOffset(), engine::Vec2(0, -420));
  EXPECT_EQ(list->localPosition(), engine::Vec3(0, 420, 0));
}

TEST_F(PlacingTest, AScrolledListIsFoundAgain) {
  const char* kList = R"({"Panel": {"clipSize": [300, 300]}, "ScrollViewKeeper": {}})";
  engine::SceneObject* list = add(kList);
  EXPECT_EQ(list->localPosition(), engine::Vec3(0));
  list->setLocalPosition({0, 90, 0});
  list->get<engine::Panel>()->setClipOffset({0, -90});
  step();
  list->destroy();
  step();
  list = add(kList);
  // The place is back as soon as the list is added, without a step, so it is never seen
  // unscrolled.
  EXPECT_NEAR(list->localPosition().y, 90, 0.01f);
  EXPECT_EQ(list->get<engine::Panel>()->clipOffset(), engine::Vec2(0, -90));
}

TEST_F(PlacingTest, WideScreensKeepTheirEdgesFree) {
  struct Case {
    int width;
    const char* side;
    float offset;
  };
  // At 1440x720 an anchor on a side is moved 60 inwards: 10 becomes 70 on the left and -50 on the
  // right. "Top" touches neither side and keeps its 10, as does an anchor on the left of a 1280
  // screen.
  for (const Case& c : {Case{1440, "TopLeft", 70}, {1440, "Right", -50}, {1440, "Top", 10}, {1280, "Left", 10}}) {
    engine::setScreenSizeWithoutWindow(c.width, 720);
    const std::string json =
        std::string(R"({"Anchor": {"offset": [10, 5], "side": ")") + c.side + R"("}, "AnchorResolutionChecker": {}})";
    const auto& anchor = *add(json)->get<engine::Anchor>();
    EXPECT_EQ(anchor.pixelOffset(), engine::Vec2(c.offset, 5)) << c.width << c.side;
    engine::setScreenSizeWithoutWindow(1280, 720);
    // The offset must return to exactly 10, so the shift may not be added to an offset that was
    // shifted before.
    step();
    EXPECT_EQ(anchor.pixelOffset(), engine::Vec2(10, 5)) << "resized from " << c.width << c.side;
  }
}

TEST_F(PlacingTest, AFingerIsHeardBesideOtherComponents) {
  engine::SceneObject* object = add(R"({"Widget": {"size": [100, 100]}, "TouchArea": {}, "Button": {}})");
  auto* catcher = object->add<PointerEventCatcher>();
  std::string heard;
  const std::pair<PointerEventCatcher::PointerEvent*, const char*> kEvents[] = {
      {&catcher->onPointerDown, "down "}, {&catcher->onPointerUp, "up "}, {&catcher->onPointerClick, "click "}};
  for (const auto& [event, name] : kEvents) {
    event->add([&heard, text = name](const engine::Pointer&) { heard += text; });
  }
  tap({0, 0});
  // The widget is 100 wide around 0 and ends at 50, so this tap misses it and adds nothing.
  tap({200, 0});
  EXPECT_EQ(heard, "down up click ");
}

TEST_F(PlacingTest, AWheelRollsAndSteers) {
  engine::SceneObject* object = add(R"({"Wheel": {}})");
  auto* wheel = object->get<Wheel>();
  // Compares the angle between the two rotations, as the same rotation can be written with
  // different Euler angles.
  const auto turned = [&](float roll, float steer) {
    return engine::angleBetween(object->localRotation(), engine::fromEuler({roll, steer, 0})) < 0.1f;
  };
  // A wheel rolls from the start, at 200 degrees a second: 20 in 0.1 seconds.
  step(0.1f);
  EXPECT_TRUE(turned(20, 0));
  wheel->TurnLeft();
  wheel->Stop();
  step(0.5f);
  EXPECT_TRUE(turned(20, 0));
  wheel->Play();
  wheel->Backward();
  wheel->SetSpeed(50);
  // Backward at 50 for 0.2 seconds takes 10 from the 20. The turn to the left, held up by Stop(),
  // goes on and has come 3 degrees far.
  step(0.2f);
  EXPECT_TRUE(turned(10, -3));
  wheel->TurnLeft();  // 30 degrees from where it is now
  for (int i = 0; i < 5; ++i) step(0.3f);
  // The 1.5 seconds before this rolled the wheel back by 75. Speed 0 ends the rolling but not the
  // steering, which goes on to -3 - 30 = -33.
  wheel->SetSpeed(0);
  for (int i = 0; i < 5; ++i) step(0.3f);
  EXPECT_TRUE(turned(10 - 75, -33));
  wheel->SteerReset();
  for (int i = 0; i < 10; ++i) step(0.3f);
  EXPECT_TRUE(turned(10 - 75, 0));
}

}  // namespace
}  // namespace client
