/*
 * Loads textures, sprites and shaders by name through a source function that maps a path to the
 * file's content. One test serves made-up pictures and descriptions from memory, the other the
 * real content folder with an offscreen window as its device. Both read the captured log to tell a
 * silent default from a reported mistake.
 */
#include "engine/render/assets.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/graphics/image.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"

namespace engine {
namespace {

struct AssetsTest : testing::Test {
  // The assets and the source belong to no test object, so they would reach into the next test if
  // they weren't cleared.
  ~AssetsTest() override {
    dropAllAssets();
    setAssetSource({});
  }
};

TEST_F(AssetsTest, PicturesAreReadAsTheirDescriptionsSay) {
  setAssetSource([](const std::string& path) -> std::optional<std::string> {
    if (path == "grass.png.json") return R"({"wrap": "Repeat", "filter": "Point"})";
    // A misspelled wrap: the texture falls back to Clamp and the log names the description file.
    if (path == "odd.png.json") return R"({"wrap": "Rapeat"})";
    return path.ends_with(".png") ? std::optional(encodePng(Image(2, 2))) : std::nullopt;
  });
  // The name has no ending, while the source knows only the one with .png, so the lookup adds it.
  const auto grass = findTexture("grass");
  EXPECT_TRUE(findSprite("grass"));
  EXPECT_EQ(grass->wrap(), TextureWrap::Repeat) << "also after it was a sprite";
  EXPECT_EQ(grass->filter(), TextureFilter::Point);

  const LogCapture log;
  EXPECT_EQ(findTexture("plain.png")->wrap(), TextureWrap::Clamp);
  // A picture without a description is normal and logs nothing. This is checked before the odd one
  // adds its report.
  EXPECT_EQ(log.text(), "");
  EXPECT_EQ(findTexture("odd")->wrap(), TextureWrap::Clamp);
  EXPECT_TRUE(log.contains("odd.png.json")) << log.text();
}

// Content is made without a device, so this is where the code of its shaders is compiled.
TEST_F(AssetsTest, TheDeviceTakesEveryShaderOfTheContent) {
  const auto window = Window::open({.width = 8, .height = 8, .offscreen = true});
  ASSERT_TRUE(window);
  const std::string folder = CLIENT_ROOT "/content/";
  setAssetSource([folder](const std::string& path) { return readFile(folder + path); });
  int count = 0;
  const LogCapture log;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder + "shaders")) {
    const std::string file = std::filesystem::relative(entry.path(), folder + "shaders").string();
    // Files ending in .inc.glsl are not looked up as shaders of their own.
    if (!entry.is_regular_file() || file.ends_with(".inc.glsl")) continue;
    const auto shader = findShader(file.substr(0, file.rfind('.')));
    ASSERT_TRUE(shader) << file;
    for (std::size_t keyword = 0; keyword <= shader->keywords().size(); ++keyword) {
      // Tries no keyword first and then each one alone: three keywords give the bits 0, 1, 2 and
      // 4. Combinations are not compiled here.
      const std::uint32_t bits = keyword == 0 ? 0 : 1u << (keyword - 1);
      for (int pass = 0; pass < static_cast<int>(shader->passes().size()); ++pass) {
        EXPECT_NE(shader->program(pass, bits, false), nullptr) << file;
        EXPECT_NE(shader->program(pass, bits, true), nullptr) << file;
      }
    }
    ++count;
  }
  // Without this an empty folder would pass, since the loop would check nothing.
  EXPECT_GT(count, 5);
  EXPECT_EQ(log.text(), "");
}

}  // namespace
}  // namespace engine
