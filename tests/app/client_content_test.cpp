/*
 * Asks for a template, a picture and a shader before and after their bundles are downloaded from a
 * local server. A miss must be logged no more than once, yet must not be remembered as final,
 * since the same names have to be found later.
 */
#include "app/client_content.h"

#include "engine/core/log.h"
#include "engine/graphics/image.h"
#include "engine/graphics/shader.h"
#include "engine/render/assets.h"
#include "engine/scene/templates.h"
#include "tests/shell/content_fixture.h"

namespace client {
namespace {

TEST_F(ContentTest, WhatWasMissingIsFoundOnceItsBundleHasCome) {
  serveBundle("run/fx", "Spark.json", R"({"children": [{"name": "Light"}]})");
  serveBundle("run/pictures", "Dot.png", engine::encodePng(engine::Image(2, 2, {255, 0, 0, 255})));
  serveBundle("shaders", "Glow.glsl", "@like Particle\n@blend add\n");
  // Given a folder of its own name under the temporary directory, so that the three things can
  // come only from the bundles.
  const ClientContent content(world, testing::TempDir() + "no_content", ClientContent::Bundles::Downloaded);
  {
    const engine::LogCapture log;
    // Three rounds show that repeated misses add no lines. The missing shader leaves no line here
    // at all.
    for (int i = 0; i < 3; ++i) {
      EXPECT_EQ(world.templates().find("run/fx/Spark"), nullptr);
      EXPECT_EQ(engine::findTexture("run/pictures/Dot"), nullptr);
      EXPECT_EQ(engine::findShader("Glow"), nullptr);
    }
    EXPECT_EQ(log.text(), "There is no template \"run/fx/Spark\"\nmissing: run/pictures/Dot.png\n") << "once each";
  }
  AssetBundleManager& bundles = AssetBundleManager::Instance();
  bundles.m_AssetBundleManifest = manifest;
  bundles.m_BaseDownloadingURL = server.address() + kFolder;
  for (const char* bundle : {"run/fx", "run/pictures", "shaders"}) {
    bundles.LoadAssetBundle(bundle);
    // Waits for each bundle before the next is asked for; the lookups below rely on all three.
    ASSERT_TRUE(waitFor([&] { return bundles.IsLoaded(bundle); }));
  }
  const engine::SceneObject* spark = world.templates().find("run/fx/Spark");
  ASSERT_NE(spark, nullptr);
  EXPECT_NE(spark->find("Light"), nullptr);
  EXPECT_NE(engine::findTexture("run/pictures/Dot"), nullptr);
  EXPECT_NE(engine::findShader("Glow"), nullptr);
}

}  // namespace
}  // namespace client
