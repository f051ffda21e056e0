/*
 * Plays a clip by the clock: play() and each new loop go through begin(), which opens a reader and
 * notes the start time, and onFrame() then moves the reader on to the picture that is due. The
 * sound comes from an AudioSource on the same object; it is started with the pictures and not
 * compared with them later. stop() clears this state, and end() adds the event.
 */
#include "engine/video/video_player.h"

#include <utility>

#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/vorbis_reader.h"
#include "engine/core/log.h"
#include "engine/graphics/texture.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/video/video_reader.h"

namespace engine {
namespace {

constexpr Color32 kBlack{0, 0, 0, 255};

}  // namespace

std::shared_ptr<const VideoClip> readVideoClip(std::string bytes, std::string_view name) {
  auto clip = std::make_shared<VideoClip>();
  clip->name = name;
  clip->bytes = std::move(bytes);
  if (!VideoReader(clip->bytes).valid()) {
    logWarning("Video \"" + std::string(name) + "\" is no playable Ogg Theora file");
    return nullptr;
  }
  if (VorbisReader(clip->bytes).valid()) clip->sound = readAudioClip(clip->bytes, name);
  return clip;
}

void VideoPlayer::describe(Description& d) {
  d.field("clip", &VideoPlayer::clip).field("loop", &VideoPlayer::loop);
  d.field("playsAtStart", &VideoPlayer::playsAtStart).field("onEnd", &VideoPlayer::onEnd);
  d.operation("Play", &VideoPlayer::play).operation("Stop", &VideoPlayer::stop);
}

VideoPlayer::VideoPlayer() : texture_(std::make_shared<Texture>(Image(1, 1, kBlack), TextureFilter::Linear)) {}
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::onEnable() {
  if (playsAtStart) play();
}

void VideoPlayer::onDisable() { stop(); }

void VideoPlayer::play() {
  stop();
  if (!activeAndEnabled()) return;
  playing_ = true;
  texture_->setImage(Image(1, 1, kBlack));
  begin();
}

void VideoPlayer::begin() {
  shown_ = clip;
  startedAt_ = world().clock().preciseRealTime();
  if (!shown_) return;
  reader_ = std::make_unique<VideoReader>(shown_->bytes);
  pictureWaits_ = reader_->next();
  // A clip without a single decodable picture loses its reader here, so the next onFrame() ends
  // it.
  if (!pictureWaits_) reader_.reset();
  if (!reader_ || !shown_->sound) return;
  if (!sound_) sound_ = object().add<AudioSource>();
  sound_->setClip(shown_->sound);
  sound_->play();
}

void VideoPlayer::stop() {
  playing_ = false;
  pausedAt_.reset();
  // The reader goes before the clip, whose bytes it reads.
  reader_.reset();
  shown_.reset();
  if (sound_) sound_->stop();
}

// The pictures wait with their sound.
void VideoPlayer::onPause(bool paused) {
  const double now = world().clock().preciseRealTime();
  if (paused) {
    if (playing_ && !pausedAt_) pausedAt_ = now;
  } else if (pausedAt_) {
    // With a start at 10, a pause at 14 and a return at 20, the start moves to 16 and the pictures
    // go on at second 4.
    startedAt_ += now - *std::exchange(pausedAt_, std::nullopt);
  }
}

void VideoPlayer::onFrame() {
  if (!playing_ || pausedAt_) return;
  if (!reader_) return end();  // nothing to show
  if (showPictures(world().clock().preciseRealTime() - startedAt_)) return;
  if (loop) {
    begin();
  } else {
    end();
  }
}

// False when the last picture's time is over.
bool VideoPlayer::showPictures(double time) {
  bool more = true;
  // Late pictures are decoded too, since later ones build on them, but only the last is copied: at
  // 0.04 s each and time 0.1, the one from 0.08 is shown.
  while (more && reader_->time() + reader_->frameSeconds() <= time) {
    more = reader_->next();
    pictureWaits_ |= more;
  }
  if (std::exchange(pictureWaits_, false)) {
    reader_->copyTo(picture_);
    texture_->setImage(picture_);
  }
  return more;
}

void VideoPlayer::end() {
  // Stopped first, so that a handler which calls play() isn't undone.
  stop();
  onEnd.invoke(*this);
}

}  // namespace engine
