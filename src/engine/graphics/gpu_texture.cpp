/*
 * Stores pictures in device textures and reads them back, turning the rows over on the way, as
 * images start at the top and the device at the bottom. Storage for all mipmap levels is fixed at
 * construction; the levels are filled by write or makeMipmaps. Filter and wrap settings are sent
 * in bind, when they have changed.
 */
#include "engine/graphics/gpu_texture.h"

#include <algorithm>
#include <bit>

namespace engine {
namespace {

// Counts the halvings down to one pixel: 256 gives 9 levels, and so does 300.
int levelCount(int width, int height) { return std::bit_width(static_cast<unsigned>(std::max({width, height, 1}))); }

GLint minifying(TextureFilter filter, bool mipmapped) {
  if (filter == TextureFilter::Point) return GL_NEAREST;
  // Without filled levels a mipmap filter would read undefined pixels, so it falls back to linear.
  return filter == TextureFilter::Mipmaps && mipmapped ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR;
}

// The device counts rows from below.
std::vector<Color32> turnedOver(const Image& image) {
  std::vector<Color32> rows;
  rows.reserve(image.pixels.size());
  for (int y = image.height - 1; y >= 0; --y) {
    const Color32* row = &image.at(0, y);
    rows.insert(rows.end(), row, row + image.width);
  }
  return rows;
}

}  // namespace

GpuTexture::GpuTexture(int width, int height, GLenum format)
    : name_(gl::makeTexture()), width_(std::max(width, 1)), height_(std::max(height, 1)) {
  gl::bindForUpload(id());
  glTexStorage2D(GL_TEXTURE_2D, levelCount(width_, height_), format, width_, height_);
}

void GpuTexture::write(const Image& image, int x, int y, int level) {
  if (image.empty()) return;
  const std::vector<Color32> rows = turnedOver(image);
  gl::bindForUpload(id());
  // Each level halves the height, down to 1 at least. The offset then counts from below: a picture
  // 64 high at y 16 of a 256 high level starts at row 256 - 16 - 64 = 176.
  const int height = std::max(height_ >> level, 1);
  glTexSubImage2D(GL_TEXTURE_2D, level, x, height - y - image.height, image.width, image.height, GL_RGBA,
                  GL_UNSIGNED_BYTE, rows.data());
}

Image GpuTexture::read() const {
  // The caller's read binding is put back at the end, so reading in the midst of a drawing doesn't
  // redirect later reads.
  GLint before = 0;
  glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
  const gl::Framebuffer frame = gl::makeFramebuffer();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame.id());
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, id(), 0);
  Image image = readFrame(width_, height_);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(before));
  return image;
}

Image readFrame(int width, int height) {
  Image image(width, height);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  image.pixels = turnedOver(image);
  return image;
}

// Builds the smaller levels from level 0, so it belongs after the writes to that level and
// replaces what the others held.
void GpuTexture::makeMipmaps() {
  gl::bindForUpload(id());
  glGenerateMipmap(GL_TEXTURE_2D);
  useMipmaps();
}

void GpuTexture::useMipmaps() {
  // The minifying filter depends on mipmapped_, so the next bind must send the settings again even
  // if its arguments are the same.
  if (!mipmapped_) configured_ = false;
  mipmapped_ = true;
}

void GpuTexture::bind(int unit, TextureFilter filter, TextureWrap wrap) {
  glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
  glBindTexture(GL_TEXTURE_2D, id());
  // These settings belong to the texture and not to the unit, so they hold wherever it's bound
  // next.
  if (configured_ && filter == filter_ && wrap == wrap_) return;
  configured_ = true;
  filter_ = filter;
  wrap_ = wrap;
  const GLint wrapping = wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, minifying(filter, mipmapped_));
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter == TextureFilter::Point ? GL_NEAREST : GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrapping);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrapping);
}

}  // namespace engine
