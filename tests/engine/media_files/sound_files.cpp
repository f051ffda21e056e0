/*
 * Makes sound files in memory from one sine tone: waveFile writes the header and integer samples
 * itself, vorbisFile hands float samples to writeVorbis.
 */
#include "tests/engine/media_files/sound_files.h"

#include <cmath>
#include <vector>

#include "engine/data/bytes.h"
#include "tools/sound_maker/vorbis_writer.h"

namespace {

float tone(int frame, int rate) {
  // A sine of 440 Hz at half of full scale; 6.2832 is two pi.
  return 0.5f * std::sin(static_cast<float>(frame) * 440 * 6.2832f / static_cast<float>(rate));
}

}  // namespace

std::string waveFile(float seconds, int channels, int rate, int bits) {
  const int frames = static_cast<int>(seconds * static_cast<float>(rate)), each = bits / 8;
  const auto size = static_cast<std::uint32_t>(frames * channels * each);
  engine::ByteWriter file;
  // The first size counts all that follows it: 4 bytes of "WAVE", 24 of the format chunk, 8 of the
  // data chunk's head, then the samples.
  file.bytes("RIFF").write<std::uint32_t>(size + 36).bytes("WAVEfmt ").write<std::uint32_t>(16);
  file.write<std::uint16_t>(1).write<std::uint16_t>(static_cast<std::uint16_t>(channels));
  file.write<std::uint32_t>(static_cast<std::uint32_t>(rate));
  file.write<std::uint32_t>(static_cast<std::uint32_t>(rate * channels * each));
  file.write<std::uint16_t>(static_cast<std::uint16_t>(channels * each))
      .write<std::uint16_t>(static_cast<std::uint16_t>(bits));
  file.bytes("data").write<std::uint32_t>(size);
  for (int i = 0; i < frames * channels; ++i) {
    // Scaled to 24 bits, then cut down, so bits may be 24 at most. For 16 bits, 0.5 gives 4194303
    // >> 8 = 16383.
    const int value = static_cast<int>(tone(i / channels, rate) * 8388607) >> (24 - bits);
    for (int byte = 0; byte < each; ++byte) {
      // Lowest byte first. Samples of 8 bits are unsigned in this format, with silence at 128.
      file.write<std::uint8_t>(static_cast<std::uint8_t>((value >> (8 * byte)) + (bits == 8 ? 128 : 0)));
    }
  }
  return file.take();
}

std::string vorbisFile(float seconds, int channels, int rate) {
  std::vector<float> samples(static_cast<std::size_t>(seconds * static_cast<float>(rate)) *
                             static_cast<std::size_t>(channels));
  for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = tone(static_cast<int>(i) / channels, rate);
  return writeVorbis(samples, channels, rate, 0.1f);
}
