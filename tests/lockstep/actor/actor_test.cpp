/*
 * Runs an actor with a few states of its own through the animation states, the blending of clips,
 * the scene pose, the list of actors and the end of an effect. The fixture builds the hero from a
 * template and gives him his clips before the states begin. After that only run() moves the
 * animation on, by counted frames of the game and not by the world's clock, so each test can say
 * in which frame something happens.
 */
#include "lockstep/actor/actor.h"

#include <gtest/gtest.h>

#include "engine/animation/clip_reader.h"
#include "engine/render/particle_system.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "foundation/object_pooling_manager.h"
#include "lockstep/actor/action_game_manager.h"
#include "lockstep/actor/actor_ani_states.h"
#include "lockstep/actor/ani_state_base_blend.h"
#include "lockstep/actor/animation_controller.h"
#include "lockstep/actor/process_fx_auto_destroy.h"
#include "lockstep/actor/scrolling_ground.h"

namespace client {
namespace {

using State = eActorAnimationState;
using Motion = eActorAnimationDefine;

// Each clip lasts one second, which is fifty frames of 0.02 seconds at speed one and twenty-five
// at speed two.
constexpr const char* kClips = R"({"idle_01": {"length": 1, "wrap": "Loop"}, "damage": {"length": 1, "wrap": "Once"},
  "run": {"length": 1, "wrap": "Loop"}, "attack1": {"length": 1, "wrap": "Once"}})";

struct Running : AniStateBase_Blend {
  explicit Running(ActorAniStateGlobalProperty& kProperty)
      : AniStateBase_Blend(State::ACTOR_ANISTATE_LOCOMOTION, kProperty) {}
  // The result tells the actor whether the state has begun, so a clip that can't be played must
  // count as a failure.
  bool Start() override { return DoAnimationLegacy(Motion::ACTOR_ANI_RUN, IFloat::iTwo, true) != nullptr; }
};
struct Dead : ActorAniStateBase {
  explicit Dead(ActorAniStateGlobalProperty& kProperty) : ActorAniStateBase(State::ACTOR_ANISTATE_DEAD, kProperty) {
    // When Process() returns false the state is over and the one named here follows. It waits for
    // _bDamage, which a test sets from outside.
    _eNextState = State::ACTOR_ANISTATE_LOCOMOTION;
  }
  bool Process() override { return !_kProperty._bDamage; }
};
struct Refusing : ActorAniStateBase {
  explicit Refusing(ActorAniStateGlobalProperty& kProperty) : ActorAniStateBase(State::ACTOR_ANISTATE_TALK, kProperty) {
    // What lies below is cleared before Start() is asked, so it is gone even though this state
    // never begins.
    _bClearPrev = true;
  }
  bool Start() override { return false; }
};

struct Hero : ActionActorBase {
  // All these states refer to the one aniProperty of the actor, so a flag set there reaches a
  // state that is already running. Kinds not listed here are left to the base class.
  std::unique_ptr<ActorAniStateBase> GetAniStateBase(State eState) override {
    switch (eState) {
      case State::ACTOR_ANISTATE_DAMAGE:
        return std::make_unique<ActorAniState_Damage>(*aniProperty);
      case State::ACTOR_ANISTATE_LOCOMOTION:
        return std::make_unique<Running>(*aniProperty);
      case State::ACTOR_ANISTATE_DEAD:
        return std::make_unique<Dead>(*aniProperty);
      case State::ACTOR_ANISTATE_TALK:
        return std::make_unique<Refusing>(*aniProperty);
      default:
        return ActionActorBase::GetAniStateBase(eState);
    }
  }
  static void describe(engine::Description& d) { Actor::describe(d); }
};

struct ActorTest : testing::Test {
  engine::World world{engine::Clock::Source::Manual};
  ActionGameManager* game = world.create("game")->add<ActionGameManager>();
  Hero* hero = nullptr;

