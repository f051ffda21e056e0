/*
 * Drives toggles, sliders, input fields and popup lists with simulated taps, drags and keys, and
 * checks their values and notices. The controls are built from JSON, and handlers added afterwards
 * count or write down what they hear. Changes made with Notice::Silent must reach the value and
 * the picture, but not the handlers.
 */
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "tests/engine/ui/ui_scene.h"

namespace engine {
namespace {

class ControlsTest : public UiScene {
 protected:
  // The handler is added once the toggle stands, so what loading does to its value isn't heard. It
  // asks Toggle::current() who has changed, since one handler text serves all toggles: "a0 b1 "
  // means a went off, then b on.
  Toggle* addToggle(const char* name, float x, int group, bool on = false) {
    const std::string json = R"({"name": ")" + std::string(name) + R"(", "at": [)" + std::to_string(x) +
                             R"(, 0, 0], "SpriteWidget": {}, "Toggle": {"group": )" + std::to_string(group) +
                             R"(, "value": )" + (on ? "true" : "false") + R"(}, "children": [{"name": "On"}]})";
    Toggle* toggle = add(json)->get<Toggle>();
    toggle->onChanged.handlers.add(
        [this] { heard += Toggle::current()->object().name() + (Toggle::current()->value() ? "1 " : "0 "); });
    return toggle;
  }
  std::string take() { return std::exchange(heard, {}); }

  std::string heard;
};

TEST_F(ControlsTest, OneToggleOfAGroupIsOnAndTheOldOneGoesFirst) {
  Toggle* a = addToggle("a", -200, 3, true);
  Toggle* b = addToggle("b", 0, 3);
  Toggle* c = addToggle("c", 200, 3, true);
  EXPECT_FALSE(c->value()) << "the first one that content switched on stays";
  tap({0, 0});
  EXPECT_EQ(take(), "a0 b1 ");
  tap({0, 0});
  EXPECT_EQ(take(), "") << "a tap can't leave the group without a choice";
  c->setValue(true);
  EXPECT_EQ(take(), "b0 c1 ");
  EXPECT_EQ(Toggle::active(3), c);
  EXPECT_TRUE(c->object().find("On")->active());
  // Silent covers the whole exchange: c goes off unheard too, and its "On" child follows
  // nevertheless.
  a->setValue(true, Notice::Silent);
  EXPECT_EQ(take(), "");
  EXPECT_EQ(Toggle::active(3), a);
  EXPECT_FALSE(c->object().find("On")->active());
  // Lifts the rule for a tap on the chosen toggle, which was without effect above; now the group
  // may be left with none.
  a->setAllowsNone(true);
  tap({-200, 0});
  EXPECT_EQ(take(), "a0 ");
  EXPECT_EQ(Toggle::active(3), nullptr);
  b->setValue(true);
}

TEST_F(ControlsTest, SlidersFollowFingerAndCode) {
  SceneObject* object = add(R"({"name": "s", "SpriteWidget": {"size": [220, 20]}, "Slider": {"steps": 5},
      "children": [{"name": "Foreground", "SpriteWidget": {"pivot": [0, 0.5]}}, {"name": "Thumb"}]})");
  Slider* slider = object->get<Slider>();
  int changes = 0, finished = 0;
  slider->onChanged.handlers.add([&] { ++changes; });
  slider->onDragFinished.handlers.add([&] { ++finished; });
  // Five steps mean 0, 0.25, 0.5, 0.75 and 1, so 0.49 and 0.51 both become 0.5.
  slider->setValue(0.49f);
  slider->setValue(0.51f);
  EXPECT_FLOAT_EQ(slider->value(), 0.5f);
  EXPECT_EQ(changes, 1) << "the same step is no change";
  slider->setValue(0, Notice::Silent);
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(slider->foreground()->width(), 0);
  // The thumb's way is 200 of the 220 units, from -100 to 100: pressing at 100 gives 1 at once,
  // -500 is held at 0, and 50 gives 0.75. With the first setValue() that makes four changes; the
  // release adds none.
  press({100, 0});
  EXPECT_EQ(slider->value(), 1);
  moveTo({-500, 30});
  EXPECT_EQ(slider->value(), 0);
  moveTo({50, 0});
  release({50, 0});
  EXPECT_FLOAT_EQ(slider->value(), 0.75f);
  EXPECT_EQ(changes, 4);
  EXPECT_EQ(finished, 1);
  EXPECT_FLOAT_EQ(object->find("Thumb")->localPosition().x, 50);
  // 20 + 0.75 * 200 = 170, although the width is 0 at value 0.
  EXPECT_EQ(slider->foreground()->width(), 170);
}

TEST_F(ControlsTest, AFingerAcrossASliderScrollsTheListAroundIt) {
  SceneObject* list = add(R"({"name": "list", "Panel": {"clipSize": [400, 200]}, "ScrollView": {},
      "TouchArea": {"size": [400, 200]},
      "children": [{"name": "Long", "Widget": {"size": [300, 600]}},
                   {"name": "Slider", "at": [0, 250, 0], "SpriteWidget": {"size": [220, 20]},
                    "Slider": {"value": 0.5}}]})");
  list->get<ScrollView>()->resetPosition();
  auto* slider = list->find<Slider>("Slider");
  // Reads the list's position anew at each call, so the point stays on the slider while the list
  // scrolls under the finger.
  const auto at = [&](float x, float y = 0) { return Vec2(x, list->localPosition().y + 250 + y); };
  const float top = list->localPosition().y;
  press(at(60));
  // 10 across and 20 up counts as scrolling. The press at 60 would stand for 0.8, but the slider
  // must end with its old 0.5.
  moveTo(at(70, 20));
  release(at(70));
  EXPECT_FLOAT_EQ(slider->value(), 0.5f);
  EXPECT_GT(list->localPosition().y, top + 19);

