/*
 * Tests curves made of keys: their values between, before and after the keys, the effect of
 * weights, and the way to JSON and back. A key is written as time, value, slope in, slope out,
 * weight in, weight out and the sides on which the weights count.
 */
#include "engine/animation/curve.h"

#include <gtest/gtest.h>

#include "engine/scene/description.h"

using namespace engine;

namespace {

Curve fromJson(const char* text) {
  JsonDocument document;
  EXPECT_TRUE(document.parse(text)) << document.error();
  Curve curve;
  ValueTraits<Curve>::read(curve, document.root(), {nullptr, "curve"});
  return curve;
}

TEST(Curve, ValuesBetweenAndBeyondTheKeys) {
  // With flat tangents a part follows 3t² - 2t³. At time 0.5 of 2, t is 0.25, which gives 0.15625
  // of 10.
  const Curve ease{{0, 0}, {2, 10}};  // flat tangents
  const Curve ramp = Curve::lines({{0, 0}, {1, 1}, {3, -1}});
  // An infinite slope holds the value right up to the next key, where it jumps.
  const Curve held{{0, 5, 0, INFINITY}, {1, 9}};
  const struct {
    const Curve& curve;
    float time, value;
  } cases[] = {{ease, -5, 0},        {ease, 0.5f, 1.5625f}, {ease, 1, 5},        {ease, 2, 10},    {ease, 99, 10},
               {ramp, 0.25f, 0.25f}, {ramp, 2, 0},          {ramp, 2.5f, -0.5f}, {held, 0.99f, 5}, {held, 1, 9}};
  for (const auto& [curve, time, value] : cases) EXPECT_NEAR(curve.evaluate(time), value, 1e-6f) << time;
  EXPECT_EQ(Curve().evaluate(1), 0);
}

TEST(Curve, WeightsBendThePart) {
  // A third on both sides is the same curve as without weights.
  const float third = 1.0f / 3.0f;
  const Curve plain{{0, 0, 0, 2}, {1, 1, 0, 0}};
  const Curve thirds{{0, 0, 0, 2, 0, third, CurveKey::Both}, {1, 1, 0, 0, third, 0, CurveKey::Both}};
  for (float time = 0; time <= 1; time += 0.125f) {
    EXPECT_NEAR(plain.evaluate(time), thirds.evaluate(time), 1e-4f) << time;
  }
  // The second key has no weight. Without any weights, two flat tangents would give 0.5 in the
  // middle.
  const Curve heavy{{0, 0, 0, 0, 0, 1, CurveKey::Out}, {1, 1}};
  EXPECT_LT(heavy.evaluate(0.5f), 0.4f) << "a long flat start holds it back";
}

TEST(Curve, KeepsKeysInOrderAndReadsWhatItWrites) {
  Curve curve;
  EXPECT_TRUE(curve.add({2, 20, 1, 2, 0.25f, 0.5f, CurveKey::In}));
  EXPECT_TRUE(curve.add({1, 10}));
  // A second key at the same time is refused and the first one stays, as the value 20 shows
  // further down.
  EXPECT_FALSE(curve.add({2, 99}));
  JsonWriter writer;
  ValueTraits<Curve>::write(curve, writer);
  const std::string text = writer.take();
  EXPECT_EQ(fromJson(text.c_str()), curve) << text;
  // Removes the key at time 1: it was added last but sorted to the front.
  curve.remove(0);
  EXPECT_EQ(curve.keys().front().value, 20);
  EXPECT_EQ(fromJson("[[0, 1], [2, 5]]").evaluate(1), 3);
  EXPECT_TRUE(fromJson("[]").empty());
}

}  // namespace