  ActorTest() {
    // The template names Hero as text, so the class has to be known before it is read.
    engine::registerClasses<Hero, AnimationController, engine::ClipPlayer>();
    // The frame timer is shared by all tests of the program, so each one sets it anew.
    FrameTimer::InitFrame();
    FrameTimer::ms_fOneFrameTick = IFloat::MultiStepTick;
    engine::SceneObject* model = engine::readTemplate(
        world, R"({"name": "hero", "Hero": {"blendMixing": [{"clip": "attack1", "layer": 2, "bones": [{"bone": "arm"}]},
                   {"clip": "attack1", "layer": 9, "bones": [{"bone": "arm"}]}]},
                   "children": [{"name": "arm"}]})",
        "hero");
    engine::SceneObject* object = world.clone(*model);
    // The parts are added while the object is inactive, so that the clips are in place before it
    // comes to life.
    object->setActive(false);
    object->add<engine::ClipPlayer>()->clips = {engine::readClips(kClips, "clips")};
    object->add<AnimationController>();
    object->setActive(true);
    hero = object->get<Hero>();
    hero->onCreate();  // now that it has its clips
    hero->InitAnimationState(true);
  }
  void run(int frames) {
    for (int i = 0; i < frames; ++i) {
      FrameTimer::UpdateFrame();
      // The clips move before the states are asked, so a state judges by the time its clip has
      // just reached.
      hero->GetAnimation()->Simulate();
      hero->UpdateAnimationState();
    }
  }
};

TEST_F(ActorTest, StatesLieUponEachOther) {
  EXPECT_EQ(hero->GetCurAniStateEnum(), State::ACTOR_ANISTATE_IDLE);
  hero->GetAniProperty()->_bFly = false;
  EXPECT_TRUE(hero->DoAnimationState(State::ACTOR_ANISTATE_DAMAGE));
  EXPECT_TRUE(hero->GetAnimation()->IsPlaying("damage"));
  // Thirty-nine frames are 0.78 seconds, just short of the 0.8 at which the state ends; two more
  // make 0.82.
  run(39);
  EXPECT_EQ(hero->GetCurAniStateEnum(), State::ACTOR_ANISTATE_DAMAGE);
  run(2);  // after four fifths of its clip
  EXPECT_EQ(hero->GetCurAniStateEnum(), State::ACTOR_ANISTATE_IDLE);
  run(1);
  EXPECT_TRUE(hero->GetAnimation()->IsPlaying("idle_01"));

  EXPECT_FALSE(hero->DoAnimationState(State::ACTOR_ANISTATE_DANCE));  // it can't
  EXPECT_TRUE(hero->ClearCurrentAniState(true));                      // the last one stays
  EXPECT_EQ(hero->GetCurAniStateEnum(), State::ACTOR_ANISTATE_IDLE);
  hero->DoAnimationState(State::ACTOR_ANISTATE_DEAD);
  EXPECT_FALSE(hero->ClearCurrentAniState(true));
  hero->GetAniProperty()->_bDamage = true;
  run(1);  // and then it runs
  EXPECT_EQ(hero->GetCurAniStateEnum(), State::ACTOR_ANISTATE_LOCOMOTION);
  // Another clip may take the place of the movement's own.
  ActorAniStateBase& running = *hero->GetCurAniState();
  running.DoAnimationClipLegacy(*running.GetAniStateController("attack1"), IFloat::iTwo, IFloat::Zero, true);
  EXPECT_TRUE(hero->GetAnimation()->IsPlaying("attack1") && !hero->GetAnimation()->IsPlaying("run"));
  EXPECT_EQ(running.GetCurMotion(), Motion::ACTOR_ANI_RUN);
  // At speed two these frames make 0.96 seconds, which is past nine tenths of the clip but not
  // past its end.
  run(24);
  EXPECT_TRUE(running.IsCurClipOver(IFloat::ZeroDot9) && !running.IsCurClipOver());
  EXPECT_FALSE(hero->DoAnimationState(State::ACTOR_ANISTATE_TALK));  // it refuses, but what it replaces is gone
  EXPECT_EQ(hero->GetCurAniStateEnum(), State::ACTOR_ANISTATE_IDLE);
}

TEST_F(ActorTest, AClipOverOthersFadesOutInItsLastFifth) {
  hero->DoAnimationState(State::ACTOR_ANISTATE_LOCOMOTION);
  auto* running = dynamic_cast<AniStateBase_Blend*>(hero->GetCurAniState());
  EXPECT_FALSE(running->DoBlendAnimationLegacy(Motion::ACTOR_ANI_DAMAGE));  // no bones are named for it
  AnimationStateController* attack = running->DoBlendAnimationLegacy(Motion::ACTOR_ANI_ATTACK1);
  ASSERT_TRUE(attack);
  // The clip laid over the movement takes the speed of the state, which is two here. After End()
  // it is one again.
  EXPECT_EQ(attack->Speed, IFloat::iTwo);
  EXPECT_EQ(running->DoBlendAnimationLegacy(Motion::ACTOR_ANI_ATTACK1), attack);
  // At speed two the clip is now at 0.76 and still has its full weight. Four frames later it is at
  // 0.92, more than halfway through its last fifth, so less than half the weight is left. Another
  // four take it past its end.
  run(19);
  EXPECT_EQ(attack->GetWeight(), IFloat::iOne);
  run(4);
  EXPECT_LT(attack->GetWeight(), IFloat::iHalf);
  run(4);
  EXPECT_FALSE(attack->IsEnabled());
  EXPECT_TRUE(hero->GetAnimation()->IsPlaying("run"));
  running->End();
  EXPECT_EQ(running->DoBlendAnimationLegacy(Motion::ACTOR_ANI_ATTACK1)->Speed, IFloat::iOne);
}

