/*
 * Checks how objects and components are made from JSON. Label, Prize and Window tell their fields,
 * children and operations through describe(), and the reader uses that to fill them. The fixture
 * serves template texts from a map; find() turns a text into a stored object and World::clone()
 * makes a living copy of it, in which references lead to the copy's own parts. Further tests cover
 * includes, the lifetime of templates, layers, the order of creation, and what happens to faulty
 * or damaged text.
 */
#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/scene/class_info.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "tests/engine/data/mutations.h"

using namespace engine;

namespace {

enum class Mood { Calm, Wild };
// The names stand in the order of the enumerators, since a name's place in the array is its value.
// A new mood needs its name at the same place.
constexpr const char* kMoodNames[] = {"Calm", "Wild"};
const auto& enumNames(Mood) { return kMoodNames; }

struct Label : Component {
  std::string text = "-";
  static void describe(Description& d) { d.field("text", &Label::text); }
};

// A plain record and no component: describe() is enough for it to be read as an element of a list
// or by readJson().
struct Prize {
  int count = 1;
  Ref<SceneObject> shownBy;
  static void describe(Description& d) { d.field("count", &Prize::count).field("shownBy", &Prize::shownBy); }
};

struct Window : Component {
  float speed = 2;
  Mood mood = Mood::Calm;
  std::vector<Prize> prizes;
  Ref<Label> title;
  Ref<Label> byPath;
  Ref<SceneObject> rowTemplate;
  Ref<SceneObject> more;
  SceneEvent onOpen;
  // Notes the operations in the order they ran. It isn't described, so no text can set it.
  std::string calls;

  void choose(int row) { calls += "choose" + std::to_string(row) + " "; }
  void say(const std::string& text) { calls += text + " "; }
  // A reference in an event may lead nowhere, so null has to be handled here.
  void point(SceneObject* at) { calls += (at != nullptr ? at->name() : "nothing") + " "; }

  static void describe(Description& d) {
    d.field("speed", &Window::speed).field("mood", &Window::mood).field("prizes", &Window::prizes);
    d.field("title", &Window::title).field("rowTemplate", &Window::rowTemplate).field("onOpen", &Window::onOpen);
    // These two are filled from the children and not from keys. A missing "Body/Text" is a
    // complaint, a missing "More" is not.
    d.child("Body/Text", &Window::byPath).optionalChild("More", &Window::more);
    d.operation("Choose", &Window::choose).operation("Say", &Window::say).operation("Point", &Window::point);
  }
};

// There is no "title" key in the Window part: the field takes the child of its own name.
// "Body/Text" has no Window and stands below an inactive object, so the second entry of onOpen has
// no effect, but those after it still run.
constexpr const char* kWindow = R"json({
  "at": [1, 2, 3], "layer": 5,
  "Window": {"speed": 4, "mood": "Wild", "prizes": [{"count": 3, "shownBy": "Body"}], "rowTemplate": "template:row",
             "onOpen": ["Choose(7)", "Body/Text:Say('nobody hears this')", "Say('hello')", "Point(/Hall/Door)"]},
  "children": [
    {"name": "title", "Label": {"text": "Shop"}},
    {"name": "Body", "active": false, "children": [{"name": "Text", "Label": {}}]}
  ]})json";

struct ContentTest : testing::Test {
  ContentTest() {
    registerClasses<Label, Window>();
    world.templates().setSource([this](const std::string& name) -> std::optional<std::string> {
      const auto found = texts.find(name);
      return found == texts.end() ? std::nullopt : std::optional(found->second);
    });
  }
  World world{Clock::Source::Manual};
  std::map<std::string, std::string> texts{{"window", kWindow}, {"row", R"({"Label": {"text": "row"}})"}};
};

