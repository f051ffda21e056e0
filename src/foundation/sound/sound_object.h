#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/audio/audio_source.h"
#include "engine/scene/component.h"

namespace client {

// Sounds that come from a place in the world.
class SoundObject : public engine::Component {
 public:
  using Clip = std::shared_ptr<const engine::AudioClip>;
  static void describe(engine::Description& d);

  // By the number of one of its own clips. A number outside the list only stops the present sound.
  void Play(int iIndex, bool bLoop) { PlayOwn(iIndex, bLoop, false); }  // heard the same everywhere
  void Play3D(int iIndex, bool bLoop) { PlayOwn(iIndex, bLoop, true); }
  // Once, and then the next one again and again.
  void PlayAndNextLoop(int iStartIndex, int iNextIndex) { PlayWithNext(iStartIndex, iNextIndex, false); }
  void Play3DAndNextLoop(int iStartIndex, int iNextIndex) { PlayWithNext(iStartIndex, iNextIndex, true); }

  // Where bPlayReturn is set, a sound that plays already is left alone.
  void Play(const Clip& kClip, bool bLoop);
  void Play3D(const Clip& kClip, bool bLoop, bool bPlayReturn);
  // With bPlayQueing a voice waits until the present one has ended.
  void Play3DVoice(const Clip& kClip, bool bLoop, bool bPlayReturn, bool bPlayQueing);

  void Stop();
  bool IsPlay() const { return m_kSource && m_kSource->playing(); }
  void VolumeRefresh();  // after a change of the sound volume

  void onCreate() override;
  void onStart() override;

 private:
  struct WaitingVoice {
    Clip kClip;
    bool bLoop = false;
  };

  engine::AudioSource* AddSource(engine::SceneObject& kObject) const;
  void PlayOwn(int iIndex, bool bLoop, bool b3D);
  void PlayWithNext(int iStartIndex, int iNextIndex, bool b3D);
  static void Start(engine::AudioSource& kSource, const Clip& kClip, bool bLoop, bool b3D, float fVolumeFactor = 1);
  engine::Routine LoopAfterwards(int iIndex, bool b3D);
  engine::Routine PlayWaitingVoices();

  std::vector<Clip> clips;
  int StartPlayIndex = -1;  // plays when the object starts
  bool StartPlayIsLoop = true;
  bool StartPlayIs3D = true;
  float PlayVolumeFactor = 1;
  float _fMinDistance = 0.01f;
  float _fMaxDistance = 40;

  engine::Ref<engine::AudioSource> m_kSource;
  engine::Ref<engine::AudioSource> m_kVoiceSource;
  std::deque<WaitingVoice> m_queVoice;
  engine::RoutineHandle m_kNextLoop;
  engine::RoutineHandle m_kNextVoice;
};

}  // namespace client
