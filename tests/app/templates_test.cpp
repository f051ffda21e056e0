/*
 * Opens the JSON templates of the ui and windows folders under the first UI root and checks that
 * nothing is logged, that the sprites they name are known and, for windows, that no widget stands
 * over the edge on three screen shapes. A template is looked up in the world's store, cloned, run
 * until it has opened, measured at each size and destroyed before its successor is opened.
 */
#include "engine/scene/templates.h"

#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/scene/world.h"
#include "engine/ui/panel.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/ui_root.h"
#include "tests/client_in_scene.h"

namespace client {
namespace {

// Every template of the interface in the whole client, with the content that it ships.
class TemplatesTest : public testing::Test {
 protected:
  TemplatesTest() {
    application.frame(kFrame);
    root = &engine::UiRoot::first()->object();
  }

  static std::vector<std::string> templatesIn(const std::string& folder) {
    std::vector<std::string> names;
    for (const std::string& file : engine::listFiles(CLIENT_CONTENT "/builtin/" + folder, "*.json")) {
      // The folder and the file name up to its first dot make the key that open() looks up:
      // "shop.json" in "windows" gives "windows/shop".
      const std::string name = folder + "/" + file.substr(0, file.find('.'));
      if (name != "ui/style") names.push_back(name);
    }
    return names;
  }

  engine::SceneObject* open(const std::string& name) {
    const engine::SceneObject* stored = application.world().templates().find(name);
    if (stored == nullptr) return nullptr;
    engine::SceneObject* object = application.world().clone(*stored, root);
    object->setLayerBelow(root->layer());
    for (int i = 0; i < 20; ++i) application.frame(kFrame);  // its opening animation
    return object;
  }

  // Names what stands over the screen's edge. Lists and what covers the whole screen may.
  static std::string overEdge(const engine::SceneObject& object) {
    const engine::Vec2 screen = engine::screenSize();
    // Heights run from -1 to 1 and widths by the screen's ratio. At 1280x720 half the width is
    // 1.778, so side is 1.788, with 0.01 of tolerance.
    const float side = screen.x / screen.y + 0.01f;
    std::string names;
    for (const engine::Widget* widget : object.allBelow<engine::Widget>()) {
      const auto corners = widget->worldCorners();
      // Only the width counts here, so a backdrop that reaches both sides may also stand over the
      // top and bottom.
      const bool covers = corners[0].x <= -side + 0.02f && corners[2].x >= side - 0.02f;
      const bool inside =
          corners[0].x >= -side && corners[2].x <= side && corners[0].y >= -1.01f && corners[2].y <= 1.01f;
      const bool listed = widget->panel() && widget->panel()->clips();
      if (!covers && !inside && !listed && widget->visibleAlpha() > 0.05f) names += " " + widget->object().path();
    }
    return names;
  }

  static constexpr float kFrame = 1.0f / 30;
  ClientInScene application{"Gallery"};
  engine::SceneObject* root = nullptr;
};

TEST_F(TemplatesTest, EachOpensWithoutAComplaintAndFitsEveryScreen) {
  constexpr engine::Vec2 kScreens[] = {{1280, 720}, {1600, 720}, {1024, 768}};
  for (const std::string folder : {"ui", "windows"}) {
    const std::vector<std::string> names = templatesIn(folder);
    // Without this, a folder that is empty or not found would pass, as the loop below would check
    // nothing.
    EXPECT_GT(names.size(), 20u);
    for (const std::string& name : names) {
      // Starts before open(), so that messages from cloning and from the opening animation count
      // too.
      const engine::LogCapture log;
      engine::SceneObject* object = open(name);
      ASSERT_TRUE(object) << name;
      for (const engine::SpriteWidget* sprite : object->allBelow<engine::SpriteWidget>(engine::Include::Inactive)) {
        EXPECT_TRUE(sprite->sprite().empty() || sprite->hasSprite(sprite->sprite()))
            << sprite->object().path() << " shows " << sprite->sprite();
      }
      for (const engine::Vec2 screen : kScreens) {
        engine::setScreenSizeWithoutWindow(static_cast<int>(screen.x), static_cast<int>(screen.y));
        application.frame(kFrame);
        application.frame(kFrame);
        // The frames above run for ui as well, so what a change of screen size logs is still
        // caught below.
        if (folder == "ui") continue;  // parts for others to place
        EXPECT_EQ(overEdge(*object), "") << name << " on " << screen.x << "x" << screen.y;
      }
      EXPECT_EQ(log.text(), "") << name;
      object->destroyNow();
    }
  }
}

}  // namespace
}  // namespace client
