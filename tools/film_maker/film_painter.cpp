/*
 * Paints a film's picture for a given time with cairo. The constructor converts the images once;
 * paint() then covers the canvas with the background, draws the layers in their order, each over
 * those before, and copies the pixels into image_. Images belong to layers by index, so there must
 * be one for each layer.
 */
#include "tools/film_maker/film_painter.h"

#include <cairo.h>

#include <cstdint>
#include <cstring>

namespace content {
namespace {

struct DropSurface {
  void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
};
struct DropPen {
  void operator()(cairo_t* pen) const { cairo_destroy(pen); }
};
using Surface = std::unique_ptr<cairo_surface_t, DropSurface>;

Surface newSurface(int width, int height) {
  return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
}

std::uint32_t* rowOf(cairo_surface_t* surface, int y) {
  // The stride counts bytes, so it is added before the cast.
  return reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface) +
                                          y * cairo_image_surface_get_stride(surface));
}

// The drawing library wants colours multiplied by their alpha.
Surface surfaceOf(const engine::Image& image) {
  Surface surface = newSurface(image.width, image.height);
  for (int y = 0; y < image.height; ++y) {
    std::uint32_t* row = rowOf(surface.get(), y);
    for (int x = 0; x < image.width; ++x) {
      const auto [r, g, b, a] = image.at(x, y);
      // Adding 127 rounds to the nearest: 200 at alpha 128 becomes 100.
      const auto part = [a = a](std::uint32_t c) { return (c * a + 127) / 255; };
      row[x] = static_cast<std::uint32_t>(a) << 24 | part(r) << 16 | part(g) << 8 | part(b);
    }
  }
  // Cairo has to be told of pixels written past it.
  cairo_surface_mark_dirty(surface.get());
  return surface;
}

}  // namespace

// The order of the fields matters: the pen is made from the surface and destroyed before it.
struct FilmPainter::Canvas {
  Surface surface = newSurface(kFilmWidth, kFilmHeight);
  std::unique_ptr<cairo_t, DropPen> pen{cairo_create(surface.get())};
  std::vector<Surface> pictures;

  void paint(const FilmLayer& layer, cairo_surface_t* picture, float time) {
    const LayerPose pose = poseAt(layer, time);
    const int width = cairo_image_surface_get_width(picture) / layer.steps;
    const int height = cairo_image_surface_get_height(picture) / layer.rows;
    // Steps start over after the last: at 1.5 seconds, 12 a second and 8 steps, it is 18 % 8 = 2.
    const int step = static_cast<int>(time * layer.rate) % layer.steps;
    const double scale = static_cast<double>(layer.width * pose.size) / width;
    // Besides sparing work, this keeps a scale of 0 from the pen, which would put it into a
    // lasting error state.
    if (scale <= 0 || pose.alpha <= 0) return;
    cairo_save(pen.get());
    // Cairo's y grows downwards, a pose's upwards: {100, 50} lands at 420, 130. For the same
    // reason the turn is negated.
    cairo_translate(pen.get(), kFilmWidth / 2.0 + pose.at.x, kFilmHeight / 2.0 - pose.at.y);
    cairo_rotate(pen.get(), -pose.turn * engine::kDegToRad);
    cairo_scale(pen.get(), layer.mirror ? -scale : scale, scale);
    const double left = -width / 2.0, top = -height / 2.0;
    // The clip lets through a single step of the sheet.
    cairo_rectangle(pen.get(), left, top, width, height);
    cairo_clip(pen.get());
    // The whole sheet is shifted until the wanted step lies in the clip: for step 2 with a width
    // of 80 it starts at -200, so that step begins at -40, which is left.
    cairo_set_source_surface(pen.get(), picture, left - step * width, top - layer.row * height);
    cairo_pattern_set_filter(cairo_get_source(pen.get()), CAIRO_FILTER_BILINEAR);  // the finer ones take twice as long
    cairo_paint_with_alpha(pen.get(), pose.alpha);
    cairo_restore(pen.get());
  }
};

FilmPainter::FilmPainter(const Film& film, const std::vector<engine::Image>& images)
    : film_(film), canvas_(std::make_unique<Canvas>()), image_(kFilmWidth, kFilmHeight) {
  for (const engine::Image& image : images) canvas_->pictures.push_back(surfaceOf(image));
}

// Defined here because Canvas must be complete where its unique_ptr destroys it.
FilmPainter::~FilmPainter() = default;

// The result is the painter's own image, which the next call overwrites.
const engine::Image& FilmPainter::paint(float time) {
  const engine::Color& ground = film_.background;
  cairo_set_source_rgb(canvas_->pen.get(), ground.r, ground.g, ground.b);
  cairo_paint(canvas_->pen.get());
  for (std::size_t i = 0; i < film_.layers.size(); ++i) {
    canvas_->paint(film_.layers[i], canvas_->pictures[i].get(), time);
  }
  // Cairo must finish its drawing before the pixels are read directly.
  cairo_surface_flush(canvas_->surface.get());
  for (int y = 0; y < kFilmHeight; ++y) {
    const std::uint32_t* row = rowOf(canvas_->surface.get(), y);
    for (int x = 0; x < kFilmWidth; ++x) {
      const auto part = [color = row[x]](int shift) { return static_cast<std::uint8_t>(color >> shift); };
      // The ground is opaque, so the colours need no division by alpha.
      image_.at(x, y) = {part(16), part(8), part(0), 255};
    }
  }
  return image_;
}

}  // namespace content
