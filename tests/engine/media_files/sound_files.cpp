#include "tests/engine/media_files/sound_files.h"

#include <vorbis/vorbisenc.h>

#include <cmath>

#include "engine/data/bytes.h"
#include "tests/engine/media_files/ogg_pages.h"

namespace {

float tone(int frame, int rate) {
  return 0.5f * std::sin(static_cast<float>(frame) * 440 * 6.2832f / static_cast<float>(rate));
}

}  // namespace

std::string waveFile(float seconds, int channels, int rate, int bits) {
  const int frames = static_cast<int>(seconds * static_cast<float>(rate)), each = bits / 8;
  const auto size = static_cast<std::uint32_t>(frames * channels * each);
  engine::ByteWriter file;
  file.bytes("RIFF").write<std::uint32_t>(size + 36).bytes("WAVEfmt ").write<std::uint32_t>(16);
  file.write<std::uint16_t>(1).write<std::uint16_t>(static_cast<std::uint16_t>(channels));
  file.write<std::uint32_t>(static_cast<std::uint32_t>(rate));
  file.write<std::uint32_t>(static_cast<std::uint32_t>(rate * channels * each));
  file.write<std::uint16_t>(static_cast<std::uint16_t>(channels * each))
      .write<std::uint16_t>(static_cast<std::uint16_t>(bits));
  file.bytes("data").write<std::uint32_t>(size);
  for (int i = 0; i < frames * channels; ++i) {
    const int value = static_cast<int>(tone(i / channels, rate) * 8388607) >> (24 - bits);
    for (int byte = 0; byte < each; ++byte) {
      file.write<std::uint8_t>(static_cast<std::uint8_t>((value >> (8 * byte)) + (bits == 8 ? 128 : 0)));
    }
  }
  return file.take();
}

std::string vorbisFile(float seconds, int channels, int rate) {
  vorbis_info info;
  vorbis_comment comment;
  vorbis_dsp_state state;
  vorbis_block block;
  vorbis_info_init(&info);
  vorbis_encode_init_vbr(&info, channels, rate, 0.1f);
  vorbis_comment_init(&comment);
  vorbis_analysis_init(&state, &info);
  vorbis_block_init(&state, &block);

  OggPages pages(1);
  ogg_packet packets[3];
  vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
  for (ogg_packet& packet : packets) {
    pages.add(packet);
    if (&packet == packets) pages.endPage();
  }
  pages.endPage();

  const int frames = static_cast<int>(seconds * static_cast<float>(rate));
  for (int done = 0; done <= frames;) {
    const int count = std::min(1024, frames - done);
    float** buffer = vorbis_analysis_buffer(&state, count);
    for (int i = 0; i < count; ++i) {
      for (int channel = 0; channel < channels; ++channel) buffer[channel][i] = tone(done + i, rate);
    }
    vorbis_analysis_wrote(&state, count);  // none ends the stream
    done += std::max(count, 1);
    ogg_packet packet;
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      while (vorbis_bitrate_flushpacket(&state, &packet)) pages.add(packet);
    }
    if (done % 32768 == 0) pages.endPage();
  }
  pages.endPage();
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return pages.text();
}
