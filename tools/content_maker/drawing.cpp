/*
 * Draws SVG text into images with librsvg and cairo, and gives PNG bytes for picture sources of
 * either kind. pngOf() reads the file and sends all but PNG files through drawSvg(), which answers
 * an empty image on failure; pngOf() turns that into a fault.
 */
#include "tools/content_maker/drawing.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <memory>

#include "tools/content_maker/drawn_pixels.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

// Lets unique_ptr release C objects with their library's own function, so early returns leak
// nothing.
template <auto Free>
struct FreeWith {
  template <class T>
  void operator()(T* object) const {
    Free(object);
  }
};

// The longer side goes before the width and only enlarges: for a drawing of 100 by 50, 200 gives
// 2, but 50 gives 1. A width may also shrink it: 50 gives 0.5. With neither, the drawing keeps its
// size.
double scaleFor(const DrawingSize& size, double width, double height) {
  if (size.longerSide > 0) return std::max(size.longerSide / std::max(width, height), 1.0);
  return size.width > 0 ? size.width / width : 1;
}

}  // namespace

engine::Image drawSvg(std::string_view text, const DrawingSize& size) {
  const std::unique_ptr<RsvgHandle, FreeWith<g_object_unref>> drawing(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), nullptr));
  gdouble width = 0, height = 0;
  // A drawing whose size can't be told in pixels is refused too, since the scale is worked out
  // from it.
  if (!drawing || !rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height)) return {};
  const double scale = scaleFor(size, width, height);
  const std::unique_ptr<cairo_surface_t, FreeWith<cairo_surface_destroy>> surface(cairo_image_surface_create(
      CAIRO_FORMAT_ARGB32, static_cast<int>(width * scale), static_cast<int>(height * scale)));
  const std::unique_ptr<cairo_t, FreeWith<cairo_destroy>> pen(cairo_create(surface.get()));
  const RsvgRectangle area{0, 0, width * scale, height * scale};
  if (!rsvg_handle_render_document(drawing.get(), pen.get(), &area, nullptr)) return {};
  // Cairo asks for this before the pixels are read directly, so that pending drawing has reached
  // them.
  cairo_surface_flush(surface.get());
  return imageFromDrawn(cairo_image_surface_get_data(surface.get()), cairo_image_surface_get_width(surface.get()),
                        cairo_image_surface_get_height(surface.get()), cairo_image_surface_get_stride(surface.get()));
}

std::string pngOf(Workshop& workshop, const std::string& file, const DrawingSize& size) {
  const std::optional<std::string> bytes = workshop.read(file);
  // PNG files pass unchanged and the size is ignored for them. An unreadable file gives empty
  // bytes.
  if (!bytes || file.ends_with(".png")) return bytes.value_or("");
  const engine::Image image = drawSvg(*bytes, size);
  if (image.empty()) workshop.fault(file, "this is no drawing");
  return engine::encodePng(image);
}

}  // namespace content
