/*
 * Checks what a run looks and sounds like: camera, landscapes, materials, effects, throws, points
 * and sounds. The fixture reads objects from JSON text, and a test either clones one into the
 * world or makes a pool of it, from which the game code later takes objects by name. Time moves on
 * through show(), which steps the world in tenths of a second, or through the inherited frame()
 * and frames(). The tests then read the state of the renderers, so a pool must exist before the
 * call that names it, and whatever builds up over time is read after a step.
 */
#include <cmath>
#include <memory>
#include <string>

#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/text_mesh.h"
#include "engine/render/trail_renderer.h"
#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/tree_reader.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/actor/material_control.h"
#include "games/run/actor/run_fx.h"
#include "games/run/actor/run_projectile.h"
#include "games/run/actor/run_score_effect.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/track/run_camera.h"
#include "tests/games/run/track/track_test.h"

namespace client {
namespace {

struct RunPicture : TrackTest {
  RunPicture() {
    // The templates below name these components as keys, so the classes are registered before a
    // test reads its first template.
    engine::registerClasses<engine::SpriteRenderer, engine::Camera, engine::ParticleSystem, engine::TextMesh,
                            engine::TrailRenderer>();
  }
  // Returns the clone that stands in the world, not the template, so the same text can be read
  // again for a second object.
  engine::SceneObject& add(const std::string& text) {
    return *world.clone(*engine::readTemplate(world, text, "trial"));
  }
  // The pool goes by the name in the text and hands out at most this many objects. With 1, a
  // second request fails while the first object is still out.
  void pool(const std::string& text, int most) {
    ObjectPoolingManager::CreatePool(*engine::readTemplate(world, text, "trial"), 0, most);
  }
  static engine::SpriteRenderer& sprite(const engine::SceneObject& object) {
    // Objects that are switched off count too, so a picture can still be looked at after it has
    // left.
    return *object.getBelow<engine::SpriteRenderer>(engine::Include::Inactive);
  }
  void show(float seconds) {
    // Rounding gives a whole number of steps whatever the float makes of the decimal: 0.3 gives
    // three steps of 0.1.
    for (auto tenths = std::lround(10 * seconds); tenths > 0; --tenths) world.step(0.1f, 0);
  }
  // Starts after the name and closes the object, so a caller puts the opening brace and the name
  // in front. The cloud's alpha of 80 in hex is 128/255, about 0.5.
  static constexpr const char* kSky = R"("RunBackground2": {"MinPositionX": -10, "CycleX": 20}, "children": [
      {"name": "Far", "RunBackgroundLayer": {"PositionScaleX": -0.5}, "children": [
        {"name": "Cloud", "at": [3, 2, 0], "SpriteRenderer": {"color": "#FFFFFF80"}}]}]})";
};

TEST_F(RunPicture, TheCameraGoesAlongWithItsRunner) {
  RunCamera& camera = *add(R"({"name": "Eye", "Camera": {}, "RunCamera": {}})").get<RunCamera>();
  camera.SetTarget(*runner);
  const auto x = [&camera] { return camera.GetPosition().X.AsFloat(); };
  // While the runner is ready the camera rests at its start of 3.5, although he already stands at
  // 10.
  runner->ready = true;
  runner->place({IFloat::iTen, IFloat::iTen});
  frames(50);
  EXPECT_EQ(x(), 3.5f);
  runner->ready = false;
  // 3.5 ahead of -10 would be -6.5, but the start is the lower limit.
  runner->place({IFloat::Create(-10), IFloat::iTen});
  frames(50);
  EXPECT_NEAR(x(), 3.5f, 0.01f) << "it never goes back behind its start";
  runner->place({IFloat::iTen, IFloat::iTen});
  frames(50);
  EXPECT_NEAR(x(), 13.5f, 0.01f);
  runner->speed = IFloat::i30;
  // The distance is checked in each frame, so a lag that grew with time would fail as well as a
  // single jerk.
  for (int i = 0; i < 1500; ++i) {
    frame();
    ASSERT_NEAR(x(), runner->GetPosition().X.AsFloat() + 3.5f, 1.2f) << i;
  }
  // The runner was placed at height 10, yet the camera keeps its own height.
  EXPECT_NEAR(camera.GetPosition().Y.AsFloat(), 2.26f, 0.001f);
}

