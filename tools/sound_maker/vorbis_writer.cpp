/*
 * Encodes samples to Ogg Vorbis in memory. The constructor sets up the encoder and writes the
 * headers; then the samples go in piece by piece, and each finished packet moves on to the pages.
 * An empty piece tells the encoder that the stream ends, and the last page has to be ended after
 * that, or its packets would be missing.
 */
#include "tools/sound_maker/vorbis_writer.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>

#include "tools/sound_maker/ogg_pages.h"

namespace {

class VorbisWriter {
 public:
  VorbisWriter(int channels, int rate, float quality) : channels_(static_cast<std::size_t>(channels)) {
    vorbis_info_init(&info_);
    vorbis_encode_init_vbr(&info_, channels, rate, quality);
    vorbis_comment_init(&comment_);
    vorbis_analysis_init(&state_, &info_);
    vorbis_block_init(&state_, &block_);
    writeHeader();
  }
  // In reverse order of the setup, since the block refers to the state and the state to the info.
  ~VorbisWriter() {
    vorbis_block_clear(&block_);
    vorbis_dsp_clear(&state_);
    vorbis_comment_clear(&comment_);
    vorbis_info_clear(&info_);
  }
  VorbisWriter(const VorbisWriter&) = delete;
  VorbisWriter& operator=(const VorbisWriter&) = delete;

  // An empty list ends the file.
  void write(std::span<const float> samples) {
    const std::size_t frames = samples.size() / channels_;
    float** buffer = vorbis_analysis_buffer(&state_, static_cast<int>(frames));
    // In stereo, sample 5 goes to channel 1 as its frame 2.
    for (std::size_t i = 0; i < frames * channels_; ++i) buffer[i % channels_][i / channels_] = samples[i];
    vorbis_analysis_wrote(&state_, static_cast<int>(frames));
    ogg_packet packet;
    // The encoder gathers samples until a block is full, so one call may yield no packet or
    // several.
    while (vorbis_analysis_blockout(&state_, &block_) == 1) {
      vorbis_analysis(&block_, nullptr);
      vorbis_bitrate_addblock(&block_);
      while (vorbis_bitrate_flushpacket(&state_, &packet)) pages_.add(packet);
    }
  }
  OggPages& pages() { return pages_; }

 private:
  void writeHeader() {
    ogg_packet packets[3];
    vorbis_analysis_headerout(&state_, &comment_, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& packet : packets) {
      pages_.add(packet);
      // Vorbis wants its first header alone on the first page, and the sound to begin on a fresh
      // page after the other two.
      if (&packet == packets) pages_.endPage();
    }
    pages_.endPage();
  }

  std::size_t channels_;
  vorbis_info info_;
  vorbis_comment comment_;
  vorbis_dsp_state state_;
  vorbis_block block_;
  OggPages pages_{1};
};

}  // namespace

std::string writeVorbis(std::span<const float> samples, int channels, int rate, float quality) {
  constexpr std::size_t kAtOnce = 1024, kPage = 32;  // frames; pieces
  VorbisWriter writer(channels, rate, quality);
  // Whole frames, so that no piece starts in the middle of the channels.
  const std::size_t piece = kAtOnce * static_cast<std::size_t>(channels);
  for (std::size_t done = 0, count = 1; done < samples.size(); done += piece, ++count) {
    writer.write(samples.subspan(done, std::min(piece, samples.size() - done)));
    if (count % kPage == 0) writer.pages().endPage();
  }
  writer.write({});
  writer.pages().endPage();
  return writer.pages().text();
}
