#pragma once

#include <memory>
#include <string_view>

#include "engine/graphics/image.h"

namespace engine {

// Reads the pictures of an Ogg Theora file one after the other. The bytes must outlive it.
class VideoReader {
 public:
  explicit VideoReader(std::string_view bytes);
  ~VideoReader();
  VideoReader(const VideoReader&) = delete;
  VideoReader& operator=(const VideoReader&) = delete;

  bool valid() const;
  int width() const;
  int height() const;
  double frameSeconds() const;

  // Goes on by one picture; false at the end or where the file is broken.
  bool next();
  double time() const;  // when the present picture appears
  void copyTo(Image& image) const;

 private:
  struct Stream;
  std::unique_ptr<Stream> stream_;
};

}  // namespace engine
