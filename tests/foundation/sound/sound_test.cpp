/*
 * Checks the channels for music, effects, interface, voice and ambience, and the sounds that are
 * placed on objects of the world. AllSounds supplies made-up clips, so that a test can read from
 * an AudioSource which path was asked for and whether it plays. SoundTest sets the static volumes
 * back and makes the manager in a world with a manual clock, whose time moves by pass().
 * PlacedSoundTest adds SoundObjects that are read from JSON.
 */
#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "engine/scene/scene_object.h"
#include "engine/scene/shared_asset.h"
#include "fixed/frame_timer.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sound_object_manager.h"

using namespace client;
using engine::AudioClip;
using engine::AudioSource;

namespace {

// Has a name and a length but is given no samples: two seconds make 88200 frames.
std::shared_ptr<const AudioClip> makeClip(const std::string& name, float seconds) {
  auto clip = std::make_shared<AudioClip>();
  clip->name = name;
  clip->frames = static_cast<std::size_t>(seconds * 44100);
  return clip;
}

// Every sound exists and lasts two seconds, but those called "gone".
struct AllSounds {
  AllSounds() {
    engine::SharedAssets<AudioClip>::setSource(
        [](const std::string& name) { return name.ends_with("gone") ? nullptr : makeClip(name, 2); });
  }
  // The source is static and would otherwise stay for the tests that follow.
  ~AllSounds() { engine::SharedAssets<AudioClip>::setSource({}); }
};

struct SoundTest : testing::Test {
  SoundTest() {
    // These volumes are static too, so a value set by one test would reach the next.
    SoundManager::m_fBGMVolume = SoundManager::m_fUISoundVolume = SoundManager::m_fBGMVolumeFactorPublic = 1;
    SoundObjectManager::Instance().Init();
  }
  void pass(float seconds) {
    // The margin of 0.01 keeps the rounding of the added tenths from causing one step too many:
    // 0.5 makes five steps, 2.2 makes 22.
    for (float done = 0; done < seconds - 0.01f; done += 0.1f) world.step(0.1f, 0);
  }
  AudioSource& source(const std::string& name) { return *SoundManager::Instance()->object().find<AudioSource>(name); }
  std::string clipOf(const AudioSource& s) { return s.clip() ? s.clip()->name : ""; }

