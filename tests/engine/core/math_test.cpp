/*
 * Checks rotations, stepping, interpolation, rounding, colours, noise and random numbers against
 * values worked out by hand. Rotations are judged mainly by where they carry the axis vectors,
 * since two quaternions of opposite sign describe the same turn. Tolerances are used where floats
 * pass through trigonometry, and exact equality where a function promises to arrive at a given
 * value.
 */
#include "engine/core/math.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>
#include <limits>

#include "engine/core/random.h"

namespace engine {
namespace {

void expectNear(Vec3 actual, Vec3 expected, float tolerance = 1e-5f) {
  EXPECT_LT(glm::length(actual - expected), tolerance)
      << actual.x << " " << actual.y << " " << actual.z << " instead of " << expected.x << " " << expected.y << " "
      << expected.z;
}

TEST(Rotation, SpaceIsLeftHanded) {
  expectNear(fromEuler({0, 90, 0}) * kForward, kRight);   // yaw turns to the right
  expectNear(fromEuler({90, 0, 0}) * kForward, -kUp);     // pitch looks down
  // Pitch first takes forward to down, and yaw about the vertical then leaves it there. In the
  // other order forward would become right, which pitch doesn't move.
  expectNear(fromEuler({90, 90, 0}) * kForward, -kUp);    // x before y
  // Roll takes right to up, then pitch takes up to forward.
  expectNear(fromEuler({90, 0, 90}) * kRight, kForward);  // z before x
  expectNear(fromEuler({0, 90, 90}) * kRight, kUp);       // z before y
}

TEST(Rotation, EulerAnglesReadBackFromZeroTo360) {
  // Angles come back in degrees within 0 to 360, so 330 must not return as -30.
  for (const Vec3 angles : {Vec3(0, 0, 0), Vec3(30, 200, 300), Vec3(330, 10, 5), Vec3(45, 359, 180)}) {
    expectNear(toEuler(fromEuler(angles)), angles, 2e-3f);
  }
  // Straight down, yaw and roll are one turn; the rotation itself must survive.
  const Quat down = fromEuler({90, 50, 20});
  EXPECT_LT(angleBetween(fromEuler(toEuler(down)), down), 0.05f);
}

TEST(Rotation, LookRotationIsHarmlessWithoutADirection) {
  EXPECT_EQ(lookRotation(Vec3(0)), kNoRotation);
  // Straight up and down, and the last direction that is almost up, leave hardly any sideways axis
  // to build from, yet forward must still arrive.
  for (const Vec3 direction : {kUp, -kUp, kForward, -kForward, kRight, Vec3(1, 2, 3), Vec3(0, 1, 1e-7f)}) {
    expectNear(lookRotation(direction) * kForward, glm::normalize(direction), 1e-4f);
  }
  // Right stays horizontal although the view climbs: heading along +x turns right to -kForward,
  // and the climb turns about that same axis.
  expectNear(lookRotation(Vec3(1, 1, 0)) * kRight, -kForward);  // stays level
}

TEST(Rotation, FromToTurnsOneDirectionOntoTheOther) {
  // All 49 pairs are tried, including equal directions and exact opposites, where the cross
  // product vanishes and can't supply an axis.
  const Vec3 directions[] = {kUp, -kUp, kRight, -kRight, kForward, -kForward, Vec3(1, -2, 3)};
  for (const Vec3 from : directions) {
    for (const Vec3 to : directions)
      expectNear(fromToRotation(from, to) * glm::normalize(from), glm::normalize(to), 1e-4f);
  }
}

TEST(MoveTowards, LandsExactlyOnTheGoal) {
  float value = 0.1f;
  Vec3 place(0.3f, 0.7f, -11);
  Color color{0, 0, 0, 0};
  Quat turn = kNoRotation;
  float angle = 350;
  const Vec3 goal(1.1f, 2.2f, 3.3f);
  const Color goalColor{0.1f, 0.2f, 0.3f, 0.4f};
  const Quat goalTurn = fromEuler({10, 170, 3});
  // The longest way is that of place, about 14.4 units or 111 steps of 0.13. The remaining rounds
  // show that a value that has arrived stays put, so the comparisons below can be exact.
  for (int i = 0; i < 200; ++i) {
    value = moveTowards(value, 7.7f, 0.13f);
    place = moveTowards(place, goal, 0.13f);
    color = moveTowards(color, goalColor, 0.01f);
    turn = rotateTowards(turn, goalTurn, 1.7f);
    angle = moveTowardsAngle(angle, 20, 0.7f);
  }
  EXPECT_EQ(value, 7.7f);
  EXPECT_EQ(place, goal);
  EXPECT_EQ(color, goalColor);
  EXPECT_EQ(turn, goalTurn);
  EXPECT_EQ(angle, 20.0f);
  // From 350 to 20 it is 30 degrees forward but 330 back. The result isn't wrapped in between.
  EXPECT_FLOAT_EQ(moveTowardsAngle(350, 20, 5), 355);  // the short way
}

TEST(Interpolation, VectorsFollowTheArcOrTheLine) {
  const float half = std::sqrt(0.5f);
  // Lengths are blended apart from directions: 1 and 3 give 2 halfway, at 45 degrees.
  expectNear(slerp(kRight, kForward * 3.0f, 0.5f), Vec3(half, 0, half) * 2.0f);
  // On the straight line a quarter of the way from 1 to -1 is 0.5.
  expectNear(slerp(kRight, -kRight, 0.25f), {0.5f, 0, 0});  // opposite: no single arc
  expectNear(slerp(Vec3(0), kUp, 0.5f), {0, 0.5f, 0});
  // A factor above 1 counts as 1.
  expectNear(slerp(kRight, kUp, 7), kUp);
  // An empty range gives 0 instead of a division by zero.
  EXPECT_EQ(inverseLerp(2, 2, 2), 0.0f);
  // Half of the 40 degrees from 350 to 30 is added to 350, and the sum is left above 360.
  EXPECT_FLOAT_EQ(lerpAngle(350, 30, 0.5f), 370);
  // The negated quaternion is the same turn, so the blend has to pick the nearer sign to end at 40
  // degrees.
  EXPECT_FLOAT_EQ(angleBetween(nlerp(kNoRotation, -fromEuler({0, 80, 0}), 0.5f), fromEuler({0, 40, 0})), 0);
  expectNear(hermite(kUp, kRight, kForward, kRight, 1), kForward);
}

TEST(Angles, WrapIntoTheHalfOpenRange) {
  // 180 belongs to the range and -180 doesn't. -541 plus two full turns is 179.
  const std::pair<float, float> kCases[] = {{180, 180}, {-180, 180}, {181, -179}, {-541, 179}, {720, 0}, {0, 0}};
  for (const auto& [angle, wrapped] : kCases) EXPECT_FLOAT_EQ(wrapAngle(angle), wrapped) << angle;
  EXPECT_FLOAT_EQ(signedAngle(kForward, kRight, kUp), 90);
  EXPECT_FLOAT_EQ(signedAngle(kRight, kForward, kUp), -90);
}

TEST(Rounding, HalvesGoToEven) {
  // Values beyond int are clamped to its limits and NaN becomes 0, since a plain cast of either is
  // undefined behaviour.
  const std::pair<float, int> kCases[] = {
      {0.5f, 0},       {1.5f, 2},        {2.5f, 2},
      {-0.5f, 0},      {-1.5f, -2},      {2.4f, 2},
      {3e9f, INT_MAX}, {-3e9f, INT_MIN}, {std::numeric_limits<float>::quiet_NaN(), 0}};
  for (const auto& [value, whole] : kCases) EXPECT_EQ(roundToInt(value), whole) << value;
  EXPECT_EQ(colorByte(0.5f), 128);
  EXPECT_EQ(colorByte(7), 255);
  EXPECT_EQ(colorByte(std::numeric_limits<float>::quiet_NaN()), 0);
}

TEST(Colors, ReadAndWriteHexTexts) {
  EXPECT_EQ(parseColor("#ff8000"), toColor({255, 128, 0, 255}));
  EXPECT_EQ(parseColor("FF800040"), toColor({255, 128, 0, 64}));
  EXPECT_EQ(colorText(parseColor("#0a1bFc")), "0A1BFC");
  const Color fallback{0.1f, 0.2f, 0.3f, 0.4f};
  // Only six or eight hex digits count. "-12345" has six characters, but a sign is no digit.
  for (const char* text : {"", "#", "red", "#12345", "#12345g", "-12345", "#1234567"}) {
    EXPECT_EQ(parseColor(text, fallback), fallback) << text;
  }
}

TEST(Noise, StaysInRangeAndIsSmooth) {
  float lowest = 1;
  float highest = 0;
  for (float x = -20; x < 20; x += 0.13f) {
    for (float y = -20; y < 20; y += 0.37f) {
      const float value = smoothNoise(x, y);
      lowest = std::min(lowest, value);
      highest = std::max(highest, value);
      // A step of 0.001 may change the value by less than 0.01, which rules out jumps at cell
      // borders.
      ASSERT_LT(std::abs(smoothNoise(x + 0.001f, y) - value), 0.01f);
    }
  }
  EXPECT_GE(lowest, 0);
  EXPECT_LE(highest, 1);
  EXPECT_GT(highest - lowest, 0.6f);
}

TEST(Random, RangesAndSeeds) {
  Random random(1);
  Random twin(1);
  bool seen[3] = {};
  for (int i = 0; i < 200; ++i) {
    const int value = random.range(-1, 2);
    EXPECT_EQ(value, twin.range(-1, 2));
    ASSERT_TRUE(value >= -1 && value < 2);
    seen[value + 1] = true;
    const float backwards = random.range(5.0f, 2.0f);
    // The float range uses up one draw, so the twin must skip one to stay in step for the next
    // round.
    twin.next();
    ASSERT_TRUE(backwards >= 2.0f && backwards <= 5.0f);
  }
  EXPECT_TRUE(seen[0] && seen[1] && seen[2]);
  EXPECT_EQ(random.range(4, 4), 4);
  // An empty or reversed int range gives its first bound.
  EXPECT_EQ(random.range(4, -4), 4);
  // The width, 4294967295, doesn't fit an int, so it can't be computed as a plain int difference.
  const int wide = random.range(INT_MIN, INT_MAX);
  EXPECT_LT(wide, INT_MAX);
}

}  // namespace
}  // namespace engine
