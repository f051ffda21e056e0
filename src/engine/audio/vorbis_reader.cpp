/*
 * Decodes Ogg Vorbis data that lies in memory into interleaved 16-bit samples, by way of
 * vorbisfile. The library asks for its input through the callbacks in Bytes, which move a cursor
 * over the caller's view. The constructor opens the stream and rewinds it; read() and seek() then
 * share the decoder's one position, so a read goes on where the last one ended. If opening fails,
 * valid_ stays false and the methods answer 0 or false without touching the decoder.
 */
#include "engine/audio/vorbis_reader.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstdio>
#include <cstring>

namespace engine {
namespace {

// What the decoder takes for a file.
struct Bytes {
  std::string_view bytes;
  std::size_t place = 0;

  // Answers in whole elements, as fread does. The subtraction can't wrap, because place stays
  // within the view here and in seek().
  static std::size_t read(void* target, std::size_t size, std::size_t count, void* source) {
    Bytes& self = *static_cast<Bytes*>(source);
    const std::size_t wanted = std::min(size * count, self.bytes.size() - self.place);
    std::memcpy(target, self.bytes.data() + self.place, wanted);
    self.place += wanted;
    return size > 0 ? wanted / size : 0;
  }

  static int seek(void* source, ogg_int64_t offset, int from) {
    Bytes& self = *static_cast<Bytes*>(source);
    const auto size = static_cast<ogg_int64_t>(self.bytes.size());
    const ogg_int64_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? static_cast<ogg_int64_t>(self.place) : size;
    // Checked before the sum is formed. With 100 bytes and the cursor at 40, SEEK_CUR takes
    // offsets from -40 to 60; the end itself is a valid place.
    if (offset < -start || offset > size - start) return -1;
    self.place = static_cast<std::size_t>(start + offset);
    return 0;
  }

  static long tell(void* source) { return static_cast<long>(static_cast<Bytes*>(source)->place); }
};

}  // namespace

// The decoder keeps a pointer to source, so both live together at one fixed address until
// ov_clear().
struct VorbisReader::File {
  Bytes source;
  OggVorbis_File vorbis{};
};

VorbisReader::VorbisReader(std::string_view bytes) : file_(std::make_unique<File>()) {
  file_->source.bytes = bytes;
  valid_ = ov_open_callbacks(&file_->source, &file_->vorbis, nullptr, 0,
                             {Bytes::read, Bytes::seek, nullptr, Bytes::tell}) == 0;
  seek(0);  // a sound of one page, as short films have, would else be over at once
}

VorbisReader::~VorbisReader() {
  if (valid_) ov_clear(&file_->vorbis);
}

int VorbisReader::channels() const { return valid_ ? ov_info(&file_->vorbis, 0)->channels : 0; }
int VorbisReader::rate() const { return valid_ ? static_cast<int>(ov_info(&file_->vorbis, 0)->rate) : 0; }

std::size_t VorbisReader::frames() const {
  const ogg_int64_t total = valid_ ? ov_pcm_total(&file_->vorbis, 0) : 0;
  return total > 0 ? static_cast<std::size_t>(total) : 0;
}

std::size_t VorbisReader::read(std::span<std::int16_t> samples) {
  std::size_t done = 0;
  int holes = 0;
  while (valid_ && done < samples.size() && holes < 100) {
    int section = 0;
    // The call may give less than was asked, hence the loop. The numbers after the length mean
    // little-endian, two bytes a sample, signed.
    const long bytes = ov_read(&file_->vorbis, reinterpret_cast<char*>(samples.data() + done),
                               static_cast<int>((samples.size() - done) * 2), 0, 2, 1, &section);
    if (bytes == 0 || section != 0) break;  // a second sound in the same file may have another form
    if (bytes < 0) {
      ++holes;  // a damaged piece is skipped
      continue;
    }
    done += static_cast<std::size_t>(bytes) / 2;
  }
  return done;
}

// Counts frames, while read() counts single samples: 2000 samples read in stereo are 1000 frames.
bool VorbisReader::seek(std::size_t frame) {
  return valid_ && ov_pcm_seek(&file_->vorbis, static_cast<ogg_int64_t>(frame)) == 0;
}

}  // namespace engine
