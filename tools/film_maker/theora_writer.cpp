#include "tools/film_maker/theora_writer.h"

#include <theora/theoraenc.h>

#include <algorithm>
#include <cstdint>
#include <vector>

#include "tools/sound_maker/ogg_pages.h"

namespace content {
namespace {

constexpr int kKeyPictureShift = 6;  // every 64th is a key picture
constexpr int kUnit = 16;            // pictures are stored in blocks of so many pixels

int wholeUnits(int pixels) { return (pixels + kUnit - 1) / kUnit * kUnit; }

th_info infoOf(const TheoraWriter::Format& format) {
  th_info info;
  th_info_init(&info);
  info.frame_width = static_cast<ogg_uint32_t>(wholeUnits(format.width));
  info.frame_height = static_cast<ogg_uint32_t>(wholeUnits(format.height));
  info.pic_width = static_cast<ogg_uint32_t>(format.width);
  info.pic_height = static_cast<ogg_uint32_t>(format.height);
  info.fps_numerator = static_cast<ogg_uint32_t>(format.rate);
  info.fps_denominator = 1;
  info.pixel_fmt = TH_PF_420;
  info.quality = format.quality;
  info.keyframe_granule_shift = kKeyPictureShift;
  return info;
}

// One part of a picture: its light, or one of the two colour differences at half the size.
struct Plane {
  int width, height;
  std::vector<unsigned char> values;

  Plane(int w, int h) : width(w), height(h), values(static_cast<std::size_t>(w * h)) {}
  unsigned char& at(int x, int y) { return values[static_cast<std::size_t>(y * width + x)]; }
  th_img_plane view() { return {width, height, width, values.data()}; }
};

unsigned char clamped(float value) { return static_cast<unsigned char>(std::clamp(value + 0.5f, 0.0f, 255.0f)); }

}  // namespace

struct TheoraWriter::Encoder {
  explicit Encoder(const Format& format)
      : info(infoOf(format)),
        context(th_encode_alloc(&info)),
        light(wholeUnits(format.width), wholeUnits(format.height)),
        blue(light.width / 2, light.height / 2),
        red(light.width / 2, light.height / 2) {
    int quickest = 0;  // films are made in each build
    th_encode_ctl(context, TH_ENCCTL_GET_SPLEVEL_MAX, &quickest, sizeof quickest);
    th_encode_ctl(context, TH_ENCCTL_SET_SPLEVEL, &quickest, sizeof quickest);
    th_comment comment;
    th_comment_init(&comment);
    ogg_packet packet;
    for (int i = 0; th_encode_flushheader(context, &comment, &packet) > 0; ++i) {
      pages.add(packet);
      if (i == 0) pages.endPage();  // the first one stands alone, so that readers see what the file holds
    }
    pages.endPage();
    th_comment_clear(&comment);
  }
  ~Encoder() {
    th_encode_free(context);
    th_info_clear(&info);
  }
  Encoder(const Encoder&) = delete;
  Encoder& operator=(const Encoder&) = delete;

  // What lies beyond the picture repeats its edge.
  void take(const engine::Image& picture) {
    const auto pixel = [&](int x, int y) {
      return picture.at(std::min(x, picture.width - 1), std::min(y, picture.height - 1));
    };
    for (int y = 0; y < light.height; ++y) {
      for (int x = 0; x < light.width; ++x) {
        const auto [r, g, b, a] = pixel(x, y);
        light.at(x, y) = clamped(16 + 0.2568f * r + 0.5041f * g + 0.0979f * b);
      }
    }
    for (int y = 0; y < blue.height; ++y) {
      for (int x = 0; x < blue.width; ++x) {
        float r = 0, g = 0, b = 0;
        for (int i = 0; i < 4; ++i) {
          const engine::Color32 one = pixel(2 * x + i % 2, 2 * y + i / 2);
          r += one.r / 4.0f;
          g += one.g / 4.0f;
          b += one.b / 4.0f;
        }
        blue.at(x, y) = clamped(128 - 0.1482f * r - 0.2910f * g + 0.4392f * b);
        red.at(x, y) = clamped(128 + 0.4392f * r - 0.3678f * g - 0.0714f * b);
      }
    }
  }

  // The encoder wants to know which picture is the last, so each is written when the next one comes.
  void writeWaiting(bool isLast) {
    ogg_packet packet;
    while (th_encode_packetout(context, isLast, &packet) > 0) pages.add(packet);
    pages.endPage();
  }

  th_info info;
  th_enc_ctx* context;
  Plane light, blue, red;
  OggPages pages{2};
  bool waits = false;
};

TheoraWriter::TheoraWriter(const Format& format) : encoder_(std::make_unique<Encoder>(format)) {}
TheoraWriter::~TheoraWriter() = default;

void TheoraWriter::add(const engine::Image& picture) {
  Encoder& e = *encoder_;
  if (e.waits) e.writeWaiting(false);
  e.take(picture);
  th_ycbcr_buffer planes = {e.light.view(), e.blue.view(), e.red.view()};
  e.waits = th_encode_ycbcr_in(e.context, planes) == 0;
}

std::string TheoraWriter::finish() {
  if (encoder_->waits) encoder_->writeWaiting(true);
  encoder_->waits = false;
  return encoder_->pages.text();
}

// A page's position holds two counts: the pictures up to the last key picture, and those after it.
double TheoraWriter::secondsAt(std::int64_t place, int rate) {
  const std::int64_t after = place & ((1 << kKeyPictureShift) - 1);
  return static_cast<double>((place >> kKeyPictureShift) + after) / rate;
}

}  // namespace content
