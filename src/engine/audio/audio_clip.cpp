/*
 * Turns the bytes of a sound file into a clip, or into none with a warning. Bytes that begin with
 * "RIFF" go through the chunks in readWave(), all others to VorbisReader. Both ways fill in
 * channels, rate and frames and end in failure if playable() refuses them.
 */
#include "engine/audio/audio_clip.h"

#include <utility>

#include "engine/audio/vorbis_reader.h"
#include "engine/core/log.h"
#include "engine/data/bytes.h"

namespace engine {
namespace {

constexpr float kLongSeconds = 10;

bool playable(const AudioClip& clip) {
  return clip.channels >= 1 && clip.channels <= 2 && clip.rate >= 1000 && clip.rate <= 192000 && clip.frames > 0;
}

bool readVorbis(AudioClip& clip, std::string& bytes) {
  VorbisReader reader(bytes);
  clip.channels = reader.channels();
  clip.rate = reader.rate();
  clip.frames = reader.frames();
  if (!playable(clip)) return false;
  // Dividing by the rate is fine here, as playable() has already refused a rate below 1000.
  if (clip.length() > kLongSeconds) {
    clip.packed = std::move(bytes);
    return true;
  }
  const auto channels = static_cast<std::size_t>(clip.channels);
  clip.samples.resize(clip.frames * channels);
  // The reader counts samples of all channels together and may deliver fewer than announced, so
  // frames and samples are cut to what came.
  clip.frames = reader.read(clip.samples) / channels;
  clip.samples.resize(clip.frames * channels);
  return clip.frames > 0;
}

enum WaveFormat { kWavePlain = 1, kWaveExtended = 0xFFFE };

// The highest 16 bits of each sample; 8-bit ones have no sign.
std::vector<std::int16_t> readSamples(std::string_view data, std::size_t bytesEach) {
  std::vector<std::int16_t> samples(data.size() / bytesEach);
  for (std::size_t i = 0; i < samples.size(); ++i) {
    const auto* last = reinterpret_cast<const std::uint8_t*>(data.data()) + (i + 1) * bytesEach - 1;
    // Little-endian, so the top byte comes last: the 24-bit bytes 56 34 12 (hex) give 0x1234, and
    // FF FF wraps to -1 in the cast. An 8-bit 128 is silence, 255 gives 32512.
    const int value = bytesEach == 1 ? (*last - 128) * 256 : last[0] * 256 + last[-1];
    samples[i] = static_cast<std::int16_t>(value);
  }
  return samples;
}

bool readWave(AudioClip& clip, std::string_view bytes) {
  ByteReader reader(bytes);
  reader.skip(12);  // "RIFF", its size, "WAVE"
  std::size_t bytesEach = 0;
  while (!reader.failed() && reader.remaining() > 0) {
    const std::string_view kind = reader.bytes(4);
    const auto size = reader.read<std::uint32_t>();
    // A reader of its own lets the outer one stand behind the chunk, however much of it is read.
    ByteReader chunk(reader.bytes(size));
    if (reader.failed()) return false;
    if (kind == "fmt ") {
      const int format = chunk.read<std::uint16_t>();
      clip.channels = chunk.read<std::uint16_t>();
      clip.rate = static_cast<int>(chunk.read<std::uint32_t>());
      chunk.skip(6);
      bytesEach = chunk.read<std::uint16_t>() / 8u;
      if (chunk.failed() || (format != kWavePlain && format != kWaveExtended)) return false;
      if (bytesEach < 1 || bytesEach > 3) return false;
    } else if (kind == "data" && bytesEach > 0 && clip.channels > 0) {
      // bytesEach is 0 until "fmt " has been read, so data ahead of it is passed over.
      clip.samples = readSamples(chunk.bytes(size), bytesEach);
      clip.frames = clip.samples.size() / static_cast<std::size_t>(clip.channels);
      return playable(clip);
    }
    // Chunks are padded to an even size: one of 5 bytes takes up 6. The last may lack its padding.
    if (size % 2 == 1 && reader.remaining() > 0) reader.skip(1);
  }
  return false;
}

}  // namespace

std::shared_ptr<const AudioClip> readAudioClip(std::string bytes, std::string_view name) {
  auto clip = std::make_shared<AudioClip>();
  clip->name = name;
  const bool wave = bytes.starts_with("RIFF");
  if (wave ? readWave(*clip, bytes) : readVorbis(*clip, bytes)) return clip;
  logWarning("Sound \"" + std::string(name) + "\" is no playable " + (wave ? "WAV" : "Ogg Vorbis") + " file");
  return nullptr;
}

}  // namespace engine
