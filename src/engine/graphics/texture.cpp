#include "engine/graphics/texture.h"

#include <algorithm>
#include <vector>

#include "engine/graphics/gpu_texture.h"

namespace engine {

Texture::Texture() = default;

Texture::Texture(Image image, TextureFilter filter, TextureWrap wrap) : filter_(filter), wrap_(wrap) {
  setImage(std::move(image));
}

Texture::Texture(int width, int height, TextureFilter filter, TextureWrap wrap)
    : width_(width), height_(height), filter_(filter), wrap_(wrap) {}

Texture::~Texture() = default;

const std::shared_ptr<Texture>& Texture::white() {
  static const std::shared_ptr<Texture> texture =
      std::make_shared<Texture>(Image(1, 1, Color32{}), TextureFilter::Point);
  return texture;
}

void Texture::setImage(Image image) {
  image_ = std::move(image);
  width_ = image_.width;
  height_ = image_.height;
  changed_ = {0, 0, width_, height_};
}

void Texture::update(const Image& part, int x, int y) {
  image_.paste(part, x, y);
  const Area area{std::clamp(x, 0, width_), std::clamp(y, 0, height_), std::clamp(x + part.width, 0, width_),
                  std::clamp(y + part.height, 0, height_)};
  if (changed_.right <= changed_.left) {
    changed_ = area;
  } else {
    changed_ = {std::min(changed_.left, area.left), std::min(changed_.top, area.top),
                std::max(changed_.right, area.right), std::max(changed_.bottom, area.bottom)};
  }
}

Color32 Texture::texel(int x, int y) const {
  if (image_.empty()) return {0, 0, 0, 0};
  return image_.at(std::clamp(x, 0, width_ - 1), height_ - 1 - std::clamp(y, 0, height_ - 1));
}

GpuTexture* Texture::gpu() {
  if (!gl::ready() || image_.empty()) return nullptr;
  if (!gpu_ || !gpu_->valid() || gpu_->width() != width_ || gpu_->height() != height_) {
    gpu_ = std::make_unique<GpuTexture>(width_, height_);
    changed_ = {0, 0, width_, height_};
  }
  if (changed_.right > changed_.left && changed_.bottom > changed_.top) upload();
  return gpu_.get();
}

void Texture::upload() {
  const int columns = changed_.right - changed_.left, rows = changed_.bottom - changed_.top;
  std::vector<Color32> pixels;
  pixels.reserve(static_cast<std::size_t>(columns) * static_cast<std::size_t>(rows));
  for (int y = changed_.bottom - 1; y >= changed_.top; --y) {
    const Color32* row = &image_.at(changed_.left, y);
    pixels.insert(pixels.end(), row, row + columns);
  }
  gl::bindForUpload(gpu_->id());
  glTexSubImage2D(GL_TEXTURE_2D, 0, changed_.left, height_ - changed_.bottom, columns, rows, GL_RGBA, GL_UNSIGNED_BYTE,
                  pixels.data());
  if (filter_ == TextureFilter::Mipmaps) gpu_->makeMipmaps();
  changed_ = {};
}

}  // namespace engine
