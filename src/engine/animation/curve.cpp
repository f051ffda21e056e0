/*
 * Evaluates a number over time from keys with tangents, and reads and writes such curves as JSON.
 * add() keeps the keys sorted and their times distinct, which the binary search and the divisions
 * by a span's length depend on. evaluate() finds the two keys around a time and takes a plain
 * cubic between them, or the slower weighted form if either facing side carries a weight.
 */
#include "engine/animation/curve.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"

namespace engine {
namespace {

// With both handles a third of the span long, the Bezier form runs evenly over time and equals the
// Hermite one, so a side without a weight uses this.
constexpr float kUnweighted = 1.0f / 3.0f;

bool earlier(const CurveKey& a, const CurveKey& b) { return a.time < b.time; }

float hermiteValue(const CurveKey& from, const CurveKey& to, float length, float u) {
  const float u2 = u * u, u3 = u2 * u;
  return (2 * u3 - 3 * u2 + 1) * from.value + (u3 - 2 * u2 + u) * length * from.outTangent +
         (3 * u2 - 2 * u3) * to.value + (u3 - u2) * length * to.inTangent;
}

float bezierValue(float a, float b, float c, float d, float u) {
  const float v = 1 - u;
  return v * v * v * a + 3 * v * v * u * b + 3 * v * u * u * c + u * u * u * d;
}

// A weighted part runs unevenly over time: first the place on it is looked for, then the value there.
float weightedValue(const CurveKey& from, const CurveKey& to, float length, float share) {
  // Weights within 0 and 1 keep the time from running backwards along the part, which the halving
  // below needs to find a single place.
  const float out = (from.weighting & CurveKey::Out) ? clamp01(from.outWeight) : kUnweighted;
  const float in = (to.weighting & CurveKey::In) ? clamp01(to.inWeight) : kUnweighted;
  float low = 0, high = 1;
  // 24 halvings narrow the place to about 0.00000006, near the limit of a float.
  for (int i = 0; i < 24; ++i) {
    const float middle = (low + high) * 0.5f;
    (bezierValue(0, out, 1 - in, 1, middle) < share ? low : high) = middle;
  }
  // The handles follow the tangents: a weight of 0.5 over a span of 2 with a tangent of 3 puts the
  // first one 3 above the key.
  return bezierValue(from.value, from.value + out * length * from.outTangent, to.value - in * length * to.inTangent,
                     to.value, (low + high) * 0.5f);
}

}  // namespace

void CurveKey::describe(Description& d) {
  d.field("t", &CurveKey::time).field("val", &CurveKey::value);
  d.field("itan", &CurveKey::inTangent).field("otan", &CurveKey::outTangent);
  d.field("iwei", &CurveKey::inWeight).field("owei", &CurveKey::outWeight);
  d.field("wmode", &CurveKey::weighting);
}

Curve::Curve(std::initializer_list<CurveKey> keys) {
  for (const CurveKey& key : keys) add(key);
}

Curve Curve::lines(std::span<const Vec2> points) {
  Curve curve;
  for (const Vec2 point : points) curve.add({point.x, point.y});
  for (std::size_t i = 1; i < curve.keys_.size(); ++i) {
    CurveKey &from = curve.keys_[i - 1], &to = curve.keys_[i];
    // Equal tangents on both facing sides, set to the slope, make the cubic a straight line. The
    // times differ, since add() has refused duplicates.
    from.outTangent = to.inTangent = (to.value - from.value) / (to.time - from.time);
  }
  return curve;
}

bool Curve::add(const CurveKey& key) {
  const auto place = std::lower_bound(keys_.begin(), keys_.end(), key, earlier);
  // The first key at a time wins. A NaN would break the order that the searches rely on.
  if (std::isnan(key.time) || (place != keys_.end() && place->time == key.time)) return false;
  keys_.insert(place, key);
  return true;
}

void Curve::remove(std::size_t index) {
  if (index < keys_.size()) keys_.erase(keys_.begin() + static_cast<std::ptrdiff_t>(index));
}

float Curve::evaluate(float time) const {
  if (keys_.empty()) return 0;
  // A time exactly on a key makes that key "from", with a share of 0.
  const auto next = std::upper_bound(keys_.begin(), keys_.end(), CurveKey{time}, earlier);
  if (next == keys_.begin()) return next->value;
  const CurveKey& from = *(next - 1);
  if (next == keys_.end()) return from.value;
  // An infinite tangent marks a step: the value holds until the next key.
  if (std::isinf(from.outTangent) || std::isinf(next->inTangent)) return from.value;
  const float length = next->time - from.time;
  const float share = (time - from.time) / length;
  const bool even = !(from.weighting & CurveKey::Out) && !(next->weighting & CurveKey::In);
  return even ? hermiteValue(from, *next, length, share) : weightedValue(from, *next, length, share);
}

float Curve::evaluateRepeated(float time) const {
  const float length = keys_.empty() ? 0 : keys_.back().time;
  // With the last key at 2, time 5 is read at 1, and time 2 at 0 again.
  return evaluate(length > 0 ? std::fmod(time, length) : time);
}

void ValueTraits<Curve>::read(Curve& curve, Json json, const BindContext& context) {
  if (!json.isArray()) return context.problem("a list of curve keys is expected");
  // The first element decides the form for the whole list: pairs become straight lines, anything
  // else is read as full keys. write() gives full keys in either case.
  if (json.size() > 0 && json[0].isArray()) {
    std::vector<Vec2> points;
    ValueTraits<std::vector<Vec2>>::read(points, json, context);
    curve = Curve::lines(points);
    return;
  }
  std::vector<CurveKey> keys;
  ValueTraits<std::vector<CurveKey>>::read(keys, json, context);
  curve.clear();
  // Goes through add(), so keys may come in any order and repeated times are dropped.
  for (const CurveKey& key : keys) curve.add(key);
}

void ValueTraits<Curve>::write(const Curve& curve, JsonWriter& writer) {
  ValueTraits<std::vector<CurveKey>>::write(curve.keys(), writer);
}

}  // namespace engine
