/*
 * Plays sounds through OpenAL. Speakers keeps one Playing per voice id: start() builds it inside
 * the map, change() and feed() find it there, and stop() destroys it along with its OpenAL source
 * and buffers. A clip kept as samples goes into a single buffer, while a packed one is decoded in
 * pieces that wait in a queue. The calls work on the context that openSpeakers() made current, so
 * the voices have to be gone before it is.
 */
#include <AL/al.h>
#include <AL/alc.h>

#include <map>
#include <utility>
#include <vector>

#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_device.h"
#include "engine/audio/vorbis_reader.h"
#include "engine/core/log.h"

namespace engine {
namespace {

constexpr int kPieces = 4;  // of a long sound wait in line
// Four pieces of a quarter second each keep about one second ready at pitch 1; a longer frame runs
// the queue dry.
constexpr int kPiecesPerSecond = 4;

// A sound that plays: a short one in one buffer, a long one in pieces.
class Playing {
 public:
  Playing(std::shared_ptr<const AudioClip> clip, float from, const Voice& voice) : clip_(std::move(clip)) {
    // Clears an error left by earlier calls, so that the check below speaks of alGenSources()
    // alone.
    alGetError();
    alGenSources(1, &source_);
    if (alGetError() != AL_NO_ERROR) return;  // all voices are taken
    valid_ = true;
    alSourcei(source_, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(source_, AL_ROLLOFF_FACTOR, 0);  // the gain has the distance in it
    change(voice);
    if (clip_->packed.empty()) {
      playWhole(from, voice.direction != Vec3(0));
    } else {
      playPieces(from);
    }
  }
  ~Playing() {
    if (!valid_) return;
    // The source goes first, because OpenAL refuses to delete buffers that are still attached to
    // one.
    alDeleteSources(1, &source_);
    alDeleteBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
  }
  // A copy would delete the same source and buffers a second time.
  Playing(const Playing&) = delete;
  Playing& operator=(const Playing&) = delete;

  bool valid() const { return valid_; }

  void change(const Voice& voice) {
    loop_ = voice.loop;
    alSourcef(source_, AL_GAIN, voice.gain);
    alSourcef(source_, AL_PITCH, voice.pitch);
    // Relative to the listener, who looks along negative z in OpenAL by default; the flipped sign
    // puts a positive z in front.
    alSource3f(source_, AL_POSITION, voice.direction.x, voice.direction.y, -voice.direction.z);
    if (!reader_) alSourcei(source_, AL_LOOPING, voice.loop);
  }

  void feed() {
    if (!reader_) return;
    ALint done = 0;
    alGetSourcei(source_, AL_BUFFERS_PROCESSED, &done);
    for (; done > 0; --done) {
      ALuint buffer = 0;
      alSourceUnqueueBuffers(source_, 1, &buffer);
      // A buffer that gets no more data stays out of the queue but remains in buffers_, to be
      // deleted at the end.
      if (fillPiece(buffer)) alSourceQueueBuffers(source_, 1, &buffer);
    }
    ALint state = 0, waiting = 0;
    alGetSourcei(source_, AL_SOURCE_STATE, &state);
    // Tells a sound that starved from one that is over: the latter has nothing left in the queue
    // and isn't started again.
    alGetSourcei(source_, AL_BUFFERS_QUEUED, &waiting);
    if (state != AL_PLAYING && waiting > 0) alSourcePlay(source_);  // it stopped for lack of data in a long frame
  }

 private:
  void playWhole(float from, bool fromSomewhere) {
    buffers_.resize(1);
    alGenBuffers(1, buffers_.data());
    // Only a single channel can come from a place.
    if (clip_->channels == 2 && fromSomewhere) {
      std::vector<std::int16_t> mono(clip_->frames);
      for (std::size_t i = 0; i < mono.size(); ++i) {
        // The sum is an int, so 30000 and 20000 make 25000 without overflowing 16 bits.
        mono[i] = static_cast<std::int16_t>((clip_->samples[2 * i] + clip_->samples[2 * i + 1]) / 2);
      }
      fill(buffers_[0], mono, 1);
    } else {
      fill(buffers_[0], clip_->samples, clip_->channels);
    }
    alSourcei(source_, AL_BUFFER, static_cast<ALint>(buffers_[0]));
    alSourcef(source_, AL_SEC_OFFSET, from);
    alSourcePlay(source_);
  }

  void playPieces(float from) {
    reader_ = std::make_unique<VorbisReader>(clip_->packed);
    // Seconds become frames: 2.5 at a rate of 44100 is frame 110250.
    reader_->seek(static_cast<std::size_t>(from * static_cast<float>(clip_->rate)));
    buffers_.resize(kPieces);
    alGenBuffers(kPieces, buffers_.data());
    for (const ALuint buffer : buffers_) {
      if (fillPiece(buffer)) alSourceQueueBuffers(source_, 1, &buffer);
    }
    alSourcePlay(source_);
  }

  bool fillPiece(ALuint buffer) {
    // Set anew each time, as the last piece may have shrunk it. At 44100 and two channels it is
    // 11025 * 2 = 22050 samples.
    piece_.resize(static_cast<std::size_t>(clip_->rate / kPiecesPerSecond * clip_->channels));
    std::size_t count = reader_->read(piece_);
    if (count == 0 && loop_ && reader_->seek(0)) count = reader_->read(piece_);
    piece_.resize(count);
    if (count > 0) fill(buffer, piece_, clip_->channels);
    return count > 0;
  }

  void fill(ALuint buffer, const std::vector<std::int16_t>& samples, int channels) {
    alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(std::int16_t)), clip_->rate);
  }

