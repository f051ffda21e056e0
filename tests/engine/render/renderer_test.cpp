/*
 * Checks what renderers show and what the render system does with them. The first tests need no
 * drawing: they look at material sharing and at a skinned pose computed on the processor. The
 * later ones mostly read a scene from JSON, step a world that has a RenderSystem, and then ask
 * each Visual whether it is in view or read pixels back from an offscreen window. Components named
 * in a scene must be registered before it is read, and a step has to pass before a change shows in
 * the picture or in visible().
 */
#include "engine/render/renderer.h"

#include <gtest/gtest.h>

#include "engine/files/files.h"
#include "engine/graphics/image.h"
#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/shapes.h"
#include "engine/graphics/window.h"
#include "engine/render/camera.h"
#include "engine/render/line_renderer.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/particle_system.h"
#include "engine/render/render_settings.h"
#include "engine/render/render_system.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// The looks of the world are content.
void useShaderFiles() {
  // CLIENT_ROOT must be a string literal, because it is joined with the path behind it at compile
  // time.
  setShaderSource([](const std::string& file) { return readFile(CLIENT_ROOT "/content/shaders/" + file); });
}

TEST(Renderer, CopiesASharedMaterialAtTheFirstOwnAccess) {
  World world(Clock::Source::Manual);
  const auto paint = std::make_shared<Material>("Unlit");
  paint->name = "Paint";
  auto* first = world.create("a")->add<MeshRenderer>();
  auto* second = world.create("b")->add<MeshRenderer>();
  first->setSharedMaterials({paint, nullptr});
  second->setSharedMaterial(paint);

  // The first call of material() puts a copy into the slot of this renderer. The later calls
  // return that same copy, so the shared material keeps its _Alpha of 1 and the second renderer
  // doesn't change.
  first->material()->setFloat("_Alpha", 0.5f);
  EXPECT_EQ(first->material()->name, "Paint (Instance)");
  EXPECT_EQ(first->material(), first->sharedMaterial());
  EXPECT_EQ(second->sharedMaterial(), paint);
  EXPECT_EQ(paint->getFloat("_Alpha"), 1);
  // An empty slot and a slot past the end both answer null; neither gets a copy.
  EXPECT_EQ(first->material(1), nullptr);
  EXPECT_EQ(first->material(2), nullptr);

  // A clone shares what its original shows, until it asks for its own.
  const auto* clone = world.clone(first->object())->get<MeshRenderer>();
  EXPECT_EQ(clone->sharedMaterial(), first->sharedMaterial());
  // This has to come after the comparison above, since material() gives the clone a copy of its
  // own.
  EXPECT_NE(const_cast<MeshRenderer*>(clone)->material(), first->sharedMaterial());
}

TEST(SkinnedMeshRenderer, BakesItsPose) {
  World world(Clock::Source::Manual);
  MeshData data;
  data.positions = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
  data.weights.resize(3);
  // Only the bone is set here. The weight stays at its default, which the expected (0, 1, 4) shows
  // to be full weight on the first entry.
  data.weights[1].bones[0] = 1;
  data.weights[2] = {{0, 1, 0, 0}, {0.5f, 0.5f, 0, 0}};
  data.subMeshes = {{0, 1, 2}};
  data.bindPoses = {Mat4(1), Mat4(1)};
  SceneObject* figure = world.create("figure");
  // The figure stands away from the origin to show that bake() answers in the space of the
  // renderer: no 10 appears in the result.
  figure->setPosition({10, 0, 0});
  std::vector<Ref<SceneObject>> bones{world.create("0", figure), world.create("1", figure)};
  bones[1]->setLocalPosition({0, 0, 4});
  auto* renderer = figure->add<SkinnedMeshRenderer>();
  renderer->setSharedMesh(std::make_shared<Mesh>(data));
  renderer->setBones(bones);
  const MeshData baked = renderer->bake();
  // The second bone is moved by 4 along z. The second vertex follows it fully, the third by half:
  // 0.5 * 0 + 0.5 * 4 = 2.
  EXPECT_EQ(baked.positions, (std::vector<Vec3>{{0, 0, 0}, {0, 1, 4}, {1, 0, 2}}));
  EXPECT_TRUE(baked.weights.empty());
}

