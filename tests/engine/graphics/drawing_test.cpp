#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/core/log.h"
#include "engine/graphics/camera_view.h"
#include "engine/graphics/canvas.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/shapes.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/text_layout.h"
#include "engine/graphics/window.h"

namespace engine {
namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

void expectColor(const Image& image, int x, int y, const Color& color, const char* what) {
  const Color32 seen = image.at(x, y), wanted = toColor32(color);
  const int off = std::abs(seen.r - wanted.r) + std::abs(seen.g - wanted.g) + std::abs(seen.b - wanted.b);
  EXPECT_LE(off, 12) << what << " at " << x << "," << y << ": " << int(seen.r) << " " << int(seen.g) << " "
                     << int(seen.b);
}

// One unit is one pixel; the origin is the lower left corner.
CameraView flatCamera(Vec2 size, ClearMode clear) {
  CameraView camera;
  camera.clear = clear;
  camera.view = viewMatrix({size.x / 2, size.y / 2, -50}, kNoRotation);
  camera.projection = orthographic(size.y / 2, size.x / size.y, 0.1f, 100);
  return camera;
}

// A mesh, a skinned mesh, streamed triangles and a canvas, in a picture of 200 x 100.
struct Scene {
  Mesh box{boxShape({20, 20, 20})};
  Mesh figure{skinnedBox()};
  Material red{"Unlit"}, green{"Unlit"}, glow{"ParticleAdd"};
  SpriteAtlas atlas;
  Canvas canvas;
  DrawList list;

  static MeshData skinnedBox() {
    MeshData data = boxShape({20, 20, 20});
    data.weights.resize(data.positions.size());
    for (BoneWeights& w : data.weights) w.bones[0] = 1;
    return data;
  }

  Scene() {
    red.setColor("_Color", kRed);
    green.setColor("_Color", kGreen);
    atlas.add("left half", Image(8, 8, {0, 0, 255, 255}));
  }

  void fill() {
    list.clear();
    const auto at = [](float x, float y, float z) { return composeMatrix({x, y, z}, kNoRotation, Vec3(1)); };
    list.add(box, 0, green, at(20, 20, 20));
    list.add(box, 0, red, at(20, 30, 0));  // before the green one
    const std::array<Mat4, 2> bones{at(-900, 0, 0), at(60, 20, 0)};
    list.addSkinned(figure, 0, green, list.addBones(bones), {60, 20, 0});
    const StreamVertex corners[] = {
        {{90, 10, 0}, {}, toColor32(kRed)}, {{90, 30, 0}, {}, toColor32(kRed)}, {{110, 30, 0}, {}, toColor32(kRed)}};
    const std::uint32_t indices[] = {0, 1, 2};
    list.add(corners, indices, glow, Mat4(1));
    canvas.clear();
    canvas.box({120, 10, 40, 20}, {.fill = kRed, .radius = 10, .border = 3, .borderColor = kBlue});
    canvas.picture({170, 10, 20, 20}, *atlas.find("left half"), {.direction = FillDirection::Right, .amount = 0.5f});
    canvas.setClip({0, 60, 100, 20});
    canvas.box({50, 50, 100, 40}, {.fill = kGreen});
    canvas.text(TextLayout("text", {.size = 20}), {60, 80}, {});
    list.add(canvas, Mat4(1));
  }
};

TEST(Drawing, ShowsEveryKindOfThingInItsPlace) {
  const auto window = Window::open({.width = 200, .height = 100, .offscreen = true, .samples = 0});
  ASSERT_TRUE(window);
  Scene scene;
  scene.fill();
  CameraView camera = flatCamera({200, 100}, ClearMode::Color);
  scene.list.draw(camera, Lighting());
  const Image image = window->capture();
  struct Spot {
    int x, y;  // from the lower left corner
    Color color;
    const char* what;
  };
  for (const Spot& spot :
       {Spot{20, 12, kGreen, "mesh"}, Spot{20, 25, kRed, "nearer mesh"}, Spot{60, 20, kGreen, "skinned mesh"},
        Spot{95, 25, kRed, "streamed triangle"}, Spot{107, 13, {0, 0, 0, 1}, "its missing half"},
        Spot{140, 20, kRed, "box"}, Spot{140, 11, kBlue, "border"}, Spot{121, 11, {0, 0, 0, 1}, "round corner"},
        Spot{175, 20, kBlue, "picture"}, Spot{185, 20, {0, 0, 0, 1}, "unfilled half"},
        Spot{55, 65, kGreen, "clipped box"}, Spot{55, 55, {0, 0, 0, 1}, "below the clip"},
        Spot{120, 65, {0, 0, 0, 1}, "beside the clip"}}) {
    expectColor(image, spot.x, 99 - spot.y, spot.color, spot.what);
  }

  // The same picture in a target, then copied into the corner of another one.
  RenderTarget target(200, 100, 4), copy(400, 200);
  camera.target = &target;
  scene.list.draw(camera, Lighting());
  copy.clear(kBlue);
  copyRegion(target, copy, 0, 100);
  const Image copied = copy.read();
  expectColor(copied, 60, 99 - 20, kGreen, "copied mesh");
  expectColor(copied, 60, 199 - 20, kBlue, "outside the copy");
}

TEST(Drawing, IsSkippedWithoutAWindow) {
  ASSERT_FALSE(graphicsReady());
  const LogCapture log;
  Scene scene;
  scene.fill();
  scene.list.draw(flatCamera({200, 100}, ClearMode::Color), Lighting());
  EXPECT_EQ(scene.list.counts().calls, 0);
  RenderTarget target(4, 4);
  target.clear(kRed);
  copyTexture(*Texture::white(), &target);
  EXPECT_EQ(target.read().at(0, 0), (Color32{0, 0, 0, 0}));
  EXPECT_EQ(log.text(), "");
}

TEST(Material, KeepsSettingsAndKnowsItsShader) {
  Material material("Toon");
  EXPECT_EQ(material.getFloat("_Alpha"), 1);
  EXPECT_TRUE(material.hasProperty("_Color"));
  EXPECT_FALSE(material.hasProperty("_Amount"));
  material.setFloat("_Amount", 3);
  material.setRenderQueue(3001);
  Material copy = material;
  copy.setFloat("_Amount", 4);
  EXPECT_EQ(material.getFloat("_Amount"), 3);
  EXPECT_FALSE(copy.setShader("no such shader"));
  EXPECT_EQ(copy.shader()->name(), "Toon");
  EXPECT_EQ(copy.renderQueue(), 3001);
  copy.setFloat("_ZTest", 0);
  EXPECT_EQ(copy.state(*copy.shader(), 0).depthTest, Compare::Off);
}

TEST(Shader, DerivesFromAnotherAndNamesTheFaultyLine) {
  ASSERT_TRUE(
      addShader("@shader Toon (Widget Clipping)\n@like Toon\n@stencil equal 7\n@property _StencilRef float 7\n"));
  const auto clipped = findShader("Toon (Widget Clipping)");
  ASSERT_TRUE(clipped);
  EXPECT_EQ(clipped->passes()[0].state.stencil, StencilUse::DrawWhereEqual);
  EXPECT_TRUE(clipped->property("_Color"));

  for (const char* text :
       {"@shader A\n@blend strange\n@vertex\n", "@shader A\n@like Nobody\n", "@shader A\n@property _X colour\n"}) {
    const LogCapture log;
    EXPECT_FALSE(addShader(text));
    EXPECT_TRUE(log.contains("line 2")) << log.text();
  }
}

}  // namespace
}  // namespace engine
