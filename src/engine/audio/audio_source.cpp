/*
 * Keeps a sound's position as times on the real clock rather than asking the device. time() works
 * it out from startedAt_, playing() builds on that, and both give the same answers without
 * speakers. state_ says what the source is meant to do, while sound() and silence() only start and
 * end the voice on the device. Audio calls refresh() on the sources that have joined it, which
 * stops those that ran out and passes changes on to the voice.
 */
#include "engine/audio/audio_source.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/audio/audio.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {

void AudioSource::describe(Description& d) {
  d.field("clip", &AudioSource::clip_).field("volume", &AudioSource::volume).field("pitch", &AudioSource::pitch);
  d.field("loop", &AudioSource::loop).field("playsAtStart", &AudioSource::playsAtStart);
  d.field("blend", &AudioSource::blend).field("rolloff", &AudioSource::rolloff);
  d.field("nearDistance", &AudioSource::nearDistance).field("farDistance", &AudioSource::farDistance);
}

void AudioSource::onEnable() {
  Audio::of(world()).sources_.join(*this);
  if (playsAtStart) play();
}

void AudioSource::onDisable() {
  stop();
  asleep_ = false;  // disabled sources aren't told when the application resumes
  Audio::of(world()).sources_.leave(*this);
}

void AudioSource::onPause(bool paused) {
  if (paused == asleep_) return;
  // The clock runs on in the background, the sound doesn't.
  if (paused) {
    silence();
    // A source already paused by pause() keeps the time of that pause.
    pausedAt_ = state_ == State::Playing ? now() : pausedAt_;
    asleep_ = true;
  } else {
    asleep_ = false;
    if (state_ != State::Playing) return;
    // Started at 10, put to sleep at 14 and woken at 20, it now counts as started at 16 and is
    // still 4 seconds in.
    startedAt_ += now() - pausedAt_;
    sound();
  }
}

void AudioSource::setClip(std::shared_ptr<const AudioClip> clip) {
  if (clip == clip_) return;
  // Must come before the swap: the voice still plays the old clip, and the new one waits for
  // play().
  stop();
  clip_ = std::move(clip);
}

void AudioSource::play() {
  if (!clip_ || !activeAndEnabled()) return;
  silence();
  startedAt_ = state_ == State::Paused ? startedAt_ + now() - pausedAt_ : now();
  // Started in the background, the sound stands still at this moment until onPause(false) moves it
  // on.
  if (asleep_) pausedAt_ = now();
  state_ = State::Playing;
  sound();
  Audio::of(world()).played.run(*this);
}

void AudioSource::stop() {
  silence();
  state_ = State::Stopped;
}

void AudioSource::pause() {
  // A sound that has run out but hasn't been refreshed yet isn't playing either, so it can't be
  // paused.
  if (!playing()) return;
  silence();
  pausedAt_ = now();
  state_ = State::Paused;
}

double AudioSource::now() const { return world().clock().preciseRealTime(); }

float AudioSource::time() const {
  if (!clip_ || state_ == State::Stopped) return 0;
  const double until = state_ == State::Paused || asleep_ ? pausedAt_ : now();
  const float elapsed = std::max(static_cast<float>(until - startedAt_) * pitch, 0.0f);
  const float length = clip_->length();
  // At pitch 2, 3 seconds after the start make 6; in a clip of 5 seconds a loop is at 1, any other
  // sound stays at 5 and playing() turns false.
  return loop && length > 0 ? std::fmod(elapsed, length) : std::min(elapsed, length);
}

bool AudioSource::playing() const { return state_ == State::Playing && clip_ && (loop || time() < clip_->length()); }

float AudioSource::loudness() const {
  const AudioListener* listener = Audio::of(world()).listener();
  if (blend <= 0) return volume;
  if (!listener) return volume * (1 - clamp01(blend));
  const float distance = glm::distance(object().position(), listener->object().position());
  // Above zero, so that the quotient below holds even at distance 0. The far end is raised to at
  // least this, as std::clamp needs its bounds in order.
  const float near = std::max(nearDistance, 0.0001f);
  const float heard = rolloff == Rolloff::Linear ? 1 - inverseLerp(near, std::max(farDistance, near), distance)
                                                 : near / std::clamp(distance, near, std::max(farDistance, near));
  // Logarithmic with near 1 and distance 4 gives 0.25; a blend of 0.5 raises that to 0.625 of the
  // volume.
  return volume * lerp(1, heard, blend);
}

// --- on the device ---

Voice AudioSource::voice() const {
  Voice voice{std::max(loudness(), 0.0f), pitch, Vec3(0), loop};
  const AudioListener* listener = Audio::of(world()).listener();
  if (blend > 0 && listener)
    voice.direction = normalizedOrZero(listener->object().toLocal(object().position())) * blend;
  return voice;
}

void AudioSource::sound() {
  AudioDevice* device = Audio::of(world()).device();
  // Starting from time() lets a new device take over in the middle of a sound.
  if (device && !asleep_ && playing()) voice_ = device->start(clip_, time(), voice());
}

void AudioSource::silence() {
  if (voice_ == AudioDevice::kNone) return;
  if (AudioDevice* device = Audio::of(world()).device()) device->stop(voice_);
  voice_ = AudioDevice::kNone;
}

void AudioSource::refresh() {
  if (state_ != State::Playing || asleep_) return;
  if (!playing()) {
    stop();
  } else if (voice_ != AudioDevice::kNone) {
    // A voice implies a device, since setDevice() silences all sources before it swaps.
    Audio::of(world()).device()->change(voice_, voice());
  }
}

// --- the listener ---

void AudioListener::onEnable() { Audio::of(world()).listeners_.join(*this); }
void AudioListener::onDisable() { Audio::of(world()).listeners_.leave(*this); }

}  // namespace engine
