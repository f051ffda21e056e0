/*
 * Tests the clip player on a chest with a lid and a lamp, in a world stepped by hand. One clip
 * file gives it curves for bones, for a component's field and for an object's activity, along with
 * events that call an operation of the chest's listener by name. The tests check the pose after a
 * known time and the words the listener has collected. The last test feeds the reader broken text.
 */
#include "engine/animation/clip_player.h"

#include <gtest/gtest.h>

#include "engine/animation/clip_reader.h"
#include "engine/animation/clip_time.h"
#include "engine/core/log.h"
#include "engine/scene/class_info.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

// Open and Held give no length, so their last key at one second ends them. The values entry with
// only an object switches that object on and off. Shake's event lies exactly on the seam of the
// loop, where it could easily be told twice or not at all.
constexpr const char* kClips = R"({
  "Open": {"turn": {"lid": [[0, 0, 0, 0], [1, 0, 0, 90]]},
           "events": [{"time": 0, "function": "Hear", "text": "creak"}, {"time": 1, "function": "Hear", "number": 7}]},
  "Held": {"wrap": "ClampForever", "move": {"lid": [[0, 0, 0, 0], [1, 0, 2, 0]]}},
  "Shake": {"wrap": "Loop", "length": 0.5, "move": {"lid": [[0, 1, 0, 0], [0.25, 3, 0, 0], [0.5, 1, 0, 0]]},
            "values": [{"component": "Listener", "field": "loudness", "curve": [[0, 0], [0.5, 1]]},
                       {"object": "lamp", "curve": [[0, 0], [0.5, 1]]}],
            "events": [{"time": 0.5, "function": "Hear", "text": "clack"}]}})";

struct Listener : Component {
  std::vector<std::string> heard;
  float loudness = 0;
  void hear(const std::string& text) {
    // The operation takes only the text; the number has to come from the event that is being told,
    // which can be asked for during the call.
    heard.push_back(text.empty() ? std::to_string(currentClipEvent()->number) : text);
  }
  static void describe(Description& d) { d.field("loudness", &Listener::loudness).operation("Hear", &Listener::hear); }
};

struct ClipPlayerTest : testing::Test {
  World world{Clock::Source::Manual};
  SceneObject* chest = world.create("chest");
  SceneObject* lid = world.create("lid", chest);
  SceneObject* lamp = world.create("lamp", chest);
  Listener* listener = chest->add<Listener>();
  ClipPlayer* player = nullptr;

  ClipPlayerTest() {
    registerClasses<Listener>();
    installAnimation(world);
    player = chest->add<ClipPlayer>();
    // Keeps the player still until a test starts a clip.
    player->playsAtStart = false;
    player->clips = {readClips(kClips, "chest")};
  }
  void run(float seconds, float frame = 0.125f) {
    for (float time = 0; time < seconds; time += frame) world.step(frame, 0);
  }
  std::string heard() {
    std::string all;
    // Taking the list empties it, so each check sees only what came since the last one.
    for (const std::string& text : std::exchange(listener->heard, {})) all += text + " ";
    return all;
  }
};

TEST_F(ClipPlayerTest, PlaysOnceWithItsEvents) {
  EXPECT_FALSE(player->play("Missing"));
  EXPECT_FALSE(player->playing());
  player->play("Open");
  run(0.5f);
  EXPECT_NEAR(lid->localEuler().z, 45, 0.01f);
  EXPECT_EQ(heard(), "creak ");
  // Reaches the end at exactly one second. The event at that very time must still be told, though
  // the clip stops there.
  run(0.5f);
  EXPECT_FALSE(player->playing()) << "a finished clip no longer plays";
  EXPECT_NEAR(lid->localEuler().z, 90, 0.01f) << "its last pose stays";
  EXPECT_EQ(heard(), "7 ");
}

TEST_F(ClipPlayerTest, LoopsTellEachEventOncePerRound) {
  player->play("Shake");
  // 6 seconds are 12 rounds of 0.5, and each gives one clack.
  run(6, 0.0625f);
  std::string twelve;
  for (int i = 0; i < 12; ++i) twelve += "clack ";
  EXPECT_EQ(heard(), twelve);
  player->state("Shake")->speed = 4;
  // At speed 4 a frame of 0.25 seconds covers one second of the clip, which is two rounds. Three
  // frames give 6 clacks of 6 letters each, blanks included: 36.
  run(0.75f, 0.25f);
  EXPECT_EQ(heard(), twelve.substr(0, 36)) << "also when a frame takes several rounds";
}