TEST_F(ContentTest, ATemplateIsClonedWithFieldsAndReferences) {
  const LogCapture log;
  SceneObject* object = world.clone(*world.templates().find("window"));
  EXPECT_EQ(log.text(), "") << "of its children only an optional one is missing";
  auto& window = *object->get<Window>();
  EXPECT_EQ(object->position(), Vec3(1, 2, 3));
  // The text names no layer for this child, so it takes the 5 of the root.
  EXPECT_EQ(object->find("Body/Text")->layer(), 5);
  EXPECT_EQ(window.speed, 4);
  EXPECT_EQ(window.mood, Mood::Wild);
  EXPECT_EQ(window.title->text, "Shop");
  EXPECT_EQ(&window.byPath->object(), object->find("Body/Text"));
  ASSERT_EQ(window.prizes.size(), 1u);
  EXPECT_EQ(window.prizes[0].count, 3);
  EXPECT_EQ(window.prizes[0].shownBy, object->find("Body")) << "leads into the copy, not into the template";
  // This reference leads out of the tree to another template, so the copy keeps pointing at the
  // stored one.
  EXPECT_EQ(window.rowTemplate, world.templates().find("row"));

  // The door is made only after the clone. "/Hall/Door" is therefore looked up from the top of the
  // world when the event runs, not when the text is read.
  world.create("Door", world.create("Hall"));
  window.onOpen.invoke(window);
  EXPECT_EQ(window.calls, "choose7 hello Door ");
}

TEST_F(ContentTest, AnIncludedTemplateIsChangedInPlace) {
  texts["big"] = R"({"include": "window", "Window": {"speed": 9},
    "children": [{"name": "title", "Label": {"text": "Big"}}, {"name": "More"}, {"name": "More"}]})";
  const SceneObject* object = world.clone(*world.templates().find("big"));
  // The window brings title and Body. The "title" here changes the one that exists, while both
  // "More" are added, since a name is matched with the included children and not with new
  // siblings: 2 + 2 = 4.
  EXPECT_EQ(object->childCount(), 4);
  EXPECT_EQ(object->components().size(), 1u);
  // The keys that are given replace the old values in the same component; mood keeps what the
  // included text set.
  EXPECT_EQ(object->get<Window>()->speed, 9);
  EXPECT_EQ(object->get<Window>()->mood, Mood::Wild);
  EXPECT_EQ(object->get<Window>()->title->text, "Big");

  texts["longer"] = R"({"include": "window", "children": [{"name": "More"}]})";
  EXPECT_TRUE(world.clone(*world.templates().find("longer"))->get<Window>()->more) << "an added child is found, too";

  // Both entries mean the same child. The second brings a whole template, so the child ends up
  // with a Window.
  texts["twice"] = R"({"include": "window", "children": [{"name": "title", "Label": {"text": "lost"}},
    {"name": "title", "include": "window"}]})";
  EXPECT_TRUE(world.clone(*world.templates().find("twice"))->find<Window>("title")) << "the later include counts";
}

TEST_F(ContentTest, TemplatesStayForTheSceneThatAsksForThem) {
  texts["big"] = R"({"children": [{"include": "window"}]})";
  world.templates().add("made", *world.createStored("made"));
  Templates& templates = world.templates();
  // All three are asked for before startScene(), so these calls don't protect them later. A Ref
  // turns false when its object is destroyed, which the checks below use.
  const Ref<SceneObject> big = templates.find("big"), row = templates.find("row"), made = templates.find("made");
  templates.startScene();
  // Asking for the outer template also keeps what it leads to: big includes window, and window
  // names row.
  EXPECT_EQ(templates.find("big"), big);
  templates.dropUnused();
  EXPECT_TRUE(big && row) << "the row is a part of a part of what was asked for";
  templates.startScene();
  // Now only the row is asked for. What it is part of isn't kept by that, so big goes.
  templates.find("row");
  templates.dropUnused();
  EXPECT_FALSE(big);
  EXPECT_TRUE(row);
  EXPECT_TRUE(made) << "nobody could read it again";
  // A dropped template is simply read again from its text.
  EXPECT_TRUE(templates.find("big"));
}

TEST_F(ContentTest, WhatNamesNoLayerBelongsToThatOfItsSurroundings) {
  texts["place"] = R"({"children": [{"name": "Ground", "layer": 13}, {"name": "Sign"}]})";
  texts["all"] = R"({"layer": 9, "children": [{"name": "Place", "include": "place"}]})";
  // The place names no layer itself and takes the 9 from outside, also for its own children.
  // Ground has its own number and keeps it.
  const SceneObject* place = world.clone(*world.templates().find("all"))->child(0);
  EXPECT_EQ(place->layer(), 9);
  EXPECT_EQ(place->find("Sign")->layer(), 9);
  EXPECT_EQ(place->find("Ground")->layer(), 13);
}

