/*
 * Keeps a picture in memory, on the device or in both, and moves it between them. A new picture is
 * only marked as unsent; send passes it on in portions of rows and, once all is there, drops the
 * copy in memory unless somebody has read it. Such textures are listed in onDevice, and image or
 * fetchAll bring their pixels back.
 */
#include "engine/graphics/texture.h"

#include <algorithm>
#include <limits>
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
  // From now on send leaves the pixels in memory, as they may be asked for again.
  read_ = true;
  if (onDeviceOnly_) fetch();
  return image_;
}

void Texture::setImage(Image image) {
  // Off the list first, or fetchAll would overwrite the new picture with the old one.
  std::erase(onDevice(), this);
  onDeviceOnly_ = false;
  image_ = std::move(image);
  width_ = image_.width;
  height_ = image_.height;
  sendAnew();
}

void Texture::sendAnew() {
  changed_ = true;
  smaller_.clear();
  sentLevels_ = 0;
  sentRows_ = 0;
}

void Texture::update(const Image& part, int x, int y) {
  image_.paste(part, x, y);
  if (changed_ || !gpu_ || !gpu_->valid()) return sendAnew();  // the device gets all of it later
  // Cuts off what lies outside: at x = -3 the part loses its first three columns and is written
  // from 0.
  gpu_->write(part.cropped(-x, -y, width_, height_), std::max(x, 0), std::max(y, 0));
  mipmapsOld_ = true;
}

Color32 Texture::texel(int x, int y) const {
  const Image& pixels = image();
  if (pixels.empty()) return {0, 0, 0, 0};
  // y counts from the bottom but the rows of the image from the top: at a height of 4, y = 0 reads
  // row 3.
  return pixels.at(std::clamp(x, 0, width_ - 1), height_ - 1 - std::clamp(y, 0, height_ - 1));
}

GpuTexture* Texture::gpu() {
  int all = std::numeric_limits<int>::max();
  return send(all) ? gpu_.get() : nullptr;
}

bool Texture::send(int& pixels) {
  if (!gl::ready() || width_ == 0 || height_ == 0) return false;
  if (!gpu_ || !gpu_->valid() || gpu_->width() != width_ || gpu_->height() != height_) {
    if (gpu_) sendAnew();
    gpu_ = std::make_unique<GpuTexture>(width_, height_);
    changed_ = true;
  }
  while (changed_ && pixels > 0) pixels -= sendRows(pixels);
  if (changed_) return false;
  if (mipmapsOld_ && filter_ == TextureFilter::Mipmaps) {
    gpu_->makeMipmaps();
    mipmapsOld_ = false;
  }
  if (!read_ && !onDeviceOnly_) {
    image_ = {};
    onDeviceOnly_ = true;
    onDevice().push_back(this);
  }
  return true;
}

// Of the picture or its next smaller copy.
int Texture::sendRows(int pixels) {
  const Image& level = sentLevels_ == 0 ? image_ : smaller_[sentLevels_ - 1];
  // At least one row, so that the sending gets on even if it overdraws: 1000 pixels at a width of
  // 300 are 3 rows, and the 100 left over still send another.
  const int rows = std::min(std::max(pixels / std::max(level.width, 1), 1), level.height - sentRows_);
  const bool all = rows == level.height;
  gpu_->write(all ? level : level.cropped(0, sentRows_, level.width, rows), 0, sentRows_,
              static_cast<int>(sentLevels_));
  const int sent = rows * level.width;
  sentRows_ += rows;
  if (sentRows_ < level.height) return sent;
  sentRows_ = 0;
  // Goes on while smaller copies are left: with two of them, levels 0, 1 and 2 are sent.
  if (sentLevels_++ < smaller_.size()) return sent;
  changed_ = false;
  mipmapsOld_ = smaller_.empty();
  if (!mipmapsOld_) gpu_->useMipmaps();
  smaller_.clear();
  return sent;
}

void Texture::fetch() const {
  image_ = gpu_->read();
  onDeviceOnly_ = false;
  std::erase(onDevice(), this);
}

// fetch takes the texture off the list, which ends the loop.
void Texture::fetchAll() {
  while (!onDevice().empty()) onDevice().back()->fetch();
}

}  // namespace engine
