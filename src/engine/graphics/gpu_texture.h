#pragma once

#include "engine/graphics/gl.h"
#include "engine/graphics/texture.h"

namespace engine {

// The device's copy of a picture; row 0 is the lowest.
class GpuTexture {
 public:
  GpuTexture(int width, int height, GLenum format = GL_RGBA8);

  bool valid() const { return name_.valid(); }
  GLuint id() const { return name_.id(); }
  int width() const { return width_; }
  int height() const { return height_; }

  // Puts a picture in, from its upper left corner; it has to fit. Level 1 is the copy of half the size, and so on.
  void write(const Image& image, int x, int y, int level = 0);
  Image read() const;
  void makeMipmaps();
  void useMipmaps();  // that were written
  // Binds it to a texture unit and reads it as told from now on.
  void bind(int unit, TextureFilter filter, TextureWrap wrap);

 private:
  gl::TextureName name_;
  int width_;
  int height_;
  bool mipmapped_ = false;
  bool configured_ = false;
  TextureFilter filter_ = TextureFilter::Linear;
  TextureWrap wrap_ = TextureWrap::Clamp;
};

// The pixels of the frame buffer that is bound.
Image readFrame(int width, int height);

}  // namespace engine
