#include <librsvg/rsvg.h>

#include <algorithm>
#include <memory>

#include "engine/data/json.h"
#include "engine/graphics/image.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/drawn_pixels.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

struct Atlas {
  const char* name;
  int pixels;  // of a drawing's longer side; 0: as it was drawn
};
constexpr Atlas kAtlases[] = {{"icons", 128}, {"scenery", 0}};

template <auto Free>
struct FreeWith {
  template <class T>
  void operator()(T* object) const {
    Free(object);
  }
};

// An empty picture where the drawing is broken.
engine::Image drawSvg(std::string_view text, int pixels) {
  const std::unique_ptr<RsvgHandle, FreeWith<g_object_unref>> drawing(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), nullptr));
  gdouble width = 0, height = 0;
  if (!drawing || !rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height)) return {};
  const double scale = pixels > 0 ? pixels / std::max(width, height) : 1;
  const std::unique_ptr<cairo_surface_t, FreeWith<cairo_surface_destroy>> surface(cairo_image_surface_create(
      CAIRO_FORMAT_ARGB32, static_cast<int>(width * scale), static_cast<int>(height * scale)));
  const std::unique_ptr<cairo_t, FreeWith<cairo_destroy>> pen(cairo_create(surface.get()));
  const RsvgRectangle area{0, 0, width * scale, height * scale};
  if (!rsvg_handle_render_document(drawing.get(), pen.get(), &area, nullptr)) return {};
  cairo_surface_flush(surface.get());
  return imageFromDrawn(cairo_image_surface_get_data(surface.get()), cairo_image_surface_get_width(surface.get()),
                        cairo_image_surface_get_height(surface.get()),
                        cairo_image_surface_get_stride(surface.get()));
}

std::string pngOf(Workshop& workshop, const std::string& file, int pixels) {
  const std::string bytes = workshop.read(file).value_or("");
  if (file.ends_with(".png")) return bytes;
  const engine::Image image = drawSvg(bytes, pixels);
  if (image.empty()) workshop.fault(file, "this is no drawing");
  return engine::encodePng(image);
}

void makeAtlas(Workshop& workshop, const std::string& name, int pixels) {
  engine::JsonWriter atlas;
  atlas.beginObject().key("sprites").beginArray();
  for (const char* ending : {"*.png", "*.svg"}) {
    for (const std::string& file : workshop.list("pictures/" + name, ending)) {
      const std::string sprite = file.substr(0, file.size() - 4);
      const std::string picture = "pictures/" + name + "/" + sprite + ".png";
      workshop.writeBuiltIn(picture, pngOf(workshop, "pictures/" + name + "/" + file, pixels));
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
  for (const auto& [name, pixels] : kAtlases) makeAtlas(workshop, name, pixels);
}

}  // namespace content
