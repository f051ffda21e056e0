/*
 * Simulated fingers press, move and release on overlapping buttons, lists and windows, and the
 * tests check who hears what. Each button made by addButton writes its name and a sign into one
 * shared string: + for pressed, - for released and ! for clicked. take() returns that string and
 * empties it, so every check sees just what happened since the last one. A touch that meets no
 * touch area selects the root, which stands for the world behind the interface.
 */
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/touch_area.h"
#include "tests/engine/ui/ui_scene.h"

namespace engine {
namespace {

class TouchTest : public UiScene {
 protected:
  Button* addButton(std::string_view json, SceneObject* parent = nullptr) {
    Button* button = add(json, parent)->get<Button>();
    // The name is copied into the handlers, so they don't have to reach for the object, which a
    // handler may destroy.
    const std::string name = button->object().name();
    button->onPressed.handlers.add([this, name] { heard += name + "+ "; });
    button->onReleased.handlers.add([this, name] { heard += name + "- "; });
    button->onClicked.handlers.add([this, name] { heard += name + "! "; });
    return button;
  }
  std::string take() { return std::exchange(heard, {}); }

  std::string heard;
};

TEST_F(TouchTest, TheTopmostButtonUnderTheFingerHearsPressReleaseAndClick) {
  addButton(R"({"name": "low", "SpriteWidget": {}, "Button": {}})");
  addButton(R"({"name": "high", "at": [40, 0, 0], "SpriteWidget": {}, "Button": {}})");
  Button* deep = addButton(R"({"name": "deep", "at": [80, 0, 0], "SpriteWidget": {"depth": -1}, "Button": {}})");
  step();
  // Here low and high overlap at the same depth, and the one added later wins. The next two taps
  // land where only low or only deep lies.
  tap({20, 0});
  EXPECT_EQ(take(), "high+ high- high! ");
  tap({-20, 0});
  tap({110, 0});
  EXPECT_EQ(take(), "low+ low- low! deep+ deep- deep! ");
  EXPECT_EQ(events.selected(), &deep->object());

  press({-20, 0});
  EXPECT_TRUE(events.overInterface());
  moveTo({300, 0});
  release({300, 0});
  EXPECT_EQ(take(), "low+ low- ") << "a finger that has left clicks nothing";

  Button* flipping = addButton(R"({"name": "flipping", "SpriteWidget": {"depth": 9}, "Button": {}})");
  // A box squeezed to zero width can't be mapped back to local coordinates. The button lies above
  // all others with its depth of 9, yet it must not catch a tap elsewhere.
  flipping->object().setLocalScale({0, 1, 1});
  tap({110, 0});
  EXPECT_EQ(take(), "deep+ deep- deep! ");

  // The JSON names no TouchArea, but the Button's object has one. Without it the button can't be
  // hit.
  deep->object().get<TouchArea>()->setEnabled(false);
  tap({110, 0});
  EXPECT_EQ(take(), "");
  EXPECT_EQ(events.selected(), root) << "the world has the touch";
  EXPECT_FALSE(events.overInterface());
}

TEST_F(TouchTest, NothingIsHeardFromASwitchedOffAreaAndTheButtonIsNotStuck) {
  Button* button = addButton(R"({"name": "a", "SpriteWidget": {}, "Button": {}})");
  press({0, 0});
  EXPECT_TRUE(button->pressed());
  button->object().get<TouchArea>()->setEnabled(false);
  // The release reaches no handler, but the pressed state has to be cleared all the same.
  release({0, 0});
  EXPECT_EQ(take(), "a+ ");
  EXPECT_FALSE(button->pressed());
}

TEST_F(TouchTest, HandlersMayDestroyTheirWindow) {
  SceneObject* window = add(R"({"name": "window", "SpriteWidget": {"size": [400, 300]}, "TouchArea": {}})");
  Button* button = addButton(R"({"name": "close", "SpriteWidget": {}, "Button": {}})", window);
  // This handler runs in the middle of the release and takes the button itself away along with the
  // window. The click that would follow must not happen, so no "close! " is heard.
  button->onReleased.handlers.add([window] { window->destroyNow(); });
  button = nullptr;
  tap({0, 0});
  EXPECT_EQ(take(), "close+ close- ");
  tap({0, 0});
  EXPECT_EQ(events.selected(), root);
}

TEST_F(TouchTest, PanelsDecideWhatIsOnTopAndCutOffTouches) {
  SceneObject* low = add(R"({"name": "low", "Panel": {}})");
  SceneObject* high = add(R"({"name": "high", "Panel": {"depth": 5, "clipSize": [60, 60]}})");
  add(R"({"name": "later", "Panel": {}, "SpriteWidget": {}, "TouchArea": {}})");
  addButton(R"({"name": "under", "SpriteWidget": {"depth": 99}, "Button": {}})", low);
  addButton(R"({"name": "over", "SpriteWidget": {}, "Button": {}})", high);
  tap({0, 0});
  // The point (40, 0) is outside the clip of high, which reaches 30 to each side. Of the two
  // panels with equal depth the later one lies on top, and the widget depth of 99 counts only
  // inside its own panel.
  tap({40, 0});
  EXPECT_EQ(take(), "over+ over- over! ");
  EXPECT_EQ(events.selected()->name(), "later");
  // An invisible panel takes no touches, so its button stays silent.
  high->get<Panel>()->setAlpha(0);
  tap({0, 0});
  EXPECT_EQ(take(), "");
}

TEST_F(TouchTest, ADragInAListScrollsAndClicksNothing) {
  SceneObject* list = add(R"({"name": "list", "Panel": {"clipSize": [200, 100]}, "ScrollView": {}})");
  for (int i = 0; i < 5; ++i) {
    const std::string row =
        R"({"name": "row", "at": [0, )" + std::to_string(-i * 100) + R"(, 0], "SpriteWidget": {}, "Button": {}})";
    addButton(row, list);
  }
  press({0, -20});
  moveTo({0, 10});
  moveTo({0, 100});
  for (int i = 0; i < 100; ++i) step();
  release({0, 100});
  EXPECT_EQ(take(), "row+ row- ");
  // The finger went from -20 to 100, and the list followed by all 120 units. The clip offset moves
  // the opposite way, so the visible window stays in place. Resting for 100 steps, or 2 seconds,
  // uses up the speed before the finger lifts.
  EXPECT_NEAR(list->localPosition().y, 120, 0.1f) << "a finger that rests throws nothing";
  EXPECT_NEAR(list->get<Panel>()->clipOffset().y, -120, 0.1f);
  // Beyond its end the list springs back.
  press({0, 0});
  moveTo({0, 2000});
  release({0, 2000});
  for (int i = 0; i < 100; ++i) step();
  // The fifth row is centered on -400 and is as high as the view, so the list's end is reached at
  // 400, where place() is 1.
  EXPECT_NEAR(list->localPosition().y, 400, 1);
  EXPECT_NEAR(list->get<ScrollView>()->place().y, 1, 0.01f);
  // Its window closes under the finger.
  press({0, 0});
  moveTo({0, -50});
  // The drag is cut off by hiding the list, and it must not go on when the list is shown again.
  list->setActive(false);
  release({0, -50});
  list->setActive(true);
  EXPECT_FALSE(list->get<ScrollView>()->moving());
}

TEST_F(TouchTest, SwitchingTheDispatcherOffEndsAllTouches) {
  addButton(R"({"name": "a", "SpriteWidget": {}, "Button": {}})");
  press({0, 0});
  events.setEnabled(false);
  // Switching off releases a held button without a click. Touches that come later are ignored,
  // even the lifting of the same finger.
  EXPECT_EQ(take(), "a+ a- ");
  release({0, 0});
  tap({0, 0});
  EXPECT_EQ(take(), "");
}

}  // namespace
}  // namespace engine
