/*
 * Opens a window that has only a description in code, uses it by taps, and feeds broken JSON to
 * styles and widgets. Templates come from the content folder, wrapped by withPlainTemplates(),
 * which supplies a window made from the class description. LogCapture shows what was reported on
 * the way.
 */
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/scene/class_info.h"
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/plain_template.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "tests/engine/ui/ui_scene.h"

namespace engine {
namespace {

// A window as a game's code describes it, before anybody has drawn it.
class PlainWindow : public Component {
 public:
  static void describe(Description& d) {
    d.child("Window/MainDesc", &PlainWindow::text).child("Window/Group_Price/Label", &PlainWindow::price);
    d.child("Button_Yes/Price", &PlainWindow::yes).field("m_toggleMute", &PlainWindow::mute);
    d.child("Window/Sprite_Icon", &PlainWindow::icon).field("m_listMarks", &PlainWindow::marks);
    d.operation("OnButtonYes", &PlainWindow::OnButtonYes).operation("OnClickTab", &PlainWindow::OnClickTab);
    d.operation("OnButtonClose", &PlainWindow::OnButtonClose);
  }
  void OnButtonYes() { heard += "yes "; }
  void OnClickTab(int tab) { heard += "tab" + std::to_string(tab) + " "; }
  void OnButtonClose() { object().setActive(false); }

  Ref<Label> text, price, yes;
  Ref<Toggle> mute;
  Ref<SpriteWidget> icon;
  std::vector<Ref<SpriteWidget>> marks;
  std::string heard;
};

class ContentTest : public UiScene {
 protected:
  ContentTest() {
    registerClasses<PlainWindow>();
    // Looks for a JSON file of that name under content/; the wrapper is what makes a window
    // without one possible.
    world.templates().setSource(withPlainTemplates(
        [](const std::string& name) { return readFile(std::string(CLIENT_ROOT "/content/") + name + ".json"); }));
  }
  // Clones the stored template under the root, puts the copy on the camera's layer and runs one
  // step, so that it can be tapped on return. Gives null if there is no template.
  SceneObject* open(const std::string& name) {
    const SceneObject* stored = world.templates().find(name);
    if (stored == nullptr) return nullptr;
    SceneObject* object = world.clone(*stored, root);
    object->setLayerBelow(UiCamera::kLayer);
    step();
    return object;
  }
  // Positions are in world units, taps in units 360 times smaller.
  void tapOn(const SceneObject& object) { tap(Vec2(object.position()) * 360.0f); }

  Style style{*readFile(CLIENT_ROOT "/content/ui/style.json")};
};

TEST_F(ContentTest, AWindowWithoutATemplateCanBeUsedAtOnce) {
  // Has to exist before the window is opened, to catch whatever opening it reports.
  const LogCapture log;
  SceneObject* object = open("windows/PlainWindow");
  ASSERT_NE(object, nullptr);
  EXPECT_EQ(log.text(), "");
  PlainWindow* window = object->get<PlainWindow>();
  EXPECT_TRUE(window->text && window->price && window->yes && window->mute && window->icon);
  EXPECT_EQ(window->marks.size(), 4u);
  EXPECT_TRUE(window->marks[3]);
  // The texts come from the described paths: "MainDesc" is split into words, while a plain "Label"
  // takes "Price" from its group and the label in Button_Yes takes "Yes" from its button.
  EXPECT_EQ(window->text->text(), "Main Desc");
  EXPECT_EQ(window->price->text(), "Price");
  EXPECT_EQ(window->yes->text(), "Yes");

  tapOn(*object->find("Button_Yes"));
  tapOn(*object->find("Button_OnClickTab"));
  // An operation without a described child gets a button named after it, and its int argument
  // arrives as 0.
  EXPECT_EQ(window->heard, "yes tab0 ");
  tapOn(window->mute->object());
  EXPECT_TRUE(window->mute->value());
  tapOn(*object->find("PlainFrame/Close"));
  EXPECT_FALSE(object->active());
}

TEST_F(ContentTest, BrokenStylesAndTemplatesAreRefusedWithOneLine) {
  // Not JSON at all, the wrong kind at the top, and wrong kinds further inside. The values asked
  // for below fall back to their defaults.
  const char* const styles[] = {"{", "[]", R"({"colors": 3, "shapes": {"a": 1}, "texts": {"b": {"size": "x"}}})"};
  for (const char* json : styles) {
    const LogCapture log;
    const Style broken(json);
    EXPECT_EQ(broken.shape("a").radius, 0);
    EXPECT_EQ(broken.text("b").size, 24);
  }
  const LogCapture log;
  SceneObject* object = add(R"({"name": "x", "SpriteWidget": {"color": 5, "shape": "no such", "fill": "Sideways"},
      "Label": {"text": 7, "overflow": []}, "Slider": {"value": "much"}, "InputField": {"Label": "nowhere"}})");
  step();
  EXPECT_NE(object->get<Label>(), nullptr);
  // One line for each mistake: color, shape, fill, text, overflow, the slider's value and the
  // input field's label make seven. The object is built all the same.
  EXPECT_EQ(split(trim(log.text()), '\n').size(), 7u) << log.text();
}

}  // namespace
}  // namespace engine
