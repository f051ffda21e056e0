/*
 * Starts whole scenes on screens of several shapes and measures where the corners of buttons and
 * pictures end up. The measuring is done in world units with the middle of the screen at 0: the
 * top edge is at 1 and the side edge at the aspect, so a screen of 2.2 reaches from -2.2 to 2.2.
 * The searches return the paths of the offending buttons as one string, so a failed comparison
 * with "" prints the culprits. Whatever a test clones into the scene needs some frames before it
 * is measured.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "engine/scene/templates.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/panel.h"
#include "engine/ui/ui_root.h"
#include "engine/ui/widget.h"
#include "tests/client_in_scene.h"
#include "ui/window_rows.h"

namespace client {
namespace {

using engine::Vec2;

// A scene on a screen that is that much wider than high.
class Shape {
 public:
  Shape(const char* scene, float aspect) : application(scene, static_cast<int>(aspect * 720)), side(aspect) { run(); }

  void run(int frames = 60) {
    for (int i = 0; i < frames; ++i) application.frame(1.0f / 30);
  }
  engine::World& world() { return application.world(); }
  engine::SceneObject& root() { return engine::UiRoot::first()->object(); }

  // Long phones have corners as round as an eighth of their height. Names the buttons that reach into one.
  std::string buttonsInCorners() {
    // The screen is 2 units high here, from -1 to 1, so an eighth of its height is 0.25.
    constexpr float kRound = 0.25f;
    std::string names;
    for (const engine::Button* button : world().findAll<engine::Button>()) {
      const auto* widget = button->object().get<engine::Widget>();
      if (widget == nullptr || !button->object().active()) continue;
      const bool inCorner = anyCorner(*widget, [this](Vec2 corner) {
        // abs() folds the four corners of the screen into one, and max() drops whatever lies
        // before the centre of the arc. With a side of 2.2 that centre is (1.95, 0.75): a point at
        // (2.15, 0.95) is 0.2 beyond it both ways, 0.28 in all, and is caught, while (2.15, 0.5)
        // is 0.2 beyond it and passes.
        const Vec2 beyond = glm::max(glm::abs(corner) - Vec2(side - kRound, 1 - kRound), Vec2(0));
        return glm::length(beyond) > kRound;
      });
      if (inCorner) names += " " + button->object().path();
    }
    return names;
  }

  // Names a window's buttons that the screen cuts off. Those in lists are scrolled into view, and some cover all of it.
  std::string buttonsBeyondScreen(const engine::SceneObject& window) {
    std::string names;
    for (const engine::Button* button : window.allBelow<engine::Button>()) {
      const auto* widget = button->object().get<engine::Widget>();
      if (widget == nullptr || widget->panel()->clips() || widget->size().y >= 720) continue;
      const bool beyond =
          anyCorner(*widget, [this](Vec2 corner) { return std::abs(corner.x) > side || std::abs(corner.y) > 1; });
      if (beyond) names += " " + button->object().path();
    }
    return names;
  }

 private:
  template <class Condition>
  static bool anyCorner(const engine::Widget& widget, Condition condition) {
    const auto corners = widget.worldCorners();
    return std::any_of(corners.begin(), corners.end(), [&](const engine::Vec3& c) { return condition(Vec2(c)); });
  }

  ClientInScene application;
  float side;
};

TEST(ScreenShapesTest, RoundCornersHoldNoButton) {
  for (const char* scene : {"Lobby", "CharacterCreation", "Gallery", "Title", "Village", "Sandbox", "HideSeek"}) {
    Shape phone(scene, 2.2f);
    // Without this, a scene that failed to build its buttons would pass with an empty list.
    EXPECT_FALSE(phone.world().findAll<engine::Button>().empty()) << scene;
    engine::SceneObject* pad = phone.world().clone(*phone.world().templates().find("ui/pad"), &phone.root());
    pad->setLayerBelow(phone.root().layer());
    phone.run();
    EXPECT_EQ(phone.buttonsInCorners(), "") << scene;
  }
}

TEST(ScreenShapesTest, EveryWindowFits) {
  for (const float aspect : {4 / 3.0f, 2.4f}) {
    Shape shape("Gallery", aspect);
    // The village leaves less room for them on a narrow screen than the lobby does.
    engine::UiRoot::first()->fitWidth = false;
    // The screen of 4:3 takes 850 and the one of 2.4 takes 720. refresh() has to follow once both
    // fields are set, and the windows are cloned after it.
    engine::UiRoot::first()->manualHeight = aspect < 1.5f ? 850 : 720;
    engine::UiRoot::first()->refresh();
    for (int kind = 0; kind < kWindowCount; ++kind) {
      const std::string name = std::string("windows/") + RowOf(static_cast<eWindow>(kind)).strName;
      const engine::SceneObject* stored = shape.world().templates().find(name);
      if (stored == nullptr) continue;  // not built yet
      engine::SceneObject* window = shape.world().clone(*stored, &shape.root());
      window->setLayerBelow(shape.root().layer());
      shape.run(20);
      EXPECT_EQ(shape.buttonsBeyondScreen(*window), "") << name;
      window->destroy();
    }
  }
}

TEST(ScreenShapesTest, TheLandscapeReachesBothEdges) {
  for (const float aspect : {4 / 3.0f, 3.0f}) {
    Shape shape("Lobby", aspect);
    for (const char* name : {"Back/Ground/Hills", "Back/Ground/Village"}) {
      const auto* picture = shape.root().find<engine::Widget>(name);
      ASSERT_TRUE(picture) << name;
      const auto corners = picture->worldCorners();
      // Corner 0 is on the left and corner 2 on the right. At an aspect of 3 they must reach -3
      // and 3 or go past them.
      EXPECT_LE(corners[0].x, -aspect) << name;
      EXPECT_GE(corners[2].x, aspect) << name;
    }
  }
}

}  // namespace
}  // namespace client
