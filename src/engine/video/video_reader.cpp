/*
 * Turns Ogg Theora bytes held in memory into RGBA pictures. The constructor finds the Theora
 * stream and reads its headers; only if that succeeds is there a decoder, and valid() and next()
 * go by it. Each next() pulls a packet, which pulls pages as needed, which take the bytes in
 * bites, and leaves the decoded planes in Stream for copyTo() to convert. Reading only goes
 * forward, so a replay takes a new reader.
 */
#include "engine/video/video_reader.h"

#include <theora/theoradec.h>

#include <algorithm>
#include <cstring>
#include <utility>

namespace engine {
namespace {

constexpr std::size_t kBite = 16384;
constexpr std::uint32_t kLargestSide = 4096;

std::uint8_t channel(int value) { return static_cast<std::uint8_t>(std::clamp(value >> 8, 0, 255)); }

}  // namespace

struct VideoReader::Stream {
  explicit Stream(std::string_view content) : bytes(content) {
    ogg_sync_init(&sync);
    th_info_init(&info);
    th_comment_init(&comment);
  }
  ~Stream() {
    if (decoder) th_decode_free(decoder);
    if (setup) th_setup_free(setup);
    // Only a stream that was found is still initialised; findPictures() clears those it rejects.
    if (found) ogg_stream_clear(&packets);
    th_comment_clear(&comment);
    th_info_clear(&info);
    ogg_sync_clear(&sync);
  }

  bool nextPage(ogg_page& page);
  bool nextPacket(ogg_packet& packet);
  bool findPictures();
  bool readHeaders();

  std::string_view bytes;
  ogg_sync_state sync;
  ogg_stream_state packets{};
  th_info info;
  th_comment comment;
  th_setup_info* setup = nullptr;
  th_dec_ctx* decoder = nullptr;
  th_ycbcr_buffer picture{};
  ogg_packet first{};  // of the pictures: it shows that the headers are over
  bool firstWaits = false;
  bool found = false;
  double time = 0;
};

bool VideoReader::Stream::nextPage(ogg_page& page) {
  for (;;) {
    const int result = ogg_sync_pageout(&sync, &page);
    if (result > 0) return true;
    if (result < 0) continue;  // damaged bytes are skipped
    // Zero means that libogg needs more bytes; once none are left there is no buffer and the
    // reading ends.
    const std::size_t size = std::min(bytes.size(), kBite);
    char* buffer = size > 0 ? ogg_sync_buffer(&sync, static_cast<long>(size)) : nullptr;
    if (!buffer) return false;
    std::memcpy(buffer, bytes.data(), size);
    ogg_sync_wrote(&sync, static_cast<long>(size));
    bytes.remove_prefix(size);
  }
}

bool VideoReader::Stream::nextPacket(ogg_packet& packet) {
  for (;;) {
    const int result = ogg_stream_packetout(&packets, &packet);
    if (result > 0) return true;
    ogg_page page;
    // A negative result is a gap in the data: the loop just asks again.
    if (result == 0) {
      if (!nextPage(page)) return false;
      ogg_stream_pagein(&packets, &page);  // pages of the sound are refused
    }
  }
}

// The streams of a file begin one after the other; the pictures are one of them.
bool VideoReader::Stream::findPictures() {
  ogg_page page;
  while (nextPage(page) && ogg_page_bos(&page)) {
    ogg_stream_init(&packets, ogg_page_serialno(&page));
    ogg_packet packet;
    if (ogg_stream_pagein(&packets, &page) == 0 && ogg_stream_packetout(&packets, &packet) == 1 &&
        th_decode_headerin(&info, &comment, &setup, &packet) > 0) {
      found = true;
      return true;
    }
    ogg_stream_clear(&packets);
  }
  return false;
}

bool VideoReader::Stream::readHeaders() {
  // Headers give a positive result and the first picture packet gives 0, so a file that ends
  // within its headers keeps 1 and is refused.
  int result = 1;
  while (result > 0 && nextPacket(first)) result = th_decode_headerin(&info, &comment, &setup, &first);
  const bool fits = info.pic_width > 0 && info.pic_height > 0 && info.frame_width <= kLargestSide &&
                    info.frame_height <= kLargestSide && info.fps_numerator > 0 && info.fps_denominator > 0;
  if (result != 0 || !fits) return false;
  decoder = th_decode_alloc(&info, setup);
  // The packet that ended the headers already belongs to the pictures, so next() must decode it
  // before it fetches another.
  firstWaits = decoder != nullptr;
  return firstWaits;
}

VideoReader::VideoReader(std::string_view bytes) : stream_(std::make_unique<Stream>(bytes)) {
  if (stream_->findPictures()) stream_->readHeaders();
}

VideoReader::~VideoReader() = default;

bool VideoReader::valid() const { return stream_->decoder != nullptr; }
int VideoReader::width() const { return static_cast<int>(stream_->info.pic_width); }
int VideoReader::height() const { return static_cast<int>(stream_->info.pic_height); }
double VideoReader::frameSeconds() const {
  return static_cast<double>(stream_->info.fps_denominator) / stream_->info.fps_numerator;
}
double VideoReader::time() const { return stream_->time; }

bool VideoReader::next() {
  Stream& s = *stream_;
  if (!s.decoder) return false;
  for (;;) {
    ogg_packet packet = s.first;
    if (!std::exchange(s.firstWaits, false) && !s.nextPacket(packet)) return false;
    ogg_int64_t place = 0;
    // A packet that can't be decoded is skipped.
    if (th_decode_packetin(s.decoder, &packet, &place) < 0) continue;
    // Frames count from 0: number 50 at 25 a second appears at 2 s.
    s.time = static_cast<double>(th_granule_frame(s.decoder, place)) * frameSeconds();
    return th_decode_ycbcr_out(s.decoder, s.picture) == 0;
  }
}

void VideoReader::copyTo(Image& image) const {
  const th_info& info = stream_->info;
  const th_img_plane &luma = stream_->picture[0], &blue = stream_->picture[1], &red = stream_->picture[2];
  if (image.width != width() || image.height != height()) image = Image(width(), height());
  if (!luma.data) return;
  // 4:2:0 halves the colour planes both ways, 4:2:2 only across.
  const int shiftX = info.pixel_fmt == TH_PF_444 ? 0 : 1, shiftY = info.pixel_fmt == TH_PF_420 ? 1 : 0;
  // The visible part may begin inside the frame; colour is looked up with frame coordinates, so an
  // odd offset still hits the right sample.
  const int left = static_cast<int>(info.pic_x), top = static_cast<int>(info.pic_y);
  Color32* pixel = image.pixels.data();
  for (int y = top; y < top + height(); ++y) {
    const std::uint8_t* lumaRow = luma.data + y * luma.stride;
    const std::uint8_t* blueRow = blue.data + (y >> shiftY) * blue.stride;
    const std::uint8_t* redRow = red.data + (y >> shiftY) * red.stride;
    for (int x = left; x < left + width(); ++x) {
      // Fixed point in 256ths, where 128 rounds: with neutral colour, luma 16 gives 0, and 235
      // gives 65390 >> 8 = 255.
      const int light = 298 * (lumaRow[x] - 16) + 128;
      const int u = blueRow[x >> shiftX] - 128, v = redRow[x >> shiftX] - 128;
      *pixel++ = {channel(light + 409 * v), channel(light - 100 * u - 208 * v), channel(light + 516 * u), 255};
    }
  }
}

}  // namespace engine