  std::shared_ptr<const AudioClip> clip_;
  // None for a sound in one buffer, which feed() then leaves alone.
  std::unique_ptr<VorbisReader> reader_;
  std::vector<ALuint> buffers_;
  std::vector<std::int16_t> piece_;
  ALuint source_ = 0;
  bool valid_ = false;
  bool loop_ = false;
};

class Speakers final : public AudioDevice {
 public:
  Speakers(ALCdevice* device, ALCcontext* context) : device_(device), context_(context) {}
  ~Speakers() override {
    // Sources and buffers can be deleted only while their context is current, and a context
    // shouldn't be current when it is destroyed.
    playing_.clear();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context_);
    alcCloseDevice(device_);
  }

  Id start(std::shared_ptr<const AudioClip> clip, float fromSeconds, const Voice& voice) override {
    // Ids count up from 1 and aren't given out again by this counter, so a late change() or stop()
    // for a sound that is gone finds nothing. Building in place is needed because Playing can't be
    // copied.
    const auto place = playing_.try_emplace(++lastId_, std::move(clip), fromSeconds, voice).first;
    if (place->second.valid()) return lastId_;
    // No source was to be had; the caller gets kNone and nothing stays in the map.
    playing_.erase(place);
    return kNone;
  }
  void change(Id id, const Voice& voice) override {
    const auto found = playing_.find(id);
    if (found != playing_.end()) found->second.change(voice);
  }
  void stop(Id id) override { playing_.erase(id); }
  void feed() override {
    for (auto& [id, playing] : playing_) playing.feed();
  }

 private:
  ALCdevice* device_;
  ALCcontext* context_;
  std::map<Id, Playing> playing_;
  Id lastId_ = kNone;
};

}  // namespace

std::unique_ptr<AudioDevice> openSpeakers() {
  ALCdevice* device = alcOpenDevice(nullptr);
  ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
  // From here Speakers owns both; if any step fails, what was opened is released below, the
  // context before its device.
  if (context && alcMakeContextCurrent(context)) return std::make_unique<Speakers>(device, context);
  if (context) alcDestroyContext(context);
  if (device) alcCloseDevice(device);
  logInfo("No sound: the machine has no speakers");
  return nullptr;
}

}  // namespace engine
