#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A sound. Short ones are kept as samples, long ones as they came, to be read while they play.
struct AudioClip {
  static constexpr bool kSharedAsset = true;

  std::string name;
  int channels = 1;
  int rate = 44100;
  std::size_t frames = 0;             // samples of one channel
  std::vector<std::int16_t> samples;  // of all channels in turn; empty for a long sound
  std::string packed;                 // a long sound's Ogg Vorbis bytes

  float length() const { return static_cast<float>(frames) / static_cast<float>(rate); }  // seconds
};

// Ogg Vorbis or WAV with 8, 16 or 24 bits a sample. None where the bytes are neither; the log line names the sound.
std::shared_ptr<const AudioClip> readAudioClip(std::string bytes, std::string_view name);

}  // namespace engine