// Swaps red and green.
struct Swap : Component, ImageEffect {
  // The picture goes through main memory: read back, changed, uploaded as a texture and copied on.
  // The destination is a pointer that may be null, so it is handed on without being dereferenced.
  void onImage(RenderTarget& source, RenderTarget* destination) override {
    Image image = source.read();
    for (Color32& c : image.pixels) std::swap(c.r, c.g);
    Texture changed(std::move(image), TextureFilter::Point);
    copyTexture(changed, destination);
  }
};

// Mask 1 has only the bit of layer 0, so the box on layer 2 is left out. It stands nearer than the
// red one and would hide it if the mask were ignored.
constexpr const char* kScene = R"json({"children": [
  {"name": "Camera", "Camera": {"main": true, "clear": "Color", "background": "#000000", "cullingMask": 1}, "Swap": {}},
  {"name": "Seen", "at": [0, 0, 5], "MeshRenderer": {"mesh": {"shape": "box"}, "materials": [{"shader": "Unlit", "_Color": "#FF0000"}]}},
  {"name": "OtherLayer", "at": [0, 0, 3], "layer": 2, "MeshRenderer": {"mesh": {"shape": "box"}, "materials": [{"shader": "Unlit"}]}},
  {"name": "Behind", "at": [0, 0, -5], "MeshRenderer": {"mesh": {"shape": "box"}, "materials": [{"shader": "Unlit"}]}}]})json";

TEST(RenderSystem, DrawsWhatACameraSeesThroughItsEffects) {
  registerClasses<Swap>();
  RenderSystem::registerComponents();
  // Without a window it still knows what is in view.
  for (const bool withWindow : {false, true}) {
    // The window is declared before the world and the system, so it is destroyed after both of
    // them.
    const auto window = withWindow ? Window::open({.width = 64, .height = 64, .offscreen = true}) : nullptr;
    World world(Clock::Source::Manual);
    RenderSystem system(world);
    ASSERT_TRUE(readScene(world, kScene, "scene"));
    world.step(0.1f);
    world.step(0.1f);
    world.step(0.1f);
    // Asking for Visual finds the renderer through its base class, whatever its own type is.
    const auto visible = [&world](const char* name) { return world.findObject(name)->get<Visual>()->visible(); };
    EXPECT_TRUE(visible("Seen"));
    EXPECT_FALSE(visible("OtherLayer"));
    EXPECT_FALSE(visible("Behind"));
    if (!withWindow) continue;
    const Image picture = captureScreen();
    // The red box covers the middle, and Swap has turned red into green. This one pixel proves
    // both the drawing and the effect; the corner shows the background.
    EXPECT_EQ(picture.at(32, 32), (Color32{0, 255, 0, 255}));
    EXPECT_EQ(picture.at(1, 1), (Color32{0, 0, 0, 255}));
    const int calls = system.counts().calls;
    // The part stays in the list without indices. The object is still there and in view, yet one
    // draw call less is expected.
    world.findObject("Seen")->get<MeshRenderer>()->mesh()->edit().subMeshes[0].clear();
    world.step(0.1f);
    EXPECT_EQ(system.counts().calls, calls - 1) << "an empty part costs nothing";
  }
}

// The sun shines straight down. The box hangs above the ground, so that the camera looking from
// the front can see the shaded ground under it.
constexpr const char* kShadowScene = R"json({"children": [
  {"name": "Camera", "at": [0, 3, -6], "turn": [25, 0, 0], "Camera": {"main": true}},
  {"name": "Sun", "turn": [90, 0, 0], "Light": {}},
  {"name": "Ground", "MeshRenderer": {"mesh": {"shape": "plane", "size": [30, 1, 30]},
                                      "materials": [{"shader": "Toon"}]}},
  {"name": "Box", "at": [0, 1.5, 0], "MeshRenderer": {"mesh": {"shape": "box"}, "materials": [{"shader": "Toon"}]}}]})json";

