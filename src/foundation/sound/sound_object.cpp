/*
 * Plays sounds at an object of the world through two sources, one for its effects and one for its
 * voices. Each way to play ends in Start, which sets up the source and plays the clip. Effects
 * call Stop first, which also ends a waiting loop from PlayWithNext. Voices may instead wait in
 * m_queVoice, which a single routine empties one by one.
 */
#include "foundation/sound/sound_object.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sound_object_manager.h"

namespace client {

void SoundObject::describe(engine::Description& d) {
  d.field("clips", &SoundObject::clips).field("StartPlayIndex", &SoundObject::StartPlayIndex);
  d.field("StartPlayIsLoop", &SoundObject::StartPlayIsLoop).field("StartPlayIs3D", &SoundObject::StartPlayIs3D);
  d.field("PlayVolumeFactor", &SoundObject::PlayVolumeFactor);
  d.field("_fMinDistance", &SoundObject::_fMinDistance).field("_fMaxDistance", &SoundObject::_fMaxDistance);
}

void SoundObject::onCreate() {
  // Both sources share one child object, so they move with this one.
  engine::SceneObject* holder = world().create("SoundObject", &object());
  m_kSource = AddSource(*holder);
  m_kVoiceSource = AddSource(*holder);
}

engine::AudioSource* SoundObject::AddSource(engine::SceneObject& kObject) const {
  auto* source = kObject.add<engine::AudioSource>();
  source->volume = SoundManager::m_fUISoundVolume;
  source->nearDistance = _fMinDistance;
  source->farDistance = _fMaxDistance;
  return source;
}

void SoundObject::onStart() {
  // A negative index means that nothing plays at the start.
  if (StartPlayIndex >= 0) PlayOwn(StartPlayIndex, StartPlayIsLoop, StartPlayIs3D);
  SoundObjectManager::Instance().AddObject(*this);
}

void SoundObject::Start(engine::AudioSource& kSource, const Clip& kClip, bool bLoop, bool b3D, float fVolumeFactor) {
  kSource.stop();
  kSource.setClip(kClip);
  kSource.loop = bLoop;
  // 1 places the sound fully in the world and 0 plays it without a place.
  kSource.blend = b3D ? 1.0f : 0.0f;
  kSource.rolloff = b3D ? engine::Rolloff::Linear : engine::Rolloff::Logarithmic;
  kSource.volume = fVolumeFactor * SoundManager::m_fUISoundVolume;
  kSource.play();
}

void SoundObject::PlayOwn(int iIndex, bool bLoop, bool b3D) {
  // Comes before the checks, so an index out of range still silences what was playing.
  Stop();
  if (!m_kSource || iIndex < 0 || iIndex >= static_cast<int>(clips.size())) return;
  Start(*m_kSource, clips[static_cast<std::size_t>(iIndex)], bLoop, b3D, PlayVolumeFactor);
}

void SoundObject::Play(const Clip& kClip, bool bLoop) {
  Stop();
  if (m_kSource) Start(*m_kSource, kClip, bLoop, false);
}

void SoundObject::Play3D(const Clip& kClip, bool bLoop, bool bPlayReturn) {
  // With bPlayReturn a sound that still plays is kept and the new one dropped.
  if (bPlayReturn && IsPlay()) return;
  Stop();
  if (m_kSource) Start(*m_kSource, kClip, bLoop, true);
}

void SoundObject::Stop() {
  // Otherwise the loop waiting for this sound's end would take the silence for its cue and start.
  m_kNextLoop.stop();
  if (m_kSource) m_kSource->stop();
}

void SoundObject::VolumeRefresh() {
  if (m_kSource) m_kSource->volume = PlayVolumeFactor * SoundManager::m_fUISoundVolume;
}

// --- one after the other ---

void SoundObject::PlayWithNext(int iStartIndex, int iNextIndex, bool b3D) {
  PlayOwn(iStartIndex, false, b3D);
  // Must follow PlayOwn, whose Stop would end the routine if it were already stored.
  m_kNextLoop = run(LoopAfterwards(iNextIndex, b3D));
}

engine::Routine SoundObject::LoopAfterwards(int iIndex, bool b3D) {
  while (IsPlay()) co_await engine::nextFrame();
  // PlayOwn calls Stop, which would otherwise stop the very routine that is running.
  m_kNextLoop = {};  // it ends here, and must not be stopped by what it plays
  PlayOwn(iIndex, true, b3D);
}

void SoundObject::Play3DVoice(const Clip& kClip, bool bLoop, bool bPlayReturn, bool bPlayQueing) {
  if (!m_kVoiceSource) return;
  if (m_kVoiceSource->playing()) {
    // Wins over bPlayQueing where both are set. With neither, the new voice cuts off the current
    // one.
    if (bPlayReturn) return;
    if (bPlayQueing) {
      m_queVoice.push_back({kClip, bLoop});
      // A routine already at work also takes what is added later, so a second one is never needed
      // beside it.
      if (!m_kNextVoice.running()) m_kNextVoice = run(PlayWaitingVoices());
      return;
    }
  }
  Start(*m_kVoiceSource, kClip, bLoop, true);
}

engine::Routine SoundObject::PlayWaitingVoices() {
  while (!m_queVoice.empty()) {
    while (m_kVoiceSource && m_kVoiceSource->playing()) co_await engine::nextFrame();
    // The source may have gone during the wait, so it is checked again before use.
    if (!m_kVoiceSource) co_return;
    const WaitingVoice next = std::move(m_queVoice.front());
    m_queVoice.pop_front();
    Start(*m_kVoiceSource, next.kClip, next.bLoop, true);
  }
}

}  // namespace client
