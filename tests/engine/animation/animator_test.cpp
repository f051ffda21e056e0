/*
 * Tests the animator on a small tree of bones whose world is stepped by hand. Clips and controller
 * are read from the JSON texts below, and the fixture writes each state entered or left into one
 * string, so that a test can check the order of events as text. The clips hold constant poses, so
 * an angle read from a bone shows directly how much weight its clip has.
 */
#include "engine/animation/animator.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/animation/clip_reader.h"
#include "engine/core/log.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

// A key is a time followed by three angles. With one key the pose is the same at all times: Walk
// holds the leg at 90 degrees, Run at 60.
constexpr const char* kClips = R"({
  "Idle": {"wrap": "Loop", "length": 1},
  "Walk": {"wrap": "Loop", "length": 1, "turn": {"root/leg": [[0, 90, 0, 0]]}},
  "Run": {"wrap": "Loop", "length": 0.5, "turn": {"root/leg": [[0, 60, 0, 0]]}},
  "Wave": {"length": 1, "turn": {"root/arm": [[0, 0, 0, 80]], "root/leg": [[0, 10, 0, 0]]}}})";

// A state without "clip" plays the clip of its own name, if there is one; End and Nothing have
// none. The blend lists its higher value first, so the order in the text must not matter.
constexpr const char* kController = R"({
  "parameters": [{"name": "Speed", "value": 0}, {"name": "Greet", "trigger": true}],
  "layers": [
    {"name": "Base", "states": [
      {"name": "Idle", "exits": [{"to": "Wave", "trigger": "Greet", "fade": 0}]},
      {"name": "Walk"},
      {"name": "Go", "blendBy": "Speed", "blend": [{"at": 2, "clip": "Run"}, {"at": 1, "clip": "Walk"}]},
      {"name": "Wave", "exits": [{"to": "End", "fade": 0.25}]},
      {"name": "End"}]},
    {"name": "Arm", "bones": ["root/arm"], "states": [{"name": "Nothing"}, {"name": "ArmWave", "clip": "Wave"}]}]})";

struct AnimatorTest : testing::Test {
  World world{Clock::Source::Manual};
  SceneObject* model = world.create("model");
  SceneObject* root = world.create("root", model);
  SceneObject* leg = world.create("leg", root);
  SceneObject* arm = world.create("arm", root);
  SceneObject* control = world.create("cc_weapon.r", arm);
  Animator* animator = nullptr;
  std::string told;

  AnimatorTest() {
    installAnimation(world);
    leg->setLocalPosition({1, 2, 3});
    control->setLocalPosition({0, 1, 0});
    animator = model->add<Animator>();
    animator->clips = {readClips(kClips, "clips")};
    animator->setController(readAnimatorController(kController, "controller"));
    // Joins after the controller is set, yet still hears of Idle, because the first state is only
    // told in the next step. The upper layer starts in a state as well, which the layer check
    // keeps out of the text.
    animator->stateEntered.add([this](const Animator::Notice& n) {
      if (n.layer == 0) told += "+" + n.state->name + " ";
    });
    animator->stateLeft.add([this](const Animator::Notice& n) { told += "-" + n.state->name + " "; });
  }
  // An eighth of a second is exact in binary, so the sum has no rounding error and run(0.25f) is
  // exactly two steps.
  void run(float seconds) {
    for (float time = 0; time < seconds; time += 0.125f) world.step(0.125f, 0);
  }
};

// The leg is pushed by one each round but is put back to its rest at (1, 2, 3), although the clips
// only turn it. The control bone keeps all three pushes: 0 + 3 = 3.
TEST_F(AnimatorTest, RewritesBonePositionsButNotControlBones) {
  for (int i = 0; i < 3; ++i) {
    for (SceneObject* bone : {leg, control}) bone->setLocalPosition(bone->localPosition() + Vec3(1, 0, 0));
    leg->setLocalScale(Vec3(2));
    run(0.125f);
  }
  EXPECT_EQ(leg->localPosition(), Vec3(1, 2, 3)) << "offsets don't add up";
  EXPECT_EQ(control->localPosition(), Vec3(3, 1, 0));
  EXPECT_EQ(leg->localScale(), Vec3(2)) << "what no clip moves stays";
}

TEST_F(AnimatorTest, FadesOverSecondsAndBackToRest) {
  animator->crossFade("Walk", 0.5f);
  EXPECT_TRUE(animator->inState("Walk"));
  // Half of the fade has passed, so half of the walk's 90 degrees shows. The state itself counts
  // as Walk from the start of the fade.
  run(0.25f);
  EXPECT_NEAR(leg->localEuler().x, 45, 0.5f);
  run(0.25f);
  EXPECT_NEAR(leg->localEuler().x, 90, 0.01f);
  animator->crossFadeByShare("Idle", 0.25f);
  run(0.125f);
  EXPECT_NEAR(leg->localEuler().x, 45, 0.5f) << "a quarter of a second: the walk is one second long";
  run(0.125f);
  EXPECT_NEAR(leg->localEuler().x, 0, 0.01f) << "a clip that doesn't move the leg lets it go back";
}