TEST(RenderSystem, ThrowsShadowsUnlessTheQualityIsLow) {
  useShaderFiles();
  RenderSystem::registerComponents();
  const auto window = Window::open({.width = 128, .height = 128, .offscreen = true});
  World world(Clock::Source::Manual);
  RenderSystem system(world);
  ASSERT_TRUE(readScene(world, kShadowScene, "scene"));
  const auto brightness = [&](Vec3 place) {
    world.step(0.1f);
    const Vec3 point = Camera::main(world)->worldToScreen(place);
    // Screen places count from the bottom and image rows from the top, hence 127 - y for 128 rows.
    // The step comes first because it draws the frame that is read.
    return static_cast<int>(captureScreen().at(static_cast<int>(point.x), 127 - static_cast<int>(point.y)).g);
  };
  const Vec3 below(0, 0, 0), beside(2, 0, 0);
  EXPECT_LT(brightness(below), brightness(beside) - 30);
  renderSettings().setQuality(1);
  // Without shadows the two places on the ground may differ by no more than 3 of 255, where the
  // shadow made more than 30.
  EXPECT_NEAR(brightness(below), brightness(beside), 3);
  // The settings are not part of this world, so the test puts the quality back for those that
  // follow.
  renderSettings().setQuality(0);
}

// The beach reaches from x = 0 to 2, just 0.05 under the water. Seen from above, the right half of
// the picture has shallow water near its middle and the left half has nothing below the surface.
constexpr const char* kShoreScene = R"json({"children": [
  {"name": "Camera", "at": [0, 5, 0], "turn": [90, 0, 0], "Camera": {"main": true, "keepsDepth": true}},
  {"name": "Beach", "at": [1, -0.05, 0], "MeshRenderer": {"mesh": {"shape": "plane", "size": [2, 1, 9]},
                                                          "materials": [{"shader": "Unlit", "_Color": "#000000"}]}},
  {"name": "Water", "MeshRenderer": {"mesh": {"shape": "plane", "size": [9, 1, 9]}, "materials": [
    {"shader": "Water", "_Caustic_Str": 0, "_Glossness": 0, "_WaveHeight": 0, "_FoamStr": 1}]}}]})json";

TEST(RenderSystem, WaterFoamsWhereItIsShallow) {
  useShaderFiles();
  RenderSystem::registerComponents();
  const auto window = Window::open({.width = 64, .height = 64, .offscreen = true});
  World world(Clock::Source::Manual);
  RenderSystem system(world);
  ASSERT_TRUE(readScene(world, kShoreScene, "scene"));
  const auto redness = [&](int x) {
    world.step(0.1f);
    return static_cast<int>(captureScreen().at(x, 32).r);
  };
  // Column 40 lies over the beach and column 24 beside it, on both sides of the middle at 32.
  // Black ground can't add any red itself, so the brighter side has to come from the water.
  EXPECT_GT(redness(40), redness(24) + 60);
  // Without the depth the water can't tell where it is shallow. The foam goes, and the black beach
  // leaves its side the darker one.
  Camera::main(world)->keepsDepth = false;
  EXPECT_LT(redness(40), redness(24));
}

constexpr const char* kBehindScene = R"json({"children": [
  {"name": "Camera", "Camera": {"main": true}},
  {"name": "Particles", "at": [0, 0, 5], "ParticleSystem": {"effect": {"rate": 0, "startLifetime": 100, "startSpeed": 1}}},
  {"name": "Trail", "at": [0, 0, 5], "TrailRenderer": {"time": 100}},
  {"name": "Line", "at": [0, 0, 5], "LineRenderer": {"points": [[0, 0, 0], [1, 0, 0]]}},
  {"name": "Text", "at": [0, 0, 5], "TextMesh": {"text": "Hello"}}]})json";

