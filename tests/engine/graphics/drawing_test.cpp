/*
 * Draws small scenes into offscreen windows and targets and compares single pixels with the
 * colours expected there. Scene fills one DrawList with meshes, streamed triangles and a canvas,
 * and flatCamera makes its units equal to pixels, so each tested spot can be worked out from the
 * coordinates in fill. Other tests cover sending textures in shares, drawing without a window,
 * materials and shader files. The shader source is shared by the whole program and stays set after
 * a test.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <map>
#include <optional>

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
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"

namespace engine {
namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

// Adds up the differences of red, green and blue and allows 12 in total, for rounding on the
// device. Alpha isn't compared.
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
  // The camera stands at z = -50 and looks towards growing z, so a smaller z is nearer. For 200 x
  // 100 the half height of 50 and the ratio of 2 show x from 0 to 200 and y from 0 to 100.
  camera.view = viewMatrix({size.x / 2, size.y / 2, -50}, kNoRotation);
  camera.projection = orthographic(size.y / 2, size.x / size.y, 0.1f, 100);
  return camera;
}

// A mesh, a skinned mesh, streamed triangles and a canvas, in a picture of 200 x 100.
struct Scene {
  Mesh box{boxShape({20, 20, 20})};
  Mesh figure{skinnedBox()};
  Material red{"Unlit"}, green{"Unlit"}, glow{"Particle"};
  SpriteAtlas atlas;
  Canvas canvas;
  DrawList list;

  // Ties all corners to bone 1. In fill, bone 0 lies at x = -900, so a figure that followed the
  // wrong bone would be missing from the picture.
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

  // Empties the list and the canvas first, so it can be called again without doubling anything.
  void fill() {
    list.clear();
    const auto at = [](float x, float y, float z) { return composeMatrix({x, y, z}, kNoRotation, Vec3(1)); };
    list.add(box, 0, green, at(20, 20, 20));
    list.add(box, 0, red, at(20, 30, 0));  // before the green one
    const std::array<Mat4, 2> bones{at(-900, 0, 0), at(60, 20, 0)};
    list.addSkinned(figure, 0, green, list.addBones(bones), {60, 20, 0});
    // The slanted edge runs from (90, 10) to (110, 30), along y = x - 80. So (95, 25) lies inside,
    // above 15, and (107, 13) outside, below 27.
    const StreamVertex corners[] = {
        {{90, 10, 0}, {}, toColor32(kRed)}, {{90, 30, 0}, {}, toColor32(kRed)}, {{110, 30, 0}, {}, toColor32(kRed)}};
    const std::uint32_t indices[] = {0, 1, 2};
    list.add(corners, indices, glow, Mat4(1));
    canvas.clear();
    // Covers x 120 to 160 and y 10 to 30. (140, 11) is within the border of 3. (121, 11) is about
    // 12.7 from the corner's centre (130, 20), beyond the radius of 10, so the background shows.
    canvas.box({120, 10, 40, 20}, {.fill = kRed, .radius = 10, .border = 3, .borderColor = kBlue});
    // Half of the 20 units is filled from the left: blue up to x = 180, nothing after it.
    canvas.picture({170, 10, 20, 20}, *atlas.find("left half"), {.direction = FillDirection::Right, .amount = 0.5f});
    // Holds for what follows, not for the box and picture above. Of the next box, 50 to 150 by 50
    // to 90, there remains 50 to 100 by 60 to 80.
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
  // The green box reaches from y = 10 to 30 and the nearer red one from 20 to 40, so y = 12 shows
  // green and y = 25, where both lie, shows red.
  for (const Spot& spot :
       {Spot{20, 12, kGreen, "mesh"}, Spot{20, 25, kRed, "nearer mesh"}, Spot{60, 20, kGreen, "skinned mesh"},
        Spot{95, 25, kRed, "streamed triangle"}, Spot{107, 13, {0, 0, 0, 1}, "its missing half"},
        Spot{140, 20, kRed, "box"}, Spot{140, 11, kBlue, "border"}, Spot{121, 11, {0, 0, 0, 1}, "round corner"},
        Spot{175, 20, kBlue, "picture"}, Spot{185, 20, {0, 0, 0, 1}, "unfilled half"},
        Spot{55, 65, kGreen, "clipped box"}, Spot{55, 55, {0, 0, 0, 1}, "below the clip"},
        Spot{120, 65, {0, 0, 0, 1}, "beside the clip"}}) {
    // Image rows count from the top, spots from the bottom: y = 20 is row 79 of 100.
    expectColor(image, spot.x, 99 - spot.y, spot.color, spot.what);
  }

  // The same picture in a target, then copied into the corner of another one.
  RenderTarget target(200, 100, 4), copy(400, 200);
  camera.target = &target;
  scene.list.draw(camera, Lighting());
  // The copy fills just its rectangle, so the rest must have a known colour beforehand.
  copy.clear(kBlue);
  // The rectangle is in fractions of the target, from the lower left: the upper left 200 x 100
  // pixels of 400 x 200. The mesh therefore stays at row 79 from the top, and row 179 remains
  // blue.
  copyInto(target, &copy, {0, 0.5f, 0.5f, 0.5f});
  const Image copied = copy.read();
  expectColor(copied, 60, 99 - 20, kGreen, "copied mesh");
  expectColor(copied, 60, 199 - 20, kBlue, "outside the copy");
}

TEST(Drawing, GivesTheDeviceALargePictureInShares) {
  const auto window = Window::open({.width = 64, .height = 64, .offscreen = true});
  ASSERT_TRUE(window);
  Image image(40, 30);
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) image.at(x, y) = {static_cast<std::uint8_t>(6 * x), 0, 0, 255};
  }
  // Counts the calls until send reports that all is sent, with a new allowance of 100 pixels each
  // time. The stop at 100 calls keeps a texture that is never done from hanging the test.
  const auto shares = [](Texture& texture) {
    for (int count = 1;; ++count) {
      int pixels = 100;
      if (texture.send(pixels) || count > 99) return count;
    }
  };
  for (const bool changed : {false, true}) {
    Texture texture(image);
    texture.setSmaller({image.halved(), image.halved().halved()});
    // Less than the 1200 pixels of the full size, so the texture is still unfinished when the
    // second round changes it.
    int pixels = 500;
    EXPECT_FALSE(texture.send(pixels));
    if (changed) {
      const Image spot(2, 2, {0, 0, 255, 255});
      texture.update(spot, 3, 3);
      // The same change on the test's own image, for the comparison at the end. That one looks at
      // the pixels the texture keeps, not at those on the device.
      image.paste(spot, 3, 3);
    }
    EXPECT_GT(shares(texture), 5);
    EXPECT_EQ(shares(texture), 1) << "nothing is left";
    EXPECT_EQ(texture.image().pixels, image.pixels);
  }
}

TEST(Drawing, IsSkippedWithoutAWindow) {
  // Windows of earlier tests must be closed by now; they go with the local variable that holds
  // them.
  ASSERT_FALSE(graphicsReady());
  const LogCapture log;
  Scene scene;
  scene.fill();
  scene.list.draw(flatCamera({200, 100}, ClearMode::Color), Lighting());
  EXPECT_EQ(scene.list.counts().calls, 0);
  RenderTarget target(4, 4);
  target.clear(kRed);
  copyTexture(*Texture::white(), &target);
  // Neither the clearing nor the copy took effect, so the target reads as clear pixels, and all of
  // this happens without a word in the log.
  EXPECT_EQ(target.read().at(0, 0), (Color32{0, 0, 0, 0}));
  EXPECT_EQ(log.text(), "");
}

TEST(Material, KeepsSettingsAndKnowsItsShader) {
  Material material("Unlit");
  EXPECT_EQ(material.getFloat("_Alpha"), 1);
  EXPECT_TRUE(material.hasProperty("_Color"));
  EXPECT_FALSE(material.hasProperty("_Amount"));
  // A setting is kept even if the shader has no such property.
  material.setFloat("_Amount", 3);
  material.setRenderQueue(3001);
  Material copy = material;
  copy.setFloat("_Amount", 4);
  EXPECT_EQ(material.getFloat("_Amount"), 3);
  // A failed change leaves the old shader and the render queue in place.
  EXPECT_FALSE(copy.setShader("no such shader"));
  EXPECT_EQ(copy.shader()->name(), "Unlit");
  EXPECT_EQ(copy.renderQueue(), 3001);
  copy.setFloat("_ZTest", 0);
  EXPECT_TRUE(copy.state(*copy.shader(), 0).inFront);
}

// Shader files as content has them.
void useShaders(std::map<std::string, std::string> files) {
  // The function owns the files, as it is called long after useShaders returns. It replaces the
  // source of an earlier test and stays until the next call.
  setShaderSource([files = std::move(files)](const std::string& file) {
    const auto found = files.find(file);
    return found != files.end() ? std::optional(found->second) : std::nullopt;
  });
}

TEST(Shader, IsReadFromItsFileAndNamesTheFaultyLine) {
  // Also asks before the file exists, so a failed search must not hinder the one after useShaders.
  ASSERT_FALSE(findShader("Sea/Calm"));
  useShaders({{"Sea/Calm.glsl", "@like Unlit\n@queue 3000\n@fragment\n@include Sea/blue\nvoid main() {}\n"},
              {"Sea/blue.inc.glsl", "const vec3 kBlue;"},
              {"Strange.glsl", "@like Unlit\n@blend strange\n"},
              {"Lonely.glsl", "\n@like Nobody\n"},
              {"Own tail.glsl", "\n@like Own tail\n"},
              {"Colour.glsl", "@like Unlit\n@property _X colour\n"},
              {"Torn.glsl", "@fragment\n@include Sea/green\n"}});
  const auto sea = findShader("Sea/Calm");
  ASSERT_TRUE(sea);
  EXPECT_EQ(sea->renderQueue(), 3000);
  EXPECT_TRUE(sea->property("_Color"));
  EXPECT_NE(sea->passes()[0].fragment.find("kBlue"), std::string::npos);
  for (const char* faulty : {"Strange", "Lonely", "Own tail", "Colour", "Torn"}) {
    const LogCapture log;
    EXPECT_FALSE(findShader(faulty));
    EXPECT_TRUE(log.contains("shader " + std::string(faulty) + ": line 2")) << log.text();
  }
}

TEST(Shader, HasFormsThatAreClippedByWidgetsOrStandBeforeEverything) {
  const auto window = Window::open({.width = 100, .height = 20, .offscreen = true, .samples = 0});
  ASSERT_TRUE(window);
  // Writes no colour and no depth, just the stencil. The early queue puts it before the boxes that
  // test against it.
  useShaders({{"Area.glsl", "@like Unlit\n@queue 100\n@stencil write 0\n@color-write off\n@depth-write off\n"}});
  Material area{"Area"}, clipped{"Unlit(Widget Clipping)"}, inFront{"Unlit_TopMost"}, plain{"Unlit"};
  // Area and clipped box need the same number, or nothing of the box would pass.
  area.setFloat("_StencilRef", 7);
  clipped.setFloat("_StencilRef", 7);
  clipped.setColor("_Color", kRed);
  inFront.setColor("_Color", kBlue);
  plain.setColor("_Color", kGreen);
  const Mesh box(boxShape(Vec3(20)));
  const auto at = [](float x, float z) { return composeMatrix({x, 10, z}, kNoRotation, Vec3(1)); };
  DrawList list;
  // The area covers x 0 to 20 and the clipped box 10 to 30, so red is left from 10 to 20. The blue
  // box, 60 to 80, lies behind the green one, 70 to 90, yet must win at 75.
  list.add(box, 0, area, at(10, 0));
  list.add(box, 0, clipped, at(20, 0));
  list.add(box, 0, inFront, at(70, 30));
  list.add(box, 0, plain, at(80, 0));
  list.draw(flatCamera({100, 20}, ClearMode::Color), Lighting());
  const Image image = window->capture();
  expectColor(image, 15, 10, kRed, "in the area");
  expectColor(image, 25, 10, {0, 0, 0, 1}, "beside the area");
  expectColor(image, 75, 10, kBlue, "behind the box, but in front of everything");
  expectColor(image, 85, 10, kGreen, "the box");
  EXPECT_FALSE(findShader("Nothing_TopMost"));
  // A form is made from a shader that exists, and it can't be made from another form.
  EXPECT_FALSE(findShader("Unlit_TopMost_TopMost"));
}

}  // namespace
}  // namespace engine
