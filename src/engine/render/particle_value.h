#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/value_type.h"

namespace engine {

// A number of a particle effect: fixed, between two, or by a curve over time.
// In content: 5, [2, 5], {"curve": [[0, 1], [1, 0]], "times": 3} or {"curves": [.., ..], "times": 3}.
struct ParticleValue {
  enum Mode { Constant, OneCurve, TwoConstants, TwoCurves };

  Mode mode = Constant;
  float multiplier = 1;  // of the curves
  float constantMin = 0;
  float constantMax = 0;  // the one that counts where there is only one
  Curve curveMin;
  Curve curveMax;

  ParticleValue() = default;
  ParticleValue(float constant) : constantMin(constant), constantMax(constant) {}
  ParticleValue(float from, float to) : mode(TwoConstants), constantMin(from), constantMax(to) {}

  // Time and chance run from 0 to 1; a particle keeps its chance.
  float at(float time, float chance) const;
  // Scales the three numbers, never the curves' keys.
  ParticleValue scaled(float factor) const;
  // The size of the whole: the curves' multiplier or the constant.
  float size() const;
  void setSize(float size);
};

template <>
struct ValueTraits<ParticleValue> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(ParticleValue& value, Json json, const BindContext& context);
  static void write(const ParticleValue& value, JsonWriter& writer);
};

}  // namespace engine