TEST(RenderSystem, EffectsBehindTheCameraLiveOnButArentDrawn) {
  RenderSystem::registerComponents();
  World world(Clock::Source::Manual);
  RenderSystem system(world);
  ASSERT_TRUE(readScene(world, kBehindScene, "scene"));
  auto& particles = *world.findObject("Particles")->get<ParticleSystem>();
  // The rate is 0, so these are the only particles. They live for 100 seconds, so none dies during
  // the test and particles()[0] stays the same one.
  particles.emit(50);
  constexpr const char* kEffects[] = {"Particles", "Trail", "Line", "Text"};
  const auto expectVisible = [&](bool visible, const char* when) {
    for (int i = 0; i < 3; ++i) world.step(0.1f);
    for (const char* name : kEffects) {
      EXPECT_EQ(world.findObject(name)->get<Visual>()->visible(), visible) << name << " " << when;
    }
  };
  expectVisible(true, "ahead");
  SceneObject& camera = Camera::main(world)->object();
  camera.setRotation(fromEuler({0, 180, 0}));
  // Only 0.6 seconds have passed by the end of this check. At speed 1 no particle gets from z = 5
  // to the other side of the camera.
  expectVisible(false, "behind");
  const Vec3 before = particles.simulation().particles()[0].position;
  world.step(0.5f);
  EXPECT_NE(particles.simulation().particles()[0].position, before);

  // What flies or reaches into view is seen, wherever its object is.
  camera.setPose({0, 0, 500}, kNoRotation);
  // The object of the line stays at z = 5, far behind the camera. Only its second point reaches
  // ahead.
  world.findObject("Line")->get<LineRenderer>()->setPoint(1, {0, 0, 600});
  world.findObject("Text")->setPosition({0, 0, 510});
  world.findObject("Trail")->setPosition({0, 0, 510});
  // The size counts for particles emitted from now on, hence one more. Half of 2000 reaches from
  // about z = 5 well past the camera at 500.
  particles.settings().startSize = 2000;
  particles.emit(1);
  expectVisible(true, "far away");
}

TEST(RenderSystem, SeesStandingThingsWhereverTheyHaveGone) {
  World world(Clock::Source::Manual);
  RenderSystem system(world);
  world.create("Camera")->add<Camera>();
  SceneObject* cart = world.create("Cart");
  const auto mesh = std::make_shared<Mesh>(boxShape(Vec3(1)));
  auto* box = world.create("Box", cart)->add<MeshRenderer>();
  box->setSharedMesh(mesh);
  const auto expectVisible = [&](bool visible, const char* when) {
    for (int i = 0; i < 3; ++i) world.step(0.02f);
    EXPECT_EQ(box->visible(), visible) << when;
  };
  // Often enough that it no longer counts as standing, too.
  for (int i = 0; i < 12; ++i) {
    // The cart is moved and not the box, whose own local pose never changes. Its bounds in the
    // world have to follow the parent.
    cart->setPosition({0, 0, 5});
    expectVisible(true, "ahead");
    cart->setPosition({0, 0, -50});
    expectVisible(false, "behind");
  }
  box->object().setActive(false);
  box->object().setActive(true);
  expectVisible(false, "switched on again");
  // The edit goes through the mesh and not through the renderer, which has to notice it. A box of
  // 200 around z = -50 reaches from -150 to 50, and so in front of the camera.
  mesh->edit() = boxShape(Vec3(200));
  expectVisible(true, "its mesh has grown");
  box->setSharedMesh(std::make_shared<Mesh>(boxShape(Vec3(1))));
  expectVisible(false, "another mesh");
  // As with materials, mesh() gives access to the renderer's own mesh, and an edit there has to be
  // noticed, too.
  box->mesh()->edit() = boxShape(Vec3(200));
  expectVisible(true, "its own mesh has grown");
}

}  // namespace
}  // namespace engine
