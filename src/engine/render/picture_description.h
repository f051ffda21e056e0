#pragma once

#include "engine/graphics/texture.h"

namespace engine {

class Description;

// How a picture is read where it is drawn larger, smaller or beyond its edges. Stands beside the picture, as
// "grass.png.json" for "grass.png"; a picture without one is as said here.
struct PictureDescription {
  static constexpr const char* kEnding = ".png.json";
  static void describe(Description& d);

  TextureWrap wrap = TextureWrap::Clamp;  // or a scaled picture shows its lower edge at its upper one
  TextureFilter filter = TextureFilter::Mipmaps;
};

}  // namespace engine
