/*
 * Tests water that shows a mirrored picture of the scene and falls back to a plainer look on slow
 * devices. The fixture reads a scene with a water plane and a main camera that carries the script,
 * then runs one short step, after which a second, mirrored camera is expected. One test compares
 * what the two cameras see, the other changes the quality setting and watches the shader and the
 * script.
 */
#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/shader.h"
#include "engine/render/camera.h"
#include "engine/render/render_settings.h"
#include "engine/render/render_system.h"
#include "engine/render/renderer.h"
#include "engine/scene/tree_reader.h"
#include "tests/village/actors/actor_world.h"
#include "village/sky/classes.h"
#include "village/sky/mmo_water_script.h"

namespace client {
namespace {

using engine::Vec3;

struct WaterScriptTest : testing::Test, ActorWorld {
  WaterScriptTest() {
    engine::RenderSystem::registerComponents();
    RegisterVillageSkyClasses();
    // The check of the name's start lets both water shaders through, the full one and the one that
    // ends in _Simple, so one text serves for both.
    engine::setShaderSource([](const std::string& file) -> std::optional<std::string> {
      if (!file.starts_with("EffectsShaders/Cartoon_Water_Code")) return {};
      return "@like Unlit\n@property _ReflectionTex texture black\n";
    });
    engine::forgetMissingShaders();
    EXPECT_TRUE(engine::readScene(world, R"json({"children": [
      {"name": "Water", "layer": 4, "at": [0, 0.5, 0], "MeshRenderer": {"mesh": {"shape": "plane"}, "materials": [{"shader": "Unlit"}]}},
      {"name": "Eye", "at": [1, 4, -6], "turn": [25, 10, 5], "Camera": {"main": true, "cullingMask": 1023},
        "MMOWaterScript": {"m_kTargetRenderer": "/Water", "ReflectionTextureSize": 64, "ClipPlaneOffset": 0}}]})json",
                                  "scene"));
    run(0.02f);
  }
  // The quality and the shader source outlast the fixture, so they are put back for whatever test
  // runs next.
  ~WaterScriptTest() override {
    engine::renderSettings().setQuality(0);
    engine::setShaderSource({});
  }

  engine::Camera& eye() { return *engine::Camera::main(world); }
  // ADD_FAILURE doesn't end the test and a reference must still be returned, so the main camera
  // stands in.
  engine::Camera& mirror() {
    for (auto* camera : world.findAll<engine::Camera>()) {
      if (camera->mirrored) return *camera;
    }
    ADD_FAILURE() << "there is no mirror";
    return eye();
  }
  const engine::Material& water() { return *world.findObject("Water")->get<engine::Renderer>()->sharedMaterial(); }
};

TEST_F(WaterScriptTest, TheMirrorShowsEachPointWhereItsReflectionLies) {
  for (const Vec3 place : {Vec3(0, 1, 2), Vec3(-1, 2.5f, 5), Vec3(3, 0.6f, 8)}) {
    const Vec3 seen = mirror().worldToViewport(place);
    // The surface lies at 0.5, so a height y reflects to 2 * 0.5 - y: 2.5 becomes -1.5.
    const Vec3 reflected = eye().worldToViewport({place.x, 1 - place.y, place.z});
    EXPECT_NEAR(seen.x, reflected.x, 1e-4f);
    EXPECT_NEAR(seen.y, reflected.y, 1e-4f);
  }
  EXPECT_EQ(water().getTexture("_ReflectionTex"), mirror().target);
  EXPECT_FALSE(mirror().shows(4)) << "water in its own mirror";
  // The mask 1023 has bits 0 to 9 set, so layer 9 is the last one that the main camera shows.
  EXPECT_TRUE(mirror().shows(9));

  // What lies under water is cut off: it comes before the near end.
  const engine::Mat4 picture = mirror().projection() * mirror().viewMatrix();
  // After the division by w the near end is at -1. Heights 0.6 and 0.4 lie just on either side of
  // the surface.
  const auto depth = [&](Vec3 place) {
    const engine::Vec4 point = picture * engine::Vec4(place, 1);
    return point.z / point.w;
  };
  EXPECT_GT(depth({0, 0.6f, 3}), -1);
  EXPECT_LT(depth({0, 0.4f, 3}), -1);
}

TEST_F(WaterScriptTest, SlowDevicesShowPlainWater) {
  auto& script = *eye().object().get<MMOWaterScript>();
  EXPECT_EQ(water().shader()->name(), "EffectsShaders/Cartoon_Water_Code");
  // No step runs between this change and the checks, so the script has to answer at once.
  engine::renderSettings().setQuality(1);
  EXPECT_EQ(water().shader()->name(), "EffectsShaders/Cartoon_Water_Code_Simple");
  EXPECT_FALSE(script.enabled());
  EXPECT_EQ(water().renderQueue(), 2999);
  engine::renderSettings().setQuality(0);
  EXPECT_EQ(water().shader()->name(), "EffectsShaders/Cartoon_Water_Code");
  EXPECT_TRUE(script.enabled());
}

}  // namespace
}  // namespace client
