/*
 * Plays clips through the AnimationController and checks their time, weight, events and effect on
 * a bone. Each Simulate() moves the clips on by one fixed tick, so results can be given by the
 * frame, and the engine's clip player only supplies the clips. The events reach Ears, which
 * collects them as text.
 */
#include <gtest/gtest.h>

#include "engine/animation/clip_reader.h"
#include "engine/scene/class_info.h"
#include "engine/scene/world.h"
#include "fixed/frame_timer.h"
#include "lockstep/actor/animation_controller.h"

namespace client {
namespace {

// The bone turns by 90 degrees in one second. The event "Nobody" has no answer in Ears and must
// pass without a trace.
constexpr const char* kClips = R"({
  "once": {"length": 1, "wrap": "Once", "events": [{"time": 0, "function": "Begin"}, {"time": 1, "function": "End", "number": 7}, {"time": 0.5, "function": "Nobody"}]},
  "loop": {"length": 1, "wrap": "Loop", "turn": {"bone": [[0, 0, 0, 0], [1, 0, 0, 90]]}, "events": [{"time": 0, "function": "Begin"}, {"time": 1, "function": "End"}]},
  "clamp": {"length": 1, "wrap": "ClampForever"},
  "pingpong": {"length": 1, "wrap": "PingPong", "events": [{"time": 1, "function": "End"}]}})";

struct Ears : AnimationEventCallback {
  std::string heard;
  Ears() {
    // Answers are registered with an underscore before the name that the clip uses.
    Answer("_Begin", &Ears::Begin);
    Answer("_End", &Ears::End);
  }
  void Begin(const AnimationEventData&) { heard += "+"; }
  void End(const AnimationEventData& kData) { heard += kData.intParameter == 7 ? "7" : "-"; }
};

struct AnimationTest : testing::Test {
  engine::World world{engine::Clock::Source::Manual};
  engine::SceneObject* model = world.create("model");
  engine::SceneObject* bone = world.create("bone", model);
  Ears* ears = model->add<Ears>();
  AnimationController* player = nullptr;

  AnimationTest() {
    FrameTimer::ms_fOneFrameTick = IFloat::MultiStepTick;
    model->add<engine::ClipPlayer>()->clips = {engine::readClips(kClips, "clips")};
    player = model->add<AnimationController>();
  }
  AnimationStateController& clip(const char* name) { return *player->GetAnimationState(name); }
  void run(int frames) {
    for (int i = 0; i < frames; ++i) player->Simulate();
  }
  // Taking the text also empties it, so each check hears only what has happened since the last
  // one.
  std::string hear() { return std::exchange(ears->heard, {}); }
};

TEST_F(AnimationTest, EachWrapModeEndsInItsWay) {
  const struct {
    const char* name;
    IFloat time;
    bool plays;
    const char* events;
  } ends[] = {{"once", IFloat::iOne, false, "+7"},
              {"loop", IFloat::Zero, true, "+-"},  // what goes beyond is dropped
              {"clamp", IFloat::iOne, true, ""},
              {"pingpong", IFloat::iOne, true, "-"}};
  for (const auto& end : ends) {
    player->Play(end.name);
    run(49);
    // A tick is 1311 of the 65536 parts of a second. Forty-nine make 64239 and the fiftieth makes
    // 65550, which is 14 too many: "loop" starts again at zero and not at 14, and the others are
    // held at the end.
    EXPECT_EQ(clip(end.name).GetTime().Value, 49 * 1311);
    run(1);
    EXPECT_EQ(clip(end.name).GetTime(), end.time) << end.name;
    EXPECT_EQ(clip(end.name).IsPlaying(), end.plays) << end.name;
    EXPECT_EQ(hear(), end.events) << end.name;
  }
  run(1);  // on the way back the event at the end happens again
  EXPECT_EQ(hear(), "-");
  EXPECT_LT(clip("pingpong").GetTime(), IFloat::iOne);
  // Play() puts the time back to the start but keeps the direction, so the step backwards is held
  // at zero.
  player->Play("pingpong");
  run(1);  // it still goes backwards
  EXPECT_EQ(clip("pingpong").GetTime(), IFloat::Zero);
}

TEST_F(AnimationTest, FadesByTheClipsOwnSpeed) {
  player->Play("loop");
  run(10);
  clip("clamp").Speed = IFloat::iTwo;
  EXPECT_TRUE(player->CrossFade("clamp"));
  // Eight frames are enough because the clip runs at speed two. The other one, at speed one, has
  // had only 0.16 seconds and is still enabled.
  run(8);  // 0.32 s of its own time
  EXPECT_EQ(clip("clamp").GetWeight(), IFloat::iOne);
  EXPECT_TRUE(clip("loop").IsEnabled());
  const IFloat place = clip("loop").GetTime();
  player->CrossFade("loop");
  EXPECT_EQ(clip("loop").GetTime(), place);  // it still shows
  hear();
  // At speed one the same 0.32 seconds take sixteen frames.
  run(16);
  EXPECT_FALSE(clip("clamp").IsEnabled());
  EXPECT_TRUE(player->CrossFade("loop"));  // it is the present one
  EXPECT_FALSE(player->CrossFade("nothing") || player->Play("nothing") || player->IsPlaying("nothing"));
}

TEST_F(AnimationTest, TheSceneShowsWhatTheGameClockSays) {
  player->Play("loop");
  // Half a second has passed for the clip, so the bone has made half its turn, although the world
  // itself was never stepped.
  run(25);
  EXPECT_NEAR(bone->localEuler().z, 45, 0.5f);
  player->Pause();
  run(25);
  EXPECT_NEAR(bone->localEuler().z, 45, 0.5f);
  EXPECT_FALSE(player->Sample(false));
  // Without a clip player there is nothing to play, and each call must simply fail.
  auto* bare = world.create("bare")->add<AnimationController>();
  bare->Simulate();
  EXPECT_FALSE(bare->Sample(true) || bare->Play("loop"));
}

}  // namespace
}  // namespace client
