/*
 * Draws widgets into a small offscreen window and compares the captured pixels: stacking,
 * clipping, transparency, mesh effects, tiling, and partial against full redrawing. A test changes
 * widgets, lets the world step once and looks at single places or at the whole picture. The
 * background is black, so a place where nothing is seen reads as black.
 */
#include "engine/core/random.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/image.h"
#include "engine/graphics/texture.h"
#include "engine/render/render_system.h"
#include "engine/scene/class_info.h"
#include "engine/ui/label.h"
#include "engine/ui/mesh_effect.h"
#include "engine/ui/panel.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tweens.h"
#include "tests/engine/ui/ui_scene.h"

namespace engine {
namespace {

class Fade : public Component, public MeshEffect {
 public:
  void changeMesh(std::vector<CanvasVertex>& triangles) override {
    for (CanvasVertex& vertex : triangles) vertex.color.a = 0;
  }
};

class DrawingTest : public UiScene {
 protected:
  DrawingTest() {
    // These tests draw real letters, so they leave the fixed widths.
    useFixedLetterWidths(false);
    root->get<UiCamera>()->clear = ClearMode::Color;
    root->get<UiCamera>()->background = {0, 0, 0, 1};
  }
  SpriteWidget* addBox(const char* color, Vec2 at, SceneObject* parent = nullptr) {
    SceneObject* object = add(R"({"name": "box", "SpriteWidget": {"shape": "plain", "size": [40, 40]}})", parent);
    object->setLocalPosition({at, 0});
    object->get<SpriteWidget>()->setColor(parseColor(color));
    return object->get<SpriteWidget>();
  }
  Color32 pixelAt(Vec2 units) {
    step();
    const Image image = window->capture();
    // Four units make a pixel, the origin is the middle of the 320 by 180 window, and y is turned
    // round because image rows run downwards: (100, 0) is read at (185, 90).
    const Vec2 place = Vec2(units.x, -units.y) / 4.0f + Vec2(160, 90);
    return image.at(static_cast<int>(place.x), static_cast<int>(place.y));
  }

