/*
 * Tells where a film's layer is at a moment. poseAt() looks up each of the layer's lists with
 * valueAt(), which finds the two keys around the time and blends them; an empty list gives a
 * neutral value.
 */
#include "tools/film_maker/film.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"

namespace content {
namespace {

// The two overloads let valueAt() serve keys with one value and with two.
engine::Vec2 valueOf(const engine::Vec3& key) { return {key.y, key.z}; }
float valueOf(const engine::Vec2& key) { return key.y; }

// The last moment's value stays.
template <class Key, class Value>
Value valueAt(const std::vector<Key>& keys, float time, bool soft, Value none) {
  if (keys.empty()) return none;
  // Keys must be in order of time. Of two at the same moment the later one counts from then on,
  // which makes a jump and never a division by zero.
  const auto next = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.x > time; });
  if (next == keys.begin()) return valueOf(*next);
  const auto last = next - 1;
  if (next == keys.end()) return valueOf(*last);
  float share = (time - last->x) / (next->x - last->x);
  // Soft turns a share of 0.25 into 0.156 and leaves 0, 0.5 and 1 as they are.
  if (soft) share *= share * (3 - 2 * share);
  return valueOf(*last) + (valueOf(*next) - valueOf(*last)) * share;
}

}  // namespace

void FilmLayer::describe(engine::Description& d) {
  d.field("picture", &FilmLayer::picture).field("width", &FilmLayer::width).field("soft", &FilmLayer::soft);
  d.field("at", &FilmLayer::at).field("around", &FilmLayer::around).field("turn", &FilmLayer::turn);
  d.field("size", &FilmLayer::size).field("alpha", &FilmLayer::alpha);
  d.field("steps", &FilmLayer::steps).field("rows", &FilmLayer::rows).field("row", &FilmLayer::row);
  d.field("rate", &FilmLayer::rate).field("mirror", &FilmLayer::mirror);
}

void Film::describe(engine::Description& d) {
  d.field("seconds", &Film::seconds).field("background", &Film::background).field("layers", &Film::layers);
}

LayerPose poseAt(const FilmLayer& layer, float time) {
  const auto now = [&](const auto& keys, auto none) { return valueAt(keys, time, layer.soft, none); };
  const engine::Vec2 around = now(layer.around, engine::Vec2(0));
  // The angle is blended before it becomes a place, so the layer follows the circle and doesn't
  // cut across.
  const float angle = around.x * engine::kDegToRad;
  return {now(layer.at, engine::Vec2(0)) + around.y * engine::Vec2(std::cos(angle), std::sin(angle)),
          now(layer.turn, 0.0f), now(layer.size, 1.0f), now(layer.alpha, 1.0f)};
}

}  // namespace content
