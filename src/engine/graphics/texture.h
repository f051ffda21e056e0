#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/graphics/image.h"

namespace engine {

class GpuTexture;

enum class TextureFilter { Point, Linear, Mipmaps };
enum class TextureWrap { Clamp, Repeat };

// A picture that materials and widgets read. Texture coordinates start at the lower left corner.
// The device gets the pixels at the first drawing. From then on it alone has them, unless someone reads them.
class Texture {
 public:
  Texture();
  explicit Texture(Image image, TextureFilter filter = TextureFilter::Mipmaps, TextureWrap wrap = TextureWrap::Clamp);
  virtual ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  static const std::shared_ptr<Texture>& white();

  std::string name;

  int width() const { return width_; }
  int height() const { return height_; }
  Vec2 size() const { return {static_cast<float>(width_), static_cast<float>(height_)}; }

  // Who reads pixels once will do so again: from then on they stay in memory.
  const Image& image() const;
  void setImage(Image image);  // also of another size
  // Copies of the picture, each half as large as the one before, that save the device their making.
  void setSmaller(std::vector<Image> copies) { smaller_ = std::move(copies); }
  void update(const Image& part, int x, int y);  // pixels from the top left corner
  Color32 texel(int x, int y) const;             // from the lower left corner, clamped to the picture

  TextureFilter filter() const { return filter_; }
  TextureWrap wrap() const { return wrap_; }
  void setFilter(TextureFilter filter) { filter_ = filter; }
  void setWrap(TextureWrap wrap) { wrap_ = wrap; }

  // The device's copy, brought up to date; none without a window.
  virtual GpuTexture* gpu();
  // Gives the device so many pixels of those that it hasn't got yet, and counts them down. True once it has all.
  bool send(int& pixels);

  // For a window that is about to go: pictures outlive it.
  static void fetchAll();

 protected:
  Texture(int width, int height, TextureFilter filter, TextureWrap wrap);

  int width_ = 0;
  int height_ = 0;
  TextureFilter filter_ = TextureFilter::Mipmaps;
  TextureWrap wrap_ = TextureWrap::Clamp;
  std::unique_ptr<GpuTexture> gpu_;

 private:
  void fetch() const;
  void sendAnew();
  int sendRows(int pixels);

  mutable Image image_;
  mutable bool onDeviceOnly_ = false;
  mutable bool read_ = false;
  std::vector<Image> smaller_;
  bool changed_ = false;        // the device hasn't got all of the picture yet
  std::size_t sentLevels_ = 0;  // but so many of it and its smaller copies
  int sentRows_ = 0;            // and these of the next one
  bool mipmapsOld_ = false;
};

}  // namespace engine