  // The order counts: the clip source must be set before the manager is made, the manager needs
  // the world, and music is looked up in the manager. In the reverse order of destruction the clip
  // source goes last.
  AllSounds all;
  engine::World world{engine::Clock::Source::Manual};
  SoundManager& sound = *SoundManager::Instance();
  AudioSource& music = source("MusicAudioSource");
};

TEST_F(SoundTest, MusicStartsOnceAndKnowsItsFolder) {
  SoundManager::m_fBGMVolumeFactorPublic = 1.2f;
  EXPECT_TRUE(sound.PlayBGM("lobby", true, false));
  EXPECT_EQ(clipOf(music), "Sound/Music/lobby");
  EXPECT_TRUE(music.playing() && music.loop);
  // With setting and factor both at 1 music plays at 0.5, as the tests below show, so a factor of
  // 1.2 gives 0.6.
  EXPECT_FLOAT_EQ(music.volume, 0.6f);
  EXPECT_FALSE(sound.PlayBGM("lobby", true, false));
  EXPECT_TRUE(sound.PlayBGM_MMO("village", false));
  EXPECT_EQ(clipOf(music), "mmo/bgm/village");
  EXPECT_TRUE(sound.PlayBGM("gone", false, false));
  EXPECT_EQ(clipOf(music), "mmo/bgm/village") << "a missing track leaves the old one";
  EXPECT_TRUE(sound.PlayBGM("village", false, false)) << "which can then be asked for anew";
}

TEST_F(SoundTest, MusicFadesOutAndIn) {
  sound.PlayBGM("lobby", false, false);
  EXPECT_TRUE(sound.PlayBGM("first", false, true));
  pass(0.5f);
  // Half of the 0.5 is left after half a second, so fading out takes about one second. The clip
  // changes only after that, which is why the old one is still set.
  EXPECT_NEAR(music.volume, 0.25f, 0.03f);
  EXPECT_EQ(clipOf(music), "bgm/lobby");
  EXPECT_TRUE(sound.PlayBGM("game", false, true)) << "takes the place of the change that runs";
  // The new change starts its fade-out from 0.5 again and doesn't go on from 0.25.
  EXPECT_NEAR(music.volume, 0.5f, 0.01f);
  // Long enough for the whole fade-out and a part of the fade-in, hence the wider tolerance on the
  // volume.
  pass(1.7f);
  EXPECT_EQ(clipOf(music), "bgm/game");
  EXPECT_NEAR(music.volume, 0.25f, 0.1f);
  pass(1);
  EXPECT_FLOAT_EQ(music.volume, 0.5f);
}

TEST_F(SoundTest, AFadedStopGoesOnUnderItsOwnTrack) {
  sound.PlayBGM("lobby", false, false);
  sound.StopBGM(true);
  pass(0.5f);
  EXPECT_FALSE(sound.PlayBGM("lobby", false, false)) << "it is still the present one";
  // Now 1.5 seconds after the stop the fade is over, and the same request is accepted and plays at
  // 0.5 again, not at the faded volume.
  pass(1);
  EXPECT_FALSE(music.playing());
  EXPECT_TRUE(sound.PlayBGM("lobby", false, false));
  EXPECT_FLOAT_EQ(music.volume, 0.5f);
}

TEST_F(SoundTest, EffectsKeepToTheirChannel) {
  AudioSource& third = source("SFXAudioSource3");
  SoundManager::m_fUISoundVolume = 0.5f;
  sound.PlaySFX("hit", 3, false, 1.5f);
  EXPECT_EQ(clipOf(third), "sfx/hit");
  // 0.5 for the setting, times 1.5 for the factor, times 0.8 that effects are lowered by.
  EXPECT_FLOAT_EQ(third.volume, 0.6f);
  // The last argument makes the call give way to a running sound. Without it, the same call
  // further down takes the channel over.
  sound.PlayMMOSFX("step", 3, true);
  EXPECT_EQ(clipOf(third), "sfx/hit") << "busy";
  sound.PlaySFX("gone", 3);
  EXPECT_TRUE(third.playing());
  sound.PlayMMOSFX("step", 3);
  EXPECT_EQ(clipOf(third), "mmo/sfx/step");
  // Numbers outside the channels must be ignored and not looked up.
  for (int outside : {-1, 30}) sound.PlaySFX("hit", outside);

  sound.PlaySFX("hit", 3, false, 1.5f);
  sound.PlayENV(1, "birds", false);
  // Must reach the sounds that already play, and keep the factor they were started with: 0.25 *
  // 1.5 * 0.8 gives 0.3 for the effect, while ambience takes the 0.25 as it is.
  sound.SetOtherVolume(0.25f);
  EXPECT_FLOAT_EQ(third.volume, 0.3f);
  EXPECT_FLOAT_EQ(source("AmbientAudioSource1").volume, 0.25f);
  sound.UnloadAllSFX();
  sound.StopENVAll();
  EXPECT_FALSE(third.clip() || source("AmbientAudioSource1").playing());
}

TEST_F(SoundTest, LoopsStandStillWithTheGame) {
  sound.PlaySFX("magnet", 1, false, 1, true);
  sound.PlaySFX("flying", 2, false, 1, true);
  sound.PlaySFX("hit", 3);
  pass(0.5f);
  FrameTimer::PauseFrame();
  pass(0.5f);
  EXPECT_FALSE(source("SFXAudioSource1").playing() || source("SFXAudioSource2").playing());
  // It isn't looped and lasts two seconds, of which one has passed, so the pause has left it
  // alone.
  EXPECT_TRUE(source("SFXAudioSource3").playing()) << "it ends by itself";
  // Stopped during the pause, so resuming must not bring it back.
  sound.StopSFX(2);
  FrameTimer::ResumeFrame();
  pass(0.1f);
  EXPECT_TRUE(source("SFXAudioSource1").playing());
  // About 0.6 is expected, 0.5 before the pause and 0.1 after it. Had the pause counted, it would
  // be about 1.1.
  EXPECT_LT(source("SFXAudioSource1").time(), 0.9f) << "it goes on where it was";
  EXPECT_FALSE(source("SFXAudioSource2").playing()) << "what ended meanwhile stays silent";
}

TEST_F(SoundTest, AnEffectIsReadOnceUntilAllAreUnloaded) {
  sound.PlaySFX("left foot", 6);
  // A weak pointer doesn't keep the clip alive, so it shows that the clip is still held after its
  // channel has moved on, and let go by UnloadAllSFX.
  const std::weak_ptr<const AudioClip> left = source("SFXAudioSource6").clip();
  sound.PlaySFX("right foot", 6);
  EXPECT_FALSE(left.expired());
  sound.UnloadAllSFX();
  EXPECT_TRUE(left.expired());
}

TEST_F(SoundTest, InterfaceSoundsByTheirPlace) {
  sound.PlayUISound(eUISound::PopupClose);
  EXPECT_EQ(clipOf(source("UIAudioSource")), "Sound/UI/UI_button_popupClose");
  // The numbers come from a cast, so one before or behind the list must leave the last sound in
  // place.
  for (int outside : {-1, 24}) sound.PlayUISound(static_cast<eUISound>(outside));
  EXPECT_EQ(clipOf(source("UIAudioSource")), "Sound/UI/UI_button_popupClose");
  // The second argument sends the sound to the voice source, whose clip then gives the two seconds
  // reported below.
  sound.PlayUISound(eUISound::Water, true);
  EXPECT_EQ(clipOf(source("VoiceAudioSource")), "Sound/UI/waterchoise");
  EXPECT_FLOAT_EQ(sound.GetCurrVoiceLength(), 2);
  EXPECT_TRUE(sound.PlayVoice(7));
  EXPECT_EQ(clipOf(source("VoiceAudioSource")), "korean_voice/7");
  EXPECT_FALSE(sound.PlayVoice("gone"));
}

// --- sounds of the world ---

struct PlacedSoundTest : SoundTest {
  // The record is read while prop is switched off, so its values are in place before the component
  // starts. After that the child "SoundObject" carries two sources whose order matters: the first
  // is the main one, the second the voice.
  SoundObject* make(const std::string& json) {
    engine::SceneObject* prop = world.create("prop");
    prop->setActive(false);
    auto* made = prop->add<SoundObject>();
    engine::JsonDocument document;
    EXPECT_TRUE(document.parse(json));
    engine::detail::readRecord(made, engine::descriptionOf<SoundObject>(), document.root(), {prop, "test"});
    prop->setActive(true);
    main = prop->find("SoundObject")->components()[0].get();
    voice = prop->find("SoundObject")->components()[1].get();
    return made;
  }
  // The cast isn't checked: the Ref must be set and must point to an AudioSource.
  AudioSource& of(const engine::Ref<engine::Component>& source) { return static_cast<AudioSource&>(*source); }
  engine::Ref<engine::Component> main, voice;
};

TEST_F(PlacedSoundTest, StartsByItselfAndFollowsTheSetting) {
  make(R"({"clips": ["bell", "hum"], "StartPlayIndex": 1, "PlayVolumeFactor": 0.5})");
  pass(0.1f);
  EXPECT_EQ(clipOf(of(main)), "hum");
  EXPECT_TRUE(of(main).playing() && of(main).loop);
  EXPECT_EQ(of(main).blend, 1);
  EXPECT_EQ(of(main).farDistance, 40);
  SoundManager::m_fUISoundVolume = 0.5f;
  SoundObjectManager::Instance().VolumeRefresh();
  // The setting of 0.5 times the object's own PlayVolumeFactor of 0.5.
  EXPECT_FLOAT_EQ(of(main).volume, 0.25f);
  // Destroys the whole prop. The refresh after it must no longer reach for the object.
  main->object().parent()->destroyNow();
  SoundObjectManager::Instance().VolumeRefresh();
}

TEST_F(PlacedSoundTest, TheNextClipLoopsWhenTheFirstHasEnded) {
  SoundObject* object = make(R"({"clips": ["start", "drive", "stop"]})");
  pass(0.1f);
  // This record has no StartPlayIndex, so nothing starts by itself.
  EXPECT_FALSE(object->IsPlay());
  object->Play3DAndNextLoop(0, 1);
  EXPECT_EQ(clipOf(of(main)), "start");
  pass(2.2f);
  EXPECT_EQ(clipOf(of(main)), "drive");
  EXPECT_TRUE(of(main).loop);
  object->PlayAndNextLoop(0, 1);
  // Replaces the running clip and the planned loop. It ends after two seconds, so silence at 2.2
  // shows that clip 1 didn't follow.
  object->Play(2, false);
  pass(2.2f);
  EXPECT_FALSE(object->IsPlay()) << "another sound in between ends the plan";
}

TEST_F(PlacedSoundTest, VoicesWaitForEachOther) {
  SoundObject* object = make("{}");
  object->Play3DVoice(makeClip("a", 1), false, false, true);
  object->Play3DVoice(makeClip("b", 1), false, false, true);
  object->Play3DVoice(makeClip("c", 1), false, false, true);
  // Differs from the others in its third argument and isn't kept waiting: once a, b and c are
  // over, the voice is silent. Each lasts one second, so 1.1 is enough to reach the next.
  object->Play3DVoice(makeClip("d", 1), false, true, true);
  for (const char* expected : {"a", "b", "c"}) {
    EXPECT_EQ(clipOf(of(voice)), expected);
    pass(1.1f);
  }
  EXPECT_FALSE(of(voice).playing());
}

}  // namespace
