/*
 * Turns pictures into quads, whole, cut to a share, or sliced into nine parts. A sliced sprite is
 * split into a grid, and each part with an area goes through the texture overload as a picture of
 * its own. That overload works in shares of the area from 0 to 1: it flips the texture
 * coordinates, trims the piece, then computes four corners for quad(). Clockwise and
 * counterclockwise filling cut nothing here but travel in the vertices' turn value.
 */
#include <algorithm>

#include "engine/graphics/canvas.h"
#include "engine/graphics/letters.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

std::uint8_t byteOf(float share) { return colorByte(clamp01(share)); }

// A part of the whole picture, in shares of its area and of its texture.
struct Piece {
  Vec2 from, to;
  Vec2 uvFrom, uvTo;
};

// What remains of a picture that is filled in one direction.
void trim(Piece& piece, FillDirection direction, float amount) {
  // Cuts area and texture by the same share: with amount 0.25 to the right, texture 0.2 to 0.6
  // becomes 0.2 to 0.3. It works for flipped coordinates too, whose length is negative.
  const auto cut = [](float& from, float& to, float& uvFrom, float& uvTo, float low, float high) {
    const float length = to - from, uvLength = uvTo - uvFrom;
    if (length <= 0) return;
    const float newFrom = std::clamp(low, from, to), newTo = std::clamp(high, from, to);
    // Comes before uvFrom moves, as both ends are measured from the old start.
    uvTo = uvFrom + uvLength * (newTo - from) / length;
    uvFrom += uvLength * (newFrom - from) / length;
    from = newFrom;
    to = newTo;
  };
  const auto cutX = [&](float low, float high) {
    cut(piece.from.x, piece.to.x, piece.uvFrom.x, piece.uvTo.x, low, high);
  };
  const auto cutY = [&](float low, float high) {
    cut(piece.from.y, piece.to.y, piece.uvFrom.y, piece.uvTo.y, low, high);
  };
  switch (direction) {
    case FillDirection::Right:
      cutX(0, amount);
      break;
    case FillDirection::Left:
      cutX(1 - amount, 1);
      break;
    case FillDirection::Up:
      cutY(0, amount);
      break;
    case FillDirection::Down:
      cutY(1 - amount, 1);
      break;
    default:
      break;
  }
}

// The 1 keeps an amount near zero apart from no radial filling, and the sign tells the way round:
// a quarter is 1.25 or -1.25.
float turnOf(FillDirection direction, float amount) {
  if (direction == FillDirection::Clockwise) return 1 + amount;
  return direction == FillDirection::CounterClockwise ? -1 - amount : 0;
}

}  // namespace

void Canvas::picture(const Rect& area, const Sprite& sprite, const PictureStyle& style) {
  if (!sprite.texture || area.width <= 0 || area.height <= 0) return;
  if (!style.sliced || sprite.border == Vec4(0)) {
    picture(area, sprite.texture, sprite.uv, style);
    return;
  }
  // Borders shrink together where the area is too small for them.
  const Vec2 size(area.width, area.height);
  Vec4 border = sprite.border * style.borderScale;
  // Borders of 30 and 30 in a width of 40 shrink to about 20 each. The small lower bound avoids
  // dividing by zero where a side has no borders.
  const float shrinkX = std::min(1.0f, size.x / std::max(border.x + border.z, 1e-6f));
  const float shrinkY = std::min(1.0f, size.y / std::max(border.y + border.w, 1e-6f));
  border *= Vec4(shrinkX, shrinkY, shrinkX, shrinkY);
  // From sprite pixels to texture shares: 8 of 64 pixels in a uv width of 0.5 make 0.0625. These
  // don't shrink with the area, so a narrow border still shows its whole image.
  const Vec4 uvBorder = sprite.border / Vec4(sprite.size, sprite.size) *
                        Vec4(sprite.uv.width, sprite.uv.height, sprite.uv.width, sprite.uv.height);
  const float xs[] = {0, border.x, size.x - border.z, size.x};
  const float ys[] = {0, border.y, size.y - border.w, size.y};
  const float us[] = {0, uvBorder.x, sprite.uv.width - uvBorder.z, sprite.uv.width};
  const float vs[] = {0, uvBorder.y, sprite.uv.height - uvBorder.w, sprite.uv.height};

  PictureStyle part = style;
  part.sliced = false;
  // Rounding would otherwise apply to each of the nine parts.
  part.radius = 0;
  for (int row = 0; row < 3; ++row) {
    // Each row takes its stretch of the colour gradient: with rows at 0, 10, 90 and 100, the
    // lowest runs from 0 to 0.1.
    part.tint.bottom = lerp(style.tint.bottom, style.tint.top, ys[row] / size.y);
    part.tint.top = lerp(style.tint.bottom, style.tint.top, ys[row + 1] / size.y);
    for (int column = 0; column < 3; ++column) {
      const Rect place{area.x + xs[column], area.y + ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
      const Rect uv{sprite.uv.x + us[column], sprite.uv.y + vs[row], us[column + 1] - us[column],
                    vs[row + 1] - vs[row]};
      if (place.width > 0 && place.height > 0) picture(place, sprite.texture, uv, part);
    }
  }
}

void Canvas::picture(const Rect& area, const std::shared_ptr<Texture>& texture, const Rect& uv,
                     const PictureStyle& style) {
  if (!texture) return;
  const float amount = clamp01(style.amount);
  Piece piece{{0, 0}, {1, 1}, {uv.x, uv.y}, {uv.x + uv.width, uv.y + uv.height}};
  // Flipping comes before trimming, so that the fill direction refers to the area and not to the
  // image.
  if (style.flipX) std::swap(piece.uvFrom.x, piece.uvTo.x);
  if (style.flipY) std::swap(piece.uvFrom.y, piece.uvTo.y);
  trim(piece, style.direction, amount);
  if (piece.to.x <= piece.from.x || piece.to.y <= piece.from.y) return;
  const bool radial = style.direction == FillDirection::Clockwise || style.direction == FillDirection::CounterClockwise;
  // Radial filling isn't trimmed, so the test for an empty piece above doesn't catch an amount of
  // 0.
  if (radial && amount <= 0) return;

  const Vec2 corner(area.x, area.y), size(area.width, area.height);
  const bool rounded = style.radius > 0;
  CanvasVertex corners[4];
  constexpr Vec2 kSides[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
  for (int i = 0; i < 4; ++i) {
    CanvasVertex& v = corners[i];
    // A share of the whole area, even for a trimmed piece. Tint, height and rounding below follow
    // from it, so a picture that fills up doesn't squeeze its gradient or move its round corners.
    const Vec2 place = piece.from + (piece.to - piece.from) * kSides[i];
    v.position = Vec3(corner + size * place, 0);
    v.uv = piece.uvFrom + (piece.uvTo - piece.uvFrom) * kSides[i];
    v.color = toColor32(lerp(style.tint.bottom, style.tint.top, place.y));
    v.local = size * (place - 0.5f);
    v.half = rounded ? size * 0.5f : Vec2(kEverywhere);
    v.edge = {rounded ? std::min({style.radius, size.x / 2, size.y / 2}) : 0, 0};
    // A full circle needs no radial test and is drawn like a plain picture.
    v.turn = radial && amount < 1 ? turnOf(style.direction, amount) : 0;
    v.effect = {byteOf(style.gray), byteOf(style.mask), byteOf(place.y), 0};
  }
  quad(corners, texture);
}

}  // namespace engine