  // Opened before the render system and, as members die in reverse order, closed after it.
  std::unique_ptr<Window> window = Window::open({.width = 320, .height = 180, .offscreen = true, .samples = 0});
  RenderSystem render{world};
  // White shapes let a widget's color appear unchanged in the pixels.
  Style white{R"({"shapes": {"plain": {"fill": "#FFFFFF"}}, "texts": {"body": {"size": 40, "color": "#FFFFFF"}}})"};
};

TEST_F(DrawingTest, DepthPanelsClipsAndTransparencyDecideWhatIsSeen) {
  ASSERT_NE(window, nullptr);
  addBox("#FF0000", {0, 0});
  SpriteWidget* blue = addBox("#0000FF", {0, 0});
  // At equal depth the one added later lies on top.
  EXPECT_EQ(pixelAt({0, 0}), (Color32{0, 0, 255, 255}));
  blue->setDepth(-1);
  EXPECT_EQ(pixelAt({0, 0}), (Color32{255, 0, 0, 255}));

  SceneObject* panel = add(R"({"name": "p", "Panel": {"clipSize": [20, 200]}})");
  addBox("#00FF00", {0, 0}, panel);
  EXPECT_EQ(pixelAt({0, 0}), (Color32{0, 255, 0, 255}));
  // The clip is 20 wide and reaches to 10, the box to 20, so at 14 the red one below is seen.
  // Shifted by 10, the clip spans 0 to 20 and shows green there.
  EXPECT_EQ(pixelAt({14, 0}), (Color32{255, 0, 0, 255}));
  panel->get<Panel>()->setClipOffset({10, 0});
  EXPECT_EQ(pixelAt({14, 0}), (Color32{0, 255, 0, 255}));
  panel->get<Panel>()->setAlpha(0);
  EXPECT_EQ(pixelAt({0, 0}), (Color32{255, 0, 0, 255}));
  root->get<Panel>()->setAlpha(0);
  EXPECT_EQ(pixelAt({0, 0}), (Color32{0, 0, 0, 255})) << "the outermost panel hides the whole interface";
  blue->setColor(parseColor("#FFFF00"));  // what changes meanwhile is seen afterwards
  // Both changes are made and stepped through while the interface is hidden; neither may be lost
  // when it returns.
  blue->setDepth(1);
  step();
  blue->setColor(parseColor("#00FFFF"));
  step();
  root->get<Panel>()->setAlpha(1);
  EXPECT_EQ(pixelAt({0, 0}), (Color32{0, 255, 255, 255}));
}

TEST_F(DrawingTest, MeshEffectsAndFadedParentsReachTheirWidgets) {
  registerClasses<Fade>();
  SpriteWidget* parent = addBox("#FF0000", {-100, 0});
  // The place is relative to the parent at -100, so the child is seen at 0.
  addBox("#00FF00", {100, 0}, &parent->object());
  EXPECT_EQ(pixelAt({0, 0}), (Color32{0, 255, 0, 255}));
  parent->setAlpha(0);
  EXPECT_EQ(pixelAt({0, 0}), (Color32{0, 0, 0, 255}));
  SpriteWidget* faded = addBox("#FFFFFF", {200, 0});
  faded->object().add<Fade>();
  EXPECT_EQ(pixelAt({200, 0}), (Color32{0, 0, 0, 255}));
}

TEST_F(DrawingTest, ATiledPictureIsRepeatedUpwards) {
  Image picture(8, 8, {255, 0, 0, 255});
  // Blue fills the upper half of the picture, as row 0 is the top one.
  picture.paste(Image(8, 4, {0, 0, 255, 255}), 0, 0);  // above
  Sprite sprite = wholeTexture(std::make_shared<Texture>(std::move(picture)));
  SceneObject* object =
      add(R"({"name": "way", "SpriteWidget": {"tiled": true, "size": [80, 200], "pivot": [0.5, 0]}})");
  object->get<SpriteWidget>()->setPicture(sprite);
  const Color32 lower{255, 0, 0, 255}, upper{0, 0, 255, 255};
  // A tile is as wide as the widget and so 80 high: red from 0 to 40, blue from 40 to 80. In a
  // height of 200 two fit whole, and of the third only its red half.
  for (const float tile : {0.0f, 80.0f}) {
    EXPECT_EQ(pixelAt({0, tile + 18}), lower);
    EXPECT_EQ(pixelAt({0, tile + 62}), upper);
  }
  EXPECT_EQ(pixelAt({0, 178}), lower);
  EXPECT_EQ(pixelAt({0, 212}), (Color32{0, 0, 0, 255})) << "the last one is cut off";
}

// What changes is put in the place of what stood there: that must look like a picture made anew.
TEST_F(DrawingTest, RedrawingAPartLooksLikeRedrawingAll) {
  std::vector<SceneObject*> objects;
  for (int i = 0; i < 24; ++i) {
    SceneObject* object = addBox("#4080C0", {i % 6 * 90 - 220, i / 6 * 80 - 120})->object().parent();
    object = object->child(object->childCount() - 1);
    objects.push_back(object);
    objects.push_back(add(R"({"name": "l", "Label": {"size": [80, 40], "text": "12"}})", object));
  }
  // A constant seed makes a failing round come again in the next run.
  Random random(5);
  const auto number = [&random](int from, int to) { return static_cast<float>(random.range(from, to)); };
  for (int round = 0; round < 60; ++round) {
    for (int i = 0; i < 4; ++i) {
      // The upper bound is left out, otherwise this could index past the end. Boxes and their
      // labels alternate in the list.
      SceneObject* object = objects[static_cast<std::size_t>(random.range(0, static_cast<int>(objects.size())))];
      Widget* widget = object->get<Widget>();
      switch (random.range(0, 5)) {
        case 0:
          widget->setAlpha(number(0, 3) / 2);
          break;
        case 1:
          widget->setColor({1, number(0, 2), 0, 1});
          break;
        case 2:
          object->setLocalPosition(object->localPosition() + Vec3(number(-20, 21), number(-20, 21), 0));
          break;
        case 3:
          widget->setEnabled(!widget->enabled());
          break;
        case 4:
          if (Label* label = object->get<Label>())
            label->setText(std::to_string(random.range(0, 1 << random.range(1, 20))));
          break;
      }
    }
    step();
    const Image parts = window->capture();
    // Forces everything to be drawn anew without changing anything, so the two pictures must match
    // in each pixel.
    root->get<Panel>()->redraw();
    step();
    ASSERT_EQ(parts.pixels, window->capture().pixels) << "round " << round;
  }
}

TEST_F(DrawingTest, ModelsFindTheirPlaceBesideAWidget) {
  Widget* below = addBox("#FF0000", {0, 0});
  Widget* target = addBox("#00FF00", {0, 0});
  Widget* above = addBox("#0000FF", {0, 0});
  EXPECT_FALSE(target->drawCall().has_value()) << "not drawn yet";
  step();
  ASSERT_TRUE(target->drawCall() && below->drawCall() && above->drawCall());
  step();
  const int queue = target->drawCall()->renderQueue;
  // At least one whole queue number must lie free on either side, so that a model can be drawn
  // between the target and its neighbours.
  EXPECT_LT(below->drawCall()->renderQueue, queue - 1);
  EXPECT_GT(above->drawCall()->renderQueue, queue + 1);
}

}  // namespace
}  // namespace engine
