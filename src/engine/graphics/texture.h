#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/math.h"
#include "engine/graphics/image.h"

namespace engine {

class GpuTexture;

enum class TextureFilter { Point, Linear, Mipmaps };
enum class TextureWrap { Clamp, Repeat };

// A picture that materials and widgets read. Texture coordinates start at the lower left corner.
// The pixels stay in memory; the device gets its copy at the first drawing.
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

  const Image& image() const { return image_; }
  void setImage(Image image);                    // also of another size
  void update(const Image& part, int x, int y);  // pixels from the top left corner
  Color32 texel(int x, int y) const;             // from the lower left corner, clamped to the picture

  TextureFilter filter() const { return filter_; }
  TextureWrap wrap() const { return wrap_; }
  void setFilter(TextureFilter filter) { filter_ = filter; }
  void setWrap(TextureWrap wrap) { wrap_ = wrap; }

  // The device's copy, brought up to date; none without a window.
  virtual GpuTexture* gpu();

 protected:
  Texture(int width, int height, TextureFilter filter, TextureWrap wrap);

  int width_ = 0;
  int height_ = 0;
  TextureFilter filter_ = TextureFilter::Mipmaps;
  TextureWrap wrap_ = TextureWrap::Clamp;
  std::unique_ptr<GpuTexture> gpu_;

 private:
  void upload();

  Image image_;
  struct Area {
    int left = 0, top = 0, right = 0, bottom = 0;
  } changed_;  // what the device hasn't got yet
};

}  // namespace engine