  // Ends what movement the first drag left, so the next press meets a resting list. 200 across and
  // 20 up then belongs to the slider.
  list->get<ScrollView>()->stop();
  press(at(0));
  moveTo(at(200, 20));
  release(at(200));
  EXPECT_EQ(slider->value(), 1);
  tap(at(0));
  EXPECT_FLOAT_EQ(slider->value(), 0.5f);

  list->get<ScrollView>()->setPlace({0, 1});
  // Near the corner of the 400 by 200 view, beside the content, which is only 300 wide: the list's
  // own touch area has to take it.
  press({190, -90});
  moveTo({190, -70});
  EXPECT_TRUE(list->get<ScrollView>()->moving()) << "its whole view can be touched also when it was scrolled";
}

TEST_F(ControlsTest, TypedTextIsEditedAndSubmittedOnce) {
  SceneObject* object = add(R"({"name": "f", "SpriteWidget": {"size": [300, 40]},
      "InputField": {"placeholder": "Name", "limit": 6},
      "children": [{"name": "Label", "Label": {"size": [280, 40]}}, {"name": "Cursor"}]})");
  InputField* field = object->get<InputField>();
  field->onChanged.handlers.add([&] { heard += field->text() + " "; });
  field->onSubmitted.handlers.add([&] { heard += "! "; });
  EXPECT_EQ(field->label()->text(), "Name");
  // Comes before the field is selected and must not show up later.
  type("lost");
  tap({0, 0});
  EXPECT_TRUE(input.textWanted());
  EXPECT_EQ(field->label()->text(), "Name") << "the hint stays until something is written";
  type("añ한");
  key("Left");
  key("Backspace");
  // Two characters stand there and the limit is 6, so four of the six typed fit, in front of 한.
  // The printed text keeps "[b]" as typed instead of reading it as markup.
  type("[b]xyz");
  EXPECT_EQ(take(), "añ한 a한 a[b]x한 ") << "the limit counts characters and keeps what stands behind the cursor";
  EXPECT_EQ(field->label()->printedText(), "a[b]x한");
  key("Return");
  EXPECT_EQ(take(), "! ");
  EXPECT_FALSE(field->selected());
  EXPECT_FALSE(input.textWanted());
  field->setText("code");
  field->setText("quiet", Notice::Silent);
  EXPECT_EQ(take(), "code ");
  field->setText("", Notice::Silent);
  field->setSelected(true);
  type("new");
  tap({0, 200});
  EXPECT_EQ(take(), "new ! ") << "touching elsewhere submits";
  field->setSelected(true);
  object->setActive(false);
  EXPECT_EQ(take(), "") << "a window that closes doesn't";
  EXPECT_FALSE(field->selected());
  EXPECT_FALSE(input.textWanted());
}

TEST_F(ControlsTest, LongInputShowsItsEndAndPasswordsOnlyDots) {
  SceneObject* object = add(R"({"name": "f", "SpriteWidget": {"size": [100, 40]}, "InputField": {},
      "children": [{"name": "Label", "Label": {"size": [80, 40]}}]})");
  InputField* field = object->get<InputField>();
  field->setText("0123456789ABC");
  // Of thirteen letters the last eight fit into the label's width of 80, so the start is left out.
  EXPECT_EQ(field->label()->text(), "56789ABC");
  SceneObject* secret = add(R"({"name": "p", "SpriteWidget": {}, "InputField": {"kind": "Password", "text": "añ"},
      "children": [{"name": "Label", "Label": {"size": [80, 40]}}]})");
  // One dot for a character, not for a byte: ñ takes two bytes in UTF-8.
  EXPECT_EQ(secret->get<InputField>()->label()->text(), "••");
}

TEST_F(ControlsTest, PopupListsOfferTheirItems) {
  SceneObject* object = add(R"({"name": "p", "SpriteWidget": {"size": [200, 40]},
      "PopupList": {"rowHeight": 40, "items": [{"text": "One", "value": "1"}, {"text": "Two", "value": "2"}]},
      "children": [{"name": "Label", "Label": {}}, {"name": "List", "children": [
        {"name": "Row", "at": [0, -40, 0], "SpriteWidget": {"size": [200, 40]}, "Button": {},
         "children": [{"name": "Label", "Label": {}}]}]}]})");
  PopupList* list = object->get<PopupList>();
  int changes = 0;
  list->onChanged.handlers.add([&] { ++changes; });
  for (int round = 0; round < 2; ++round) {
    tap({0, 0});
    ASSERT_TRUE(list->isOpen());
    // The row in the content stands at -40 and rows are 40 high, so the second item lies at -80.
    // Choosing it again in the second round closes the list but is no change, hence one notice in
    // all.
    tap({0, -80});
    EXPECT_FALSE(list->isOpen());
  }
  EXPECT_EQ(changes, 1);
  ASSERT_NE(list->item(), nullptr);
  EXPECT_EQ(list->item()->value, "2");
  EXPECT_EQ(object->find<Label>("Label")->text(), "Two");
  tap({0, 0});
  tap({300, 0});
  EXPECT_FALSE(list->isOpen()) << "touching elsewhere closes it";
}

}  // namespace
}  // namespace engine