TEST_F(ContentTest, SceneObjectsFindEachOtherWhenTheyAreCreated) {
  struct Looks : Component {
    bool found = false;
    // "Last" stands behind "First" in the text, so it is found only if the whole tree is built
    // before the first onCreate().
    void onCreate() override { found = world().findObject("Last") != nullptr; }
  };
  registerClasses<Looks>();
  ASSERT_TRUE(readScene(world, R"({"children": [{"name": "First", "Looks": {}}, {"name": "Last"}]})", "scene"));
  EXPECT_TRUE(world.findObject("First")->get<Looks>()->found);
}

TEST(ClassInfoTest, TwoClassesOfOneNameEndTheProgram) {
  struct Street {
    struct Ball : Component {};
  };
  struct Party {
    struct Ball : Component {};
  };
  // Components are named without the scope around them, so both classes here are "Ball".
  // Registering the same class again is allowed; another class of that name is not.
  registerClasses<Street::Ball>();
  registerClasses<Street::Ball>();  // as each world of a test does
  // The registration runs in a child process, so the second class isn't left behind in this one.
  EXPECT_DEATH(registerClasses<Party::Ball>(),
               "Two components are called \"Ball\": .*Street::Ball .*content_test.*Party::Ball .*content_test");
}

TEST_F(ContentTest, FaultsAreNamedAndSkipped) {
  struct Case {
    const char* text;
    const char* complaint;
  };
  // The complaint names the place as well as the fault. 32 is the first number past the allowed
  // layers, and a template that includes itself is told to be missing, since it isn't finished at
  // that moment.
  const Case cases[] = {
      {"{\"Label\": ", "bad"},
      {R"({"Nothing": {}})", "bad: bad: there is no component \"Nothing\""},
      {R"({"Label": {"text": 5}})", "Label.text: a text is expected"},
      {R"({"Label": {"size": 5}})", "there is no field \"size\""},
      {R"({"Window": {"title": "Away"}})", "nothing stands at \"Away\""},
      {R"({"Window": {"mood": "Sad"}})", "\"Sad\" is no known name"},
      {R"({"Window": {}})", "bad: bad: Window finds no Label at \"Body/Text\""},
      {R"({"layer": 32})", "a layer is a number from 0 to 31"},
      {R"({"colour": 1})", "\"colour\" is no key of an object"},
      {R"({"include": "bad"})", "includes the missing \"bad\""},
      {R"([1])", "an object is expected"},
  };
  for (const Case& c : cases) {
    LogCapture log;
    texts["bad"] = c.text;
    // Templates are kept once they are read. Without this the second case would get the result of
    // the first.
    world.templates().forget("bad");
    world.templates().find("bad");
    EXPECT_TRUE(log.contains(c.complaint)) << c.text << "\n" << log.text();
  }
}

TEST_F(ContentTest, SurvivesAnyDamage) {
  const LogCapture quiet;
  int read = 0;
  forMutations(kWindow, 5000, [&](const std::string& damaged) {
    SceneObject* stored = readTemplate(world, damaged, "damaged");
    // Damage may leave nothing to build. What does get built must also survive cloning and
    // destruction.
    if (stored == nullptr) return;
    ++read;
    // Both are destroyed at once, because the world is never stepped here and thousands of objects
    // would pile up.
    world.clone(*stored)->destroyNow();
    stored->destroyNow();
  });
  // Guards the test itself: if nearly every damaged text were refused, cloning would hardly be
  // tried.
  EXPECT_GT(read, 100);
}

TEST_F(ContentTest, RecordsGoThroughJson) {
  Prize prize;
  JsonDocument json;
  ASSERT_TRUE(json.parse(R"({"count": 12})"));
  readJson(prize, json.root(), "prize");
  EXPECT_EQ(prize.count, 12);
  // The fields come in the order of describe(), and a reference that leads nowhere is written as
  // null.
  EXPECT_EQ(writeJson(prize), R"({"count":12,"shownBy":null})");
}

}  // namespace