TEST_F(RunPicture, ALandscapeGoesRoundAndLeavesBeforeTheNext) {
  engine::SceneObject& eye = add(R"({"name": "Eye", "Camera": {}, "RunCamera": {}})");
  RunCamera& camera = *eye.get<RunCamera>();
  // Two are needed, because the old landscape is still fading when the next one is already there.
  pool(std::string(R"({"name": "Sky", )") + kSky, 2);
  EXPECT_FALSE(camera.SetBackground(""));
  ASSERT_TRUE(camera.SetBackground("Sky"));
  const engine::SceneObject& first = *eye.child(0);
  const engine::SceneObject& cloud = sprite(first).object();
  show(0.1f);
  // The cloud moves by -0.5 of the camera's way and wraps into the 20 units from -10. At 25.9 it
  // is at 3 - 12.95 = -9.95; at 26.1 it would be at -10.05 and comes in again at 9.95. At 4000, 3
  // - 2000 wraps a hundred times, back to 3.
  for (const auto& [way, place] : {std::pair{10.0f, -2.0f}, {25.9f, -9.95f}, {26.1f, 9.95f}, {4000.0f, 3.0f}}) {
    eye.setPosition({way, 0, 0});
    show(0.1f);
    EXPECT_NEAR(cloud.localPosition().x, place, 0.01f) << way;
    EXPECT_EQ(cloud.localPosition().y, 2);
  }
  // Taken before the change, for the old picture fades from then on.
  const float alpha = sprite(first).color().a;
  camera.SetBackground("Sky");
  ASSERT_EQ(eye.childCount(), 2);
  // The old one is now drawn in front, at 50, and thins out over the new one, which has its full
  // strength from the beginning. So no gap shows between them.
  show(0.3f);
  EXPECT_EQ(sprite(first).sortingOrder(), 50);
  EXPECT_EQ(sprite(*eye.child(1)).sortingOrder(), 0);
  EXPECT_LT(sprite(first).color().a, alpha);
  EXPECT_EQ(sprite(*eye.child(1)).color().a, alpha);
  show(0.6f);
  EXPECT_FALSE(first.active());
  // The object that left comes out of the pool again. Its order and alpha must be back to what
  // they were, or it would start faded and in front.
  camera.SetBackground("Sky");
  show(0.1f);
  EXPECT_TRUE(first.active());
  EXPECT_EQ(sprite(first).sortingOrder(), 0);
  EXPECT_EQ(sprite(first).color().a, alpha);
}

TEST_F(RunPicture, ABackdropComesAndGoesHoweverOftenItIsCalled) {
  // kSky closes the object called Black; the brackets after it close the list of children and then
  // Eye.
  engine::SceneObject& eye = add(std::string(R"({"name": "Eye", "Camera": {}, "RunCamera": {}, "children": [
      {"name": "Black", )") + kSky +
                                 "]}");
  const RunCamera& camera = *eye.get<RunCamera>();
  const engine::SceneObject& black = *eye.child(0);
  EXPECT_FALSE(black.active());
  // Each round has to end where it began. Both calls are repeated, the first one during the fade
  // and the second one when the backdrop is already off, and neither may upset what follows.
  for (int round = 0; round < 3; ++round) {
    camera.ShowBlackBackground(true);
    show(0.2f);
    EXPECT_TRUE(black.active());
    EXPECT_LT(sprite(black).color().a, 0.2f) << "it comes slowly";
    camera.ShowBlackBackground(true);
    show(0.8f);
    EXPECT_EQ(sprite(black).sortingOrder(), 0);
    camera.ShowBlackBackground(false);
    show(0.9f);
    EXPECT_FALSE(black.active());
    camera.ShowBlackBackground(false);
  }
}

TEST_F(RunPicture, MaterialsChangeForOneObjectAlone) {
  // Both objects start with this one material. If a control changed it in place, the second object
  // would change along with the first.
  const auto shared = std::make_shared<engine::Material>(engine::Shader::parse(
      "Pale", "@property _Alpha float 1\n@property _AmbientColor color 1 1 1 0.5\n@vertex\n;\n@fragment\n;\n"));
  const auto make = [&](bool hidden) -> engine::SceneObject& {
    engine::SceneObject& thing = add(R"({"name": "Thing", "SpriteRenderer": {}, "children": [
        {"name": "More", "SpriteRenderer": {}}]})");
    thing.get<engine::SpriteRenderer>()->setSharedMaterial(shared);
    // Set before the control is added, so a hidden child is hidden from the start, and showing the
    // whole object must not bring it out.
    thing.child(0)->get<engine::SpriteRenderer>()->setEnabled(!hidden);
    thing.add<MaterialControl>();
    return thing;
  };
  engine::SceneObject &first = make(true), &second = make(false);
  auto& control = *first.get<MaterialControl>();
  control.SetAlpha(0.25f);
  control.SetAmbientColor({1, 0, 0, 1});
  control.AddRenderQueue(10);
  control.SetVisible(false);
  control.SetVisible(true);
  EXPECT_FALSE(first.child(0)->get<engine::SpriteRenderer>()->enabled()) << "it was hidden before";
  const engine::PropertyId alpha("_Alpha"), ambient("_AmbientColor");
  const auto look = [](const engine::SceneObject& thing) {
    return thing.get<engine::SpriteRenderer>()->sharedMaterial();
  };
  EXPECT_EQ(look(first)->getFloat(alpha), 0.25f);
  // The red is taken over, but alpha stays at the property's 0.5 instead of the 1 that was passed.
  EXPECT_EQ(look(first)->getColor(ambient), (engine::Color{1, 0, 0, 0.5f}));
  EXPECT_EQ(look(first)->renderQueue(), look(second)->renderQueue() + 10);
  EXPECT_EQ(look(second)->getFloat(alpha), 1);
}