TEST_F(ActorTest, TheSceneShowsThePoseAndIsNeverRead) {
  hero->SetPosition({IFloat::iOne, IFloat::iTwo, IFloat::iThree});
  hero->SetRotationY(IFloat::RightAngle);
  // The actor keeps his own pose in fixed-point numbers and only copies it to the object here. A
  // quarter turn about the upright axis points him along x.
  hero->TransformRender();
  EXPECT_EQ(hero->object().position(), engine::Vec3(1, 2, 3));
  EXPECT_NEAR(hero->object().forward().x, 1, 0.01f);
  // Moving the object must not reach the actor, or what is drawn would change the game.
  hero->object().setPosition({9, 9, 9});
  EXPECT_EQ(hero->GetPosition().X, IFloat::iOne);
  EXPECT_GT(hero->GetForward().X, IFloat::ZeroDot9);
}

TEST_F(ActorTest, ActorsComeAndGoAtTheEndOfAFrame) {
  // Coming and going is only noted, and Simulate() carries it out. That is why the list is still
  // empty here.
  hero->OnSpawn();
  EXPECT_TRUE(game->GetActors().empty());
  game->Simulate();
  EXPECT_EQ(game->GetActors().size(), 1u);
  // He is already in the list when he comes again, and he leaves twice. Neither may leave an entry
  // behind.
  hero->OnSpawn();
  hero->OnDespawn();
  hero->OnDespawn();
  game->Simulate();
  EXPECT_TRUE(game->GetActors().empty());
}

struct Ground : engine::Tracked, ScrollingGround {
  IFloat height = IFloat::iMinusTwo;
  IFloat GetPositionY() const override { return height; }
  IFloat GetMoveDelta() const override { return IFloat::iHalf; }
};

TEST_F(ActorTest, AnEffectGoesBackToItsPool) {
  engine::SceneObject* effect = world.createStored("Spark");
  auto& settings = effect->add<engine::ParticleSystem>()->settings();
  settings.loop = false;
  settings.duration = 0.1f;
  settings.startLifetime = 0.1f;
  // The pools are shared by the whole program, so they are emptied before and after.
  ObjectPoolingManager::ClearPool();
  // The pool holds a single copy. Getting the same object at the end shows that it really went
  // back.
  ObjectPoolingManager::CreatePool(*effect, 1, 1);
  engine::SceneObject* spark = ObjectPoolingManager::GetObjectFromQueue("Spark");
  spark->setActive(true);
  spark->setPosition({1, -1.5f, 4});
  Ground ground;
  ProcessFXAutoDestroy process(*spark->get<engine::ParticleSystem>(), &ground);
  process.OnStart();
  process.OnProcess();
  // The effect moves with the ground, half a unit towards smaller z in each call, so 4 becomes
  // 3.5.
  EXPECT_EQ(spark->position(), engine::Vec3(1, -1.5f, 3.5f));
  // The ground rises from -2 to -1, and the effect rises by the same one unit, from -1.5 to -0.5.
  ground.height = IFloat::iMinusOne;
  process.OnProcess();
  EXPECT_EQ(spark->position(), engine::Vec3(1, -0.5f, 3));
  // The limit lets the test fail, and not hang, if the effect never ends. Emission and lifetime of
  // 0.1 seconds each come to about ten steps.
  int frames = 0;
  while (process.OnProcess() && frames < 1000) world.step(0.02f, 0), ++frames;
  EXPECT_GT(frames, 3);
  EXPECT_LT(frames, 1000);
  process.OnEnd();
  EXPECT_TRUE(process.IsEnd());
  EXPECT_EQ(ObjectPoolingManager::GetObjectFromQueue("Spark"), spark);
  ObjectPoolingManager::ClearPool();
}

}  // namespace
}  // namespace client
