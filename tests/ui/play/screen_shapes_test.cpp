#include <gtest/gtest.h>

#include "app/application.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/ui_root.h"
#include "engine/ui/widget.h"

namespace client {
namespace {

using engine::Vec2;

// A scene on a screen that is that much wider than high.
class Shape {
 public:
  Shape(const char* scene, float aspect)
      : application{{.options = {.width = static_cast<int>(aspect * 720), .height = 720, .scene = scene},
                     .content = CLIENT_CONTENT,
                     .files = testing::TempDir() + "shapes",
                     .window = false,
                     .sound = false,
                     .clock = engine::Clock::Source::Manual}},
        side(aspect) {
    run();
  }

  void run() {
    for (int i = 0; i < 60; ++i) application.frame(1.0f / 30);
  }
  engine::World& world() { return application.world(); }
  engine::SceneObject& root() { return engine::UiRoot::first()->object(); }

  // Long phones have corners as round as an eighth of their height. Names the buttons that reach into one.
  std::string buttonsInCorners() {
    constexpr float kRound = 0.25f;
    std::string names;
    for (const engine::Button* button : world().findAll<engine::Button>()) {
      const auto* widget = button->object().get<engine::Widget>();
      if (widget == nullptr || !button->object().active()) continue;
      for (const engine::Vec3& corner : widget->worldCorners()) {
        const Vec2 beyond = glm::max(glm::abs(Vec2(corner)) - Vec2(side - kRound, 1 - kRound), Vec2(0));
        if (glm::length(beyond) <= kRound) continue;
        names += " " + button->object().path();
        break;
      }
    }
    return names;
  }

 private:
  Application application;
  float side;
};

TEST(ScreenShapesTest, RoundCornersHoldNoButton) {
  for (const char* scene : {"Lobby", "CharacterCreation", "Gallery"}) {
    Shape phone(scene, 2.2f);
    EXPECT_FALSE(phone.world().findAll<engine::Button>().empty()) << scene;
    engine::SceneObject* pad = phone.world().clone(*phone.world().templates().find("ui/pad"), &phone.root());
    pad->setLayerBelow(phone.root().layer());
    phone.run();
    EXPECT_EQ(phone.buttonsInCorners(), "") << scene;
  }
}

TEST(ScreenShapesTest, TheLandscapeReachesBothEdges) {
  for (const float aspect : {4 / 3.0f, 3.0f}) {
    Shape shape("Lobby", aspect);
    for (const char* name : {"Back/Ground/Hills", "Back/Ground/Village"}) {
      const auto* picture = shape.root().find<engine::Widget>(name);
      ASSERT_TRUE(picture) << name;
      const auto corners = picture->worldCorners();
      EXPECT_LE(corners[0].x, -aspect) << name;
      EXPECT_GE(corners[2].x, aspect) << name;
    }
  }
}

}  // namespace
}  // namespace client