// Each round begins another fade after only 0.125 of its 0.5 seconds, so none ever completes.
// States faded out this way must still be left at some point, or they would pile up.
TEST_F(AnimatorTest, AFadeBegunAnewEachFrameDropsWhatNoLongerShows) {
  for (int i = 0; i < 40; ++i) {
    animator->crossFade("Walk", 0.5f);
    run(0.125f);
  }
  EXPECT_GT(std::count(told.begin(), told.end(), '-'), 10);
}

TEST_F(AnimatorTest, ActionsRunIntoTheirEnd) {
  run(0.125f);
  EXPECT_EQ(told, "+Idle ");
  animator->setTrigger("Greet");
  run(0.125f);
  EXPECT_TRUE(animator->inState("Wave"));
  // Wave's exit needs no trigger and is taken as its clip of one second runs out. End is entered
  // at the start of that fade, while Wave is left only when its 0.25 seconds are over.
  run(1);
  EXPECT_EQ(told, "+Idle -Idle +Wave +End ");
  EXPECT_TRUE(animator->inState("End"));
  run(0.25f);
  EXPECT_EQ(told, "+Idle -Idle +Wave +End -Wave ");
  // Taking the exit uses the trigger up; otherwise the next visit to Idle would wave again.
  EXPECT_EQ(animator->getFloat("Greet"), 0);
}

TEST_F(AnimatorTest, UpperLayersCoverTheirBones) {
  animator->play("Walk");
  animator->play("ArmWave");
  run(0.125f);
  EXPECT_NEAR(arm->localEuler().z, 0, 0.01f) << "without weight it doesn't show";
  // Half of the clip's 80 degrees gives 40. The same clip would also turn the leg to 10, but the
  // layer lists only the arm.
  animator->setLayerWeight(1, 0.5f);
  run(0.125f);
  EXPECT_NEAR(arm->localEuler().z, 40, 0.5f);
  EXPECT_NEAR(leg->localEuler().x, 90, 0.01f) << "the mask keeps the leg out";
}

TEST_F(AnimatorTest, ParametersMixClips) {
  animator->play("Go");
  // Speed 1.5 lies half way between Walk at 1 and Run at 2: (90 + 60) / 2 = 75. A speed of 9 is
  // beyond the last entry and gives Run alone.
  animator->setFloat("Speed", 1.5f);
  run(0.125f);
  EXPECT_NEAR(leg->localEuler().x, 75, 0.1f);
  const auto clips = animator->currentClips();
  ASSERT_EQ(clips.size(), 2u);
  EXPECT_FLOAT_EQ(clips[0].weight, 0.5f);
  animator->setFloat("Speed", 9);
  run(0.125f);
  EXPECT_NEAR(leg->localEuler().x, 60, 0.01f);
}

TEST_F(AnimatorTest, FrozenItStillWritesAndUnseenItDoesnt) {
  animator->play("Walk");
  run(0.125f);
  const float before = animator->progress();
  animator->speed = 0;
  // Disturbs the bone, so that 90 degrees afterwards can only come from a new write.
  leg->setLocalRotation(kNoRotation);
  run(0.125f);
  EXPECT_EQ(animator->progress(), before);
  EXPECT_NEAR(leg->localEuler().x, 90, 0.01f);
  animator->culling = AnimatorCulling::OnlyWhenVisible;
  animator->setVisible(false);
  leg->setLocalRotation(kNoRotation);
  run(0.125f);
  EXPECT_EQ(leg->localRotation(), kNoRotation);
}

// A wrong state, layer or parameter leaves everything as it was. Rebinding has to cope with a bone
// that is gone, and puts state and parameters back to their beginning.
TEST_F(AnimatorTest, UnknownNamesDoNothingAndRebindBeginsAnew) {
  animator->play("Arm_Weapon");
  animator->crossFade("Walk", 0.1f, 7);
  animator->setFloat("PullStrength", 1);
  animator->setLayerWeight(5, 1);
  EXPECT_TRUE(animator->inState("Idle"));
  animator->play("Walk");
  animator->setFloat("Speed", 2);
  arm->destroyNow();
  animator->rebind();
  run(0.125f);
  EXPECT_TRUE(animator->inState("Idle"));
  EXPECT_EQ(animator->getFloat("Speed"), 0);
  LogCapture log;
  EXPECT_EQ(readAnimatorController("{", "broken"), nullptr);
  EXPECT_TRUE(log.contains("broken"));
}

// A listener that starts the next state must not disturb the one that is being told.
TEST_F(AnimatorTest, ListenersMayChangeTheState) {
  animator->stateEntered.add([this](const Animator::Notice& notice) {
    // Setting the controller again, even the same one, starts over at its first state.
    if (notice.hash == Animator::hashOf("End")) animator->setController(animator->controller());
  });
  animator->play("End");
  run(0.25f);
  EXPECT_TRUE(animator->inState("Idle"));
}

}  // namespace
