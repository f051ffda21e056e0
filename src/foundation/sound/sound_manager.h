#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/audio/audio_source.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "foundation/ui_sound.h"

namespace client {

// All sound that has no place in the world: music, ambience, effects, interface and voices, each on
// channels of its own. Callers choose the channel; a new sound cuts off the channel's old one.
// What can't be loaded isn't played. Anyone plays and stops them by the class's name; once the client closes, that has
// no effect.
class SoundManager : public SingletonMonoDontDestroy<SoundManager> {
 public:
  static constexpr int m_iEnvMax = 5;
  static constexpr int m_iSFXMax = 30;

  // The player's settings, 0 to 1: for music, and for all the rest. SetBGMVolume and SetOtherVolume
  // bring them to sounds that play already.
  static inline float m_fBGMVolume = 1;
  static inline float m_fUISoundVolume = 1;
  static inline float m_fBGMVolumeFactorPublic = 1;  // a game may raise its music

  // False where that track is loaded already. A fade takes a second out and a second in.
  static bool PlayBGM(const std::string& strName, bool bLocal, bool bFade);  // local: comes with the client
  static bool PlayBGM_MMO(const std::string& strName, bool bFade);           // the village's
  static void StopBGM(bool bFade);
  void PauseBGM() { m_kBGMSource->pause(); }
  void BGMReplay() { m_kBGMSource->play(); }
  void SetBGMVolume();
  float GetBGMVolume() const { return m_kBGMSource->volume; }

  // With bCheckPlaying a busy channel keeps its sound instead.
  static void PlaySFX(const std::string& strSFX, int iChannelIndex, bool bCheckPlaying = false, float fVolumeFactor = 1,
                      bool bLoop = false);
  static void PlayMMOSFX(const std::string& strSFX, int iChannelIndex, bool bCheckPlaying = false,
                         float fVolumeFactor = 1, bool bLoop = false);
  static void StopSFX(int iChannelIndex);
  void UnloadAllSFX();

  static void PlayENV(int iIndex, const std::string& strName, bool bLocal);
  static void StopENV(int iIndex);
  static void StopENVAll();
  void UnloadAllEnv();

  static void PlayUISound(eUISound eSound, bool bUseVoice = false);
  // Any clip of the interface. What the click then causes cuts it off with a sound of its own.
  void PlayClick(const std::string& strName, float fVolume);
  bool PlayVoice(const std::string& strVoice);
  bool PlayVoice(int iVoice) { return PlayVoice(std::to_string(iVoice)); }
  void PlayActorVoice(const std::string& strName);
  void StopVoice() { m_kVoiceAudioSource->stop(); }
  float GetCurrVoiceLength() const;

  void SetOtherVolume(float fValue);
  // From now on sounds of the world are heard from there.
  static void AudioListenerChange(engine::SceneObject& kListener);

  void onCreate() override;
  void onFrame() override;

 private:
  using Clip = std::shared_ptr<const engine::AudioClip>;
  struct Channel {
    engine::Ref<engine::AudioSource> kSource;
    float fVolumeFactor = 1;  // of its last sound, for changes of the volume
  };
  struct Track {
    std::string strFolder;
    std::string strName;
  };

  engine::AudioSource* AddSource(const std::string& strName, bool bLoop);
  static void Play(engine::AudioSource& kSource, const Clip& kClip, float fVolume, bool bLoop = false);
  void PlayOn(int iChannelIndex, const std::string& strFolder, const std::string& strSFX, bool bCheckPlaying,
              float fVolumeFactor, bool bLoop);
  static Channel* At(std::vector<Channel>& listChannel, int iIndex);

  static bool PlayTrack(Track kTrack, bool bFade);
  void LoadAndPlay(const Track& kTrack);
  engine::Routine Fade(bool bIn);
  engine::Routine ChangeBGM(Track kNext);
  engine::Routine CoStopFade();

  engine::Ref<engine::AudioSource> m_kBGMSource;
  engine::Ref<engine::AudioSource> m_kUIAudioSource;
  engine::Ref<engine::AudioSource> m_kVoiceAudioSource;
  std::vector<Channel> m_listENVSoundSource;
  std::vector<Channel> m_listSFXSoundSource;
  std::vector<Clip> m_listUIAudioClip;
  std::vector<Clip> m_listSFXClip;  // kept, so that repeated sounds aren't read again

  bool m_bGameStands = false;

  std::string m_strCurBGMName;
  float m_fFade = 1;
  TimeHelperTick m_kFadeTimer{true};  // fades run at the wall clock's speed
  engine::RoutineHandle m_kChange;
};

}  // namespace client
