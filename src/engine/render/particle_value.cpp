/*
 * Evaluates, scales, reads and writes a number that is fixed, random between two, or given by
 * curves. The mode decides which members count: constants ignore the time and the multiplier,
 * curves ignore the constants. Reading picks the mode from the form of the JSON, and writing gives
 * back the same form.
 */
#include "engine/render/particle_value.h"

namespace engine {

float ParticleValue::at(float time, float chance) const {
  switch (mode) {
    case Constant:
      return constantMax;
    case TwoConstants:
      // Between 2 and 5, a chance of 0.5 gives 3.5.
      return lerp(constantMin, constantMax, chance);
    case OneCurve:
      return curveMax.evaluate(time) * multiplier;
    case TwoCurves:
      return lerp(curveMin.evaluate(time), curveMax.evaluate(time), chance) * multiplier;
  }
  // Reached only if mode holds none of the four values.
  return 0;
}

ParticleValue ParticleValue::scaled(float factor) const {
  // All three numbers are scaled whatever the mode, so none has to be chosen here; at uses only
  // those that count.
  ParticleValue result = *this;
  result.multiplier *= factor;
  result.constantMin *= factor;
  result.constantMax *= factor;
  return result;
}

float ParticleValue::size() const { return mode == OneCurve || mode == TwoCurves ? multiplier : constantMax; }

// With two constants this sets the upper one and leaves the lower.
void ParticleValue::setSize(float size) { (mode == OneCurve || mode == TwoCurves ? multiplier : constantMax) = size; }

using Traits = ValueTraits<ParticleValue>;

void Traits::read(ParticleValue& value, Json json, const BindContext& context) {
  if (json.isNumber()) {
    value = ParticleValue(json.asFloat());
  } else if (json.isArray() && json.size() == 2) {
    value = ParticleValue(json[0].asFloat(), json[1].asFloat());
  } else if (json["curve"].exists()) {
    // The curve forms change only their own members, so a multiplier set earlier stays unless
    // "times" is given. The number forms above replace the whole value.
    value.mode = ParticleValue::OneCurve;
    ValueTraits<Curve>::read(value.curveMax, json["curve"], context);
  } else if (json["curves"].size() == 2) {
    value.mode = ParticleValue::TwoCurves;
    ValueTraits<Curve>::read(value.curveMin, json["curves"][0], context);
    ValueTraits<Curve>::read(value.curveMax, json["curves"][1], context);
  } else {
    context.problem("a number, two numbers or a curve is expected");
  }
  if (json["times"].isNumber()) value.multiplier = json["times"].asFloat();
}

void Traits::write(const ParticleValue& value, JsonWriter& writer) {
  switch (value.mode) {
    case ParticleValue::Constant:
      writer.value(value.constantMax);
      // Constants return early, as they have no object to close; both curve forms share the ending
      // below.
      return;
    case ParticleValue::TwoConstants:
      writer.beginArray().value(value.constantMin).value(value.constantMax).endArray();
      return;
    case ParticleValue::OneCurve:
      writer.beginObject().key("curve");
      ValueTraits<Curve>::write(value.curveMax, writer);
      break;
    case ParticleValue::TwoCurves:
      writer.beginObject().key("curves").beginArray();
      ValueTraits<Curve>::write(value.curveMin, writer);
      ValueTraits<Curve>::write(value.curveMax, writer);
      writer.endArray();
      break;
  }
  writer.member("times", value.multiplier).endObject();
}

}  // namespace engine
