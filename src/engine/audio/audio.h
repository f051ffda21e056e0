#pragma once

#include <memory>

#include "engine/audio/audio_device.h"
#include "engine/core/active_list.h"
#include "engine/core/callbacks.h"

namespace engine {

class AudioListener;
class AudioSource;
class World;

// The sounds of one world.
class Audio {
 public:
  explicit Audio(World&) {}
  // Made when first asked for.
  static Audio& of(World& world);

  // Without a device, which is how it begins, everything but the sound itself is the same.
  void setDevice(std::unique_ptr<AudioDevice> device);
  AudioDevice* device() const { return device_.get(); }
  const AudioListener* listener() const { return listeners_.last(); }

  CallbackList<const AudioSource&> played;  // each start of a sound

  void update();

 private:
  friend class AudioListener;
  friend class AudioSource;

  std::unique_ptr<AudioDevice> device_;
  ActiveList<const AudioListener> listeners_;
  ActiveList<AudioSource> sources_;
};

}  // namespace engine
