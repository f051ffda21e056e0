#include <librsvg/rsvg.h>

#include <algorithm>
#include <memory>

#include "engine/data/json.h"
#include "engine/graphics/image.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

constexpr int kPixels = 128;  // of the longer side

template <auto Free>
struct FreeWith {
  template <class T>
  void operator()(T* object) const {
    Free(object);
  }
};

engine::Image imageFrom(cairo_surface_t* surface) {
  engine::Image image(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
  const unsigned char* data = cairo_image_surface_get_data(surface);
  const int stride = cairo_image_surface_get_stride(surface);
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      // Blue, green, red, alpha, with the colours multiplied by the alpha.
      const unsigned char* pixel = data + y * stride + x * 4;
      const int alpha = std::max<int>(pixel[3], 1);
      const auto plain = [alpha](int c) { return static_cast<std::uint8_t>(std::min(255, c * 255 / alpha)); };
      image.at(x, y) = {plain(pixel[2]), plain(pixel[1]), plain(pixel[0]), pixel[3]};
    }
  }
  image.bleedEdges();
  return image;
}

// An empty picture where the drawing is broken.
engine::Image drawSvg(std::string_view text) {
  const std::unique_ptr<RsvgHandle, FreeWith<g_object_unref>> drawing(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), nullptr));
  gdouble width = 0, height = 0;
  if (!drawing || !rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height)) return {};
  const double scale = kPixels / std::max(width, height);
  const std::unique_ptr<cairo_surface_t, FreeWith<cairo_surface_destroy>> surface(cairo_image_surface_create(
      CAIRO_FORMAT_ARGB32, static_cast<int>(width * scale), static_cast<int>(height * scale)));
  const std::unique_ptr<cairo_t, FreeWith<cairo_destroy>> pen(cairo_create(surface.get()));
  const RsvgRectangle area{0, 0, width * scale, height * scale};
  if (!rsvg_handle_render_document(drawing.get(), pen.get(), &area, nullptr)) return {};
  cairo_surface_flush(surface.get());
  return imageFrom(surface.get());
}

std::string pngOf(Workshop& workshop, const std::string& file) {
  const std::string bytes = workshop.read(file).value_or("");
  if (file.ends_with(".png")) return bytes;
  const engine::Image image = drawSvg(bytes);
  if (image.empty()) workshop.fault(file, "this is no drawing");
  return engine::encodePng(image);
}

void makeAtlas(Workshop& workshop, const std::string& name) {
  engine::JsonWriter atlas;
  atlas.beginObject().key("sprites").beginArray();
  for (const char* ending : {"*.png", "*.svg"}) {
    for (const std::string& file : workshop.list("pictures/" + name, ending)) {
      const std::string sprite = file.substr(0, file.size() - 4);
      const std::string picture = "pictures/" + name + "/" + sprite + ".png";
      workshop.writeBuiltIn(picture, pngOf(workshop, "pictures/" + name + "/" + file));
      atlas.beginObject().member("name", std::string_view(sprite)).member("picture", std::string_view(picture));
      atlas.endObject();
    }
  }
  atlas.endArray().endObject();
  workshop.writeBuiltIn("pictures/" + name + ".json", atlas.take());
}

}  // namespace

// Drawings and pictures, one atlas a folder. Where a name has both, the drawing counts.
void makePictures(Workshop& workshop) {
  for (const char* atlas : {"icons"}) makeAtlas(workshop, atlas);
}

}  // namespace content
