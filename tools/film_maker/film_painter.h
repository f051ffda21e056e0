#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/image.h"
#include "tools/film_maker/film.h"

namespace content {

// Paints a film's pictures.
class FilmPainter {
 public:
  // One image for each layer.
  FilmPainter(const Film& film, const std::vector<engine::Image>& images);
  ~FilmPainter();

  const engine::Image& paint(float time);

 private:
  struct Canvas;

  const Film& film_;
  std::unique_ptr<Canvas> canvas_;
  engine::Image image_;
};

}  // namespace content
