/*
 * Checks in which order a World calls its components, phase callbacks, delayed calls and scene
 * builder, and what may be created, moved or destroyed from inside those callbacks. Components
 * built on Recorder write to the shared Journal, and a test compares the joined text with the
 * expected sequence. The clock is manual: step() hands the world 0.1 s and a number of fixed
 * steps. Since Journal::take() also empties the list, a comparison covers just what happened since
 * the take before it, and a bare take() drops the notes of the set-up.
 */
#include <gtest/gtest.h>

#include "engine/scene/class_info.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "recorder.h"

using namespace engine;

namespace {

struct FrameTest : testing::Test {
  // The list is static and outlives a test, so notes left by an earlier one would turn up in the
  // next comparison.
  FrameTest() { Journal::lines.clear(); }
  World world{Clock::Source::Manual};
  void step(int fixedSteps = 0) { world.step(0.1f, fixedSteps); }
};

// Takes its late turn ahead of components with the default order: b is created after a, yet "b
// late" is expected before "a late". Start, fixed and frame keep the order of creation.
struct LateFirst : Recorder {
  static constexpr int kLateOrder = -5;
};

TEST_F(FrameTest, OneFrameRunsEverythingInOrder) {
  const Phase phases[] = {Phase::Input, Phase::Deliveries, Phase::FixedStep, Phase::Animation, Phase::Draw};
  const char* names[] = {"input", "deliveries", "solver", "animation", "draw"};
  for (int i = 0; i < 5; ++i) {
    // The capture copies the pointer out of names, because the callback runs in step(), long after
    // i has moved on.
    world.addPhase(phases[i], [name = names[i]] { Journal::lines.push_back(name); });
  }
  world.create("a")->add<Recorder>();
  world.create("b")->add<LateFirst>();
  // Creation and enabling happen inside add(), before any frame has run.
  EXPECT_EQ(Journal::take(), "a create, a enable, b create, b enable");
  step(1);
  // Component callbacks come before the phase of the same stage: "a fixed, b fixed" precede the
  // solver, and the frame calls precede animation. Starts are done before the first fixed step.
  EXPECT_EQ(Journal::take(),
            "input, deliveries, a start, b start, a fixed, b fixed, solver, a frame, b frame, animation, b late, "
            "a late, draw");
}

TEST_F(FrameTest, CallbacksFollowActivity) {
  SceneObject* parent = world.create("parent");
  parent->setActive(false);
  SceneObject* child = world.create("child", parent);
  auto* recorder = child->add<Recorder>();
  step();
  EXPECT_EQ(Journal::take(), "") << "an object stored inactive has had no callback";

  // Activating the parent reaches the child inside the call, so both notes are there without a
  // step.
  parent->setActive(true);
  EXPECT_EQ(Journal::take(), "child create, child enable");
  // Switched off again before a frame could start it, the child still owes its start. That comes
  // in the first step after the next activation, and just once: the later setEnabled(true) brings
  // no second one.
  parent->setActive(false);
  step();
  EXPECT_EQ(Journal::take(), "child disable") << "start is put off while inactive";
  parent->setActive(true);
  step();
  EXPECT_EQ(Journal::take(), "child enable, child start, child frame, child late");
  recorder->setEnabled(false);
  step();
  EXPECT_EQ(Journal::take(), "child disable");
  recorder->setEnabled(true);
  step();
  EXPECT_EQ(Journal::take(), "child enable, child frame, child late");
}

struct SwitchesItselfOff : Recorder {
  void onCreate() override {
    Recorder::onCreate();
    // Runs while add() is still busy creating the component. The enabling that would follow has to
    // notice it, so "panel enable" appears only after setActive(true).
    object().setActive(false);
  }
};

TEST_F(FrameTest, CreationMaySwitchItsOwnObjectOff) {
  SceneObject* object = world.create("panel");
  object->add<SwitchesItselfOff>();
  world.create("child", object)->add<Recorder>();
  step();
  EXPECT_EQ(Journal::take(), "panel create");
  object->setActive(true);
  EXPECT_EQ(Journal::take(), "panel enable, child create, child enable");
}

struct MovesToHud : Recorder {
  void onCreate() override {
    // With children it moves the first of them, without any it moves itself; the window takes the
    // first way, "two" the second.
    SceneObject* moved = object().childCount() > 0 ? object().child(0) : &object();
    moved->setParent(world().findObject("hud"));
    // Noted after the move on purpose: hud is active, so "one" is created and enabled inside
    // setParent(), ahead of "window create".
    Recorder::onCreate();
  }
};

TEST_F(FrameTest, WhoIsMovedDuringCreationAndItsSiblingsAreCreatedOnce) {
  world.create("hud");
  SceneObject* window = world.create("window");
  window->setActive(false);
  window->add<MovesToHud>();
  world.create("one", window)->add<Recorder>();
  world.create("two", window)->add<MovesToHud>();
  world.create("three", window)->add<Recorder>();
  // The walk over the window's children loses "one" before it begins and "two" while it runs.
  // "three" must still be reached, and "one" must not be created again.
  window->setActive(true);
  EXPECT_EQ(Journal::take(),
            "one create, one enable, window create, window enable, two create, two enable, three create, three enable");
}

struct StartsFirst : Recorder {
  static constexpr int kStartOrder = -1;
};

TEST_F(FrameTest, StartOrderHoldsAlsoWhereSomebodyDiedBeforeItsStart) {
  world.create("a")->add<Recorder>();
  SceneObject* dead = world.create("dead");
  dead->add<Recorder>();
  world.create("first")->add<StartsFirst>();
  // Leaves a gap among the components waiting for their start; "first" must still come before "a",
  // which was created earlier.
  dead->destroyNow();
  Journal::take();
  world.step(0.1f, 0);
  EXPECT_TRUE(Journal::take().starts_with("first start, a start"));
}

TEST_F(FrameTest, DestructionWaitsForTheEndOfTheFrame) {
  SceneObject* object = world.create("a");
  const Ref<Recorder> recorder = object->add<Recorder>();
  const Ref<SceneObject> child = world.create("child", object);
  step();
  Journal::take();

  // Only marks the object: refs and findObject() still reach it, and it gets one more full frame
  // before its disable and destroy. The refs to its component and to its child are empty after
  // that step.
  object->destroy();
  EXPECT_TRUE(recorder);
  EXPECT_EQ(world.findObject("a"), object);
  step();
  EXPECT_EQ(Journal::take(), "a frame, a late, a disable, a destroy");
  EXPECT_FALSE(recorder);
  EXPECT_FALSE(child);
  EXPECT_EQ(world.findObject("a"), nullptr);
}

struct Killer : Component {
  Ref<SceneObject> victim;
  void onFrame() override {
    // The first step runs with no victim set, and a Ref turns false once its object is gone, so
    // the test holds for both.
    if (victim) victim->destroyNow();
  }
};

TEST_F(FrameTest, ObjectsMayDieWhileTheFrameRuns) {
  auto* suicide = world.create("suicide")->add<Killer>();
  auto* killer = world.create("killer")->add<Killer>();
  world.create("victim")->add<Recorder>();
  step();
  Journal::take();
  // One component destroys its own object from inside its onFrame, the other an object whose turn
  // in the same frame is still to come. Of three roots only the killer is left.
  suicide->victim = &suicide->object();
  killer->victim = world.findObject("victim");
  step();
  EXPECT_EQ(Journal::take(), "victim disable, victim destroy") << "no callback after its death";
  EXPECT_EQ(world.roots().size(), 1u);
}

// Does within onDestroy what could upset a running destruction: destroys a child that is due
// anyway, adds a new child to the dying object, destroys the object a second time and then its
// parent.
struct Careless : Recorder {
  void onDestroy() override {
    Recorder::onDestroy();
    if (SceneObject* child = object().child(0)) child->destroyNow();
    world().create("late child", &object())->add<Recorder>();
    object().destroyNow();
    object().parent()->destroyNow();
  }
};

TEST_F(FrameTest, DestructionCallbacksMayDestroyWhatIsAround) {
  SceneObject* parent = world.create("parent");
  SceneObject* object = world.create("object", parent);
  object->add<Careless>();
  for (const char* name : {"one", "two"}) world.create(name, object)->add<Recorder>();
  Journal::take();
  object->destroyNow();
  // The whole branch is disabled first and destroyed afterwards, parents before children. "one" is
  // told once though it is destroyed twice over, and "late child" gets no callback at all.
  EXPECT_EQ(Journal::take(), "object disable, one disable, two disable, object destroy, one destroy, two destroy");
  EXPECT_EQ(parent->childCount(), 0);
  step();
  EXPECT_EQ(world.roots().size(), 0u);
}

struct KillsItsNeighbour : Recorder {
  Routine goOn() { co_await nextFrame(); }
  // Doesn't call Recorder::onDestroy(), which is why no "two destroy" is expected below.
  void onDestroy() override {
    run(goOn());
    if (object().parent()) object().parent()->child(0)->destroyNow();
  }
};

TEST_F(FrameTest, DestructionIsToldOnceAndLeavesNoRoutine) {
  SceneObject* parent = world.create("parent");
  world.create("one", parent)->add<Recorder>();
  world.create("two", parent)->add<KillsItsNeighbour>();
  world.create("alone")->add<KillsItsNeighbour>()->destroy();
  Journal::take();
  parent->destroyNow();
  EXPECT_EQ(Journal::take(), "one disable, two disable, one destroy");
  // goOn() waits for the next frame, so these steps are where a routine outliving its component
  // would be resumed.
  step();
  step();
}

struct Breeder : Component {
  // The newborn is created and enabled inside this call, but its start and first frame are left to
  // the next step.
  void onFrame() override { world().create("child")->add<Recorder>(); }
};

TEST_F(FrameTest, NewbornsWaitForTheNextFrame) {
  world.create("breeder")->add<Breeder>();
  step();
  EXPECT_EQ(Journal::take(), "child create, child enable");
}

TEST_F(FrameTest, SceneChangeWaitsAndTearsDownFirst) {
  world.setSceneBuilder([](World& w, const std::string& name) {
    w.create(name)->add<Recorder>();
    return true;
  });
  world.loadScene("one");
  step();
  world.keepAcrossScenes(*world.create("manager"));
  EXPECT_EQ(Journal::take(), "one create, one enable");

  // Only a request: "one" stays the active scene and lives through the whole next frame. Then it
  // is torn down before the builder makes "two", whose start waits for the step after. The manager
  // has no component, so it leaves no notes.
  world.loadScene("two");
  EXPECT_EQ(world.activeScene(), "one");
  step();
  EXPECT_EQ(Journal::take(), "one start, one frame, one late, one disable, one destroy, two create, two enable");
  EXPECT_EQ(world.activeScene(), "two");
  EXPECT_NE(world.findObject("manager"), nullptr);

  world.loadScene("two");
  step();
  EXPECT_EQ(Journal::take(), "two start, two frame, two late, two disable, two destroy, two create, two enable")
      << "an active scene is loaded afresh";
}

struct Guide : Component {
  // Called while the old scene is torn down on the way to "two". The new request replaces that one
  // before the builder runs, so "two" is never opened.
  void onDestroy() override { world().loadScene("three"); }
};

TEST_F(FrameTest, TheEndOfASceneMayLeadToAnotherOne) {
  std::string opened;
  world.setSceneBuilder([&opened](World&, const std::string& name) { return opened += name, true; });
  world.create("guide")->add<Guide>();
  world.loadScene("two");
  step();
  EXPECT_EQ(opened, "three");
}

struct Quitter : Recorder {
  // Notes nothing itself, so "a frame" is missing below. The frame still goes on for the others,
  // and onQuit comes after the late calls.
  void onFrame() override { world().quit(); }
  void onQuit() override { Journal::note(*this, "quit"); }
};

TEST_F(FrameTest, WhoQuitsEndsTheFrameFirstAndNoneFollows) {
  world.create("a")->add<Quitter>();
  world.create("b")->add<Recorder>();
  Journal::take();
  step();
  EXPECT_EQ(Journal::take(), "a start, b start, b frame, a late, b late, a quit");
  step();
  EXPECT_EQ(Journal::take(), "");
}

TEST_F(FrameTest, DelayedCallsNeverRunInsideTheCall) {
  auto* component = world.create("a")->add<Component>();
  int calls = 0;
  component->callLater(0, [&] { ++calls; });
  // Steps of 0.1 s reach 0.25 s in the third one, by then with the object inactive: 1 + 10 = 11.
  component->callLater(0.25f, [&] { calls += 10; });
  EXPECT_EQ(calls, 0);
  step();
  EXPECT_EQ(calls, 1);
  component->object().setActive(false);
  step();
  step();
  EXPECT_EQ(calls, 11) << "they survive deactivation";
  component->callLater(0, [&] { calls += 100; });
  // Drops the call that would add 100; the one adding 1000 is made afterwards and goes with its
  // object, so the count stays at 11.
  component->cancelCalls();
  component->callLater(0, [&] { calls += 1000; });
  component->object().destroyNow();
  step();
  EXPECT_EQ(calls, 11);
}

}  // namespace