TEST_F(ClipPlayerTest, MovesValuesAndActivity) {
  player->play("Shake");
  // A quarter of the way through Shake: x is half way from 1 to 3, and both value curves stand at
  // 0.25. That is too little for the lamp to be on; at 0.375 seconds its curve stands at 0.75,
  // which is enough.
  run(0.125f);
  EXPECT_FLOAT_EQ(lid->localPosition().x, 2);
  EXPECT_FLOAT_EQ(listener->loudness, 0.25f);
  EXPECT_FALSE(lamp->activeSelf());
  run(0.25f);
  EXPECT_TRUE(lamp->activeSelf());
}

TEST_F(ClipPlayerTest, AHeldClipStillPlaysAndFadesOver) {
  player->play("Held");
  run(3);
  EXPECT_TRUE(player->playing("Held"));
  EXPECT_FLOAT_EQ(lid->localPosition().y, 2);
  player->crossFade("Shake", 0.5f);
  // Held gives 2 and Shake 0 for y, so equal shares make 1.
  run(0.25f);
  EXPECT_FLOAT_EQ(lid->localPosition().y, 1) << "half way between both";
  run(0.25f);
  EXPECT_FALSE(player->playing("Held"));
  EXPECT_FLOAT_EQ(lid->localPosition().y, 0);
}

TEST_F(ClipPlayerTest, QueuedClipWaitsForTheRunningOne) {
  player->play("Open");
  player->queueCrossFade("Shake", 0);
  // Open takes one second, so at 0.75 Shake still waits, and at 1.25 it has its turn.
  run(0.75f);
  EXPECT_FALSE(player->playing("Shake"));
  run(0.5f);
  EXPECT_TRUE(player->playing("Shake"));
}

TEST_F(ClipPlayerTest, JumpsToTheEndAtOnce) {
  player->play("Open");
  // Writes the pose without a step of the world.
  player->jumpToEnd();
  EXPECT_NEAR(lid->localEuler().z, 90, 0.01f);
}

TEST_F(ClipPlayerTest, DrivenByHandItMovesOnlyWhenSampled) {
  // From here on steps neither move bones nor tell events; the test sets time and weight itself
  // and asks for the pose.
  player->setAutomatic(false);
  ClipState *held = player->state("Held"), *shake = player->state("Shake");
  held->enabled = shake->enabled = true;
  held->time = 0.5f;
  held->weight = shake->weight = 1;
  run(0.5f);
  EXPECT_EQ(lid->localPosition(), Vec3(0));
  EXPECT_EQ(heard(), "");
  // Held at 0.5 gives (0, 1, 0) and Shake at 0 gives (1, 0, 0). With equal weights each counts
  // half.
  player->sample();
  EXPECT_EQ(lid->localPosition(), Vec3(0.5f, 0.5f, 0)) << "two clips of one layer share the bone";
  shake->layer = 1;
  player->sample();
  EXPECT_EQ(lid->localPosition(), Vec3(1, 0, 0)) << "the higher layer covers the lower";
  shake->bones.add(*lamp);
  player->sample();
  EXPECT_EQ(lid->localPosition(), Vec3(0, 1, 0)) << "but only on its own bones";
  // With no bones listed, the clip moves all of its bones again.
  shake->bones.remove(*lamp);
  shake->blend = ClipBlend::Additive;
  // Shake's x is 3 here and 1 at its start. Only the difference of 2 is added to Held's (0, 1, 0).
  shake->time = 0.25f;
  player->sample();
  EXPECT_EQ(lid->localPosition(), Vec3(2, 1, 0)) << "what it changes is added";
}

TEST_F(ClipPlayerTest, WhatStandsTurnedStaysSo) {
  const Quat stands = fromEuler({0, 90, 0});
  lid->setLocalRotation(stands);
  // The clip's turn is put on top of the rotation the lid already has, instead of replacing it.
  player->addsToRest = true;
  player->play("Open");
  run(1);
  EXPECT_LT(angleBetween(lid->localRotation(), stands * fromEuler({0, 0, 90})), 0.1f);
}

TEST(ClipReader, RefusesWhatIsBroken) {
  LogCapture log;
  EXPECT_EQ(readClips("{\"A\": ", "file"), nullptr);
  EXPECT_EQ(readClips("[1]", "file"), nullptr);
  EXPECT_TRUE(log.contains("file"));
  // Text that isn't JSON, or has no object at its root, is refused as a whole. Faults inside a
  // clip are not: both clips remain, the length stays finite although 1e99 is too large for a
  // float, and the log names file and clip.
  const auto odd = readClips(R"({"A": {"length": 1e99, "turn": {"b": [[1, 0, 0, 0], [0, 0, 0, 0], "x"]},
                                       "events": [{"time": -1e99}, 3], "wrap": "Sideways"}, "B": 5})",
                             "file");
  ASSERT_NE(odd, nullptr);
  EXPECT_EQ(odd->clips.size(), 2u);
  EXPECT_TRUE(std::isfinite(odd->find("A")->length));
  EXPECT_TRUE(log.contains("file.A"));
}

}  // namespace
