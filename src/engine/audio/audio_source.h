#pragma once

#include <memory>

#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_device.h"
#include "engine/scene/component.h"
#include "engine/scene/shared_asset.h"

namespace engine {

enum class Rolloff { Logarithmic = 0, Linear = 1 };
inline constexpr std::array kRolloffs{"Logarithmic", "Linear"};
inline const auto& enumNames(Rolloff) { return kRolloffs; }

// Plays one sound at a time. What it answers follows the clock, with speakers and without.
class AudioSource : public Component {
 public:
  float volume = 1;
  float pitch = 1;
  bool loop = false;
  bool playsAtStart = false;
  float blend = 0;  // 0 sounds the same everywhere, 1 comes from its place
  Rolloff rolloff = Rolloff::Logarithmic;
  float nearDistance = 1;  // full volume up to here
  float farDistance = 500;

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;
  void onPause(bool paused) override;

  const std::shared_ptr<const AudioClip>& clip() const { return clip_; }
  void setClip(std::shared_ptr<const AudioClip> clip);  // stops the old one
  void play();                                          // from the start; a paused sound goes on
  void stop();
  void pause();
  bool playing() const;
  bool paused() const { return state_ == State::Paused; }
  float time() const;      // seconds into the clip
  float loudness() const;  // with the distance to the listener

 private:
  friend class Audio;
  void sound();  // starts it on the device
  void silence();
  void refresh();
  Voice voice() const;
  double now() const;

  std::shared_ptr<const AudioClip> clip_;
  enum class State { Stopped, Playing, Paused };
  State state_ = State::Stopped;
  double startedAt_ = 0;  // in real time, as if it had never paused
  double pausedAt_ = 0;
  bool asleep_ = false;  // the application is in the background
  AudioDevice::Id voice_ = AudioDevice::kNone;
};

// Where sounds are heard: the one switched on last counts.
class AudioListener : public Component {
 public:
  void onEnable() override;
  void onDisable() override;
};

}  // namespace engine