TEST_F(RunPicture, AnEffectIsAsWideAsItsCarrierAndGoesBack) {
  pool(R"({"name": "Dust", "at": [0, 1, 0], "ParticleSystem": {}, "children": [
      {"name": "Band", "TrailRenderer": {}}]})",
       1);
  engine::SceneObject& carrier = add(R"({"name": "Carrier", "at": [5, 0, 0], "size": [2, 2, 2]})");
  EXPECT_FALSE(RunUtil::PlayFX("gone", {0, 0, 0}));
  const engine::Ref<RunFX> effect = RunUtil::PlayFX_Attach("Dust", carrier);
  ASSERT_TRUE(effect);
  EXPECT_FALSE(RunUtil::PlayFX("Dust", {0, 0, 0})) << "there is one only";
  const engine::SceneObject& dust = effect->GetParticles()->object();
  const auto* band = dust.getBelow<engine::TrailRenderer>();
  // Read before the first step, while the band still has its own width; the step below scales it
  // to the carrier's size of 2.
  const float width = band->startWidth();
  // The carrier's size also stretches the offset of the effect: 0 + 2 * 1 = 2 in height.
  EXPECT_EQ(dust.position(), engine::Vec3(5, 2, 0));
  show(0.1f);
  EXPECT_EQ(band->startWidth(), 2 * width);
  effect->Stop();
  for (int i = 0; i < 3; ++i) {
    show(0.1f);
    frame();
  }
  // The Ref is empty by now, but dust and band can still be read, because the pool keeps the
  // object.
  EXPECT_FALSE(effect || dust.active() || dust.parent());
  // If the width weren't put back, it would double again with the next carrier of this size.
  EXPECT_EQ(band->startWidth(), width);
  EXPECT_TRUE(RunUtil::PlayFX("Dust", {0, 0, 0}));
}

TEST_F(RunPicture, AThrowFollowsItsBlockAsLongAsThatLives) {
  tables.texts["RunBlockExtra"] = R"({"ids": ["ball"], "datas": [{}]})";
  block("ball", "", "", 1);
  pool(R"({"name": "Comet", "ParticleSystem": {}, "RunProjectile": {"Duration": 1}})", 1);
  RunBlock& ball = put("ball", 2, 0);
  frame();
  const engine::SceneObject& comet = RunUtil::PlayFX("Comet", {0, 0, 0})->GetParticles()->object();
  comet.get<RunProjectile>()->Initialize(KeptBlock(&ball), {0, 9, 0}, *runner);
  // The throw aims at where the block is now, not where it was at the start: half of the 1 second
  // leads halfway to 4.
  ball.SetPosition(IVector3::Create(4, 0, 0));
  show(0.5f);
  EXPECT_NEAR(comet.position().x, 2, 0.01f);
  ball.ChangeState(eRunActorState::Despawn);
  // The same memory now holds a new ball at -20. KeptBlock has to tell the two lives apart; a bare
  // pointer would lead the comet to -20 instead of on to 4.
  ASSERT_EQ(&put("ball", -20, 0), &ball);
  frame();
  show(0.6f);
  EXPECT_NEAR(comet.position().x, 4, 0.01f);
  EXPECT_NEAR(comet.position().y, 0, 0.01f);
}

