#pragma once

#include <cstddef>
#include <initializer_list>
#include <span>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/value_type.h"

namespace engine {

struct CurveKey {
  // Which of the two weights count; a side without one bends as far as a third of the way.
  enum Weighting { None = 0, In = 1, Out = 2, Both = 3 };

  float time = 0;
  float value = 0;
  float inTangent = 0;  // rise per second; an infinite one holds the value until the next key
  float outTangent = 0;
  float inWeight = 0;
  float outWeight = 0;
  int weighting = None;

  static void describe(Description& d);
  friend bool operator==(const CurveKey&, const CurveKey&) = default;
};

// A value over time through keys. Uses nothing but single-precision sums, products and quotients,
// so that two devices get the same bits.
class Curve {
 public:
  Curve() = default;
  Curve(std::initializer_list<CurveKey> keys);
  static Curve lines(std::span<const Vec2> points);  // (time, value) joined by straight lines
  static Curve lines(std::initializer_list<Vec2> points) { return lines({points.begin(), points.size()}); }

  // Keeps the keys in order of time. A second key at the same time isn't taken: false.
  bool add(const CurveKey& key);
  void remove(std::size_t index);
  void clear() { keys_.clear(); }
  const std::vector<CurveKey>& keys() const { return keys_; }
  bool empty() const { return keys_.empty(); }

  // The end values hold outside the keys; without keys it is 0.
  float evaluate(float time) const;
  // As if the keys came again and again, for what swings as long as it lasts.
  float evaluateRepeated(float time) const;

  friend bool operator==(const Curve&, const Curve&) = default;

 private:
  std::vector<CurveKey> keys_;
};

// In JSON a list of keys, {"t":, "val":, "itan":, "otan":, "iwei":, "owei":, "wmode":} each, or of
// [time, value] pairs joined by straight lines.
template <>
struct ValueTraits<Curve> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(Curve& curve, Json json, const BindContext& context);
  static void write(const Curve& curve, JsonWriter& writer);
};

}  // namespace engine
