/*
 * Announces times of day and weather and checks what follows: fog and light, a shader value,
 * objects that appear, rain and its sound. The scene text describes a day, a night with its own
 * rain settings and one season, and connects them to switches that show objects. The last
 * announcement outlives the scene, which lets a test tear one down and open the next; for the same
 * reason it has to be forgotten before and after each test.
 */
#include <gtest/gtest.h>

#include "engine/graphics/material.h"
#include "engine/render/particle_system.h"
#include "engine/render/render_settings.h"
#include "engine/render/render_system.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "foundation/scene/classes.h"
#include "foundation/scene/scene_helpers.h"
#include "foundation/sound/sound_manager.h"
#include "shell/server_info/server_info.h"
#include "tests/village/actors/actor_world.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/sky/classes.h"
#include "village/sky/mmo_time_of_day.h"

namespace client {
namespace {

// Fog ends at 100 by day and at 50 by night, which gives the fade a range to measure. The night's
// single weather entry brings the fog's start from 10 to 4 in rain. The activation texts give the
// path of an object and, after the colon, the operation to call on it.
constexpr const char* kScene = R"json({"children": [
  {"name": "Sun", "Light": {"color": "#FFFFFF"}},
  {"name": "Fireflies"}, {"name": "Snowmen"},
  {"name": "Night", "ObjectSwitch": {"targets": ["/Fireflies"]}},
  {"name": "Winter", "ObjectSwitch": {"targets": ["/Snowmen"]}},
  {"name": "Air", "MMOTimeOfDay": {"mainLight": "/Sun", "weatherFX": ["template:rain"],
    "dataList": [
      {"key": "Day", "fogOn": false, "fogStart": 20, "fogEnd": 100, "skyColor": "#FFFFFF", "lightColor": "#FFFFFF"},
      {"key": "Night", "fogOn": true, "fogColor": "#000080", "fogStart": 10, "fogEnd": 50, "skyColor": "#000000",
        "lightColor": "#202040", "weatherData": [{"fogOn": true, "fogStart": 4, "lightColor": "#000000"}],
        "onActivate": "/Night:Show", "onDeactivate": "/Night:Hide"}],
    "seasonList": [{"id": 1, "onActivate": "/Winter:Show", "onDeactivate": "/Winter:Hide"}]}}]})json";

struct TimeOfDayTest : testing::Test, ActorWorld {
  TimeOfDayTest() {
    engine::RenderSystem::registerComponents();
    RegisterSceneHelperClasses();
    RegisterVillageSkyClasses();
    MMOTimeOfDay::Forget();
    engine::renderSettings().lighting = {};
    // The scene refers to this template by name, so it is added before open().
    engine::SceneObject* rain = engine::readTemplate(world, R"({"ParticleSystem": {}})", "rain");
    world.templates().add("rain", *rain);
    open();
  }
  ~TimeOfDayTest() override { MMOTimeOfDay::Forget(); }

  // ASSERT_TRUE returns from the function it stands in and needs one without a result, so it can't
  // be written in the constructor itself. The short run lets the new objects start.
  void open() {
    ASSERT_TRUE(engine::readScene(world, kScene, "scene"));
    run(0.02f);
  }
  // The objects asked for are in the scene text from the start, so finding none means that it is
  // hidden.
  bool shows(const char* name) const { return world.findObject(name) != nullptr; }

  // Resetting the lighting assigns to the same object, so this reference keeps showing the current
  // values.
  const engine::Lighting& light = engine::renderSettings().lighting;
};

