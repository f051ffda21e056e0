#include "engine/graphics/texture.h"

#include <algorithm>
#include <vector>

#include "engine/graphics/gpu_texture.h"

namespace engine {
namespace {

// Textures whose pixels only the device has. Never destroyed: some textures live as long as the program.
std::vector<const Texture*>& onDevice() {
  static auto& list = *new std::vector<const Texture*>;
  return list;
}

}  // namespace

Texture::Texture() = default;

Texture::Texture(Image image, TextureFilter filter, TextureWrap wrap) : filter_(filter), wrap_(wrap) {
  setImage(std::move(image));
}

Texture::Texture(int width, int height, TextureFilter filter, TextureWrap wrap)
    : width_(width), height_(height), filter_(filter), wrap_(wrap) {}

Texture::~Texture() { std::erase(onDevice(), this); }

const std::shared_ptr<Texture>& Texture::white() {
  static const std::shared_ptr<Texture> texture =
      std::make_shared<Texture>(Image(1, 1, Color32{}), TextureFilter::Point);
  return texture;
}

const Image& Texture::image() const {
  read_ = true;
  if (onDeviceOnly_) fetch();
  return image_;
}

void Texture::setImage(Image image) {
  std::erase(onDevice(), this);
  onDeviceOnly_ = false;
  image_ = std::move(image);
  width_ = image_.width;
  height_ = image_.height;
  changed_ = true;
}

void Texture::update(const Image& part, int x, int y) {
  image_.paste(part, x, y);
  if (changed_ || !gpu_ || !gpu_->valid()) return;  // the device gets all of it later
  gpu_->write(part.cropped(-x, -y, width_, height_), std::max(x, 0), std::max(y, 0));
  mipmapsOld_ = true;
}

Color32 Texture::texel(int x, int y) const {
  const Image& pixels = image();
  if (pixels.empty()) return {0, 0, 0, 0};
  return pixels.at(std::clamp(x, 0, width_ - 1), height_ - 1 - std::clamp(y, 0, height_ - 1));
}

GpuTexture* Texture::gpu() {
  if (!gl::ready() || width_ == 0 || height_ == 0) return nullptr;
  if (!gpu_ || !gpu_->valid() || gpu_->width() != width_ || gpu_->height() != height_) {
    gpu_ = std::make_unique<GpuTexture>(width_, height_);
    changed_ = true;
  }
  if (changed_) gpu_->write(image_, 0, 0);
  if ((changed_ || mipmapsOld_) && filter_ == TextureFilter::Mipmaps) gpu_->makeMipmaps();
  changed_ = mipmapsOld_ = false;
  if (!read_ && !onDeviceOnly_) {
    image_ = {};
    onDeviceOnly_ = true;
    onDevice().push_back(this);
  }
  return gpu_.get();
}

void Texture::fetch() const {
  image_ = gpu_->read();
  onDeviceOnly_ = false;
  std::erase(onDevice(), this);
}

void Texture::fetchAll() {
  while (!onDevice().empty()) onDevice().back()->fetch();
}

}  // namespace engine
