/*
 * Plays music, ambience, effects, interface sounds and voices on audio sources that onCreate sets
 * up as child objects. The static calls that play or stop sounds fetch the shared instance and do
 * nothing where there is none. Load finds a clip by folder and name, and Play puts it on a source
 * in place of the old one. Music goes through PlayTrack, which either swaps at once with
 * LoadAndPlay or runs ChangeBGM to fade out, swap and fade in. Effects and ambience are addressed
 * by channel number, and numbers out of range are ignored.
 */
#include "foundation/sound/sound_manager.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/scene/scene_object.h"
#include "fixed/frame_timer.h"
#include "foundation/client_front.h"

namespace client {
namespace {

constexpr float kBGMFactor = 0.5f;
constexpr float kSFXFactor = 0.8f;

// In the order of eUISound.
constexpr const char* kUISounds[] = {"UI_button_popupOpen",
                                     "UI_button_popupClose",
                                     "UI_button_positiveClick",
                                     "UI_button_negativeClick",
                                     "UI_button_back",
                                     "UI_button_purchaseCoin",
                                     "UI_button_popupResult",
                                     "UI_button_popupCoin",
                                     "UI_button_purchaseCom1",
                                     "UI_button_purchaseCom2",
                                     "start",
                                     "GameOver",
                                     "choise_voice1",
                                     "choise_voice2",
                                     "choise_voice3",
                                     "choise_voice4",
                                     "win",
                                     "score",
                                     "Equip2",
                                     "Book01",
                                     "Book02",
                                     "snap",
                                     "button_positive_001_001",
                                     "waterchoise"};
// A new eUISound value without a name in the list, or the reverse, stops the build.
static_assert(std::size(kUISounds) == static_cast<std::size_t>(eUISound::Count));

std::shared_ptr<const engine::AudioClip> Load(std::string_view strFolder, std::string_view strName) {
  // An empty name means no sound and is answered without a search.
  if (strName.empty()) return nullptr;
  // One buffer serves all calls, so Load must stay on a single thread.
  static std::string path;  // kept: games play sounds in nearly every frame
  path.assign(strFolder).append("/").append(strName);
  return engine::SharedAssets<engine::AudioClip>::find(path);
}

}  // namespace

void SoundManager::onCreate() {
  // A duplicate manager is about to go with its object, so it gets no sources.
  if (!Init()) return;
  m_kBGMSource = AddSource("MusicAudioSource", true);
  m_kUIAudioSource = AddSource("UIAudioSource", false);
  m_kVoiceAudioSource = AddSource("VoiceAudioSource", false);
  for (int i = 0; i < m_iEnvMax; ++i) {
    m_listENVSoundSource.push_back({AddSource("AmbientAudioSource" + std::to_string(i), true)});
  }
  for (int i = 0; i < m_iSFXMax; ++i) {
    m_listSFXSoundSource.push_back({AddSource("SFXAudioSource" + std::to_string(i), false)});
  }
  // Held from here on, so PlayUISound needs no search by name.
  for (const char* name : kUISounds) {
    if (Clip clip = Load("Sound/UI", name)) m_listUIAudioClip.push_back(std::move(clip));
  }
}

engine::AudioSource* SoundManager::AddSource(const std::string& strName, bool bLoop) {
  auto* source = world().create(strName, &object())->add<engine::AudioSource>();
  source->loop = bLoop;
  return source;
}

// Volume and loop are set before play, so the new sound doesn't begin with the settings of the
// last one.
void SoundManager::Play(engine::AudioSource& kSource, const Clip& kClip, float fVolume, bool bLoop) {
  kSource.stop();
  kSource.setClip(kClip);
  kSource.volume = fVolume;
  kSource.loop = bLoop;
  kSource.play();
}

// Gives null for a number outside the list, which callers take as "do nothing". With 30 effect
// channels, 0 to 29 are valid.
SoundManager::Channel* SoundManager::At(std::vector<Channel>& listChannel, int iIndex) {
  return iIndex >= 0 && iIndex < static_cast<int>(listChannel.size()) ? &listChannel[static_cast<std::size_t>(iIndex)]
                                                                      : nullptr;
}

// --- music ---

bool SoundManager::PlayBGM(const std::string& strName, bool bLocal, bool bFade) {
  return PlayTrack({bLocal ? "Sound/Music" : "bgm", strName}, bFade);
}

bool SoundManager::PlayBGM_MMO(const std::string& strName, bool bFade) {
  return PlayTrack({"mmo/bgm", strName}, bFade);
}

bool SoundManager::PlayTrack(Track kTrack, bool bFade) {
  SoundManager* self = Instance();
  // Tracks are compared by name alone, without their folder.
  if (self == nullptr || self->m_strCurBGMName == kTrack.strName) return false;
  if (bFade) {
    // Two changes at once would both write m_fFade and swap the track, so the earlier one ends
    // first.
    self->m_kChange.stop();
    self->m_kChange = self->run(self->ChangeBGM(std::move(kTrack)));
  } else {
    self->LoadAndPlay(kTrack);
  }
  return true;
}

// A missing track leaves the old one playing, but without its name: it may then be asked for anew.
void SoundManager::LoadAndPlay(const Track& kTrack) {
  const Clip clip = Load(kTrack.strFolder, kTrack.strName);
  m_strCurBGMName = clip ? kTrack.strName : std::string();
  // Has to come before Play, which is handed the source's own volume and so keeps what is worked
  // out here.
  SetBGMVolume();
  if (clip) Play(*m_kBGMSource, clip, m_kBGMSource->volume, true);
}

void SoundManager::SetBGMVolume() {
  // With a game factor of 1, a fade of 0.5 and a setting of 0.8 this gives 1 * 0.5 * 0.5 * 0.8 =
  // 0.2.
  m_kBGMSource->volume = m_fBGMVolumeFactorPublic * m_fFade * kBGMFactor * m_fBGMVolume;
}

engine::Routine SoundManager::Fade(bool bIn) {
  m_kFadeTimer.Reset();
  float elapsed = 0;
  do {
    elapsed = m_kFadeTimer.GetElapsedTime();
    // After 0.25 seconds a fade out stands at 0.75. The loop ends only after a pass with more than
    // one second, and there the clamp gives exactly 0 or 1: at 1.02 a fade out would otherwise be
    // -0.02.
    m_fFade = engine::clamp01(bIn ? elapsed : 1 - elapsed);
    SetBGMVolume();
    co_await engine::nextFrame();
  } while (elapsed <= 1);
}

engine::Routine SoundManager::ChangeBGM(Track kNext) {
  co_await Fade(false);
  // LoadAndPlay alone would leave the old track on when the next one is missing; here it ends in
  // either case. The new one starts silent, since m_fFade is 0 by now.
  m_kBGMSource->stop();
  LoadAndPlay(kNext);
  co_await Fade(true);
}

void SoundManager::StopBGM(bool bFade) {
  SoundManager* self = Instance();
  if (self == nullptr) return;
  if (bFade) {
    // The track keeps its name until the fade is over, when CoStopFade calls back with bFade
    // false.
    self->run(self->CoStopFade());
    return;
  }
  self->m_kBGMSource->stop();
  self->m_strCurBGMName.clear();
}

// Goes on under a track that is started meanwhile.
engine::Routine SoundManager::CoStopFade() {
  co_await Fade(false);
  StopBGM(false);
  // The fade out left 0 here, and a track started later without a fade would be silent.
  m_fFade = 1;
}

// --- effects and ambience ---

void SoundManager::PlaySFX(const std::string& strSFX, int iChannelIndex, bool bCheckPlaying, float fVolumeFactor,
                           bool bLoop) {
  SoundManager* self = Instance();
  if (self) self->PlayOn(iChannelIndex, "sfx", strSFX, bCheckPlaying, fVolumeFactor, bLoop);
}

void SoundManager::PlayMMOSFX(const std::string& strSFX, int iChannelIndex, bool bCheckPlaying, float fVolumeFactor,
                              bool bLoop) {
  SoundManager* self = Instance();
  if (self) self->PlayOn(iChannelIndex, "mmo/sfx", strSFX, bCheckPlaying, fVolumeFactor, bLoop);
}

void SoundManager::PlayOn(int iChannelIndex, const std::string& strFolder, const std::string& strSFX,
                          bool bCheckPlaying, float fVolumeFactor, bool bLoop) {
  Channel* channel = At(m_listSFXSoundSource, iChannelIndex);
  // Checked before loading, so a refused sound costs no search.
  if (channel == nullptr || (bCheckPlaying && channel->kSource->playing())) return;
  const Clip clip = Load(strFolder, strSFX);
  if (!clip) return;
  // A count of 1 means that only this local pointer holds the clip. It is then kept for the next
  // time; once in the list its count is at least 2 here, so it isn't added twice.
  if (clip.use_count() == 1) m_listSFXClip.push_back(clip);
  // Remembered so that SetOtherVolume can work out this channel's volume again. A setting of 0.5
  // and a factor of 0.5 give 0.8 * 0.5 * 0.5 = 0.2.
  channel->fVolumeFactor = fVolumeFactor;
  Play(*channel->kSource, clip, kSFXFactor * m_fUISoundVolume * fVolumeFactor, bLoop);
}

void SoundManager::StopSFX(int iChannelIndex) {
  SoundManager* self = Instance();
  if (Channel* channel = self ? At(self->m_listSFXSoundSource, iChannelIndex) : nullptr) channel->kSource->stop();
}

// What sounds on and on stands still together with the game's clock.
void SoundManager::onFrame() {
  // exchange returns the state of the last frame, so the loop below runs only when the game stops
  // or goes on.
  if (std::exchange(m_bGameStands, FrameTimer::ms_bPause) == FrameTimer::ms_bPause) return;
  for (const Channel& channel : m_listSFXSoundSource) {
    engine::AudioSource& source = *channel.kSource;
    // Only looping effects are paused; a short one plays to its end.
    if (m_bGameStands && source.loop) source.pause();
    if (!m_bGameStands && source.paused()) source.play();
  }
}

void SoundManager::UnloadAllSFX() {
  // The channels hold their clips too, so both must let go before a clip can be freed.
  m_listSFXClip.clear();
  for (const Channel& channel : m_listSFXSoundSource) channel.kSource->setClip(nullptr);
}

void SoundManager::PlayENV(int iIndex, const std::string& strName, bool bLocal) {
  SoundManager* self = Instance();
  Channel* channel = self ? At(self->m_listENVSoundSource, iIndex) : nullptr;
  const Clip clip = channel ? Load(bLocal ? "Sound/Environment" : "env", strName) : nullptr;
  // A clip is loaded only where the channel exists, so this one check covers both. A missing clip
  // leaves the old ambience playing.
  if (clip) Play(*channel->kSource, clip, m_fUISoundVolume, true);
}

void SoundManager::StopENV(int iIndex) {
  SoundManager* self = Instance();
  if (Channel* channel = self ? At(self->m_listENVSoundSource, iIndex) : nullptr) channel->kSource->stop();
}

void SoundManager::StopENVAll() {
  for (int i = 0; i < m_iEnvMax; ++i) StopENV(i);
}

void SoundManager::UnloadAllEnv() {
  for (const Channel& channel : m_listENVSoundSource) channel.kSource->setClip(nullptr);
}

// --- interface and voices ---

void SoundManager::PlayUISound(eUISound eSound, bool bUseVoice) {
  SoundManager* self = Instance();
  const auto index = static_cast<std::size_t>(eSound);
  // The index is unsigned, so a negative value would turn into a huge one and be refused as well.
  if (self == nullptr || index >= self->m_listUIAudioClip.size()) return;
  Play(bUseVoice ? *self->m_kVoiceAudioSource : *self->m_kUIAudioSource, self->m_listUIAudioClip[index],
       m_fUISoundVolume);
}

void SoundManager::PlayClick(const std::string& strName, float fVolume) {
  if (const Clip clip = Load("Sound/UI", strName)) Play(*m_kUIAudioSource, clip, fVolume);
}

bool SoundManager::PlayVoice(const std::string& strVoice) {
  const Clip clip = Load(ClientFront::current().GetVoiceBundle(), strVoice);
  // Voices that can't be found leave the current one playing, and the caller learns of it by
  // false.
  if (clip) Play(*m_kVoiceAudioSource, clip, m_fUISoundVolume);
  return clip != nullptr;
}

void SoundManager::PlayActorVoice(const std::string& strName) {
  // Shares its source with clicks and interface sounds, so whichever comes later cuts off the
  // other.
  if (const Clip clip = Load("Voice/KR", strName)) Play(*m_kUIAudioSource, clip, m_fUISoundVolume);
}

float SoundManager::GetCurrVoiceLength() const {
  // The clip last put on the voice source, whether or not it still sounds; PlayUISound with
  // bUseVoice puts its clips there too.
  const Clip& clip = m_kVoiceAudioSource->clip();
  return clip ? clip->length() : 0;
}

// --- settings ---

void SoundManager::SetOtherVolume(float fValue) {
  // Reaches the ambience and effect sources only and doesn't store the value: sounds started later
  // read m_fUISoundVolume.
  for (const Channel& channel : m_listENVSoundSource) channel.kSource->volume = fValue;
  for (const Channel& channel : m_listSFXSoundSource) {
    channel.kSource->volume = kSFXFactor * fValue * channel.fVolumeFactor;
  }
}

void SoundManager::AudioListenerChange(engine::SceneObject& kListener) { kListener.add<engine::AudioListener>(); }

}  // namespace client