TEST_F(RunPicture, WidePicturesScroll) {
  engine::SceneObject& hills = *engine::readTemplate(world, R"({"name": "Hills",
      "RunBackground": {"OffsetScales": [0.25]}, "children": [{"name": "Near", "SpriteRenderer": {}},
      {"name": "Still", "SpriteRenderer": {}}]})",
                                                     "trial");
  // The offset is held by the material, so each picture gets its own; with a common one Still
  // would seem to scroll too. This happens on the template, before the pool is made from it.
  for (const auto& child : hills.children()) {
    child->get<engine::SpriteRenderer>()->setSharedMaterial(std::make_shared<engine::Material>());
  }
  ObjectPoolingManager::CreatePool(hills, 0, 1);
  engine::SceneObject& eye = add(R"({"name": "Eye", "Camera": {}, "RunCamera": {}})");
  eye.get<RunCamera>()->SetBackground("Hills");
  show(0.1f);
  eye.setPosition({8, 0, 0});
  show(0.1f);
  const auto offset = [&eye](int picture) {
    return eye.child(0)->child(picture)->get<engine::SpriteRenderer>()->sharedMaterial()->textureOffset().x;
  };
  // 8 * 0.25 = 2. Still has no entry in OffsetScales and stays.
  EXPECT_EQ(offset(0), 2);
  EXPECT_EQ(offset(1), 0);
}

TEST_F(RunPicture, PointsRiseWhereTheyWereWon) {
  for (const char* name : {"Default", "Special", "Obstacle"}) {
    pool(std::string(R"({"name": "ScoreEffect_)") + name + R"(", "RunScoreEffect": {}, "children": [
        {"name": "Text", "size": [2, 2, 2], "TextMesh": {}}]})",
         1);
  }
  struct Row {
    eRunBlockType type;
    eRunItemType item;
    int score;
    float multiplier, size;  // of the text
    const char *shown, *special;
  };
  // Finds the text of an effect that is out at the moment, and gives null once the effect is back
  // in its pool.
  const auto text = [this](const char* name) {
    for (const auto* effect : world.findAll<RunScoreEffect>()) {
      if (effect->object().name() == std::string("ScoreEffect_") + name)
        return effect->object().getBelow<engine::TextMesh>();
    }
    return static_cast<engine::TextMesh*>(nullptr);
  };
  // The text's own size is 2, and the rows expect 1.2, 1, 1 and 1.4 times that. The second row
  // gets the object of the first again, so the 2.4 must have been undone. The magnet brings a
  // second effect beside the usual one.
  for (const Row& row : {Row{eRunBlockType::Item, eRunItemType::Score_3, 30, 1, 2.4f, "Default", nullptr},
                         Row{eRunBlockType::Item, eRunItemType::Score_1, 5, 1, 2, "Default", nullptr},
                         Row{eRunBlockType::Item, eRunItemType::Special_Magnet, 30, 0, 2, "Default", "Special"},
                         Row{eRunBlockType::Obstacle, eRunItemType::None, 100, 2, 2.8f, "Obstacle", nullptr}}) {
    RunUtil::SpawnScoreEffect(row.type, row.item, {3, 1, 0}, row.score, IFloat::Create(row.multiplier));
    const engine::TextMesh* shown = text(row.shown);
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->text(), "+" + std::to_string(row.score));
    EXPECT_NEAR(shown->object().localScale().x, row.size, 0.01f);
    EXPECT_EQ(shown->object().position(), engine::Vec3(3, 1, 0));
    EXPECT_EQ(text("Special") != nullptr, row.special != nullptr);
    show(0.1f);
    EXPECT_TRUE(text(row.shown));
    // After 0.3 seconds in all the effect has left, which also frees the pool's one object for the
    // next row.
    show(0.2f);
    EXPECT_FALSE(text(row.shown) || text("Special"));
  }
}

TEST_F(RunPicture, OnlyTheOwnRunnerIsHeard) {
  // 1 and 4 are complete, 2 has no volume and 3 no name; 0 and 5, asked for below, aren't in the
  // table.
  tables.texts["RunSound"] = R"({"sfxData": [{"index": 1, "name": "hop", "volume": 1}, {"index": 2, "name": "hop"},
      {"index": 3, "volume": 1}, {"index": 4, "name": "hop", "volume": 1, "delay": 0.5}]})";
  for (const int index : {0, 1, 2, 3, 4, 5}) {
    const auto sound = static_cast<eRunSFXIndex>(index);
    const bool heard = index == 1 || index == 4;
    runner->setMine(false);
    EXPECT_FALSE(RunUtil::PlaySFX(sound, runner)) << index;
    runner->setMine(true);
    EXPECT_EQ(RunUtil::PlaySFX(sound, runner), heard) << index;
    // No runner at all counts like the own one. Sound 4 answers true at once, in spite of its
    // delay.
    EXPECT_EQ(RunUtil::PlaySFX(sound, nullptr), heard) << index;
  }
}

}  // namespace
}  // namespace client