TEST_F(TimeOfDayTest, TheFirstNewsShowsAtOnceAndLaterOnesFadeIn) {
  int changes = 0;
  const int listener = MMOTimeOfDay::onDayChanged.add([&changes](bool) { ++changes; });
  EXPECT_TRUE(MMOTimeOfDay::IsDay());
  EXPECT_FALSE(shows("Fireflies"));

  // The first announcement has nothing to fade from, so the night's values are there without any
  // time passing.
  MMOTimeOfDay::Change(false, eMMOWeather::Default);
  EXPECT_FALSE(MMOTimeOfDay::IsDay());
  EXPECT_EQ(light.fog.end, 50);
  EXPECT_TRUE(light.fog.on && shows("Fireflies"));

  // The switch hides its object at once, while the fog's end moves from 50 to 100 over about two
  // seconds. It is between 60 and 95 after one second and exactly 100 after 2.2.
  MMOTimeOfDay::Change(true, eMMOWeather::Default);
  EXPECT_FALSE(shows("Fireflies"));
  run(1);
  EXPECT_GT(light.fog.end, 60);
  EXPECT_LT(light.fog.end, 95);
  EXPECT_TRUE(light.fog.on) << "until the fade is over";
  run(1.2f);
  EXPECT_EQ(light.fog.end, 100);
  EXPECT_EQ(light.ambientSky, (engine::Color{1, 1, 1, 1})) << "exactly";
  EXPECT_FALSE(light.fog.on);

  MMOTimeOfDay::Change(true, eMMOWeather::Snow);
  EXPECT_EQ(changes, 2) << "the weather alone is no new day";
  // The listener refers to a local counter and the event is static, so it must be removed before
  // the test returns.
  MMOTimeOfDay::onDayChanged.remove(listener);
}

TEST_F(TimeOfDayTest, TheNextSceneBeginsAsTheLastOneEnded) {
  MMOTimeOfDay::Change(false, eMMOWeather::Rain);
  EXPECT_EQ(light.fog.start, 4) << "rain is thicker";
  const auto wetness = [] { return engine::globalSettings().getVector("_Weather").x; };
  EXPECT_EQ(wetness(), 1);
  // With the scene gone the wetness falls to 0, but the announced rain is kept. The second scene
  // takes it up without another call to Change, fog start and wetness included.
  for (const auto& root : world.roots()) root->destroy();
  run(0.02f);
  EXPECT_EQ(wetness(), 0) << "indoors it doesn't rain";
  engine::renderSettings().lighting = {};
  // The season is set just for the opening of the scene and put back afterwards, because it is
  // static and would reach other tests.
  ServerInfo::ms_iSeasonTheme = 1;
  open();
  ServerInfo::ms_iSeasonTheme = 0;
  EXPECT_EQ(light.fog.start, 4);
  EXPECT_EQ(wetness(), 1);
  EXPECT_TRUE(shows("Snowmen"));
}

TEST_F(TimeOfDayTest, RainFollowsThePlayer) {
  auto& player = actor<MMOActorLocalPlayer>({3, 0, 0});
  MMOActorManager::ms_kLocalPlayer = &player;
  MMOTimeOfDay::Change(true, eMMOWeather::Rain);
  // The rain is found below the player's own object, and so moves along with it. Better weather
  // stops the emission but leaves the particle system in place.
  auto* rain = player.object().getBelow<engine::ParticleSystem>();
  ASSERT_TRUE(rain && rain->emitting());
  MMOTimeOfDay::Change(true, eMMOWeather::Default);
  EXPECT_FALSE(rain->emitting());
  MMOTimeOfDay::Change(true, eMMOWeather::Snow);  // which this scene can't show
}

TEST_F(TimeOfDayTest, TheRainIsHeardInItsSceneOnly) {
  // Every name yields an empty clip here, so no sound files are needed. The source is shared by
  // all tests and is cleared again at the end.
  engine::SharedAssets<engine::AudioClip>::setSource([](const std::string& name) {
    auto clip = std::make_shared<engine::AudioClip>();
    clip->name = name;
    return clip;
  });
  const auto& sound = *SoundManager::Instance()->object().find<engine::AudioSource>("AmbientAudioSource0");
  MMOTimeOfDay::Change(true, eMMOWeather::Rain);
  EXPECT_TRUE(sound.playing());
  // The audio source belongs to the sound manager and not to the scene, so the rain has to be
  // stopped when its object goes.
  world.findObject("Air")->destroy();
  run(0.02f);
  EXPECT_FALSE(sound.playing());
  engine::SharedAssets<engine::AudioClip>::setSource({});
}

}  // namespace
}  // namespace client
