/*
 * Draws the balls of a counting question as a PNG of fixed size. drawQuizPicture() centres a grid
 * of up to ten balls a row, and drawBall() fills one cell of it, with alpha as the ball's shape.
 */
#include "peers/content/quiz_picture.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/image.h"

namespace peers {
namespace {

constexpr int kWidth = 400, kHeight = 80;  // what a question keeps free until its picture has come
constexpr int kCell = 40;                  // pixels for a ball and the space around it
constexpr int kPerRow = 10;
constexpr float kRadius = 16;

void drawBall(engine::Image& image, int left, int top) {
  constexpr engine::Color32 kColor{240, 80, 110, 255};
  for (int y = 0; y < kCell; ++y) {
    for (int x = 0; x < kCell; ++x) {
      const float middle = kCell / 2.0f - 0.5f;
      const float distance = std::hypot(static_cast<float>(x) - middle, static_cast<float>(y) - middle);
      // Softens the edge over one pixel: full cover up to a distance of 15.5, half at 16, none
      // from 16.5.
      const float cover = std::clamp(kRadius - distance + 0.5f, 0.0f, 1.0f);
      engine::Color32 color = kColor;
      color.a = static_cast<std::uint8_t>(cover * 255);
      image.at(left + x, top + y) = color;
    }
  }
}

}  // namespace

std::string drawQuizPicture(int balls) {
  // Rounds up, so 11 balls take 2 rows. Above 20 a third row would make top negative and leave the
  // image.
  const int rows = (balls + kPerRow - 1) / kPerRow;
  // 3 balls start at left (400 - 120) / 2 = 140 and top (80 - 40) / 2 = 20.
  const int left = (kWidth - std::min(balls, kPerRow) * kCell) / 2, top = (kHeight - rows * kCell) / 2;
  engine::Image image(kWidth, kHeight);
  for (int i = 0; i < balls; ++i) drawBall(image, left + i % kPerRow * kCell, top + i / kPerRow * kCell);
  return engine::encodePng(image);
}

}  // namespace peers
