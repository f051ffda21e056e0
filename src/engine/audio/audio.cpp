/*
 * Passes device changes and the update of each frame on to one world's sound sources.
 */
#include "engine/audio/audio.h"

#include "engine/audio/audio_source.h"
#include "engine/scene/world_service.h"

namespace engine {

Audio& Audio::of(World& world) { return serviceOf<Audio>(world, Phase::AfterLate); }

void Audio::setDevice(std::unique_ptr<AudioDevice> device) {
  // Voice ids mean something to the old device only, so they are given back before it goes.
  for (AudioSource& source : sources_) source.silence();
  device_ = std::move(device);
  for (AudioSource& source : sources_) source.sound();
}

void Audio::update() {
  for (AudioSource& source : sources_) source.refresh();
  if (device_) device_->feed();
}

}  // namespace engine
