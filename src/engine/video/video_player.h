#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/graphics/image.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "engine/scene/shared_asset.h"

namespace engine {

struct AudioClip;
class AudioSource;
class Texture;
class VideoReader;

struct VideoClip {
  static constexpr bool kSharedAsset = true;

  std::string name;
  std::string bytes;
  std::shared_ptr<const AudioClip> sound;  // may be none
};

// Ogg Theora, with or without a Vorbis sound. None where it is broken; the log line names it.
std::shared_ptr<const VideoClip> readVideoClip(std::string bytes, std::string_view name);

// Shows a clip on a texture.
class VideoPlayer : public Component {
 public:
  std::shared_ptr<const VideoClip> clip;
  bool loop = false;
  bool playsAtStart = false;
  // Once for each play that isn't stopped, also where there is no clip: in a later frame, never inside play().
  SceneEvent onEnd;

  static void describe(Description& d);
  VideoPlayer();
  ~VideoPlayer() override;
  void onEnable() override;
  void onDisable() override;
  void onFrame() override;
  void onPause(bool paused) override;

  void play();
  void stop();
  bool playing() const { return playing_; }
  // The same one for the player's whole life; black until the first picture.
  const std::shared_ptr<Texture>& texture() const { return texture_; }

 private:
  void begin();
  bool showPictures(double time);
  void end();

  std::shared_ptr<Texture> texture_;
  std::shared_ptr<const VideoClip> shown_;  // keeps the bytes that the reader reads
  std::unique_ptr<VideoReader> reader_;
  Image picture_;
  Ref<AudioSource> sound_;
  double startedAt_ = 0;
  std::optional<double> pausedAt_;  // while the application is in the background
  bool playing_ = false;
  bool pictureWaits_ = false;
};

}  // namespace engine
