/*
 * Plays effects built from JSON and checks particles, materials and transforms as time passes.
 * Text goes into the content map, the world's template source reads it from there, and the tests
 * clone the result or put it into a pool. Time moves only through world steps of an eighth of a
 * second. The pools, the effect player and the paused state of the frame timer outlive a world, so
 * the fixture resets them after each test.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/render/camera.h"
#include "engine/render/render_system.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "fixed/frame_timer.h"
#include "foundation/effects/classes.h"
#include "foundation/effects/fx_one_shot_emitter.h"
#include "foundation/effects/fx_param_anim.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/effects/particle_scaler.h"
#include "foundation/object_pooling_manager.h"

using namespace client;
using engine::ParticleSystem;
using engine::SceneObject;
using engine::Vec3;

namespace {

struct EffectsTest : testing::Test {
  EffectsTest() {
    // Classes are registered before any text is read, since the texts name components such as
    // FXOneShotEmitter by their class.
    RegisterEffectClasses();
    engine::RenderSystem::registerComponents();
    world.templates().setSource([this](const std::string& name) -> std::optional<std::string> {
      const auto found = content.find(name);
      return found == content.end() ? std::nullopt : std::optional(found->second);
    });
  }
  ~EffectsTest() override {
    ObjectPoolingManager::ClearPool();
    GameFXPlayer::Instance().Clear();
    // Resumed here as well, so a test that ends while paused doesn't stop the frames of the next
    // one.
    FrameTimer::ResumeFrame();
  }
  // Each call reuses the name "made", so the template built from the previous text is forgotten
  // first. Clones made earlier live on, which lets a test hold several at once.
  SceneObject* make(const std::string& json) {
    content["made"] = json;
    world.templates().forget("made");
    return world.clone(*world.templates().find("made"));
  }
  // Time is rounded up to whole steps: 0.25 takes two, 0.3 would take three. An eighth is exact in
  // binary, so the sum doesn't drift, and the 0.01 keeps a tiny excess in the argument from adding
  // a step.
  void pass(float seconds) {
    for (float done = 0; done < seconds - 0.01f; done += 0.125f) world.step(0.125f, 0);
  }
  // Declared before the world, so the text outlives the world whose template source reads it.
  std::map<std::string, std::string> content;
  engine::World world{engine::Clock::Source::Manual};
  GameFXPlayer& player = GameFXPlayer::Instance();
};

// --- one-shot emitters ---

constexpr const char* kSpark = R"({"FXOneShotEmitter": {}, "ParticleSystem": {"effect": {"bursts": [
    {"time": 0.5, "count": 9}, {"time": 0, "count": 5}]}}, "children": [
    {"name": "plain", "ParticleSystem": {}},
    {"name": "late", "ParticleSystem": {"effect": {"bursts": [{"time": 0.5, "count": 9}]}}},
    {"name": "off", "ParticleSystem": {"effect": {"emission": false}}}]})";

TEST_F(EffectsTest, AnEmitterSendsOutItsBursts) {
  SceneObject* spark = make(kSpark);
  auto* emitter = spark->get<FXOneShotEmitter>();
  // Nothing steps the world between the plays, so no particle dies and the counts add up. Only the
  // burst at time 0 is sent, which gives 5 and then 10; the bursts at 0.5 add nothing. A system
  // without bursts sends one particle a play, and one with emission off sends none.
  for (int play = 1; play <= 2; ++play) {
    // The second play passes a negative scale, which leaves the 2 of the first play in place.
    emitter->Emit({1, 2, 3}, engine::fromEuler({0, 90, 0}), play == 1 ? 2.0f : -1.0f);
    EXPECT_EQ(spark->get<ParticleSystem>()->particleCount(), 5 * play);
    EXPECT_EQ(spark->find<ParticleSystem>("plain")->particleCount(), play);
    EXPECT_EQ(spark->find<ParticleSystem>("late")->particleCount(), 0);
    EXPECT_EQ(spark->find<ParticleSystem>("off")->particleCount(), 0);
    EXPECT_EQ(spark->localScale(), Vec3(2));
  }
  EXPECT_EQ(spark->position(), Vec3(1, 2, 3));
}

TEST_F(EffectsTest, EffectsByName) {
  content["blocks/fx/Spark"] = kSpark;
  content["blocks/fx/Smoke"] = R"({"ParticleSystem": {}})";
  // Adding a known emitter again also succeeds. A template without the component, or a name
  // without a template, is refused.
  EXPECT_TRUE(player.AddFXOneShotEmitter("blocks/fx", "Spark"));
  EXPECT_TRUE(player.AddFXOneShotEmitter("blocks/fx", "Spark"));
  EXPECT_FALSE(player.AddFXOneShotEmitter("blocks/fx", "Smoke"));
  EXPECT_FALSE(player.AddFXOneShotEmitter("blocks/fx", "Nothing"));
  // Spark now has both an emitter and a pool, so the calls below show which is asked first.
  for (const char* name : {"Spark", "Smoke"}) {
    ObjectPoolingManager::CreatePool(*world.templates().find(std::string("blocks/fx/") + name), 1, 1);
  }
  // The parent stands at x = 5 while effects are asked for at x = 1 and x = 2. Their positions
  // come out as asked, so PlayFX takes world positions even when it is given a parent.
  SceneObject* parent = world.create("parent");
  parent->setLocalPosition({5, 0, 0});

  // Null here doesn't mean failure: the emitter played the effect, and only an object from a pool
  // is handed back.
  EXPECT_EQ(player.PlayFX("Spark", {1, 0, 0}, engine::kNoRotation, 3, parent), nullptr);
  ASSERT_EQ(parent->childCount(), 1) << "the emitter comes before the pool";
  EXPECT_EQ(parent->child(0)->position(), Vec3(1, 0, 0));
  EXPECT_EQ(parent->child(0)->localScale(), Vec3(3));

  // A call while frames are paused gives nothing and takes nothing: the single Smoke object is
  // still there for the call after resuming.
  FrameTimer::PauseFrame();
  EXPECT_EQ(player.PlayFX("Smoke", {}, engine::kNoRotation), nullptr);
  FrameTimer::ResumeFrame();
  ParticleSystem* smoke = player.PlayFX("Smoke", {2, 0, 0}, engine::kNoRotation, 2, parent);
  ASSERT_NE(smoke, nullptr);
  EXPECT_TRUE(smoke->object().active());
  EXPECT_EQ(smoke->object().position(), Vec3(2, 0, 0));
  EXPECT_EQ(player.PlayFX("Smoke", {}, engine::kNoRotation), nullptr) << "the pool is empty";
  EXPECT_EQ(player.PlayFX("Unknown", {}, engine::kNoRotation), nullptr);

  // The emitter was hung below this parent and goes with it, so the next Spark has to come from
  // the pool.
  parent->destroyNow();
  EXPECT_NE(player.PlayFX("Spark", {}, engine::kNoRotation), nullptr) << "without its emitter the pool serves";
}

TEST_F(EffectsTest, TakenAwayWhenItsParticlesHaveDied) {
  // Only the tail of an object: each text below opens the brace and puts its own component in
  // front.
  const std::string once = R"("ParticleSystem": {"effect": {"loop": false, "duration": 0.5, "startLifetime": 0.5}}})";
  // A Ref turns false once its object is destroyed, so it can still be asked afterwards, where a
  // plain pointer would dangle.
  engine::Ref<SceneObject> pooled = make(R"({"AutoDestructShuriken": {"OnlyDeactivate": true}, )" + once);
  engine::Ref<SceneObject> single = make(R"({"AutoDestructShuriken": {}, )" + once);
  // Particles sent during the first 0.5 seconds live 0.5 more, so the last is gone after about one
  // second. The checks stand on either side of that, at 0.5 and at 1.75.
  pass(0.5f);
  EXPECT_TRUE(pooled->active() && single);
  pass(1.25f);
  EXPECT_FALSE(pooled->active());
  EXPECT_FALSE(single);
}

// --- animated parameters ---

TEST_F(EffectsTest, StepsOfParameters) {
  // Two steps run one after the other: half a second that grows the object and fades it under
  // another shader, then one of no length that only scales.
  content["shoot/fx/Wave"] = R"({"FXParamAnim": {"sequences": [
      {"fDuration": 0.5, "scaleControl": [{"targetObj": ".", "startScale": [1, 1, 1], "endScale": [3, 3, 3], "speedFactor": 2}],
       "matControl": [{"targetRenderer": ".", "strChangeShaderName": "UnlitTransparent", "useRestore": true,
                       "colorParam": "_Color", "isColorAlpha": true, "startAlpha": 1}]},
      {"fDuration": 0, "scaleControl": [{"targetObj": ".", "startScale": [3, 3, 3], "endScale": [4, 4, 4]}]}]},
      "MeshRenderer": {"materials": [{"shader": "Unlit"}]}})";
  SceneObject* original = world.templates().find("shoot/fx/Wave");
  ASSERT_NE(original, nullptr);
  // The pool holds a single object, so a later request succeeds only if this one has been given
  // back.
  ObjectPoolingManager::CreatePool(*original, 1, 1);
  auto* wave = ObjectPoolingManager::GetObjectFromQueue<FXParamAnim>("Wave");
  wave->Play();
  const auto& material = wave->object().get<engine::Renderer>()->material();
  EXPECT_EQ(material->shader()->name(), "UnlitTransparent");
  // Half of the first step. At speed factor 2 the scale has already reached its end, while the
  // alpha at normal speed is halfway from 1 to 0.
  pass(0.25f);
  EXPECT_TRUE(engine::nearlyEqual(wave->object().localScale(), Vec3(3)));
  EXPECT_NEAR(material->getColor("_Color").a, 0.5f, 0.01f);
  // At 0.625 seconds the first step is over and has put the old shader back, but the object stays
  // on because the second step has yet to show.
  pass(0.375f);
  EXPECT_EQ(material->shader()->name(), "Unlit");
  EXPECT_TRUE(wave->object().active());
  pass(0.25f);
  EXPECT_TRUE(engine::nearlyEqual(wave->object().localScale(), Vec3(4))) << "a step without length shows its end";
  EXPECT_FALSE(wave->object().active());
  EXPECT_NE(ObjectPoolingManager::GetObjectFromQueue("Wave"), nullptr) << "it is back in its pool";
}

TEST_F(EffectsTest, AMeshThatAnimatesItself) {
  // Closes the braces that the three texts below open, so they differ only in delay, looping and
  // duration.
  const std::string common = R"("m_start": {"color": "#000000"}, "m_end": {"position": [4, 0, 0], "colorStrength": 6}},
      "MeshRenderer": {"materials": [{"shader": "Unlit"}]}})";
  engine::Ref<SceneObject> once = make(R"({"EffectBase": {"m_initialDelay": 0.5, )" + common);
  engine::Ref<SceneObject> loop = make(R"({"EffectBase": {"m_loopingMode": 1, )" + common);
  engine::Ref<SceneObject> flash = make(R"({"EffectBase": {"m_animationDuration": 0, )" + common);
  auto* renderer = once->get<engine::Renderer>();
  pass(0.375f);
  EXPECT_FALSE(renderer->enabled());
  // One second in all, less the delay of 0.5, is half of the default run of one second. So x is
  // half of 4, the red is half of full, and the strength is 4, midway between an unset start of 2
  // and the end of 6.
  pass(0.625f);
  EXPECT_TRUE(renderer->enabled());
  EXPECT_NEAR(once->localPosition().x, 2, 0.01f);
  EXPECT_NEAR(renderer->material()->getColor("_TintColor").r, 0.5f, 0.01f);
  EXPECT_NEAR(renderer->material()->getFloat("_ColorStrength"), 4, 0.01f);
  EXPECT_FALSE(flash);
  // Two seconds in all. The delayed mesh ended at 1.5 and was destroyed, while the looping one is
  // still there, short of its end at x = 4.
  pass(1);
  EXPECT_FALSE(once);
  EXPECT_TRUE(loop);
  EXPECT_LT(loop->localPosition().x, 3.9f) << "it has begun anew";
}

TEST_F(EffectsTest, AMeshFacesTheCamera) {
  // Seen from a mesh at the origin, the camera lies along (1, 0, 1), so that direction is the
  // expected forward. With three axes frozen the mesh keeps its first one.
  make(R"({"Camera": {"main": true}})")->setPosition({10, 0, 10});
  SceneObject* free = make(R"({"EffectBase": {"m_loopingMode": 1}})");
  SceneObject* frozen = make(R"({"EffectBase": {"m_loopingMode": 1, "m_freezeRotationX": true,
                                "m_freezeRotationY": true, "m_freezeRotationZ": true}})");
  pass(0.25f);
  EXPECT_TRUE(engine::nearlyEqual(free->forward(), engine::normalizedOrZero({1, 0, 1})));
  EXPECT_TRUE(engine::nearlyEqual(frozen->forward(), engine::kForward));
}

// --- sizes ---

TEST_F(EffectsTest, ParticlesGrowInProportion) {
  const char* json = R"({"ParticleSystem": {}, "children": [{"name": "part", "at": [1, 0, 0], "ParticleSystem":
      {"effect": {"startSize": [1, 2], "velocity": {"on": true, "x": 1}, "space": "World"}}}]})";
  SceneObject* byObject = make(json);
  // Multiplies what is there, so two calls make 4, and the flag takes the children along.
  for (int i = 0; i < 2; ++i) ParticleScaler::ScaleByTransform(*byObject, 2, true);
  EXPECT_EQ(byObject->find("part")->localScale(), Vec3(4));
  // Sets the scale instead of multiplying it, so a second call changes nothing. Without the flag
  // the child keeps its 4.
  for (int i = 0; i < 2; ++i) ParticleScaler::ScaleByTransformJustSet(*byObject, 2, false);
  EXPECT_EQ(byObject->localScale(), Vec3(2));
  EXPECT_EQ(byObject->find("part")->localScale(), Vec3(4));

  SceneObject* bySize = make(json);
  // Changes the particle settings and the child's offset, not the transform scale: the offset goes
  // from 1 to 2, the sizes from 1 and 2 to 2 and 4, and the velocity from 1 to 2.
  ParticleScaler::Scale(*bySize->get<ParticleSystem>(), 2, true);
  // A reference to the live settings, so the check after the second call sees what that call left.
  const engine::ParticleSettings& part = bySize->find<ParticleSystem>("part")->settings();
  EXPECT_EQ(bySize->find("part")->localPosition(), Vec3(2, 0, 0));
  EXPECT_EQ(part.startSize.constantMin, 2);
  EXPECT_EQ(part.startSize.constantMax, 4);
  EXPECT_EQ(part.velocity.x.at(0, 0), 2);
  EXPECT_EQ(part.noiseFrequency, 0.25f);
  // A factor of zero leaves the noise frequency alone, where dividing by it would have no finite
  // result.
  ParticleScaler::Scale(*bySize->get<ParticleSystem>(), 0, true);
  EXPECT_EQ(part.noiseFrequency, 0.25f);
}

}  // namespace
