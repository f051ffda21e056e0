#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/graphics/image.h"

namespace content {

// Writes pictures of one size as an Ogg Theora film.
class TheoraWriter {
 public:
  struct Format {
    int width, height;  // even
    int rate;           // pictures a second
    int quality = 40;   // 0 to 63
  };
  explicit TheoraWriter(const Format& format);
  ~TheoraWriter();

  void add(const engine::Image& picture);
  std::string finish();

  // The second in which the picture of a page's place is over.
  static double secondsAt(std::int64_t place, int rate);

 private:
  struct Encoder;
  std::unique_ptr<Encoder> encoder_;
};

}  // namespace content
