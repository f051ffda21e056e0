#pragma once

#include <memory>

#include "engine/core/math.h"

namespace engine {

struct AudioClip;

// What a playing sound is like at the moment.
struct Voice {
  float gain = 1;
  float pitch = 1;
  Vec3 direction{0};  // from the listener; zero sounds from everywhere
  bool loop = false;
};

// Where sounds come out. The client runs the same without one.
class AudioDevice {
 public:
  using Id = int;
  static constexpr Id kNone = 0;

  virtual ~AudioDevice() = default;
  virtual Id start(std::shared_ptr<const AudioClip> clip, float fromSeconds, const Voice& voice) = 0;
  virtual void change(Id id, const Voice& voice) = 0;
  virtual void stop(Id id) = 0;
  virtual void feed() = 0;  // once a frame: long sounds are read bit by bit
};

// None where the machine has no sound.
std::unique_ptr<AudioDevice> openSpeakers();

}  // namespace engine
