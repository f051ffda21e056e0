/*
 * Tests sound sources against the world's clock, first without a device and then with a fake one
 * that only notes what it is told. A source keeps its own time from the clock, so playing, pausing
 * and ending work in silence too, and a device given later can join in at the right place. The
 * last test uses the machine's real speakers, if it has any.
 */
#include "engine/audio/audio_source.h"

#include <gtest/gtest.h>

#include "engine/audio/audio.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "tests/engine/media_files/sound_files.h"

using namespace engine;

namespace {

// Voices holds what sounds at the moment, while starts keeps where each voice began, even after
// its end. Ids count up from 1, so last is also the number of starts so far.
struct FakeDevice : AudioDevice {
  std::map<Id, Voice> voices;
  std::map<Id, float> starts;
  Id last = 0;
  Id start(std::shared_ptr<const AudioClip>, float from, const Voice& voice) override {
    voices[++last] = voice;
    starts[last] = from;
    return last;
  }
  // Throws for a voice that was never started or has been stopped, so a source that changes a dead
  // voice fails the test.
  void change(Id id, const Voice& voice) override { voices.at(id) = voice; }
  void stop(Id id) override { voices.erase(id); }
  void feed() override {}
};

struct AudioSourceTest : testing::Test {
  World world{Clock::Source::Manual};
  std::shared_ptr<const AudioClip> clip = readAudioClip(waveFile(1, 1, 8000, 16), "bell");
  AudioSource* source = nullptr;
  FakeDevice* device = nullptr;

  AudioSourceTest() {
    source = world.create("bell")->add<AudioSource>();
    source->setClip(clip);
  }
  void giveDevice() {
    auto made = std::make_unique<FakeDevice>();
    // The world takes ownership; the plain pointer is only for looking inside and is valid as long
    // as the world keeps the device.
    device = made.get();
    Audio::of(world).setDevice(std::move(made));
  }
  void run(float seconds) {
    for (float time = 0; time < seconds; time += 0.125f) world.step(0.125f, 0);
  }
};

TEST_F(AudioSourceTest, FollowsTheClockWithoutADevice) {
  std::string played;
  Audio::of(world).played.add([&](const AudioSource& s) { played += s.clip()->name + " "; });
  source->play();
  run(0.75f);
  EXPECT_TRUE(source->playing());
  run(0.25f);
  EXPECT_FALSE(source->playing());
  source->loop = true;
  source->play();
  run(5);
  EXPECT_TRUE(source->playing());
  source->object().setActive(false);
  EXPECT_FALSE(source->playing());
  source->play();
  EXPECT_FALSE(source->playing()) << "a switched-off source stays silent";
  source->object().setActive(true);
  source->setClip(nullptr);
  source->play();
  EXPECT_FALSE(source->playing()) << "nothing to play";
  // Only the two plays that really began are told, neither the refused ones nor the rounds of the
  // loop.
  EXPECT_EQ(played, "bell bell ");
}

TEST_F(AudioSourceTest, PausedSoundsGoOnWhereTheyWere) {
  source->play();
  run(0.5f);
  source->pause();
  run(3);
  EXPECT_FALSE(source->playing());
  EXPECT_FLOAT_EQ(source->time(), 0.5f);
  // After a pause, play goes on from 0.5; while the sound is running, the same call starts it from
  // the beginning.
  source->play();
  EXPECT_FLOAT_EQ(source->time(), 0.5f);
  world.pause(true);
  run(3);
  world.pause(false);
  EXPECT_FLOAT_EQ(source->time(), 0.5f) << "the background doesn't count";
  source->play();
  EXPECT_EQ(source->time(), 0) << "playing again cuts";

  // Time spent in the background before the sound began must not be taken off its position later.
  world.pause(true);
  run(3);
  source->play();
  world.pause(false);
  run(0.5f);
  EXPECT_FLOAT_EQ(source->time(), 0.5f) << "started in the background";
  // Switching off ends the sound while the world is paused. Nothing of that pause may be left over
  // for the next play, or its time would be wrong.
  world.pause(true);
  source->object().setActive(false);
  world.pause(false);
  source->object().setActive(true);
  source->play();
  run(0.5f);
  EXPECT_FLOAT_EQ(source->time(), 0.5f) << "switched off in the background";
}

TEST_F(AudioSourceTest, DistanceAndListener) {
  SceneObject* camera = world.create("camera");
  camera->add<AudioListener>();
  source->volume = 0.5f;
  source->object().setPosition({0, 0, 4});
  EXPECT_FLOAT_EQ(source->loudness(), 0.5f) << "a flat sound is the same everywhere";
  source->blend = 1;
  // At distance 4 a quarter of the volume is left: 0.5 / 4.
  EXPECT_FLOAT_EQ(source->loudness(), 0.125f);
  source->rolloff = Rolloff::Linear;
  source->nearDistance = 0;
  source->farDistance = 10;
  // Linear from 0 to 10, distance 4 leaves 0.6 of the volume of 0.5.
  EXPECT_NEAR(source->loudness(), 0.3f, 1e-4f);
  SceneObject* avatar = world.create("avatar");
  // 24 away from the source and so beyond its far distance. When this listener goes, the camera's
  // counts again.
  avatar->setPosition({0, 0, -20});
  avatar->add<AudioListener>();
  EXPECT_EQ(source->loudness(), 0) << "the newest listener counts";
  avatar->destroyNow();
  EXPECT_NEAR(source->loudness(), 0.3f, 1e-4f);
}

TEST_F(AudioSourceTest, TheDeviceHearsWhatTheSourceSays) {
  source->loop = true;
  source->play();
  run(0.5f);
  giveDevice();
  ASSERT_EQ(device->voices.size(), 1u) << "a device that comes later joins in";
  // The voice begins where the silent sound has got to, not at its start.
  EXPECT_FLOAT_EQ(device->starts[1], 0.5f);
  source->volume = 0.25f;
  // A new volume reaches the device with the next step.
  run(0.125f);
  EXPECT_FLOAT_EQ(device->voices[1].gain, 0.25f);
  source->play();
  EXPECT_EQ(device->voices.size(), 1u);
  // Playing again stops the first voice and starts a second, so one sounds but two were started.
  EXPECT_EQ(device->last, 2);
  source->loop = false;
  run(2);
  EXPECT_TRUE(device->voices.empty()) << "a finished sound gives its voice back";
  source->play();
  source->object().destroyNow();
  EXPECT_TRUE(device->voices.empty());
}

TEST(Speakers, TakeShortAndLongSounds) {
  const auto speakers = openSpeakers();
  if (!speakers) GTEST_SKIP() << "no sound on this machine";
  const auto bell = readAudioClip(waveFile(0.2f, 2, 8000, 16), "bell");
  const auto music = readAudioClip(vorbisFile(11, 1, 8000), "music");
  EXPECT_NE(speakers->start(bell, 0.1f, {1, 1, {1, 0, 0}, false}), AudioDevice::kNone);
  // Starts half a second before the end and loops, so the sound has to go on from its beginning.
  const auto id = speakers->start(music, 10.5f, {1, 1, {}, true});
  EXPECT_NE(id, AudioDevice::kNone);
  for (int i = 0; i < 10; ++i) speakers->feed();
  speakers->stop(id);
  std::vector<AudioDevice::Id> many;
  // Asks for far more voices than there are. Running out is answered with kNone and is no error.
  for (int i = 0; i < 2000; ++i) many.push_back(speakers->start(bell, 0, {}));
  EXPECT_EQ(many.back(), AudioDevice::kNone) << "more than it has voices";
}

}  // namespace
