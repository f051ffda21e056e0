/*
 * Turns strokes into brushes that tell how far a place is from their border, and works out from
 * them a square grid of heights around the middle. The constructor fills the grid once from
 * exactHeight; afterwards height reads between its points, while paint asks the brushes anew. Both
 * go by the sign of Brush::distance, negative inside, and by the order of the strokes.
 */
#include "tools/place_maker/ground.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"
#include "tools/place_maker/flat.h"

namespace content {

using engine::Vec2;
using engine::Vec3;

void Stroke::describe(engine::Description& d) {
  d.field("line", &Stroke::line).field("area", &Stroke::area).field("sharp", &Stroke::sharp);
  d.field("width", &Stroke::width).field("grow", &Stroke::grow).field("uneven", &Stroke::uneven);
  d.field("raise", &Stroke::raise).field("level", &Stroke::level).field("slope", &Stroke::slope);
  d.field("paint", &Stroke::paint).field("rim", &Stroke::rim).field("rimWidth", &Stroke::rimWidth);
}

void GroundSource::describe(engine::Description& d) {
  d.field("size", &GroundSource::size).field("cell", &GroundSource::cell).field("paint", &GroundSource::paint);
  d.field("rolling", &GroundSource::rolling).field("strokes", &GroundSource::strokes);
}

// --- one stroke ---

Brush::Brush(const Stroke& stroke) : stroke_(stroke) {
  const bool closed = !stroke.area.empty();
  points_ = closed ? stroke.area : stroke.line;
  // Softened first, since the bounds must enclose the same points that distance() measures to.
  if (!stroke.sharp) points_ = softLine(points_, closed);
  const Vec3 margin(Vec2((closed ? stroke.grow : stroke.width / 2) + stroke.uneven), 0);
  for (const Vec2 point : points_) {
    bounds_.add(Vec3(point, 0) - margin);
    bounds_.add(Vec3(point, 0) + margin);
  }
}

float Brush::distance(Vec2 at) const {
  // Far from the brush a rough distance is enough.
  const Vec2 outside = glm::max(glm::max(Vec2(bounds_.min) - at, at - Vec2(bounds_.max)), Vec2(0));
  const float away = glm::length(outside);
  // Beyond the slope a stroke no longer changes the height, so the value only has to stay above
  // the slope. It is above 0 too, so a brush without points paints nothing.
  if (points_.empty() || away > std::max(stroke_.slope, 1.0f)) return away + 0.5f;
  float distance = stroke_.area.empty() ? distanceToLine(at, points_) - stroke_.width / 2
                                        : distanceToArea(at, points_) - stroke_.grow;
  if (stroke_.uneven > 0) {
    // With uneven 0.5 the factor is 0.5, so waves are twice as long as for a tiny uneven.
    const Vec2 wave = at * (0.5f / (0.5f + stroke_.uneven));  // deeper bays are also longer
    distance += (engine::smoothNoise(wave.x, wave.y) * 2 - 1) * stroke_.uneven;
  }
  return distance;
}

// --- all of them ---

Ground::Ground(const GroundSource& source)
    : cell_(std::max(source.cell, 0.1f)), rolling_(source.rolling), basePaint_(source.paint) {
  if (source.size <= 0) return;
  // Brushes and points_ must both be there before the heights: exactHeight goes through the
  // brushes and place() needs the reach. Size 20 with cell 0.5 asks for 40 cells and gets 64, so
  // the ground is then 32 wide.
  for (const Stroke& stroke : source.strokes) brushes_.emplace_back(stroke);
  // Halving the ground again and again must end at single cells.
  int cells = 1;
  while (static_cast<float>(cells) * cell_ < static_cast<float>(source.size)) cells *= 2;
  points_ = cells + 1;
  heights_.reserve(static_cast<std::size_t>(points_) * static_cast<std::size_t>(points_));
  for (int z = 0; z < points_; ++z) {
    for (int x = 0; x < points_; ++x) heights_.push_back(exactHeight(place(x, z)));
  }
}

float Ground::exactHeight(Vec2 at) const {
  float height = (engine::smoothNoise(at.x * 0.13f + 40, at.y * 0.13f + 40) - 0.5f) * 2 * rolling_;
  for (const Brush& brush : brushes_) {
    const Stroke& stroke = brush.stroke();
    if (stroke.raise == 0 && stroke.level == Stroke::kAsItIs) continue;
    // Full inside, nothing from the slope's end on. With raise 3 and slope 8, a place 4 outside
    // has share 0.5, soft 0.5 and rises by 1.5.
    const float share = 1 - engine::clamp01(brush.distance(at) / std::max(stroke.slope, 0.01f));
    const float soft = share * share * (3 - 2 * share);
    // Levelling comes before raising, so a stroke with both ends at level plus raise.
    if (stroke.level != Stroke::kAsItIs) height = engine::lerp(height, stroke.level, soft);
    height += stroke.raise * soft;
  }
  return height;
}

Vec2 Ground::place(int x, int z) const { return Vec2(x, z) * cell_ - reach(); }

float Ground::heightOf(int x, int z) const {
  // Needs a ground that isn't empty; height() checks that first.
  const int column = std::clamp(x, 0, points_ - 1), row = std::clamp(z, 0, points_ - 1);
  return heights_[static_cast<std::size_t>(row) * static_cast<std::size_t>(points_) + static_cast<std::size_t>(column)];
}

float Ground::height(Vec2 at) const {
  if (empty()) return 0;
  const Vec2 grid = (at + reach()) / cell_, first = glm::floor(grid), share = grid - first;
  const int x = static_cast<int>(first.x), z = static_cast<int>(first.y);
  return engine::lerp(engine::lerp(heightOf(x, z), heightOf(x + 1, z), share.x),
                      engine::lerp(heightOf(x, z + 1), heightOf(x + 1, z + 1), share.x), share.y);
}

const std::string& Ground::paint(Vec2 at) const {
  // From the last stroke back, so the latest one on top wins. Rims are not told here.
  for (auto brush = brushes_.rbegin(); brush != brushes_.rend(); ++brush) {
    if (!brush->stroke().paint.empty() && brush->distance(at) < 0) return brush->stroke().paint;
  }
  return basePaint_;
}

}  // namespace content
